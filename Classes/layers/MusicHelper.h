#pragma once

#include <string>
#include <vector>

// The sounds of the older screen kit. The player's switches for music and effects do not reach it.
class MusicHelper {
public:
    // Made at the first call, and anew after it was purged, which ends all its sounds.
    static MusicHelper& shared();
    static void purgeShared();
    ~MusicHelper();

    // --- effects

    // Returns the effect's id, or -1 when nothing plays.
    int playEffect(const std::string& file, bool loop);
    void stopEffect(int id);
    // Paused effects go on without being heard.
    void pauseEffect();
    void resumeEffect();

    // --- music, one at a time

    void playMusic(const std::string& file, bool loop);
    void loadMusic(const std::string& file);
    // Releasing frees the music's data too.
    void stopMusic(bool release);
    void unLoadMusic() { stopMusic(true); }
    // Paused music goes on without being heard.
    void pauseMusic();
    void resumeMusic();

    // --- its own switches

    void setm_bPlayMusic(bool on) { playsMusic_ = on; }
    bool getm_bPlayMusic() const { return playsMusic_; }
    void setm_bPlayEffect(bool on) { playsEffects_ = on; }
    bool getm_bPlayEffect() const { return playsEffects_; }

    // --- effects that are read ahead together, and dropped together

    using Files = std::vector<std::string>;
    Files gameEffects;
    Files uiEffects;
    Files commonEffects;

    void loadGAMEEffect() const { load(gameEffects); }
    void loadUIEffect() const { load(uiEffects); }
    void loadCOMMONEffect() const { load(commonEffects); }
    void unLoadGAMEEffect() const { unload(gameEffects); }
    void unLoadUIEffect() const { unload(uiEffects); }
    void unLoadCOMMONEffect() const { unload(commonEffects); }

private:
    MusicHelper();
    static void load(const Files& files);
    static void unload(const Files& files);

    bool playsMusic_ = true;
    bool playsEffects_ = true;
};
