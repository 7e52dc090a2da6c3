/*
 * Turns the game's numbers for music and effects into file paths and hands them to the framework's
 * sound manager. The numbers index the two tables directly, so the order of a table must match its
 * enum in the header. Playing by number ends in the overload that takes a path.
 */
#include "core/SoundManager.h"

namespace {

// By their numbers.
constexpr const char* kMusic[] = {
    "sounds/fengmian.mp3", "sounds/gameui1.mp3",      "sounds/gamein1.mp3",
    "sounds/gamein2.mp3",  "sounds/endless1.mp3",     "sounds/boss1.mp3",
    "sounds/boss2.mp3",    "sounds/sudu2beijing.mp3", "sounds/pvpmusic.mp3",
};
// One file may serve several numbers: 6 and 14 share one here.
constexpr const char* kEffects[] = {
    "sounds/levelup.mp3",       "sounds/powerup.mp3",      "sounds/maxpower.mp3",
    "sounds/changeflyship.mp3", "sounds/warning3.mp3",     "sounds/duangduang.mp3",
    "sounds/baoshi1.mp3",       "sounds/maifeiji.mp3",     "sounds/huishou.mp3",
    "sounds/hecheng.mp3",       "sounds/kaixiang.mp3",     "sounds/diaogold.mp3",
    "sounds/takeoff.mp3",       "sounds/sudux2.mp3",       "sounds/baoshi1.mp3",
    "sounds/baoshi2.mp3",       "sounds/dingdingding.mp3", "sounds/flycoin.mp3",
    "sounds/xxfei.mp3",         "sounds/click.mp3",
};

template <size_t count>
std::string pathAt(const char* const (&paths)[count], int index) {
    // The sign is tested before the cast, which would turn -1 into a huge index. Outside the table
    // the path is empty.
    return index >= 0 && size_t(index) < count ? paths[index] : "";
}

}  // namespace

void SoundManager::playSound(SoundEffect effect) {
    playSound(getEffectFileName(effect), false);
}

void SoundManager::playSound(const std::string& path, float volume, bool loop) {
    // The manager takes the loop flag before the volume, the other way round than this method.
    manager().playSound(path, loop, volume, nullptr);
}

std::string SoundManager::getEffectFileName(SoundEffect effect) {
    return pathAt(kEffects, effect);
}

void SoundManager::playMusic(MusicKind kind) {
    playMusic(pathAt(kMusic, kind));
}

void SoundManager::playMusic(const std::string& path) {
    manager().playMusic(path, true, 1, nullptr, true);
}

void SoundManager::preloadSounds() {
    for (const char* path : kMusic) preloadMusic(path);
    for (const char* path : kEffects) preloadSound(path);
}
