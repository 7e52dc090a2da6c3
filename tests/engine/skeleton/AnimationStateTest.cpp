#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/skeleton/AnimationState.h"
#include "tests/support/Skeletons.h"

using namespace engine;
using namespace engine::skeleton;

namespace {

// A skeleton that is played step by step.
class Play {
public:
    explicit Play(const std::string& json) : Play(readSkeleton(json)) {}
    explicit Play(SkeletonData* data) : skeleton(data), state(data) {}

    // Tells what happened: "start:a event:step end:a".
    std::string go(float seconds, int steps = 1) {
        std::string told;
        for (int i = 0; i < steps; ++i) {
            state.advance(seconds);
            state.apply(skeleton);
            for (const Notice& notice : state.takeNotices()) {
                static constexpr const char* kNames[] = {"start", "end", "complete"};
                const bool isEvent = notice.type == Notice::Type::Event;
                told += (told.empty() ? "" : " ") +
                        (isEvent ? notice.event->name
                                 : kNames[int(notice.type)] +
                                       (":" + notice.entry->getAnimation()->name));
            }
        }
        return told;
    }
    BonePose& root() { return skeleton.getBones()[0].pose; }

    Skeleton skeleton;
    AnimationState state;
};

// Moves the root from 0 to 10 in a second.
const char* const kMove =
    R"("move": {"bones": {"root": {"translate": [{}, {"time": 1, "x": 10}]}}})";

// --- passes

TEST(AnimationStateTest, CompletesAtTheEndOfEveryPass) {
    const struct {
        bool loop;
        float step;
        int steps;
        int completions;
    } rows[] = {
        {true, 1 / 60.0f, 210, 3}, {true, 0.25f, 14, 3}, {false, 1 / 60.0f, 210, 1},
        {false, 0.25f, 3, 0},      {false, 0.25f, 4, 1}, {true, 2.5f, 1, 1},
    };
    for (const auto& [loop, step, steps, completions] : rows) {
        Play play(smallSkeleton(kMove));
        play.state.setAnimation(0, "move", loop);
        std::string expected = "start:move";
        for (int i = 0; i < completions; ++i) expected += " complete:move";
        EXPECT_EQ(play.go(step, steps), expected) << loop << " " << step;
        EXPECT_EQ(play.state.getCurrent(0)->isLooping(), loop);
    }
}

TEST(AnimationStateTest, AnAnimationWithoutLengthCompletesToo) {
    Play play(smallSkeleton(R"("still": {"bones": {"root": {"rotate": [{"angle": 30}]}}})"));
    play.state.setAnimation(0, "still", false);
    EXPECT_EQ(play.go(0), "start:still");
    EXPECT_EQ(play.go(0.1f, 5), "complete:still");
    EXPECT_FLOAT_EQ(play.root().rotation, 30);

    play.state.setAnimation(0, "still", true);
    EXPECT_EQ(play.go(0.1f, 2), "end:still start:still complete:still complete:still");
}

TEST(AnimationStateTest, KeyedEventsComeInTheirOrderAroundTheCompletion) {
    Play play(smallSkeleton(
        R"("walk": {"events": [{"name": "step"}, {"time": 0.6, "name": "bang", "int": 7},
                                                   {"time": 1, "name": "end"}]})"));
    play.state.setAnimation(0, "walk", true);
    EXPECT_EQ(play.go(0.5f), "start:walk step");
    EXPECT_EQ(play.go(0.6f), "bang end complete:walk step");
    EXPECT_EQ(play.go(0.4f), "");
    EXPECT_EQ(play.go(0.5f), "bang end complete:walk step");
    EXPECT_EQ(play.go(0.7f), "bang");

    play.state.getCurrent(0)->setTimeScale(-1);
    EXPECT_EQ(play.go(0.5f), "bang");
}

TEST(AnimationStateTest, EveryPassTellsEachOfItsEventsOnce) {
    const std::string animation =
        R"("walk": {"events": [{"name": "step"}, {"time": 0.35, "name": "bang"},
                                                         {"time": 0.7, "name": "step"}]})";
    for (const bool loop : {true, false}) {
        for (const float step : {1 / 60.0f, 0.05f, 0.07f, 0.1f, 0.35f}) {
            Play play(smallSkeleton(animation));
            play.state.setAnimation(0, "walk", loop);
            std::string expected = "start:walk step";
            for (int pass = 0; pass < (loop ? 10 : 1); ++pass) {
                expected += std::string(" bang step complete:walk") + (loop ? " step" : "");
            }
            std::string told;
            for (int i = 0; i < int(7.01f / step); ++i) {
                const std::string now = play.go(step);
                if (!now.empty()) told += (told.empty() ? "" : " ") + now;
            }
            EXPECT_EQ(told, expected) << loop << " " << step;
        }
    }
}

TEST(AnimationStateTest, AnEventHasTheUsualValuesWhereItsKeyHasNone) {
    Play play(smallSkeleton(R"("a": {"events": [{"name": "bang", "int": 7, "string": "x"}]})"));
    play.state.setAnimation(0, "a", false);
    play.state.advance(0.1f);
    const Notice event = play.state.takeNotices().at(1);
    EXPECT_EQ(event.event->intValue, 7);
    EXPECT_EQ(event.event->stringValue, "x");
    EXPECT_EQ(event.event->audioPath, "bang.mp3");
    EXPECT_FLOAT_EQ(event.event->volume, 0.5f);
    EXPECT_EQ(play.skeleton.getData()->findEvent("bang")->intValue, 1);
}

TEST(AnimationStateTest, ALoopThatIsEndedFinishesItsPass) {
    Play play(smallSkeleton(kMove));
    TrackEntry* entry = play.state.setAnimation(0, "move", true);
    play.go(0.5f, 5);
    entry->setLoop(false);
    EXPECT_EQ(play.go(0.25f), "");
    EXPECT_FLOAT_EQ(play.root().x, 7.5f);
    EXPECT_EQ(play.go(0.25f, 8), "complete:move");
    EXPECT_FLOAT_EQ(play.root().x, 10);
}

TEST(AnimationStateTest, PlaysBackwards) {
    for (const bool loop : {false, true}) {
        Play play(smallSkeleton(kMove));
        TrackEntry* entry = play.state.setAnimation(0, "move", loop);
        entry->setTimeScale(-1);
        entry->setTrackTime(1);
        play.go(0);
        EXPECT_FLOAT_EQ(play.root().x, 10);
        EXPECT_EQ(play.go(0.25f), "");
        EXPECT_FLOAT_EQ(play.root().x, 7.5f);
        EXPECT_EQ(play.go(0.5f, 2), "complete:move");
        EXPECT_FLOAT_EQ(play.root().x, loop ? 7.5f : 0);
    }
}

TEST(AnimationStateTest, TurnsBackAtTheEndWithoutWaiting) {
    Play play(smallSkeleton(kMove));
    play.state.setAnimation(0, "move", false);
    play.go(1, 5);
    play.state.getCurrent(0)->setTimeScale(-1);
    EXPECT_EQ(play.go(0.5f), "");
    EXPECT_FLOAT_EQ(play.root().x, 5);
    EXPECT_EQ(play.go(0.5f), "complete:move");
}

// --- tracks

// Two animations that touch different things besides the place of the root.
const char* const kTwo = R"(
    "one": {"bones": {"root": {"translate": [{"x": 4}], "scale": [{"x": 3}]}},
            "slots": {"s": {"attachment": [{"name": "flag"}], "color": [{"color": "ff000080"}]}},
            "drawOrder": [{"offsets": [{"slot": "s", "offset": 1}]}]},
    "two": {"bones": {"root": {"translate": [{"x": 8}], "rotate": [{"angle": 90}]}}})";

TEST(AnimationStateTest, WhatOnlyTheReplacedAnimationChangedGoesBack) {
    Play play(smallSkeleton(kTwo));
    play.state.setAnimation(0, "one", false);
    play.go(0.1f);
    const Slot& slot = *play.skeleton.findSlot("s");
    EXPECT_EQ(slot.choice, 0);
    EXPECT_THAT(play.skeleton.drawOrder, testing::ElementsAre(1, 0));
    EXPECT_FLOAT_EQ(slot.tint.light.g, 0);

    play.state.setAnimation(0, "two", false);
    play.go(0.1f);
    EXPECT_EQ(slot.choice, -1);
    EXPECT_THAT(play.skeleton.drawOrder, testing::ElementsAre(0, 1));
    EXPECT_FLOAT_EQ(slot.tint.light.g, 1);
    EXPECT_FLOAT_EQ(play.root().scaleX, 1);
    EXPECT_FLOAT_EQ(play.root().x, 8);
    EXPECT_FLOAT_EQ(play.root().rotation, 90);
}

TEST(AnimationStateTest, HigherTracksWinAndMayStandAlone) {
    Play play(smallSkeleton(kTwo));
    play.state.setAnimation(40, "two", false);
    play.go(0.1f);
    EXPECT_FLOAT_EQ(play.root().x, 8);

    play.state.setAnimation(7, "one", false);
    play.go(0.1f);
    EXPECT_FLOAT_EQ(play.root().x, 8);
    EXPECT_FLOAT_EQ(play.root().scaleX, 3);
    EXPECT_THAT(play.state.getCurrentEntries(),
                testing::ElementsAre(play.state.getCurrent(7), play.state.getCurrent(40)));

    // The pose stays, and the lower track gets its own back.
    play.state.clearTrack(40);
    EXPECT_EQ(play.go(0.1f), "end:two");
    EXPECT_FLOAT_EQ(play.root().x, 4);
    EXPECT_FLOAT_EQ(play.root().rotation, 90);
    EXPECT_EQ(play.state.getCurrent(40), nullptr);
}

TEST(AnimationStateTest, AnUnknownAnimationChangesNothing) {
    Play play(smallSkeleton(kMove));
    TrackEntry* entry = play.state.setAnimation(0, "move", true);
    LogCapture log;
    EXPECT_EQ(play.state.setAnimation(0, "fly", true), nullptr);
    EXPECT_EQ(play.state.addAnimation(0, "fly", true), nullptr);
    EXPECT_EQ(log.count("no animation fly"), 2);
    EXPECT_EQ(play.state.getCurrent(0), entry);
}

TEST(AnimationStateTest, QueuedAnimationsStartInTheirTime) {
    const struct {
        bool loop;  // the first one, which has played for 1.3 seconds
        float delay;
        float starts;  // seconds from then on
    } rows[] = {
        {false, 0, 0},   {false, 0.5f, 0},    {false, 2, 0.7f},
        {true, 0, 0.7f}, {true, -0.5f, 0.2f}, {true, 2.2f, 0.9f},
    };
    for (const auto& [loop, delay, starts] : rows) {
        SCOPED_TRACE(testing::Message() << loop << " " << delay);
        Play play(smallSkeleton(std::string(kMove) + ", " + kTwo));
        play.state.setAnimation(0, "move", loop);
        play.go(0.1f, 13);
        const TrackEntry* next = play.state.addAnimation(0, "two", true, delay);
        int steps = 0;
        while (play.state.getCurrent(0) != next && steps < 100) {
            play.go(0.1f);
            ++steps;
        }
        EXPECT_EQ(steps, std::max(1, int(std::lround(starts * 10))));
    }
}

TEST(AnimationStateTest, AChainLosesNeitherTimeNorCompletions) {
    Play play(smallSkeleton(
        std::string(R"("show": {"events": [{"name": "step"}, {"time": 0.5, "name": "bang"}]}, )") +
        kMove));
    play.state.addAnimation(0, "show", false);
    play.state.addAnimation(0, "show", true);
    play.state.addAnimation(0, "move", true);
    EXPECT_EQ(play.go(0.4f), "start:show step");
    EXPECT_EQ(play.go(0.4f), "bang complete:show end:show start:show step");
    // It makes room at the end of its pass and begins no other one.
    EXPECT_EQ(play.go(0.4f), "bang complete:show end:show start:move");
    EXPECT_NEAR(play.root().x, 2, 0.001f);
}

// --- keys

TEST(AnimationStateTest, ValuesGoFromKeyToKeyAsTheirCurvesSay) {
    const struct {
        const char* curve;
        float quarter, half;
    } rows[] = {
        {"", 2.5f, 5},
        {R"(, "curve": "stepped")", 0, 0},
        {R"(, "curve": [0.5, 0, 0.5, 1])", 1.059f, 5},
        {R"(, "curve": 0.5, "c2": 0, "c3": 0.5, "c4": 1)", 1.059f, 5},
        {R"(, "curve": 0.5)", 0.754f, 2.781f},  // c3 and c4 are 1 usually
    };
    for (const auto& [curve, quarter, half] : rows) {
        Play play(smallSkeleton(R"("a": {"bones": {"root": {"translate": [{"x": 0)" +
                                std::string(curve) + R"(}, {"time": 2, "x": 10}]}}})"));
        play.state.setAnimation(0, "a", false);
        play.go(0.5f);
        EXPECT_NEAR(play.root().x, quarter, 0.01f) << curve;
        play.go(0.5f);
        EXPECT_NEAR(play.root().x, half, 0.01f) << curve;
    }
}

TEST(AnimationStateTest, RotationsGoTheShortWayRound) {
    Play play(smallSkeleton(
        R"("a": {"bones": {"root": {"rotate": [{"angle": 0}, {"time": 1, "angle": 120},
        {"time": 2, "angle": 240}, {"time": 3, "angle": 360}, {"time": 4, "angle": 20}]}}})"));
    play.state.setAnimation(0, "a", false);
    for (const float expected : {60, 180, 300, 370}) {
        play.go(expected == 60 ? 0.5f : 1);
        EXPECT_FLOAT_EQ(play.root().rotation, expected);
    }
}

TEST(AnimationStateTest, BeforeItsFirstKeyATimelineLeavesTheSetupPose) {
    Play play(smallSkeleton(
        R"("a": {"bones": {"root": {"translate": [{"time": 0.5, "x": 10}], "scale": [{"time": 1}]}}})"));
    play.state.setAnimation(0, "a", true);
    play.go(0.75f);
    EXPECT_FLOAT_EQ(play.root().x, 10);
    play.go(0.5f);
    EXPECT_FLOAT_EQ(play.root().x, 0);
}

}  // namespace
