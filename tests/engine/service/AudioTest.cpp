/*
 * Plays sounds into a recorder and checks the samples that come out. The sound files hold a steady
 * level, so the expected mix is a plain sum of levels times volumes. listen() lets the sounds run
 * on for the given seconds and returns what was heard, which is why some calls drop the result and
 * serve only to pass time.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/scene/Director.h"
#include "engine/service/Audio.h"
#include "engine/service/Jukebox.h"
#include "engine/service/SoundRecorder.h"
#include "tests/support/Sounds.h"
#include "tests/support/TempFolder.h"

using engine::Audio;
using engine::Jukebox;
using engine::SoundRecorder;

class AudioTest : public testing::Test {
protected:
    // Members are destroyed in reverse order: the player goes first, then the recorder, and the
    // folder with the sound files last.
    TempFolder folder_;
    SoundRecorder recorder_;
    Audio audio_;
};

TEST_F(AudioTest, playsFilesByTheirContent) {
    struct Case {
        int format, rate, channels;
    };
    const Case cases[] = {
        {SF_FORMAT_WAV | SF_FORMAT_PCM_16, 44100, 2},
        {SF_FORMAT_WAV | SF_FORMAT_PCM_U8, 11025, 1},
        {SF_FORMAT_OGG | SF_FORMAT_VORBIS, 48000, 2},
        {SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 44100, 1},
    };
    int number = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.format);
        // Each file is named .mp3 whatever it holds, so only its content can tell the player the
        // format.
        const std::string file = makeSound(folder_.file(std::to_string(++number) + ".mp3"), 0.5f,
                                           0.5f, c.format, c.rate, c.channels);
        EXPECT_GT(audio_.play(file), 0);
        const auto heard = recorder_.listen(0.4f);
        // From here on the beginning, where encoders swing, is over.
        EXPECT_NEAR(heard[20000], 0.5f, 0.1f);
        EXPECT_NEAR(heard[20001], 0.5f, 0.1f);
        // The sound lasts 0.5 s; after 0.4 s and these 0.2 s it is over, and the next 0.1 s must
        // be silent.
        recorder_.listen(0.2f);
        EXPECT_EQ(loudest(recorder_.listen(0.1f)), 0);
        EXPECT_FALSE(recorder_.sounds().back().playing);
    }

    folder_.write("text.mp3", "no sound at all");
    // A call that starts nothing answers -1, be it for content that is no sound, a missing file or
    // an empty name.
    EXPECT_EQ(audio_.play(folder_.file("text.mp3")), -1);
    EXPECT_EQ(audio_.play("missing.mp3"), -1);
    EXPECT_EQ(audio_.play(""), -1);
}

TEST_F(AudioTest, keepsASwitchedOffLoopSilentFromItsFirstSample) {
    const int loop = audio_.play(makeSound(folder_.file("loop.mp3"), 0.1f), true, 0.8f);
    // Both calls come before the first listen(), so not one sample at the starting volume of 0.8
    // may slip out.
    audio_.setVolume(loop, 0);
    audio_.pause(loop);
    EXPECT_EQ(loudest(recorder_.listen(1)), 0);

    audio_.resumeAll();
    EXPECT_EQ(loudest(recorder_.listen(1)), 0);
    // The new volume replaces the 0.8 and does not multiply with it: 0.5 * 0.5 = 0.25. The 0.1 s
    // that is skipped leaves room for a gradual rise.
    audio_.setVolume(loop, 0.5f);
    recorder_.listen(0.1f);
    for (float sample : recorder_.listen(1)) ASSERT_NEAR(sample, 0.25f, 0.001f);
}

TEST_F(AudioTest, neverTouchesAnotherSoundThroughAnOldId) {
    const std::string file = makeSound(folder_.file("shot.mp3"), 0.1f);
    std::set<int> ids;
    for (int i = 0; i < 100; ++i) {
        const int id = audio_.play(file);
        EXPECT_TRUE(ids.insert(id).second);
        // The hundredth sound keeps running for the check at the end. The others run out first: 8
        // frames of 1/60 s make 0.133 s, and the sound lasts 0.1 s.
        if (i == 99) break;
        // Frames let the time of the recorded sounds pass.
        for (int frame = 0; frame < 8; ++frame) engine::Director::get().step(1 / 60.0f);
        EXPECT_FALSE(recorder_.sounds().back().playing);
    }
    for (int id : ids) {
        // The set is sorted and the newest id is taken to be the largest, so this skips the one
        // sound that still plays.
        if (id == *ids.rbegin()) continue;
        audio_.stop(id);
        audio_.pause(id);
        audio_.setVolume(id, 0);
    }
    audio_.stop(-1);
    EXPECT_NEAR(recorder_.listen(0.05f).back(), 0.5f, 0.001f);
}

TEST_F(AudioTest, refusesNewSoundsRatherThanCutOffRunningOnes) {
    const std::string file = makeSound(folder_.file("shot.mp3"), 1, 0.01f);
    int playing = 0;
    // The limit of 1000 ends the loop even if no sound is ever refused.
    while (playing < 1000 && audio_.play(file) > 0) {
        ++playing;
        // Copies that start together do not add up, so a moment must pass between them for the sum
        // below to count each one.
        recorder_.listen(0.001f);
    }
    EXPECT_GE(playing, 32);
    EXPECT_LT(playing, 1000);
    // All accepted sounds must still run: 40 of them, for example, give 40 * 0.01 = 0.4.
    EXPECT_NEAR(recorder_.listen(0.5f).back(), 0.01f * static_cast<float>(playing), 0.001f);
    recorder_.listen(1);
    EXPECT_GT(audio_.play(file), 0);
}

TEST_F(AudioTest, neitherAddsUpCopiesNorClips) {
    const std::string shot = makeSound(folder_.file("shot.mp3"), 1, 0.3f);
    const std::string blast = makeSound(folder_.file("blast.mp3"), 1, 0.4f);
    // A stopped copy must not count as a running one: the five that follow have to give 0.3,
    // neither silence nor 1.5.
    audio_.stop(audio_.play(shot));
    for (int i = 0; i < 5; ++i) audio_.play(shot);
    EXPECT_NEAR(loudest(recorder_.listen(0.1f)), 0.3f, 0.001f);
    audio_.play(blast);
    EXPECT_NEAR(loudest(recorder_.listen(0.1f)), 0.7f, 0.001f);
    // These blasts start apart, so they do add up; a bare sum would reach 0.3 + 0.4 + 8 * 0.4 =
    // 3.9, yet the peak has to stay below 1.
    for (int i = 0; i < 8; ++i) {
        audio_.play(blast);
        recorder_.listen(0.01f);
    }
    const float peak = loudest(recorder_.listen(0.1f));
    EXPECT_GT(peak, 0.9f);
    EXPECT_LT(peak, 1);
}

TEST_F(AudioTest, loopsLongMusicWithoutAGap) {
    const std::string file = makeSound(folder_.file("music.mp3"), 11);
    const int music = audio_.play(file, true);
    // Dropping the file from the cache must not disturb the music that is playing from it.
    audio_.uncache(file);
    recorder_.listen(1);
    // Seconds 1 to 23 are heard here, which takes in the seams at 11 s and 22 s.
    for (float sample : recorder_.listen(22)) ASSERT_NEAR(sample, 0.5f, 0.001f);

    // Nothing clicks when it pauses, goes on and stops.
    float last = 0.5f;
    for (const auto& change : {&Audio::pause, &Audio::resume, &Audio::stop}) {
        (audio_.*change)(music);
        for (float sample : recorder_.listen(0.1f)) {
            // Neighbouring samples may differ by 0.01 at most, so the way from 0.5 to 0 takes
            // about 50 samples or more. The last sample carries over into the next change.
            ASSERT_NEAR(sample, last, 0.01f);
            last = sample;
        }
        EXPECT_EQ(last, change == &Audio::resume ? 0.5f : 0);
    }
}

TEST_F(AudioTest, endsWithoutTheOtherPlayers) {
    const std::string game = makeSound(folder_.file("game.mp3"), 1, 0.1f);
    const std::string click = makeSound(folder_.file("click.mp3"), 1, 0.2f);
    const std::string song = makeSound(folder_.file("song.mp3"), 1, 0.4f);
    // The first 0.1 s lets volume changes settle. Rounding to thousandths makes the sums
    // comparable with EXPECT_EQ.
    const auto heard = [&] {
        recorder_.listen(0.1f);
        return std::round(recorder_.listen(0.1f).back() * 1000) / 1000;
    };
    Jukebox jukebox;

    audio_.play(game, true);
    jukebox.playMusic(click, true);
    jukebox.playMusic(song, true);
    jukebox.playEffect(click, true);
    // The song has replaced the first music, so 0.1 + 0.4 + 0.2 is left. From here each expected
    // value follows from the one before.
    EXPECT_EQ(heard(), 0.7f);
    jukebox.setEffectsVolume(0);
    EXPECT_EQ(heard(), 0.5f);
    jukebox.playEffect(click, true);
    EXPECT_EQ(heard(), 0.5f);
    jukebox.setMusicVolume(0.5f);
    EXPECT_EQ(heard(), 0.3f);
    jukebox.stopMusic(true);
    EXPECT_EQ(heard(), 0.1f);
    jukebox.end();
    EXPECT_EQ(heard(), 0.1f);
    jukebox.playEffect(click, true);
    // The effect is heard at its full 0.2 again, so end() has also undone the effects volume of 0.
    EXPECT_EQ(heard(), 0.3f);
    audio_.end();
    // Only the game's 0.1 goes; the effect of the jukebox plays on.
    EXPECT_EQ(heard(), 0.2f);
    audio_.play(game, true);
    EXPECT_EQ(heard(), 0.3f);
}

TEST(AudioDevice, startsAgainAfterItsEnd) {
    TempFolder folder;
    const std::string file = makeSound(folder.file("a.mp3"), 0.2f, 0);
    Audio audio;
    for (int run = 0; run < 3; ++run) {
        for (int i = 0; i < 20; ++i) {
            // Every second sound loops, so end() meets sounds that are still running. The file has
            // level 0 and stays silent, as no recorder is set up here.
            EXPECT_GT(audio.play(file, i % 2 == 0), 0);
            engine::Director::get().step(1 / 60.0f);
        }
        audio.end();
    }
}
