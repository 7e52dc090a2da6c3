/*
 * Makes sound files of one constant level and finds the peak of samples. Together they measure a
 * volume: a sound written at 0.5 whose loudest sample is 0.25 was played at half volume.
 */
#pragma once

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <string>
#include <vector>

// Writes a sound that stays at one level, so that what is heard tells its volume. Gives the path.
inline std::string makeSound(const std::string& path, float seconds, float level = 0.5f,
                             int format = SF_FORMAT_WAV | SF_FORMAT_FLOAT, int rate = 44100,
                             int channels = 1) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = channels;
    info.format = format;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    // Half a second at 44100 gives 22050 frames. A frame has one sample for each channel, so
    // stereo needs 44100 values.
    const auto frames = static_cast<sf_count_t>(seconds * static_cast<float>(rate));
    const std::vector<float> samples(static_cast<size_t>(frames * channels), level);
    sf_writef_float(file, samples.data(), frames);
    sf_close(file);
    return path;
}

// Takes negative samples by their size; no samples give 0.
inline float loudest(const std::vector<float>& samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}
