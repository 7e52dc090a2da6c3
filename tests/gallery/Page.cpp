#include "tests/gallery/Page.h"

#include <algorithm>

#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/ui/UIControlCreators.h"

namespace gallery {

std::vector<Page>& Pages::all() {
    static std::vector<Page> pages;
    return pages;
}

Pages::Pages(std::initializer_list<Page> pages) {
    std::vector<Page>& known = all();
    known.insert(known.end(), pages);
    std::sort(known.begin(), known.end(),
              [](const Page& a, const Page& b) { return a.name < b.name; });
}

engine::Sprite* addPicture(engine::Node& page, const std::string& file, engine::Vec2 position) {
    engine::Sprite* sprite = engine::Sprite::create(file);
    sprite->setPosition(position);
    page.addChild(sprite);
    return sprite;
}

cc::UIBase* showForm(engine::Node& page, const Layouts& layouts) {
    const assetc::UIForm& form = layouts.files.forms.front();
    auto* outlines = engine::DrawNode::create();
    outlines->setLineWidth(1);
    for (const assetc::UIElement& element : form.elements) {
        const auto at = [&](int type) { return float(element.layout[size_t(type)]); };
        const engine::Vec2 corner(at(cc::UIManager::kX), 854 - at(cc::UIManager::kY));
        const engine::Vec2 way(at(cc::UIManager::kWidth), -at(cc::UIManager::kHeight));
        outlines->drawRect(corner, corner + way, {0.6f, 0.8f, 1, 0.3f});
    }
    page.addChild(outlines);

    cc::registerUIDefaultCreater();
    layouts.load();
    auto& ui = cc::UIManager::getInstance();
    ui.initUISystem(&page);
    ui.runWithFormByName(form.name, 0);
    return ui.getRunningForm(0);
}

}  // namespace gallery
