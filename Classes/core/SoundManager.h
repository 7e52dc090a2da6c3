#pragma once

#include <string>

#include "zokCore/component/SoundManager.h"

// The game's own music and effects by name, played through the framework's sound manager.
class SoundManager {
public:
    // The numbers are those of the design data.
    enum MusicKind : int {
        kTitleMusic,
        kMenuMusic,
        kLevelMusic,
        kOtherLevelMusic,
        kEndlessMusic,
        kBossMusic,
        kOtherBossMusic,
        kDoubleSpeedMusic,
        kPvpMusic,
    };
    enum SoundEffect : int {
        kLevelUp,
        kPowerUp,
        kMaxPower,
        kChangePlane,
        kWarning,
        kUnlock,
        kPayment,
        kBuy,
        kRecycle,
        kMerge,
        kOpenBox,
        kFallingGold,
        kTakeOff,
        kDoubleSpeed,
        kJewel,
        kOtherJewel,
        kRinging,
        kFlyingCoin,
        kFlyingStar,
        kClick,
    };

    // Once. Any number outside the list does nothing.
    static void playSound(SoundEffect effect);
    static void playEffectSound(SoundEffect effect) { playSound(effect); }
    static void playSound(const std::string& path, bool loop) { playSound(path, 1, loop); }
    static void playSound(const std::string& path, float volume, bool loop);
    // Empty outside the list.
    static std::string getEffectFileName(SoundEffect effect);

    // In a loop, and from its start even when it is on already.
    static void playMusic(MusicKind kind);
    static void playMusic(const std::string& path);

    // Everything that stands above.
    static void preloadSounds();

    // --- see `cc::SoundManager`

    static void preloadSound(const std::string& path) { manager().preloadSound(path); }
    static void unloadEffect(const std::string& path) { manager().unloadEffect(path); }
    static void preloadMusic(const std::string& path) { manager().preloadMusic(path); }
    static void setAllSoundStop() { manager().setAllSoundStop(); }
    static void setMusicStop() { manager().setMusicStop(); }
    static void setMusicPause() { manager().setMusicPause(); }
    static void setMusicResume() { manager().setMusicResume(); }
    static bool isMusicCanPlay() { return manager().isMusicCanPlay(); }
    static bool isSoundCanPlay() { return manager().isSoundCanPlay(); }
    static void setMusicCanPlay(bool on) { manager().setMusicCanPlay(on); }
    static void setSoundCanPlay(bool on) { manager().setSoundCanPlay(on); }
    static void setSoundVolume(float volume) { manager().setSoundVolume(volume); }
    static void setMusicVolume(float volume) { manager().setMusicVolume(volume); }
    static void pauseAll() { manager().pauseAll(); }
    static void resumeAll() { manager().resumeAll(); }

private:
    static cc::SoundManager& manager() { return cc::SoundManager::getInstance(); }
};
