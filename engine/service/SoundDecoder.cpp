/*
 * Decodes a sound file from memory with libsndfile and converts it with an SDL audio stream to the
 * format of all clips. `read` has `decodeSome` push pieces into the stream until enough converted
 * bytes lie there, and then takes them out. `position_` is the place in the file, which libsndfile
 * moves through the callbacks. At the end of the file, `decodeSome` rewinds for a loop, or flushes
 * the stream and sets `atEnd_`.
 */
#include "engine/service/SoundDecoder.h"

#include <algorithm>

#include "engine/service/SoundClip.h"

namespace engine {

namespace {

constexpr size_t kFrameSize = 2 * sizeof(float);

}  // namespace

SoundDecoder::SoundDecoder(const std::vector<unsigned char>& file) : bytes_(file) {
    static SF_VIRTUAL_IO memory = {
        [](void* self) {
            return static_cast<sf_count_t>(static_cast<SoundDecoder*>(self)->bytes_.size());
        },
        [](sf_count_t offset, int whence, void* self) {
            auto* decoder = static_cast<SoundDecoder*>(self);
            const auto size = static_cast<sf_count_t>(decoder->bytes_.size());
            if (whence == SEEK_CUR) offset += decoder->position_;
            if (whence == SEEK_END) offset += size;
            // An offset of -20 from the end of 100 bytes gives 80, and one past the end gives 100,
            // so reading stays inside the bytes.
            return decoder->position_ = std::clamp<sf_count_t>(offset, 0, size);
        },
        [](void* to, sf_count_t count, void* self) {
            auto* decoder = static_cast<SoundDecoder*>(self);
            const auto size = static_cast<sf_count_t>(decoder->bytes_.size());
            count = std::min(count, size - decoder->position_);
            std::copy_n(decoder->bytes_.begin() + decoder->position_, count,
                        static_cast<unsigned char*>(to));
            decoder->position_ += count;
            return count;
        },
        nullptr,
        [](void* self) { return static_cast<SoundDecoder*>(self)->position_; },
    };
    file_ = sf_open_virtual(&memory, SFM_READ, &info_, this);
    if (!file_) return;
    converted_ = SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(info_.channels),
                                    info_.samplerate, AUDIO_F32SYS, 2, SoundClip::kRate);
}

SoundDecoder::~SoundDecoder() {
    SDL_FreeAudioStream(converted_);
    sf_close(file_);
}

size_t SoundDecoder::read(float* samples, size_t frames, bool loop) {
    const auto wanted = static_cast<int>(frames * kFrameSize);
    while (!atEnd_ && SDL_AudioStreamAvailable(converted_) < wanted) decodeSome(loop);
    const int got = SDL_AudioStreamGet(converted_, samples, wanted);
    return got < 0 ? 0 : static_cast<size_t>(got) / kFrameSize;
}

void SoundDecoder::decodeSome(bool loop) {
    float samples[4096];
    // Counted in frames: the 4,096 floats hold 4,096 mono frames or 2,048 stereo ones.
    const auto count = sf_readf_float(file_, samples, 4096 / info_.channels);
    if (count > 0) {
        hasFrames_ = true;
        const auto size = static_cast<size_t>(count * info_.channels) * sizeof(float);
        SDL_AudioStreamPut(converted_, samples, static_cast<int>(size));
    } else if (loop && hasFrames_) {
        // The stream is not flushed here, so the end runs on into the beginning. If the next pass
        // decodes nothing, the cleared `hasFrames_` ends the sound instead of rewinding forever.
        sf_seek(file_, 0, SEEK_SET);
        hasFrames_ = false;
    } else {
        // Brings out what the converter holds back while it waits for more input; the last moments
        // would be missing otherwise.
        SDL_AudioStreamFlush(converted_);
        atEnd_ = true;
    }
}

}  // namespace engine
