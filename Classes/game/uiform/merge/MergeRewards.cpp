/*
 * Marks a gift by clearing its kind's flag just before the reward is broadcast; `countReward` then
 * finds it cleared, counts no video and sets it again for the next reward.
 */
#include "game/uiform/merge/MergeRewards.h"

#include "platform/videoADManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok::merge {

namespace {

auto comesFromVideo(MovieType kind) {
    return player().rewardFromVideo[kind == kMergeSpeedVideo ? 0 : 1];
}

}  // namespace

void sendFreeReward(MovieType kind) {
    comesFromVideo(kind) = false;
    broadcastPosted(videoADManager::getPlacement(kind));
}

void countReward(MovieType kind) {
    // Coin rain is asked first, since its index would be 1, the flag of another kind.
    if (kind == kCoinRainVideo || comesFromVideo(kind)) return player().setWatchADCount(1);
    comesFromVideo(kind) = true;
}

}  // namespace zok::merge
