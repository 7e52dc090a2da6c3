#pragma once

#include <string>
#include <vector>

namespace engine {

// While it lives, sounds go to it instead of the device. For tests: their time passes with the
// frames, and every sound is remembered.
class SoundRecorder {
public:
    struct Sound {
        int id;
        std::string file;  // as it was asked for
        bool loop;
        float volume;
        bool paused;
        bool playing;  // neither stopped nor at its end
    };

    SoundRecorder();
    ~SoundRecorder();
    SoundRecorder(const SoundRecorder&) = delete;
    SoundRecorder& operator=(const SoundRecorder&) = delete;

    // All sounds so far, in the order of their start.
    std::vector<Sound> sounds() const;

    // What is heard during the next seconds: left and right by turns, 44,100 pairs a second.
    std::vector<float> listen(float seconds);
};

}  // namespace engine
