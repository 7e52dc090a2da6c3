/*
 * Shows a text with mark-up, which is either the content of the control itself or the one item of
 * a list that scrolls. The constructors set up the text and its place and hand over the mark-up
 * last. Every new string goes through `setString`, which may translate it, keeps the result and
 * rebuilds the text. The tag readers are registered apart from that, by a static call, and turn a
 * tag's attributes into a node in the line.
 */
#include "zokCore/component/ui/UIRichTextSimple.h"

#include <cstdlib>

#include "engine/draw/SameRoom.h"
#include "engine/widget/RichText.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/ui/CustomListView.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

using engine::RichElement;
using Attributes = RichText::Attributes;

// A missing attribute and an empty one give the same result.
std::string textOf(const Attributes& attributes, const char* name) {
    const auto found = attributes.find(name);
    return found == attributes.end() ? "" : found->second;
}

// The default stands in for a missing attribute only. Text that is no number is read as 0, so a
// "scaleX" of "abc" gives 0 and not 1.
float numberOf(const Attributes& attributes, const char* name, float otherwise = 0) {
    const std::string text = textOf(attributes, name);
    return text.empty() ? otherwise : std::strtof(text.c_str(), nullptr);
}

// An animation that is as large in the line as its collision box.
RichElement readAniPlayer(const Attributes& attributes) {
    const std::string name = textOf(attributes, "name");
    // Without the attribute the action is 0, which is valid; only a negative one is refused.
    const long action = std::strtol(textOf(attributes, "action").c_str(), nullptr, 10);
    if (name.empty() || action < 0) return {"\n"};
    AniPlayer* player = AniPlayer::create(name, static_cast<int>(action));
    if (!player) return {};

    const Rect box = player->getInnerPlayer()->getCollisionBox();
    // Moves the left edge of the collision box to the holder's 0: with a `minX` of -30 the player
    // goes to 30.
    player->setPosition(-box.minX(), box.maxY());
    if (const auto color = engine::parseMarkupColor(textOf(attributes, "color"))) {
        player->setColor(color->rgb());
    }
    // The holder carries size and scale for the line, so the player's offset is scaled along with
    // its picture. Colour and opacity have to cascade to reach the player through it.
    Node* holder = Node::create();
    holder->setCascadeColorEnabled(true);
    holder->setCascadeOpacityEnabled(true);
    holder->setContentSize(box.size);
    holder->setScale(numberOf(attributes, "scaleX", 1), numberOf(attributes, "scaleY", 1));
    holder->addChild(player);
    return {"", holder};
}

// The default picture keeps the place until the one at the address has come.
RichElement readNetImage(const Attributes& attributes) {
    const Size wanted{numberOf(attributes, "width"), numberOf(attributes, "height")};
    Sprite* picture =
        MyXMLVisitor::createPicture(textOf(attributes, "default"), wanted.width, wanted.height);
    // Without a default picture an empty sprite keeps the room, which takes both a width and a
    // height; lacking either, the tag shows nothing.
    if (!picture) {
        if (wanted.width <= 0 || wanted.height <= 0) return {};
        picture = Sprite::create();
        picture->setContentSize(wanted);
    }
    const std::string address = textOf(attributes, "url");
    if (!address.empty()) {
        // The answer may come after the text has been rebuilt, so the function holds a reference
        // that keeps the sprite alive until then. Without a texture the sprite stays as it is.
        the<ServerFunction>().cacheImage(address,
                                         [held = RefPtr<Sprite>(picture)](Texture* texture) {
                                             if (texture)
                                                 engine::showInSameRoom(held.get(), texture);
                                         });
    }
    return {"", picture};
}

}  // namespace

void UIRichTextSimple::addAniPlayerTagDescription() {
    RichText::setTagDescription("aniplayer", readAniPlayer);
    RichText::setTagDescription("netImage", readNetImage);
}

UIRichTextSimple::UIRichTextSimple(const std::string& formName, const std::string& elementName,
                                   const UISourceControlData& record)
    : text_(RichText::create()) {
    const UIControlValues values(record);
    text_->setBalance(true);
    // Has to be known before `makeScrollable`, which chooses the direction and the gravity of the
    // list by it.
    oneLine_ = values.getInt("oneLine") == 1;
    text_->setFontFace(values.getString("font"));
    text_->setFontSize(values.getFloat("fontSize"));
    text_->setFontColor(engine::toMarkupColor(values.getColor("colour").rgb()));
    text_->setVerticalSpace(values.getFloat("lineSpacing"));
    values.getInt("scrollable") == 1 ? makeScrollable() : setContent(text_);

    initWithRecord(formName, elementName, record);
    setAnchorType(values.getInt("anchor"));
    setString(values.getString("text"));
}

UIRichTextSimple::UIRichTextSimple(const std::string& markup, const Rect& place, bool oneLine,
                                   float verticalSpace)
    : text_(RichText::create()), oneLine_(oneLine) {
    text_->setBalance(true);
    text_->setVerticalSpace(verticalSpace);
    setContent(text_);
    setElementZOrder(0);
    placeAtCenterOf(place);
    setContentSize(place.size);
    // Goes through the overload with one argument, so a text from code is translated too.
    setString(markup);
}

void UIRichTextSimple::makeScrollable() {
    list_ = engine::create<CustomListView>();
    list_->setCascadeColorEnabled(true);
    list_->setCascadeOpacityEnabled(true);
    // A single line is not wrapped and can only be too long sideways; a wrapped text grows in
    // height.
    list_->setDirection(oneLine_ ? ScrollView::Direction::Horizontal
                                 : ScrollView::Direction::Vertical);
    list_->setGravity(oneLine_ ? ListView::Gravity::CenterVertical : ListView::Gravity::Left);
    list_->setBounceEnabled(true);
    list_->setScrollBarEnabled(true);
    list_->addItem(text_);
    setContent(list_);
}

void UIRichTextSimple::fitContent(Size box) {
    // A width of 0 stands for no wrapping.
    text_->setWrapWidth(oneLine_ ? 0 : box.width);
    // Only the list takes the size of the box. The text keeps its own, and the difference is what
    // can be scrolled.
    if (list_) list_->setContentSize(box);
}

void UIRichTextSimple::setString(const std::string& markup, bool translated) {
    // What is kept is the translated text, so `getString` may differ from what was passed in. To
    // set its result again unchanged, pass false for `translated`.
    markup_ = translated ? translate(markup) : markup;
    text_->initWithXML(markup_);
    // A new text is read from its beginning, wherever the old one had been scrolled to.
    if (list_) oneLine_ ? list_->jumpToLeft() : list_->jumpToTop();
}

Size UIRichTextSimple::getRealSize() const {
    return text_->getRealSize();
}

int UIRichTextSimple::getRenderElementsRowCount() const {
    return text_->getRowCount();
}

}  // namespace cc
