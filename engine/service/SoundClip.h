#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class SoundDecoder;

// The sound of one file, whose format is told by its content. A short one is decoded once; music
// stays encoded, because it is ten times as large when decoded, and is decoded while it plays.
class SoundClip {
public:
    // What everything is converted to: floats, left and right by turns.
    static constexpr int kRate = 44100;

    // Null when the file is missing or holds no sound.
    static std::shared_ptr<const SoundClip> load(const std::string& path);

private:
    friend class SoundReader;

    std::vector<unsigned char> encoded_;  // or
    std::vector<float> samples_;
};

// Plays a clip from its beginning to its end or round and round.
class SoundReader {
public:
    SoundReader(std::shared_ptr<const SoundClip> clip, bool loop);
    ~SoundReader();

    // Returns how many frames (pairs of samples) were written; fewer only at the end.
    size_t read(float* samples, size_t frames);

private:
    std::shared_ptr<const SoundClip> clip_;
    std::unique_ptr<SoundDecoder> decoder_;  // null for a decoded clip
    size_t position_ = 0;
    bool loop_;
};

}  // namespace engine
