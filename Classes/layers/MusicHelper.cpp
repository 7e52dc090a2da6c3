/*
 * Passes the sound calls of the screens on to the engine's jukebox and adds two switches, three
 * lists of effects and a lifetime of its own. The switches are read when a sound starts: effects
 * that are off are not played at all, while music that is off is played at volume 0. Pausing works
 * through the volume alone, so positions in the sounds move on.
 */
#include "layers/MusicHelper.h"

#include <memory>

#include "engine/service/Jukebox.h"

namespace {

engine::Jukebox& jukebox() {
    return engine::Jukebox::get();
}

std::unique_ptr<MusicHelper>& slot() {
    static std::unique_ptr<MusicHelper> instance;
    return instance;
}

}  // namespace

MusicHelper& MusicHelper::shared() {
    // Uses reset with new because the constructor is private, out of reach for std::make_unique.
    if (!slot()) slot().reset(new MusicHelper);
    return *slot();
}

// References taken from shared() earlier dangle after this, so callers should fetch the helper
// anew each time.
void MusicHelper::purgeShared() {
    slot() = nullptr;
}

// Fills the list only; nothing is read before loadCOMMONEffect. The lists for game and UI start
// empty, and loading them does nothing until someone fills them.
MusicHelper::MusicHelper()
    : commonEffects{
          "sound/click.mp3",       "sound/hover.ogg",        "sound/hitcoll2.ogg",
          "sound/pop_star.mp3",    "sound/hwin.ogg",         "sound/ready.mp3",
          "sound/score.ogg",       "sound/exp5/combo11.ogg", "sound/exp5/combo6.ogg",
          "sound/exp5/combo1.ogg", "sound/exp5/combo.ogg",   "sound/achieveOneAch.mp3",
          "sound/rate_good.mp3",   "sound/rate_cool.mp3",    "sound/rate_excellent.mp3",
          "sound/relivetime.mp3",  "sound/se001.ogg",        "sound/se002.ogg",
          "sound/se003.ogg",       "sound/se004.ogg",        "sound/se005.ogg",
          "sound/se006.ogg",       "sound/se007.ogg",        "sound/se008.ogg",
      } {}

MusicHelper::~MusicHelper() {
    jukebox().end();
}

// --- effects

int MusicHelper::playEffect(const std::string& file, bool loop) {
    return playsEffects_ ? jukebox().playEffect(file, loop) : -1;
}

void MusicHelper::stopEffect(int id) {
    jukebox().stopEffect(id);
}

void MusicHelper::pauseEffect() {
    // Acts on the volume of the effects as a whole, not on a single id.
    jukebox().setEffectsVolume(0);
}

void MusicHelper::resumeEffect() {
    jukebox().setEffectsVolume(1);
}

// --- music

void MusicHelper::playMusic(const std::string& file, bool loop) {
    // The old track goes first, so asking for the file that is already playing starts it again
    // from the beginning.
    stopMusic(true);
    jukebox().setMusicVolume(playsMusic_ ? 1 : 0);
    jukebox().playMusic(file, loop);
}

void MusicHelper::loadMusic(const std::string& file) {
    jukebox().preloadMusic(file);
}

void MusicHelper::stopMusic(bool release) {
    jukebox().stopMusic(release);
}

void MusicHelper::pauseMusic() {
    jukebox().setMusicVolume(0);
}

void MusicHelper::resumeMusic() {
    jukebox().setMusicVolume(1);
}

// --- groups

void MusicHelper::load(const Files& files) {
    for (const std::string& file : files) jukebox().preloadEffect(file);
}

void MusicHelper::unload(const Files& files) {
    for (const std::string& file : files) jukebox().unloadEffect(file);
}
