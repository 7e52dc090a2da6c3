#pragma once

#include "platform/MovieType.h"

// The lucky box gives speed-ups and king boxes under the names of their videos' rewards. These two
// keep such a gift from counting as a watched video.
namespace zok::merge {

void sendFreeReward(MovieType kind);
// For every reward that arrives.
void countReward(MovieType kind);

}  // namespace zok::merge
