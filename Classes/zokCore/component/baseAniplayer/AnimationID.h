#pragma once

namespace cc {

enum class AniPlayState {
    Loop,
    Once,  // stays on the last picture and reports the end
    Over   // a still picture, which reports the end all the time
};

// Skeletons play forward only.
enum class AniPlayType { Forward, Backward };

// What an animation player is to play. Both numbers are -1 where the design data has no picture.
struct AnimationID {
    int animationId = -1;  // its place in the scene data's list of actors
    int actionId = -1;
    int keyFrame = 0;  // of a still picture
    bool selfUpdate = true;
    AniPlayState state = AniPlayState::Loop;
    AniPlayType type = AniPlayType::Forward;
};

}  // namespace cc
