#pragma once

#include <SDL.h>
#include <sndfile.h>

#include <cstddef>
#include <vector>

namespace engine {

// Decodes a sound file that lies in memory, which must outlive this.
class SoundDecoder {
public:
    explicit SoundDecoder(const std::vector<unsigned char>& file);
    ~SoundDecoder();
    SoundDecoder(const SoundDecoder&) = delete;
    SoundDecoder& operator=(const SoundDecoder&) = delete;

    bool isOpen() const { return file_ && converted_; }
    double seconds() const { return static_cast<double>(info_.frames) / info_.samplerate; }

    // Gives stereo frames at the rate of all clips; fewer than asked only at the end, which a
    // looping sound never reaches.
    size_t read(float* samples, size_t frames, bool loop);

private:
    void decodeSome(bool loop);

    const std::vector<unsigned char>& bytes_;
    sf_count_t position_ = 0;  // in the bytes
    SF_INFO info_{};
    SNDFILE* file_;
    SDL_AudioStream* converted_ = nullptr;
    bool hasFrames_ = false;
    bool atEnd_ = false;
};

}  // namespace engine
