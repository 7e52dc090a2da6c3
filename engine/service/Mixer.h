#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/service/SoundClip.h"

namespace engine {

// Mixes all that plays and feeds the sound device with it. The game plays through `Audio`.
class Mixer {
public:
    // One playing of a sound.
    struct Voice {
        std::string file;
        std::unique_ptr<SoundReader> reader;
        const void* owner = nullptr;
        bool loop = false;
        float volume = 1;
        bool paused = false;
        bool over = false;  // stopped or at its end

        int id = -1;
        bool started = false;
        // Of its volume. The same sound several times from the same frame on is as loud as once.
        float share = 1;
        float gain = 0;  // follows the target within one step of mixing, so that nothing clicks

        float getTarget() const { return paused || over ? 0 : volume * share; }
    };

    static Mixer& get();

    // Returns the id of the voice, which is never used again, or -1 when too many are playing. It
    // starts with the next frame: what is done to it until then holds from its first sample on.
    int play(Voice voice);

    // Changes the owner's voice of this id, if it is still there, or all its voices.
    void change(const void* owner, int id, const std::function<void(Voice& voice)>& change);
    void changeAll(const void* owner, const std::function<void(Voice& voice)>& change);

    // Closes the device when nothing plays. It opens again with the next sound.
    void rest();

private:
    friend class SoundRecorder;

    Mixer() = default;
    void openDevice();
    void closeDevice();
    void setRecording(bool recording);
    void startWaiting();
    // How many start with this one, and are the same sound; itself too.
    int countTwins(const Voice& voice) const;
    // Writes the next frames, left and right by turns, and lets their time pass.
    void mix(float* samples, size_t frames);
    void add(Voice& voice, float* samples, size_t frames);

    unsigned device_ = 0;  // 0: closed

    // The device asks for samples on a thread of its own.
    std::mutex mutex_;
    std::vector<Voice> voices_;
    std::vector<float> buffer_;
    int lastId_ = 0;
    bool recording_ = false;  // without a device, and voices that are over are kept
};

}  // namespace engine
