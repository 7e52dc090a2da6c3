/*
 * Stores what one form leaves for the next, and can put a side picture behind a node.
 */
#include "player/MenuState.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace zok {

MenuState::MenuState() = default;
MenuState::~MenuState() = default;

void MenuState::disposeBuySccucessItemData(int kind, int value) {
    lastBoughtKind = kind;
    lastBoughtValue = value;
}

void MenuState::setSccucessItemData(int kind, int value) {
    pendingRewardKind = kind;
    pendingRewardValue = value;
}

void MenuState::showPadSide(Node* node, bool show) {
    // False adds nothing, but it does not take away the picture of an earlier call either.
    if (!show) return;
    Sprite* side = Sprite::create("background/side.jpg");
    // Without the picture the node stays as it is.
    if (!side) return;
    const Size window = Director::get().getWinSize();
    side->setPosition(window.middle());
    side->setScale(0.5f);
    node->addChild(side, -1);
}

}  // namespace zok
