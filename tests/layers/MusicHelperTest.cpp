/*
 * Checks that effects and music are switched separately, by looking at the list of sounds that a
 * recorder keeps.
 */
#include <gtest/gtest.h>

#include "engine/service/SoundRecorder.h"
#include "layers/MusicHelper.h"
#include "tests/support/Sounds.h"
#include "tests/support/TempFolder.h"

TEST(MusicHelperTest, HasSwitchesOfItsOwn) {
    const TempFolder folder;
    engine::SoundRecorder recorder;
    const std::string click = makeSound(folder.file("click.mp3"), 1);
    const std::string song = makeSound(folder.file("song.mp3"), 1);
    const auto last = [&] { return recorder.sounds().back(); };
    MusicHelper& helper = MusicHelper::shared();

    EXPECT_GT(helper.playEffect(click, false), 0);
    EXPECT_EQ(last().volume, 1);
    helper.setm_bPlayEffect(false);
    // A barred effect gives -1 and leaves no entry in the list.
    EXPECT_EQ(helper.playEffect(click, false), -1);
    EXPECT_EQ(recorder.sounds().size(), 1u);

    // Started silent, so that it can be made heard without starting again.
    helper.setm_bPlayMusic(false);
    helper.playMusic(click, true);
    // The new song stops the one before. The effect is entry 0, the first music entry 1 and this
    // one entry 2.
    helper.playMusic(song, true);
    EXPECT_FALSE(recorder.sounds()[1].playing);
    EXPECT_EQ(last().volume, 0);
    helper.resumeMusic();
    EXPECT_EQ(last().volume, 1);

    // Destroys the shared helper, so the reference above must not be used any more. The next call
    // makes a new one with its switches on.
    MusicHelper::purgeShared();
    EXPECT_FALSE(last().playing);
    EXPECT_TRUE(MusicHelper::shared().getm_bPlayEffect());
}
