/*
 * Loads a sound and hands it out in pieces. `load` leaves a long sound in `encoded_` and a short
 * one in `samples_`, and `SoundReader` goes by that: it makes its own decoder or copies samples.
 * Readers share the constant clip, each with its own position.
 */
#include "engine/service/SoundClip.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/SoundDecoder.h"

namespace engine {

namespace {

constexpr double kLongestDecoded = 10;  // seconds

}  // namespace

std::shared_ptr<const SoundClip> SoundClip::load(const std::string& path) {
    const auto clip = std::make_shared<SoundClip>();
    clip->encoded_ = Files::get().readBytes(path);
    SoundDecoder decoder(clip->encoded_);
    if (!decoder.isOpen()) {
        log("no sound: %s", path.c_str());
        return nullptr;
    }
    if (decoder.seconds() > kLongestDecoded) return clip;

    constexpr size_t kStep = 4096;
    size_t frames = 0, got = kStep;
    while (got == kStep) {
        // Makes room for a full step first; a short step ends the loop. 5,000 frames come as 4,096
        // and 904, and the samples are then cut to 10,000.
        clip->samples_.resize((frames + kStep) * 2);
        got = decoder.read(&clip->samples_[frames * 2], kStep, false);
        frames += got;
    }
    clip->samples_.resize(frames * 2);
    // The decoder refers to these bytes, so they go after its last read.
    clip->encoded_.clear();
    clip->encoded_.shrink_to_fit();
    return clip;
}

SoundReader::SoundReader(std::shared_ptr<const SoundClip> clip, bool loop)
    : clip_(std::move(clip)), loop_(loop) {
    if (!clip_->encoded_.empty()) decoder_ = std::make_unique<SoundDecoder>(clip_->encoded_);
}

SoundReader::~SoundReader() = default;

size_t SoundReader::read(float* samples, size_t frames) {
    if (decoder_) return decoder_->read(samples, frames, loop_);

    const std::vector<float>& all = clip_->samples_;
    size_t done = 0;
    while (done < frames * 2 && position_ < all.size()) {
        // A looping clip of 3 frames, asked for 8, is copied as 3, 3 and 2. `position_` counts
        // samples, so it is 4 then.
        const size_t count = std::min(frames * 2 - done, all.size() - position_);
        std::copy_n(&all[position_], count, samples + done);
        done += count;
        position_ += count;
        if (loop_ && position_ == all.size()) position_ = 0;
    }
    return done / 2;
}

}  // namespace engine
