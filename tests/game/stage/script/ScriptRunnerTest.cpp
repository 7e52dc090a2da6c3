/*
 * Writes scripts byte by byte, loads them into the runner for a live battle, and reads off the
 * variables which commands were carried out and how often. The helpers build from the inside out:
 * commands and conditions make a SubScript, these make a table for one object, tables make the
 * section of a scene's scripts or texts, and two sections make a file. play() covers the usual
 * case of one object in scene 0. Starting the loop sets the local variables back to 0, so each
 * play() begins with fresh counters, while what a script did to the battle stays.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/service/Files.h"
#include "engine/service/SoundRecorder.h"
#include "game/map/Map.h"
#include "game/stage/Scene.h"
#include "game/stage/StageObject.h"
#include "game/stage/script/ScriptRunner.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/stages/SceneObjects.h"
#include "tools/assetc/stages/StageScripts.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace {

using Bytes = std::string;

// Keeps the low byte, so larger and negative numbers can be passed in.
Bytes i8(int value) {
    return Bytes(1, char(value));
}
Bytes i16(int value) {
    // High byte first. -1 becomes FF FF, which reads back as -1 in 16 bits.
    return i8(value >> 8) + i8(value);
}
Bytes i32(size_t value) {
    return i16(int(value >> 16)) + i16(int(value));
}

// Mode 1 sets the variable and mode 0 adds to it.
Bytes change(int variable, int mode, int value) {
    return i8(16) + i16(variable) + i8(mode) + i16(value);
}
Bytes set(int variable, int value) {
    return change(variable, 1, value);
}
Bytes count(int variable) {
    return change(variable, 0, 1);
}
Bytes sleepFor(int frames) {
    return i8(26) + i16(frames);
}
// Comparison 2 is "equal" and 4 is "less"; the variable is the left side.
Bytes test(int variable, int comparison, int value) {
    return i8(2) + i16(variable) + i8(comparison) + i16(value);
}

// The conditions have to hold together, and the precondition is asked besides them. 1 waits for a
// scan that is told to include it, and 0 for the plane in the object's box.
struct SubScript {
    std::vector<Bytes> conditions;
    std::vector<Bytes> commands;
    int precondition = 2;
};

SubScript once(std::vector<Bytes> commands) {
    // Marks itself as done before anything else, so that a command which suspends or ends the
    // script cannot make it start again. Variable 39 is taken by this.
    commands.insert(commands.begin(), set(39, 1));
    return {{test(39, 2, 0)}, commands};
}

Bytes record(const Bytes& header, const std::vector<Bytes>& entries) {
    Bytes all;
    for (const Bytes& entry : entries) all += entry;
    // The size counts the entries alone, without the header and the number of entries. That number
    // is one byte, so 255 is the limit.
    return i32(all.size()) + header + i8(int(entries.size())) + all;
}

Bytes tableOf(const std::vector<SubScript>& script) {
    Bytes table = i16(1) + i16(int(script.size()));
    // The condition records of the whole table come first and the command records after them, in
    // the same order, which is what pairs them.
    for (const auto& part : script) table += record(i8(part.precondition), part.conditions);
    for (const auto& part : script) table += record("", part.commands);
    return table;
}

Bytes section(const std::vector<Bytes>& tables) {
    // The index has one offset more than there are tables: it begins with 0 and then gives the end
    // of each. Tables of 10 and 6 bytes make 0, 10, 16, counted from the end of the index.
    Bytes index = i16(int(tables.size())) + i32(0), all;
    for (const Bytes& table : tables) index += i32((all += table).size());
    return index + all;
}

class ScriptRunnerTest : public Battle {
protected:
    // All variables are 0 in each new scene.
    ScriptRunnerTest() {
        startEmpty();
        Bytes kinds = i16(40);
        // Pairs of a variable's number and its kind; kind 2 is local.
        for (int number = 0; number < 40; ++number) kinds += i8(number) + i8(2);
        assetc::writeText(folder.file("questvar.bin"), kinds);
        runner.loadScriptConfig(folder.file("questvar.bin").c_str());
    }

    void load(const Bytes& file, int scene) {
        assetc::writeText(folder.file("script.bin"), file);
        runner.loadScript(folder.file("script.bin").c_str(), scene);
        // Has to follow loadScript(), whose scripts it starts.
        runner.startLoopWithScene(layer().getScene());
    }
    // In the place of the script of the start object.
    void play(const std::vector<SubScript>& script) {
        // The second section holds the texts, here none.
        load(section({tableOf(script)}) + section({i16(0)}), 0);
    }
    int variable(int number) const { return runner.getSystemVariates(number); }
    static void setField(int object, int field, int value) {
        the<cc::SceneDataManager>().setObjectBaseInfo(object, field, value);
    }

    TempFolder folder;
    zok::ScriptRunner& runner = the<zok::ScriptRunner>();
};

TEST_F(ScriptRunnerTest, EveryCommandIsPassedByItsOwnLength) {
    // By opcode; 28 to 30 have a count before that many bytes.
    constexpr int kLengths[] = {7, 14, 6, 7, 2, 6, 7, 5, 5, 5, 8, 7,  5, 3, 1, 5, 5, 1, 1,
                                1, 4,  6, 3, 6, 2, 4, 2, 1, 2, 7, 14, 9, 3, 2, 2, 0, 0};
    for (int opcode = 0; opcode < int(std::size(kLengths)); ++opcode) {
        // The dialog holds the script, so the command behind it would not be reached.
        if (opcode == 10) continue;  // a dialog never goes on
        // Read as commands, these bytes would swallow what follows.
        Bytes operands(kLengths[opcode], char(opcode == 26 ? 0x80 : 1));
        if (opcode >= 28 && opcode <= 30) operands = i16(3) + operands + operands + operands;
        // The number set belongs to the opcode, so it shows that the runner found the command
        // right behind these operands.
        play({once({i8(opcode) + operands, set(31, 700 + opcode)})});
        frames();
        EXPECT_EQ(variable(31), 700 + opcode);
    }
}

TEST_F(ScriptRunnerTest, ASuspendedSubScriptGoesOnBehindItsCommand) {
    play(
        {once({count(31), sleepFor(3), count(32), set(14, 0), count(33), sleepFor(0), count(34)})});
    // Frame 1 counts 31 and falls asleep for 3, which lets frames 2 to 4 pass. Frame 5 goes on and
    // stops again at variable 14, which suspends for one frame.
    frames(4);
    EXPECT_EQ(variable(32), 0);
    frames();
    EXPECT_EQ(variable(32), 1);
    EXPECT_EQ(variable(33), 0);
    // A sleep of 0 frames does not suspend, so 33 and 34 are counted together and the sub-script
    // ends.
    frames();
    EXPECT_FALSE(runner.isRunning());
    frames(5);
    // Still 1 after more frames: nothing was repeated on going on, and variable 39 kept it from a
    // new start.
    for (int number = 31; number <= 34; ++number) EXPECT_EQ(variable(number), 1) << number;
}

TEST_F(ScriptRunnerTest, TheFirstSubScriptThatHoldsStartsAgainAndAgain) {
    // The first two do not hold. The third does in frames 1 to 3, until variable 31 is 3; variable
    // 500 does not exist and reads as -1. The fourth gets frames 4 and 5.
    play({{{}, {count(35)}, 1},
          {{i8(3) + i16(0)}, {count(35)}},
          {{test(31, 4, 3), test(500, 2, -1)}, {count(31)}},
          {{}, {count(32)}}});
    frames(5);
    EXPECT_EQ(variable(31), 3);
    EXPECT_EQ(variable(32), 2);
    EXPECT_EQ(variable(35), 0);

    // Told to include precondition 1, the scan now takes the first sub-script.
    EXPECT_TRUE(runner.scanScript(0, true));
    frames();
    EXPECT_EQ(variable(35), 1);
}

TEST(ScriptComparisonTest, TheVariableStandsOnTheLeft) {
    // One digit each for 4, 5 and 6 against 5: "001" is greater, "011" at least, "010" equal,
    // "110" at most, "100" less and "101" unequal. 6 is no comparison and fails.
    const char* const kResults[] = {"001", "011", "010", "110", "100", "101", "000"};
    for (int comparison = 0; comparison < 7; ++comparison) {
        std::string results;
        for (int a : {4, 5, 6}) results += zok::ScriptRunner::compare(a, 5, comparison) ? '1' : '0';
        EXPECT_EQ(results, kResults[comparison]) << comparison;
    }
}

TEST_F(ScriptRunnerTest, ASecondObjectOnTheScriptAdvancesItInTheSameFrame) {
    // Looks for a scene that has two objects to work with.
    for (int scene = 1; the<cc::SceneDataManager>().getObjectCount() < 2; ++scene) {
        layer().replaceScene(scene);
    }
    layer().getScene()->stopSpeed();
    for (int object = 0; object < the<cc::SceneDataManager>().getObjectCount(); ++object) {
        setField(object, zok::field::kClass, 2);
        setField(object, zok::field::kFlags, 6);
        // The first two share script 0. The others get none, or they would advance it as well.
        setField(object, zok::field::kScript, object < 2 ? 0 : -1);
    }
    play({{{}, {count(31), set(14, 0), count(32), set(14, 0), count(33)}}});
    // The state belongs to the script and not to the object: the first object stops at the first
    // set(14, 0), the second goes on from there to the next one.
    frames();
    EXPECT_EQ(variable(31), 1);
    EXPECT_EQ(variable(32), 1);
    EXPECT_EQ(variable(33), 0);
}

TEST_F(ScriptRunnerTest, APreconditionAsksWhetherThePlaneIsInTheObjectsBox) {
    zok::Scene& stage = *layer().getScene();
    stage.stopSpeed();
    stage.setPositionY(0);
    // The scene's data counts x from 480 and y down from 19200, so with the scene at 0 this is the
    // box from (300, 150) to (400, 250).
    setField(0, zok::field::kBoxLeft, 480 + 300);
    setField(0, zok::field::kBoxRight, 480 + 400);
    setField(0, zok::field::kBoxTop, 19200 - 250);
    setField(0, zok::field::kBoxBottom, 19200 - 150);
    play({{{}, {count(31)}, 0}, {{}, {count(32)}, 5}});
    // The plane is outside, so the first sub-script fails and the second counts these two frames.
    frames(2);
    plane().setPosition(350, 200);
    frames(3);
    EXPECT_EQ(variable(31), 3);
    // Still 2, since the first sub-script holds from now on and is the one that starts.
    EXPECT_EQ(variable(32), 2);
}

TEST_F(ScriptRunnerTest, ADialogAndTheHaltEndTheScriptsOfTheSceneButNotOfTheNext) {
    for (const Bytes& stop : {i8(10) + Bytes(8, 0), set(26, 0)}) {
        // Without the stop the second sub-script, which has no conditions, would count 33 in the
        // next frames. The second round starts again from a stopped runner.
        play({once({count(31), stop, count(32)}), {{}, {count(33)}}});
        frames(10);
        EXPECT_EQ(variable(31), 1);
        EXPECT_EQ(variable(32) + variable(33), 0);
    }
}

TEST_F(ScriptRunnerTest, OnlyLocalVariablesBeginAnewWithAScene) {
    // Three variables, then the pairs: 1 is local, 2 is not, and 9 lies beyond the three. 0 is not
    // named and keeps its value too.
    const Bytes kinds = i16(3) + i8(1) + i8(2) + i8(2) + i8(1) + i8(9) + i8(2);
    assetc::writeText(folder.file("kinds.bin"), kinds);
    runner.loadScriptConfig(folder.file("kinds.bin").c_str());
    // 32767 + 1 wraps to -32768 in 16 bits. Mode 7 is unknown and leaves the 6 alone.
    play({{{test(0, 2, 0)}, {set(0, 32767), count(0), set(1, 5), set(2, 6), change(2, 7, 9)}}});
    frames();
    // Starts anew without a frame after it, so what is read next is what the start left.
    runner.startLoopWithScene(layer().getScene());
    EXPECT_EQ(variable(0), -32768);
    EXPECT_EQ(variable(1), 0);
    EXPECT_EQ(variable(2), 6);
    // A variable that does not exist.
    EXPECT_EQ(variable(3), -1);
}

TEST_F(ScriptRunnerTest, EachSceneHasItsOwnScriptsAndTexts) {
    const Bytes other = tableOf({once({set(31, 1), set(32, 1)})});
    const Bytes texts = i16(2) + i16(2) + i32(7) + i16(1) + "A" + i16(0) + i16(2) + "Go";
    // The scene asked for lies between two that would set 31 to 1 and 32 as well, so an offset
    // wrong by one table shows.
    load(section({other, tableOf({once({set(31, 2)})}), other}) + section({i16(0), texts, i16(0)}),
         1);
    frames();
    EXPECT_EQ(variable(31), 2);
    EXPECT_EQ(runner.getScript().getDialogText(1), "Go");
    EXPECT_EQ(log.count("damaged"), 0);
}

TEST_F(ScriptRunnerTest, ADamagedFileOrRecordIsReportedOnceAndHarmsNothing) {
    const Bytes file = section({tableOf({once({set(31, 1)})})}) + section({i16(0)});
    // Cuts the file at each possible length, from empty to one byte short. The log adds up, so
    // after the cut at length 5 there have to be 6 reports.
    for (size_t length = 0; length < file.size(); ++length) {
        load(file.substr(0, length), 0);
        frames();
        EXPECT_EQ(log.count("damaged"), int(length) + 1);
    }
    // The file is whole but holds scene 0 alone, so scene 1 gets no sub-scripts.
    load(file, 1);
    EXPECT_EQ(runner.getScript().getSubScriptCount(0), 0);

    // Opcode 30 claims 32000 * 14 bytes where the record has none left, and the two empty entries
    // make its count of commands too high. What stands before it still runs, once a frame.
    play({{{}, {count(31), i8(30) + i16(32000), "", ""}}});
    frames(3);
    EXPECT_EQ(variable(31), 3);
    EXPECT_EQ(log.count("cut short"), 1);
}

TEST_F(ScriptRunnerTest, WhatFollowsTheFirstWaveIsDroppedWithTheOldScene) {
    // So long that what follows would still stand in the freed memory.
    std::vector<Bytes> commands(120, set(32, 1));
    // Variable 19 begins the first wave and replaces the scene while its own script is running. If
    // the runner read on, 31 would be 1 and the sleep would leave it running.
    commands.insert(commands.begin() + 60, {set(19, 1), set(31, 1), sleepFor(500)});
    play({once(commands)});
    frames();
    EXPECT_NE(layer().getScene()->getSceneId(), 0);
    EXPECT_EQ(variable(31), 0);
    EXPECT_FALSE(runner.isRunning());
}

TEST_F(ScriptRunnerTest, TheScanOfTheOldSceneDoesNotGoOnInTheNewOne) {
    // A first pass, just to learn which scene the first wave lies in.
    play({once({set(19, 1)})});
    frames();
    const int scene = layer().getScene()->getSceneId();
    const std::string name = the<cc::SceneCommonDataManager>().getSceneFileName(scene);
    // Back to the start, so that the second pass meets the same change of scene with the new files
    // in place.
    layer().replaceScene(0);

    // These files hide the sample ones: in the scene of the first wave two objects count.
    std::filesystem::create_directory(folder.file("Scene"));
    assetc::SceneObject counter = assetc::makeSceneObject(assetc::kScriptClass, 720, 0);
    counter[zok::field::kFlags] = 6;
    counter[zok::field::kScript] = 0;
    zok::DataOutputStreamEx out(folder.file("Scene/" + name + ".sc"));
    assetc::writeScene(out, name, scene, {counter, counter});
    // The scene is read while this stream is still open, so the bytes have to be in the file by
    // now.
    out.flush();
    // One table for each scene up to that of the wave, so that its number finds one.
    assetc::writeText(folder.file("Scene/script.bin"),
                      section(std::vector(scene + 1, tableOf({{{}, {count(31)}}}))) +
                          section(std::vector(scene + 1, i16(0))));
    engine::Files& files = engine::Files::get();
    // Copied before the asset folder changes, then added behind it: the own files are found first
    // and the sample ones serve for the rest.
    const std::vector<std::string> paths = files.searchPaths();
    files.setAssetFolder(folder.file(""));
    for (const std::string& path : paths) files.addSearchPath(path);

    play({once({set(19, 1)})});
    frames(3);
    // The first frame changes the scene. In each of the other two both objects count once; a scan
    // that went on in the new scene would add to that.
    EXPECT_EQ(variable(31), 2 * 2);
}

TEST_F(ScriptRunnerTest, VariablesMoveTheSceneAndThePlane) {
    play({once({set(10, 250), set(22, 1), set(17, 1)})});
    frames(31);
    EXPECT_FLOAT_EQ(layer().getScene()->getSpeed(), 2.5f);
    // The move speeds up: at half its time it has covered (1/2)^3 = 1/8 of the 300 points from 200
    // to 500, which is 237.5.
    EXPECT_NEAR(plane().getPositionY(), 200 + 300 / 8.0, 5);
    EXPECT_TRUE(plane().isShielded());
    frames(32);
    EXPECT_NEAR(plane().getPositionY(), 500, 0.5);
}

TEST_F(ScriptRunnerTest, TheBackdropsSpeedIsAFactorAnd99TheUsualOne) {
    const auto wayAt = [this](int speed) {
        play({once({set(5, speed)})});
        // Lets the new speed take hold before the way is measured.
        frames(3);
        const auto& picture = *layer().getMap()->getChildren().front();
        const float before = picture.getPositionY();
        frames(10);
        return before - picture.getPositionY();
    };
    const float usual = wayAt(99);
    EXPECT_GT(usual, 0);
    EXPECT_NEAR(wayAt(4), 4 * usual, 0.1);
    EXPECT_EQ(wayAt(0), 0);
}

TEST_F(ScriptRunnerTest, BannersAndWarningsAppearInTheMiddle) {
    const auto inTheMiddle = [] {
        const auto& nodes = layer().getChildren();
        return std::count_if(nodes.begin(), nodes.end(), [](const auto& node) {
            return node->getLocalZOrder() == 9 && node->getPosition() == Vec2(240, 427);
        });
    };
    constexpr struct {
        int variable, value, shown;
    } kCases[] = {{7, 1, 1}, {7, 2, 1}, {7, 3, 0}, {8, 1, 1}, {8, 0, 1}};
    for (const auto& banner : kCases) {
        // The banner before has to be gone, or it would be counted with this one.
        ASSERT_TRUE(waitUntil([&] { return inTheMiddle() == 0; }, 600));
        play({once({set(banner.variable, banner.value)})});
        frames(2);
        EXPECT_EQ(inTheMiddle(), banner.shown) << banner.variable << " := " << banner.value;
    }
}

TEST_F(ScriptRunnerTest, AScriptHidesALayerOfTheBackdropAndShowsItAgain) {
    const Node& tiles = *layer().getMap()->getChildByTag(1)->getChildren().front();
    // One that is hidden rolls out of the window.
    const auto staysAfter = [&](const Bytes& command) {
        play({once({set(5, 40), command})});
        frames(200);
        return tiles.convertToWorldSpace({}).y > -2000;
    };
    // No layer has the tag 77, so nothing is hidden. The three calls build on each other: the last
    // one shows what the second has hidden, which a new play() does not undo.
    EXPECT_TRUE(staysAfter(set(24, 77)));
    EXPECT_FALSE(staysAfter(set(24, 1)));
    EXPECT_TRUE(staysAfter(set(23, 1)));
}

TEST_F(ScriptRunnerTest, AScriptHoldsThePlanesFire) {
    auto& attacks = the<zok::AttackManager>();
    for (const auto& [value, fires] : {std::pair(1, false), {2, true}}) {
        play({once({set(18, value)})});
        frames();
        // Shots already in the air would pass for new ones.
        attacks.clearPlayerBullets();
        frames(30);
        EXPECT_EQ(!attacks.getPlayerAttackers().empty(), fires) << value;
    }
}

TEST_F(ScriptRunnerTest, OnlyInALevelDoesAScriptChangeTheMusic) {
    const engine::SoundRecorder recorder;
    const auto musicAfter = [&](int mode, const Bytes& command) {
        player().gameMode = mode;
        play({once({command})});
        frames();
        std::string music;
        for (const auto& sound : recorder.sounds()) {
            // Files are strung together, so two pieces playing at once would show as well.
            if (sound.playing && sound.loop) music += sound.file;
        }
        return music;
    };
    const Bytes begin = i8(17) + i8(0), stop = i8(19) + i8(0);
    // The order matters: the stop in the boss mode needs the music that the normal mode has begun,
    // and has to leave it playing.
    EXPECT_EQ(musicAfter(GameData::kBossMode, begin), "");
    EXPECT_EQ(musicAfter(GameData::kNormalMode, begin), "sounds/boss2.mp3");
    EXPECT_EQ(musicAfter(GameData::kBossMode, stop), "sounds/boss2.mp3");
    EXPECT_EQ(musicAfter(GameData::kNormalMode, stop), "");
}

TEST_F(ScriptRunnerTest, AScriptStartsASprint) {
    play({once({set(29, 90)})});
    frames(40);
    EXPECT_TRUE(plane().isSprinting());
    EXPECT_GT(plane().getPositionY(), 250);
}

TEST_F(ScriptRunnerTest, AShakeNeedsBothHalves) {
    const auto half = [](int selector, int value) { return i8(22) + i8(selector) + i16(value); };
    const auto shakes = [] { return layer().getActionByTag(9527) != nullptr; };
    // The -1 takes the first half back, and selector 2 does not stand in for it. The second half,
    // 5, outlasts the pause, so the first half after it completes the pair.
    play({once({half(0, 8), half(0, -1), half(1, 5), half(2, 8), set(14, 0), half(0, 8)})});
    frames();
    EXPECT_FALSE(shakes());
    frames();
    EXPECT_TRUE(shakes());
}

TEST_F(ScriptRunnerTest, TheVictoryFinishesItsSubScriptAndEndsTheLoop) {
    // With no conditions it would count again in each frame, so a 1 after five frames means that
    // the loop has ended.
    play({{{}, {set(9, 1), count(31)}}});
    frames(5);
    EXPECT_TRUE(layer().hasEnded());
    EXPECT_EQ(variable(31), 1);
}

TEST_F(ScriptRunnerTest, PlaysWhatTheCompilerMakesOfSentences) {
    std::filesystem::create_directories(folder.file("in/scripts"));
    assetc::writeText(folder.file("in/scripts/laps.txt"), R"(
        once  # variable 30
          set laps to 10
        when laps < 16 and the plane is away
          add 2 to laps
          wait 1 frames
        when laps >= 16
          scroll 40 hundredths a frame
          end all scripts)");
    std::filesystem::create_directories(folder.file("in/scenes"));
    assetc::writeText(folder.file("in/scenes/start.json"), "{}");
    assetc::Workshop workshop(folder.file("in"), folder.file("out"));
    // Variable 30 goes to the "once", so laps becomes 31.
    workshop.names.add("script of \"start\"", "laps", 0, {});
    assetc::makeStageScripts(workshop, assetc::SceneSources(workshop));
    ASSERT_THAT(workshop.problems.lines(), testing::IsEmpty());

    load(assetc::readText(folder.file("out/Scene/script.bin")), 0);
    // One frame for the "once", then three laps from 10 to 16. A lap takes three frames: one adds
    // 2, one is waited, and one goes on and ends the sub-script.
    frames(1 + 3 * 3);
    EXPECT_EQ(variable(31), 16);
    EXPECT_FALSE(runner.isPaused());
    frames();
    EXPECT_TRUE(runner.isPaused());
    EXPECT_FLOAT_EQ(layer().getScene()->getSpeed(), 0.4f);
}

}  // namespace
