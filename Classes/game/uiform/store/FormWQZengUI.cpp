#include "game/uiform/store/FormWQZengUI.h"

#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kGift = 100;

}  // namespace

FormWQZengUI::FormWQZengUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTap("or4", [this] { close(); });
}

void FormWQZengUI::onEnter() {
    UICustomBase::onEnter();
    player().setFragment(kWingmanFragments, kGift);
}

}  // namespace zok
