/*
 * Keeps the list of the gallery's pages and the helpers they share. Pages objects in the other
 * files add to the list as they are constructed, and the gallery reads it in the order of the
 * names. The helpers add a picture or a caption to a page, or open a form from layouts.
 */
#include "tests/gallery/Page.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/ui/UIControlCreators.h"

namespace gallery {

std::vector<Page>& Pages::all() {
    // Created on the first call, so that the Pages objects of other files can register during
    // static initialization, whichever of them comes first.
    static std::vector<Page> pages;
    return pages;
}

Pages::Pages(std::initializer_list<Page> pages) {
    std::vector<Page>& known = all();
    known.insert(known.end(), pages);
    // Sorting moves the pages about, so references to them hold only once the last file has
    // registered.
    std::sort(known.begin(), known.end(),
              [](const Page& a, const Page& b) { return a.name < b.name; });
}

engine::Sprite* addPicture(engine::Node& page, const std::string& file, engine::Vec2 position) {
    engine::Sprite* sprite = engine::Sprite::create(file);
    sprite->setPosition(position);
    page.addChild(sprite);
    return sprite;
}

engine::Label* addCaption(engine::Node& page, const std::string& text, engine::Vec2 place) {
    auto* label = engine::Label::createWithTTF({"fonts/ziti_2.ttf", 13, 0}, text);
    label->setPosition(place);
    // The order 9 puts the caption above what pages add with a lower one.
    page.addChild(label, 9);
    return label;
}

cc::UIBase* openForm(engine::Node& page, const Layouts& layouts, const std::string& name) {
    // The creators for the controls, the loaded layouts and the page as the forms' parent have to
    // be in place before the form is opened by name.
    cc::registerUIDefaultCreater();
    layouts.load();
    forms().initUISystem(&page);
    return forms().popUpFormByName(name, false);
}

}  // namespace gallery
