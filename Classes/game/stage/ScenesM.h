#pragma once

namespace zok {

// The editor scene that a battle plays: a strip of 1,440 x 19,200 points. The battle layer owns it.
struct ScenesM {
    static constexpr int kWidth = 1440;
    static constexpr int kHeight = 19200;

    explicit ScenesM(int id = 0) : sceneId(id) {}

    // Puts that scene into the scene-data manager, in place of the one before.
    void load(int id);

    // Tells one loaded scene from the next, even from the same one loaded again.
    static inline unsigned loadCount = 0;

    int sceneId;
    int height = kHeight;
};

}  // namespace zok
