/*
 * Draws a random shop prize when the form enters and lets a reel run through pictures until it
 * stops at that prize. Each change of picture is a timer of its own, set up in advance.
 */
#include "game/uiform/store/FormNewNormalBox.h"

#include "data/RDShopBoxRewardData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr int kSteps = 8;
constexpr int kFirstPicture = 6;
constexpr float kStepSeconds = 0.1f;

}  // namespace

FormNewNormalBox::FormNewNormalBox(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormNewNormalBox::onEnter() {
    UICustomBase::onEnter();
    // Checked before the draw, so that without a slot for the reel no prize is drawn.
    if (!findChildByName("or2")) return;
    const ShopBoxReward* prize = the<RDShopBoxRewardData>().getDataByRandom();
    if (!prize || prize->prizePicture.size() != 2) return;

    const cc::AnimationID icon{prize->prizePicture[0], prize->prizePicture[1]};
    auto* reel = cc::AniPlayer::create(icon);
    if (!reel) return;
    addTo("or2", reel);
    for (int step = 1; step <= kSteps; ++step) {
        // Steps 1 to 7 show pictures 6 to 12, at 0.1 to 0.7 seconds. Step 8, at 0.8 seconds, sets
        // the prize's own action.
        const int picture = step < kSteps ? kFirstPicture + step - 1 : icon.actionId;
        after(kStepSeconds * static_cast<float>(step),
              [reel, picture] { reel->getInnerPlayer()->setActionID(picture, true, 0); });
    }
}

}  // namespace zok
