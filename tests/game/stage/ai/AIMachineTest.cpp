/*
 * Checks AI machines in three ways: from sentences that go through the compiler and the binary AI
 * file, from blocks put together by hand, and with an owner that notes what is asked of it. For
 * the sentences, play() builds a new machine, runs it some number of times and strings together
 * the value of "n" after each run, so that an expected text reads as a timeline with one digit per
 * run. The machine has to know its groups and enter the first one before it is run.
 */
#include <gmock/gmock.h>

#include <climits>

#include "game/bullet/BulletManager.h"
#include "game/stage/GameObject.h"
#include "game/stage/ai/AIConditions.h"
#include "game/stage/ai/AIMachineIniter.h"
#include "tests/support/Battle.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/stages/Machines.h"
#include "zokCore/component/ai/AICommonActions.h"
#include "zokCore/component/ai/AIDataManager.h"

namespace {

using Context = cc::AINameContext;
using Machine = cc::AIMachineT<Context>;
using Initer = zok::AIMachineIniter<Context>;

// Through the compiler and the AI file.
void build(Machine& machine, const std::string& states) {
    // The folder is needed until the file is loaded, not while the machine runs. ASSERT_ wants a
    // function that returns void, so the machine is filled through a reference.
    TempFolder folder;
    std::filesystem::create_directories(folder.file("in/ai"));
    assetc::writeText(folder.file("in/ai/test.txt"), "ai test\n" + states);
    assetc::Workshop workshop(folder.file("in"), folder.file("out"));
    // The compiler reports names it cannot find, so the two effects shown by a later test are made
    // known here. An empty file is enough for the second.
    workshop.names.add("particle group", "shengdan", 0, {});
    workshop.output.write("particles/baozha_s.plist", std::string());
    assetc::makeMachines(workshop);
    ASSERT_THAT(workshop.problems.lines(), testing::IsEmpty());

    auto& data = the<cc::AIDataManager>();
    data.initWithFile(folder.file("out/AIData.bin"));
    // The last AI in the data is the one just compiled.
    Initer::initByEditorAIID(machine, data.getAICount() - 1);
    ASSERT_TRUE(machine.isInitialised());
    machine.enterFirstGroup();
}

// The integer "n" after each run.
std::string play(const std::string& states, int runs, zok::GameObject* owner = nullptr) {
    // A new machine for each call, so that frames count from 1 again.
    Machine machine(owner);
    build(machine, states);
    std::string seen;
    for (; runs > 0; --runs) {
        machine.run();
        // Keep "n" between 0 and 9, or the digits no longer match the runs.
        seen += std::to_string(machine.getContext().integer("n", 0));
    }
    return seen;
}

std::string answers(const std::string& question, int runs, zok::GameObject* owner = nullptr) {
    // The "otherwise" writes 0 back, so each digit answers for its own run and not for an earlier
    // one.
    return play("state a\nwhen " + question + "\nset n to 1\notherwise\nset n to 0", runs, owner);
}

TEST(AIMachineTest, ConditionsAreJoinedFromLeftToRight) {
    // The order shows in the two that mix "or" with "and". (entering or frame > 3) and every 2
    // frames fails in run 1, as 1 is odd, and gives 000101. Were "and" bound more tightly, it
    // would give 100101, like the line after it.
    const std::pair<const char*, const char*> kCases[] = {
        {"entering", "100000"},
        {"frame = 3", "001000"},
        {"frame != 3", "110111"},
        {"frame > 2 and frame <= 4", "001100"},
        {"frame < 2 or frame >= 6", "100001"},
        {"every 3 frames", "001001"},
        {"entering or frame > 3 and every 2 frames", "000101"},
        {"frame > 3 and every 2 frames or entering", "100101"},
        {"unset = -1", "111111"},
        {"chance 1 in 1", "111111"},
        {"chance 0 in 1", "000000"},
        {"hit points at most 100 % or the plane is >= 0 ahead", "000000"},  // without an owner
    };
    for (const auto& [question, expected] : kCases) {
        EXPECT_EQ(answers(question, 6), expected) << question;
    }
    const std::string draws = answers("chance 1 in 4", 4000);
    // The count spreads by about 27, the root of 4000 * 1/4 * 3/4, so 150 leaves more than five
    // times that.
    EXPECT_NEAR(std::count(draws.begin(), draws.end(), '1'), 1000, 150);
}

TEST(AIMachineTest, ComparesMultiplesAndBits) {
    // 7 asks for a multiple: -6 is one of 3, and of 0 there is just 0 itself. INT_MIN with -1 is
    // there because their remainder is undefined in C++. 8 asks for shared bits, 6 & 2 = 2, but -1
    // & -2 = -2 is negative and does not hold. 9 asks for none: 0 & 2 = 0. 0 and 10 fail even for
    // equal numbers.
    constexpr struct {
        int measured, comparison, value;
        bool holds;
    } kCases[] = {{-6, 7, 3, true},       {7, 7, 3, false},  {0, 7, 0, true},  {4, 7, 0, false},
                  {INT_MIN, 7, -1, true}, {6, 8, 2, true},   {6, 8, 1, false}, {-1, 8, -2, false},
                  {0, 9, 2, true},        {-1, 9, 2, false}, {1, 0, 1, false}, {1, 10, 1, false}};
    for (const auto& [measured, comparison, value, holds] : kCases) {
        EXPECT_EQ(zok::aiCond::compare(measured, comparison, value), holds)
            << measured << " " << comparison << " " << value;
    }
}

TEST(AIMachineTest, AChangeOfStateFinishesItsListAndEndsTheRun) {
    // Run 1 adds 1. Run 2 goes to b, yet still sets 3, and the next block is not reached. Run 3
    // enters b from a and adds 2, which makes 5. Run 4 goes back, run 5 comes from b and adds
    // nothing, and run 6 is frame 2 of a again and sets 3.
    EXPECT_EQ(play(R"(state a
                        when frame = 2
                          go to b
                          set n to 3
                        when not coming from b
                          add 1 to n
                      state b
                        when entering and coming from a
                          add 2 to n
                        when frame = 2
                          go to a)",
                   6),
              "135553");
}

TEST(AIMachineTest, UnknownTypesAreMadeAsTheFirstAndMissingParametersAreEmpty) {
    Machine machine;
    machine.namePush("a");
    cc::AICond unknown, timer;
    unknown.type = 77;
    timer.type = 2;
    // No conditions at all hold, and so does the unknown type. The timer lacks its parameters and
    // fails.
    EXPECT_TRUE(Initer::getCondCallsBy("a", {})(machine, machine.getContext()));
    EXPECT_TRUE(Initer::getCondCallsBy("a", {unknown})(machine, machine.getContext()));
    EXPECT_FALSE(Initer::getCondCallsBy("a", {timer})(machine, machine.getContext()));

    std::vector<std::string> changes;
    machine.addGroupChangeListener([&](const std::string& name) { changes.push_back(name); });
    // Made as a change of group whose missing name is empty, hence the "" that the listener gets.
    Initer::getActionCallBy("a", {{{77, {}}}})->call(machine, machine.getContext());
    EXPECT_THAT(changes, testing::ElementsAre(""));

    Initer::initByEditorAIID(machine, 500);
    EXPECT_FALSE(machine.isInitialised());
}

// Machines put together by hand, whose actions write their letter.
class AIGroupsTest : public testing::Test {
protected:
    using Result = cc::AIMachine::ActionRet_t;

    // Behind a letter, "1" and "2" are its result; with "!" the next run goes on behind it, and
    // with "?" at its block.
    void addBlock(const std::string& group, const std::vector<std::string>& actions) {
        auto list = std::make_shared<cc::aiAction::ActionMulitT<Context>>();
        for (const std::string& action : actions) {
            // The action is copied into the lambda, which outlives the loop. For a single letter
            // action[1] is the terminating zero, which std::string allows to be read, so neither
            // mark matches. A mark counts as result 2.
            list->push(std::make_shared<cc::ActionBase<Context>>([=](Machine& machine, Context&) {
                done += action[0];
                if (action[1] == '!') machine.resumeBehindAction();
                if (action[1] == '?') machine.resumeAtBlock();
                return Result(action.size() == 1 ? 0 : action[1] == '1' ? 1 : 2);
            }));
        }
        // Without conditions the block runs whenever it is reached.
        machine.blockPush(group, Initer::getCondCallsBy(group, {}), list,
                          Initer::getActionCallBy(group, {}));
    }
    std::string run() {
        done.clear();
        machine.run();
        return done;
    }
    void SetUp() override {
        for (const char* group : {"A", "B", "C"}) machine.namePush(group);
        machine.enterFirstGroup();
    }

    Machine machine;
    std::string done;
};

TEST_F(AIGroupsTest, ARunGoesOnIntoLaterGroupsUntilAListEndsIt) {
    addBlock("A", {"a", "b2", "c"});
    addBlock("B", {"d"});
    addBlock("C", {"e1", "f"});
    addBlock("C", {"g"});
    // A result of 2 stops at once, so "c" is left out. A result of 1 lets the list finish: "f"
    // still comes after "e1", but the next block, "g", does not.
    EXPECT_EQ(run(), "ab");
    machine.changeGroup("B");
    EXPECT_EQ(run(), "def");

    // A counter of 1 costs two runs, and the third plays again from B.
    machine.setWaitCounter(1);
    EXPECT_EQ(run() + run(), "");
    EXPECT_EQ(run(), "def");
    machine.changeGroup("nowhere");
    EXPECT_EQ(run(), "");
}

TEST_F(AIGroupsTest, APendingActionIsGoneOnBehindOrTriedAgain) {
    addBlock("A", {"a"});
    addBlock("B", {"b", "c!", "d"});
    addBlock("C", {"e"});
    addBlock("C", {"f", "g?"});
    EXPECT_EQ(run(), "abc");
    // Goes on behind "c", through the rest of B and into C, up to "g".
    EXPECT_EQ(run(), "defg");
    // "g" asked for its block, so "f" is done again but "e", in the block before it, is not.
    EXPECT_EQ(run(), "fg");
}

// Tells what its AI does with it.
struct Puppet : zok::GameObject {
    // Borrows the emitter group of a plane's model, as a GameObject is built on one.
    Puppet()
        : GameObject(the<zok::BulletManager>().getGroup(zok::Player::getMainModelId(0, 0)),
                     zok::StageObject(0)) {}

    int getCurHp() override { return hp; }
    int getMaxHp() override { return 200; }
    Vec2 getObjectPosition() override { return {270, 600}; }
    void activeEmitter(int slot) override { note("start", slot); }
    void inActive(int slot) override { note("stop", slot); }
    void changeEmitterAniplayer(int action) override { note("play", action); }
    void changeScriptVariable(int value) override { note("signal", value); }
    void note(const std::string& what, int number) { done += what + std::to_string(number) + " "; }

    // 101 of 200 is 50.5 %, just over the half that the first question asks about.
    int hp = 101;
    std::string done;
};

class AIOwnerTest : public Battle {
protected:
    AIOwnerTest() {
        startEmpty();
        plane().setPosition(240, 200);
        enemy = engine::autoreleased(new Puppet);
    }
    RefPtr<Puppet> enemy;
};

TEST_F(AIOwnerTest, AsksAboutItsEnemyAndThePlane) {
    EXPECT_EQ(answers("hit points at most 50 %", 1, enemy.get()), "0");
    enemy->hp = 100;
    EXPECT_EQ(answers("hit points at most 50 %", 1, enemy.get()), "1");
    EXPECT_EQ(answers("the plane is = 30 to the side and the plane is = 400 ahead", 1, enemy.get()),
              "1");

    Machine machine(enemy.get());
    // Comparison 1 is equality, so the value given is what the axis has to measure exactly.
    const auto measures = [&](int axis, int value) {
        return zok::aiCond::CondObjFindTest{axis, 1, value, false}(machine, machine.getContext());
    };
    // 30 * 30 + 400 * 400 = 160900, and the square of that does not fit an int, so the measure
    // stops at INT_MAX.
    EXPECT_TRUE(measures(2, INT_MAX));
    plane().setPosition(267, 596);
    // The plane is 3 and 4 away: 9 + 16 = 25, and 25 * 25 = 625.
    EXPECT_TRUE(measures(2, 625));
    EXPECT_FALSE(measures(3, 625));
}

TEST_F(AIOwnerTest, ActsOnItsEnemy) {
    const char* source = "state a\nalways\nstart gun 2\nstop gun 1\nplay animation 3\nsignal 7";
    play(source, 1, enemy.get());
    EXPECT_EQ(enemy->done, "start2 stop1 play3 signal7 ");
    // Without an owner the same actions have to pass without effect.
    play(source, 1, nullptr);
}

TEST_F(AIOwnerTest, AnEffectComesAfterItsDelayWhereTheEnemyIs) {
    const auto effects = [] {
        const auto& nodes = layer().getChildren();
        return std::count_if(nodes.begin(), nodes.end(), [](const auto& node) {
            return node->getPosition() == Vec2(270, 600);
        });
    };
    // The node stands apart from what getObjectPosition() says, so that it is not counted itself
    // and the effects show which of the two they follow.
    enemy->setPosition(30, 700);
    layer().addChild(enemy.get());
    play(
        "state a\nalways\nshow shengdan after 20 frames\nshow particles/baozha_s.plist after 20 "
        "frames",
        1, enemy.get());
    // The machine is gone since play() returned. The delays go on without it.
    frames(18);
    EXPECT_EQ(effects(), 0);
    frames(5);
    EXPECT_EQ(effects(), 2);
}

}  // namespace
