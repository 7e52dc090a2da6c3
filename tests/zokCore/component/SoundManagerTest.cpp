/*
 * Checks how sounds and music start, fall silent and come back, and how loud they are. The fixture
 * puts the files in place and listens through a SoundRecorder. The list from started begins where
 * its last call ended, so tests also call it just to forget earlier sounds, while heard looks at
 * what is audible now. An entry is a file and a volume in percent: 0.5 of the starting 0.3 gives
 * 15.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "core/DataOutputStreamEx.h"
#include "core/SoundManager.h"
#include "engine/service/Files.h"
#include "engine/service/SoundRecorder.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Sounds.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/SoundManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

// Every file is there that somebody asks for below. Volumes are those of the start: 0.3.
class SoundManagerTest : public LiveScene {
protected:
    SoundManagerTest() {
        engine::Files::get().setAssetFolder(folder_.file(""));
        for (const char* file : {"engine", "shot", "menu", "level", "baoshi1"}) {
            makeSound(folder_.file(std::string("sounds/") + file + ".mp3"), 5);
        }
    }

    // What has been started since the last call, and how loud it is now, in percent.
    std::vector<std::string> started() {
        const auto sounds = recorder_.sounds();
        std::vector<std::string> list;
        for (; seen_ < sounds.size(); ++seen_) list.push_back(describe(sounds[seen_]));
        return list;
    }
    // All that can be heard.
    std::vector<std::string> heard() const {
        std::vector<std::string> list;
        for (const auto& sound : recorder_.sounds()) {
            if (sound.playing && !sound.paused && sound.volume > 0) list.push_back(describe(sound));
        }
        return list;
    }
    static std::string describe(const engine::SoundRecorder::Sound& sound) {
        return sound.file + " " + std::to_string(std::lround(sound.volume * 100));
    }

    TempFolder folder_;
    // Declared before manager_, so it is built first and outlives the manager.
    engine::SoundRecorder recorder_;
    size_t seen_ = 0;
    cc::SoundManager manager_;
};

TEST_F(SoundManagerTest, SilencesEffectsButKeepsLoopsGoing) {
    const std::string engine = "sounds/engine.mp3", shot = "sounds/shot.mp3";
    manager_.playSound(engine, true, 0.5f, nullptr);
    manager_.playSound(shot, false, 1, nullptr);
    EXPECT_THAT(heard(), ElementsAre(engine + " 15", shot + " 30"));

    // A loop takes the place of the last one, a shot does not.
    manager_.playSound(engine, true, 1, nullptr);
    manager_.playSound(shot, false, 1, nullptr);
    EXPECT_THAT(heard(), ElementsAre(shot + " 30", engine + " 30", shot + " 30"));

    manager_.setAllSoundStop();
    manager_.setSoundCanPlay(false);
    started();
    EXPECT_EQ(manager_.playSound(shot, false, 1, nullptr), -1);
    EXPECT_THAT(started(), IsEmpty());
    // With sound off a shot is refused, but a loop still gets a number and goes on unheard, ready
    // for when sound comes back.
    EXPECT_GT(manager_.playSound(engine, true, 1, nullptr), 0);
    manager_.resumeAll();
    EXPECT_THAT(heard(), IsEmpty());
    manager_.setSoundVolume(1);  // too late
    manager_.setSoundCanPlay(true);
    // The volume set while sound was off was not taken over: the loop returns at 30 and not at
    // 100.
    EXPECT_THAT(heard(), ElementsAre(engine + " 30"));
    manager_.setLoopSoundStop(engine);
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(SoundManagerTest, PlaysMusicOnWhileItIsOff) {
    const std::string menu = "sounds/menu.mp3", level = "sounds/level.mp3";
    const auto play = [&](const std::string& path, bool force) {
        manager_.playMusic(path, true, 1, nullptr, force);
    };
    play(menu, false);
    play(menu, false);
    EXPECT_THAT(started(), ElementsAre(menu + " 30"));
    // Music that is already on is left alone unless force is true, which starts it again.
    play(menu, true);
    EXPECT_THAT(started(), ElementsAre(menu + " 30"));

    manager_.setMusicCanPlay(false);
    // A request made while music is off is remembered, so level and not menu comes out when music
    // is on again.
    play(level, false);
    manager_.setMusicVolume(0.8f);
    // Neither the new volume nor this resume gets through while music is off.
    manager_.setMusicResume();
    EXPECT_THAT(heard(), IsEmpty());
    EXPECT_EQ(manager_.getMusicVolume(), 0.3f);
    manager_.setMusicCanPlay(true);
    EXPECT_THAT(heard(), ElementsAre(level + " 30"));

    manager_.setMusicVolume(0.5f);
    manager_.setMusicPause();
    EXPECT_THAT(heard(), IsEmpty());
    manager_.setMusicResume();
    EXPECT_THAT(heard(), ElementsAre(level + " 50"));

    // What was stopped is not on, so the same music can begin again.
    manager_.setMusicStop();
    started();
    play(level, false);
    EXPECT_THAT(started(), ElementsAre(level + " 50"));
}

TEST_F(SoundManagerTest, LimitsOneFileInOneFrame) {
    const auto play = [&](const char* path) { return manager_.playSound(path, false, 1, nullptr); };
    // Without the limit six in one frame all play, and they do not count against the five allowed
    // once it is on.
    for (int i = 0; i < 6; ++i) EXPECT_GT(play("sounds/shot.mp3"), 0);
    manager_.limitSoundsPerFrame(true);
    for (int frame = 0; frame < 2; ++frame) {
        for (int i = 0; i < 5; ++i) EXPECT_GT(play("sounds/shot.mp3"), 0);
        EXPECT_EQ(play("sounds/shot.mp3"), -1);
        // Each file has its own count, so the engine still plays after the sixth shot was refused.
        // The next frame starts counting afresh.
        EXPECT_GT(play("sounds/engine.mp3"), 0);
        frames();
    }
}

TEST_F(SoundManagerTest, PlaysTheEditorsSoundsByNumber) {
    const std::string path = folder_.file("music.bin");
    {
        zok::DataOutputStreamEx out(path);
        // The names that could be read stay usable as 0 and 1, while -1 and 2 play nothing. The
        // file gives bare names, and the folder sounds/ is put in front of them.
        out.writeShort(3);  // one more than there are
        out.writeUTF(zok::String("shot.mp3"));
        out.writeUTF(zok::String("engine.mp3"));
        out.flush();
    }
    manager_.initWithFile(path);
    for (const int index : {-1, 0, 1, 2}) manager_.playSound(index, false);
    EXPECT_THAT(started(), ElementsAre("sounds/shot.mp3 30", "sounds/engine.mp3 30"));
    manager_.setSoundCanPlay(false);
    // Asked for by number, nothing starts while sound is off, and nothing follows when it is back
    // on. The failed load after it leaves no old names behind, so number 0 is silent too.
    manager_.playSound(0, true);
    manager_.initWithFile("missing.bin");
    manager_.setSoundCanPlay(true);
    manager_.playSound(0, false);
    EXPECT_THAT(started(), IsEmpty());
}

TEST_F(SoundManagerTest, KnowsTheGamesSoundsByName) {
    // Two of these four numbers start a sound, both from the same file, and the other two start
    // nothing.
    for (const int effect : {-1, 6, 14, 20})
        SoundManager::playSound(SoundManager::SoundEffect(effect));
    EXPECT_THAT(started(), ElementsAre("sounds/baoshi1.mp3 30", "sounds/baoshi1.mp3 30"));
    EXPECT_EQ(SoundManager::getEffectFileName(SoundManager::kClick), "sounds/click.mp3");

    makeSound(folder_.file("sounds/pvpmusic.mp3"), 5);
    // Asking twice starts this music twice, unlike a path played without force. The kind 9 below
    // adds no start.
    for (int i = 0; i < 2; ++i) SoundManager::playMusic(SoundManager::kPvpMusic);
    SoundManager::playMusic(SoundManager::MusicKind(9));
    EXPECT_THAT(started(), ElementsAre("sounds/pvpmusic.mp3 30", "sounds/pvpmusic.mp3 30"));
}
