/*
 * Checks what the reader makes of skeleton JSON, without drawing anything. Each test passes a
 * short text through readSkeleton and looks at the fields of the resulting SkeletonData, or at a
 * null result and the lines caught by LogCapture. Together they fix the rules for refused files,
 * for the scale, for the numbering of timeline kinds and for timelines that the reader does not
 * know.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonData.h"
#include "tests/support/Skeletons.h"

using namespace engine;
using namespace engine::skeleton;

namespace {

TEST(SkeletonDataTest, ReadsTheSmallestFile) {
    const SkeletonData* data = readSkeleton(R"(
        {"skeleton": {"width": 64, "height": 48}, "bones": [{"name": "root"}],
         "slots": [{"name": "s", "bone": "root", "attachment": "coin"}],
         "skins": [{"name": "default", "attachments": {"s": {"coin": {"width": 64, "height": 64}}}}],
         "animations": {"gold_01": {"bones": {"root": {"rotate": [{"angle": 0}, {"time": 0.4, "angle": 120},
             {"time": 0.8, "angle": 240}, {"time": 1.2, "angle": 360}]}}}}})");
    ASSERT_NE(data, nullptr);
    EXPECT_EQ(data->size, Size(64, 48));
    ASSERT_EQ(data->animations.size(), 1u);
    // The duration is the time of the last key, here 1.2. Names that are not in the file give
    // null.
    EXPECT_FLOAT_EQ(data->findAnimation("gold_01")->duration, 1.2f);
    EXPECT_EQ(data->findAnimation("gold_02"), nullptr);
    EXPECT_EQ(data->findSkin("cn"), nullptr);
}

TEST(SkeletonDataTest, WhatIsNoSkeletonGivesNone) {
    LogCapture log;
    for (const char* text : {"", "{", "[]", "{}", R"({"bones": []})"}) {
        EXPECT_EQ(readSkeleton(text), nullptr) << text;
    }
    // Five texts and five lines, so each refusal is logged. Valid JSON is not enough: an object
    // without bones, or with an empty list of them, is refused too.
    EXPECT_EQ(log.count("no skeleton in test"), 5);
    EXPECT_EQ(SkeletonData::createFromFile("gone.json", nullptr), nullptr);
    EXPECT_EQ(log.count("no skeleton in gone.json"), 1);
}

TEST(SkeletonDataTest, AScaleGoesForAllLengths) {
    const std::string json = R"({"skeleton": {"width": 5},
        "bones": [{"name": "root", "x": 1, "length": 2, "scaleX": 3}], "slots": [{"name": "s", "bone": "root"}],
        "path": [{"name": "a", "bones": ["root"], "target": "s", "position": 0.5, "spacing": 5},
                 {"name": "b", "bones": ["root"], "target": "s", "positionMode": "fixed", "position": 5,
                  "spacingMode": "percent", "spacing": 0.5}],
        "skins": [{"name": "default", "attachments": {"s": {"box": {"type": "boundingbox", "vertexCount": 1,
                                                                     "vertices": [3, 4]}}}}],
        "animations": {"a": {"bones": {"root": {"translate": [{"y": 6}]}}}}})";
    // With a scale of 2 the lengths double: width 5 becomes 10, bone length 2 becomes 4. Factors
    // such as scaleX stay as they are.
    const SkeletonData* data = readSkeleton(json, nullptr, 2);
    EXPECT_EQ(data->size.width, 10);
    EXPECT_EQ(data->bones[0].length, 4);
    EXPECT_EQ(data->bones[0].setup.scaleX, 3);
    // Whether a path value is a length depends on its mode. Without modes the position is a share
    // and stays 0.5, while the spacing is a length and goes from 5 to 10; the second constraint
    // names the opposite modes.
    EXPECT_EQ(data->constraints[0]->setup.position, 0.5f);
    EXPECT_EQ(data->constraints[0]->setup.spacing, 10);
    EXPECT_EQ(data->constraints[1]->setup.position, 10);
    EXPECT_EQ(data->constraints[1]->setup.spacing, 0.5f);
    EXPECT_EQ(data->skins[0].find(0, 0)->vertices[0], Vec2(6, 8));
    // Translate keys are stored with the bone's own place added, both scaled: x is (1 + 0) * 2 = 2
    // and y is (0 + 6) * 2 = 12.
    EXPECT_EQ(data->animations[0]->timelines[0].values, (std::vector<float>{2, 12}));
}

TEST(SkeletonDataTest, EveryTimelineHasTheNumberThatTheGameKnowsItsKindBy) {
    const SkeletonData* data = readSkeleton(R"({"bones": [{"name": "b"}, {"name": "c"}],
        "slots": [{"name": "s", "bone": "b"}, {"name": "t", "bone": "b"}], "events": {"e": {}},
        "ik": [{"name": "k", "bones": ["b"], "target": "c"}],
        "transform": [{"name": "k", "bones": ["b"], "target": "c"}],
        "path": [{"name": "k", "bones": ["b"], "target": "s"}],
        "skins": [{"name": "default", "attachments": {"t": {"x": {"type": "boundingbox", "vertexCount": 1,
                                                                     "vertices": [0, 0]}}}}],
        "animations": {"a": {
            "bones": {"b": {"rotate": [{}], "translate": [{}], "scale": [{}], "shear": [{}], "blur": [{}]}},
            "slots": {"t": {"attachment": [{}], "color": [{}]}},
            "deform": {"default": {"t": {"x": [{}]}}},
            "events": [{"name": "e"}], "draworder": [{}], "ik": {"k": [{}]}, "transform": {"k": [{}]},
            "paths": {"k": {"position": [{}], "spacing": [{}], "mix": [{}]}}, "physics": {"b": {}}},
          "b": {"slots": {"t": {"twoColor": [{}]}}, "bones": {"b": {"blur": [{}]}}}}})");
    std::vector<int> kinds, slots;
    for (const auto& animation : data->animations) {
        for (const Timeline& timeline : animation->timelines) {
            kinds.push_back(int(timeline.kind));
            slots.push_back(timeline.slot);
        }
    }
    // These numbers are fixed: a kind inserted in the middle of the enum would shift those after
    // it and fail here. The unknown "blur" and "physics" entries must leave no timeline behind.
    // The two-colour timeline sits in the second animation, which is why 14 comes last.
    EXPECT_EQ(kinds, (std::vector<int>{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14}));
    // Slot "t" has index 1; timelines that belong to no slot carry -1.
    EXPECT_EQ(slots, (std::vector<int>{-1, -1, -1, -1, 1, 1, 1, -1, -1, -1, -1, -1, -1, -1, 1}));
}

TEST(SkeletonDataTest, UnknownTimelinesAreLoggedOnceAndTheRestPlays) {
    LogCapture log;
    const SkeletonData* data = readSkeleton(smallSkeleton(R"(
        "a": {"bones": {"root": {"blur": [{}], "rotate": [{}, {"time": 2}]}}, "physics": {"x": {}, "y": {}}},
        "b": {"bones": {"root": {"blur": [{}], "rotate": [{}, {"time": 3}]}}})"));
    // "blur" stands in both animations and "physics" has two entries, yet each gives one line for
    // the whole file.
    EXPECT_EQ(log.count("the timelines \"bones blur\" are not known"), 1);
    EXPECT_EQ(log.count("the timelines \"physics\" are not known"), 1);
    // 2 + 3: the rotate keys after the unknown ones are still read in both animations.
    EXPECT_EQ(data->findAnimation("a")->duration + data->findAnimation("b")->duration, 5);
}

}  // namespace
