/*
 * Builds a row of the chat room from a layout template and fills it with the time, the sender and
 * what was said. createChatLine() chooses the set of control names by whose message it is, then
 * hands over to showText() or showChallenge(). showText() in turn decides between an emoji and a
 * bubble, which growBubble() enlarges for longer texts.
 */
#include "game/uiform/live/ChatLine.h"

#include "data/RDEmojiData.h"
#include "engine/text/Label.h"
#include "game/uiform/common/Pilots.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UILabelBase.h"

using cc::UIBase;

namespace zok {

namespace {

// The names of the same controls on either side of the chat, so the functions below need not ask
// whose row they fill. The initialisers follow the order of the fields.
struct Template {
    const char *line, *name, *secondName, *time, *avatar, *bubble, *text, *emojiHolder,
        *emojiAnchor;
};
constexpr Template kOwn{"or9", "tb7", "tb20", "tb9", "or17", "or11", "tb11", "or24", "or26"};
constexpr Template kOther{"or8", "tb6", "tb19", "tb8", "or16", "or10", "tb10", "or23", "or25"};

void makeHigher(UIBase* control, float by) {
    if (control)
        control->setContentSize(
            {control->getContentSize().width, control->getContentSize().height + by});
}

// The bubble grows about its middle, as the line does; all else keeps to the line's top.
void growBubble(UIBase* line, const Template& names, size_t textLines) {
    constexpr float kLineHeight = 30;
    UIBase* bubble = line->findChildByName(names.bubble);
    if (!bubble) return;
    // One line's height is added to those of the text: three lines need 4 * 30 = 120, so a bubble
    // of 90 grows by 30.
    const float growth = float(textLines + 1) * kLineHeight - bubble->getContentSize().height;
    for (UIBase* grown : {line, bubble, line->findChildByName(names.text)})
        makeHigher(grown, growth);
    for (UIBase* element : line->getElements()) {
        // A line that grows by 30 about its middle has its top 15 higher, so the other elements
        // move up by that half. The bubble stays in the middle and reaches the new top by its own
        // growth.
        if (element != bubble)
            element->setDesignPosition(element->getPosition() + Vec2(0, growth / 2));
    }
}

void showText(UIBase* line, const Template& names, const std::string& text) {
    // An emoji takes the place of the whole bubble, so nothing after this block applies to it.
    if (const std::optional<int> emoji = findEmoji(text)) {
        line->hide(names.bubble);
        line->show(names.emojiHolder);
        createEmoji(line->findChildByName(names.emojiAnchor), *emoji);
        return;
    }
    const std::vector<std::string> pieces = breakChatText(text);
    std::string broken;
    for (const std::string& piece : pieces) broken += (broken.empty() ? "" : "\n") + piece;
    // One or two lines keep the bubble's height from the layout.
    if (pieces.size() >= 3) growBubble(line, names, pieces.size());
    // What somebody has written keeps the lines in which it was written.
    auto* label = line->findChildByName<cc::UILabelBase*>(names.text);
    if (label && label->getBaseLabel()) label->getBaseLabel()->setBalance(false);
    line->setText(names.text, broken);
}

// Uses the names of the other side directly, because createChatLine() shows the player's own
// challenge as a plain sentence.
void showChallenge(UIBase* line, const ChatMessage::Challenge& challenge) {
    line->hide(kOther.bubble);
    line->show("or14");
    line->show("bt4");
    line->setText("tb17", challenge.maxLevel);
    line->setText("tb18", challenge.power);
    line->setText("tb12", challenge.shown.cost);
    if (!challenge.shown.isCoin) line->setState("or15", 1);
}

}  // namespace

UIBase* createChatLine(const ChatData& data, const ChatMessage& message) {
    const Template& names = data.isMe ? kOwn : kOther;
    auto* line = forms().createUIControlByName<UIBase*>("chat_room", names.line, true);
    if (!line) return nullptr;
    // Hidden first, since it is not yet known which of them the message needs; the early return
    // below relies on it too.
    for (const char* control : {names.emojiHolder, "or14", "bt4"}) line->hide(control);
    for (const char* label : {names.time, "tb15"}) line->setText(label, data.getClockText());
    // Without a sender the row keeps its time and gets no profile, name or content.
    if (!message.userName) return line;

    // The labels take the name that showProfile() returns, not the one in the message.
    const std::string name =
        showProfile(line->findChildByName(names.avatar), message.userInfo, *message.userName);
    for (const char* label : {names.name, names.secondName, "tb13"}) line->setText(label, name);
    if (message.challenge && data.isMe) {
        showText(line, names, "You sent a challenge!");
    } else if (message.challenge) {
        showChallenge(line, *message.challenge);
    } else if (message.text) {
        showText(line, names, *message.text);
    }
    return line;
}

Node* createEmoji(Node* holder, int emoji) {
    const std::vector<int>& picture = the<RDEmojiData>().getEmojiData(emoji).emojiPicture;
    // The picture must be exactly two numbers, the animation and its action; any other length
    // gives null, as a missing holder does.
    Node* shown =
        holder && picture.size() == 2 ? cc::AniPlayer::create(picture[0], picture[1]) : nullptr;
    if (shown) holder->addChild(shown);
    return shown;
}

}  // namespace zok
