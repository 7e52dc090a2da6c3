/*
 * Writes tutorials in the binary form that the data manager reads, loads them and plays them on a
 * drawn screen. A step is a type number with sparse columns; load() writes it by the codes of its
 * type and hands the file to the shared data manager, from which the tutorials take their steps.
 * The first tests ask the typed getters directly. The others start a tutorial, let frames pass,
 * move fingers and then look at the step index, the buttons' callbacks and the pixels. Data has to
 * be loaded before a start, and posted work needs frames before its result shows.
 */
#include <filesystem>

#include "core/startup/RuntimeConfigManager.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "tests/support/ActionRecords.h"
#include "tests/support/Animations.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/teach/TeachDataManager.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/teach/TeachStep.h"
#include "zokCore/component/teach/UITeachLayerBase.h"
#include "zokCore/component/ui/UIListView.h"

namespace {

// --- a writer of the editor's file

const std::vector<std::string> kCodes = {
    "3612466576611623277746662226", "6633614266266564766116232777466", "166", "6", "6",
    "3361246657661162327774666"};

// The type is an index into the codes given to load(), and the character at a column's place there
// decides how its values are written. A column without an entry is still written, with neutral
// values.
struct Step {
    int type;
    std::map<int, std::vector<int>> numbers = {};  // by column, as the file holds them
    std::map<int, std::string> texts = {};
    int columns = -1;  // all that the type has

    // Changes a copy, so the shared constants below stay as they are and calls can be chained.
    Step with(int column, std::vector<int> values) const {
        Step step = *this;
        step.numbers[column] = std::move(values);
        return step;
    }
};
using Tutorial = std::vector<Step>;

// Takes the step by value because operator[] and resize() put missing columns into it. With the
// codes "166", kForEver becomes the int 100000 followed by two shorts of -1.
void writeColumn(zok::DataOutputStreamEx& out, char code, Step step, int column) {
    if (code == '2') return out.writeUTF(step.texts[column]);
    // How many numbers follow for each code. '9' stands for a column without any bytes, and a code
    // that is not in the map makes at() throw.
    const std::map<char, size_t> counts = {{'1', 1}, {'3', 4}, {'4', 1}, {'5', 2},
                                           {'6', 1}, {'7', 2}, {'8', 1}, {'9', 0}};
    // Shorts that are left out become -1 and ints 0, so a short column that a test does not
    // mention differs from one that it sets to 0.
    const bool isShort = code == '5' || code == '6' || code == '8';
    step.numbers[column].resize(counts.at(code), isShort ? -1 : 0);
    for (const int value : step.numbers[column])
        isShort ? out.writeShort(value) : out.writeInt(value);
}

// The file holds the types first, then the tutorials with their steps. bytesLost is cut off the
// end, to imitate a file that was not written completely.
void load(const std::vector<Tutorial>& all, const std::vector<std::string>& types = kCodes,
          size_t bytesLost = 0) {
    const TempFolder folder;
    const std::string path = folder.file("teach");
    zok::DataOutputStreamEx out(path);
    out.writeShort(int(types.size()));
    for (const std::string& codes : types) {
        out.writeUTF(codes);
        // The codes are there twice: as text, and as a count with one short for each digit.
        out.writeShort(int(codes.size()));
        for (const char code : codes) out.writeShort(code - '0');
    }
    out.writeShort(int(all.size()));
    for (const Tutorial& tutorial : all) {
        out.writeShort(int(tutorial.size()));
        for (const Step& step : tutorial) {
            const std::string& codes = types[size_t(step.type)];
            const int columns = step.columns < 0 ? int(codes.size()) : step.columns;
            out.writeShort(step.type);
            out.writeShort(columns);
            // The count above may be greater than the number of codes. Then the file promises more
            // columns than it has values for, and the reader has to get over that.
            for (int i = 0; i < std::min(columns, int(codes.size())); ++i) {
                writeColumn(out, codes[size_t(i)], step, i);
            }
        }
    }
    // The size on disk is read next, so nothing may be left in the stream's buffer.
    out.flush();
    std::filesystem::resize_file(path, std::filesystem::file_size(path) - bytesLost);
    the<cc::TeachDataManager>().initWithFile(path);
}

TEST(TeachDataTest, ReadsEveryKindAndGivesDefaultsForWhatIsNotThere) {
    // One column for each code, with the unknown '9' at column 4. The step claims 11 columns while
    // its type has 9, so column 10 lies inside the step but beyond the type.
    const Step full{0,
                    {{0, {70000}},
                     {2, {1, 2, 30, 40}},
                     {3, {150}},
                     {5, {4, 9}},
                     {6, {-7}},
                     {7, {250, -50}},
                     {8, {12}}},
                    {{1, "hello"}},
                    11};
    // The second step ends after two columns, although its type goes on.
    load({{full, {0, {{0, {5}}}, {{1, "short"}}, 2}}}, {"123495678"});
    const auto& data = the<cc::TeachDataManager>();

    EXPECT_EQ(data.getTeachIntDataBy(0, 0, 0), 70000);
    EXPECT_EQ(data.getTeachStringDataBy(0, 0, 1), "hello");
    EXPECT_EQ(data.getTeachRectDataBy(0, 0, 2).origin, Vec2(1, 2));
    EXPECT_EQ(data.getTeachRectDataBy(0, 0, 2).size, Size(30, 40));
    // Decimals are stored as hundredths: 150 is read as 1.5, and the pair 250, -50 below as (2.5,
    // -0.5).
    EXPECT_EQ(data.getTeachFloatDataBy(0, 0, 3), 1.5f);
    EXPECT_EQ(data.getTeachAniDataBy(0, 0, 5), (std::vector{4, 9}));
    EXPECT_EQ(data.getTeachListDataBy(0, 0, 6), -7);
    EXPECT_EQ(data.getTeachVec2DataBy(0, 0, 7), Vec2(2.5f, -0.5f));
    EXPECT_EQ(data.getTeachActionDataBy(0, 0, 8), 12);
    EXPECT_EQ(data.getTeachStringDataBy(0, 1, 1), "short");

    // Of another kind, of an unknown one, beyond the type, beyond the step, before it.
    for (const int column : {1, 4, 10, 11, -1}) {
        // The neutral value depends on the getter: 0 for a number, -1 for an action, since 0 could
        // be a real action.
        EXPECT_EQ(data.getTeachIntDataBy(0, 0, column), 0) << column;
        EXPECT_EQ(data.getTeachActionDataBy(0, 0, column), -1) << column;
    }
    // Column 5 is known to the type but lies behind the end of this short step.
    EXPECT_EQ(data.getTeachAniDataBy(0, 1, 5), (std::vector{-1, -1}));
    EXPECT_EQ(data.getTeachDataCountByIndex(1), -1);
    EXPECT_EQ(data.getTeachDataSourceTypeByIndex(0, 2), -1);
}

TEST(TeachDataTest, AFileThatIsCutShortKeepsItsWholeTutorials) {
    // The last step ends with two shorts. Three bytes less cut into both of them, so the second
    // tutorial is incomplete while the first has been read in full.
    load({{{3}}, {{3}, {2}}}, kCodes, 3);
    EXPECT_EQ(the<cc::TeachDataManager>().getTeachDataCount(), 1);
}

// --- running them, on a screen with two pixels to the unit

constexpr Vec2 kButton{150, 854 - 225}, kOtherButton{350, 854 - 625};
// Left, top, width and height, counted from the top of the screen. The middle of the first is 225
// below the top, which gives the touch point (150, 629) above, counted from the bottom.
const std::vector<int> kButtonRect{100, 200, 100, 50}, kOtherRect{300, 600, 100, 50};

// Waits 100000 frames, far longer than a test runs, so a tutorial that has reached it stays there.
const Step kForEver{2, {{0, {100000}}}};
// On the control, with a hole in a dimming of 200.
const Step kTapControl{
    0, {{1, {1}}, {2, {200}}, {4, {50}}, {23, {1}}}, {{3, "hole"}, {24, "screen"}, {25, "bt1"}}};

// A screen with two buttons whose callbacks write into pressed. Tests tell by it whether a touch
// reached the form or was kept by the tutorial.
class TeachTest : public Stage {
protected:
    TeachTest() : Stage({960, 1708}) {
        the<cc::GlobleConfig>().designResolutionSize = {480, 854};
        // Puts a white picture into the cache under the name that the steps and the layout use. As
        // the ground is white too, each undimmed pixel there has a red of 255.
        engine::TextureCache::get().addImage(plainPicture(kWhite, 8, 8), "hole");
        the<zok::RuntimeConfigManager>().registerUI();
        the<zok::RuntimeConfigManager>().registerTeachType();
        Layouts layouts;
        layouts.form("screen")
            .add("ground", "nineSliceBox", {0, 0, 480, 854})
            .set("picture", "hole")
            .add("bt1", "button", {100, 200, 100, 50})
            .add("bt2", "button", {300, 600, 100, 50});
        // Has the name of the first button but the place of the second. A hole at kOtherButton
        // therefore proves that the step looked in this form and not in the one below.
        layouts.form("window").add("bt1", "button", {300, 600, 100, 50});
        layouts.form("shop").add("list", "list", {40, 100, 400, 700});
        layouts.files.animations = {"hand"};
        layouts.load();
        forms().initUISystem(scene.get());
        forms().runWithFormByName("screen", 0);
        forms().getRunningForm(0)->onTap("bt1", [this] { pressed += "1"; });
        forms().getRunningForm(0)->onTap("bt2", [this] { pressed += "2"; });
    }

    // It is followed by a step that stays.
    void start(const Step& step, int firstFrames = 61) {
        // With the waiting step behind it, a tutorial whose first step has ended stands at index 1
        // instead of being over. The default of 61 frames is the shortest wait after which these
        // steps accept a tap.
        load({{step, kForEver}});
        pressed.clear();
        tutorials().runTeachByIndex(0);
        frames(firstFrames);
    }
    // Goes through the points in one stroke, from press to lift, without a frame in between. The
    // frames at the end let the posted change of step happen.
    void touch(const std::vector<Vec2>& way, int id = 0) {
        Finger finger(id);
        finger.press(way.front());
        for (size_t i = 1; i < way.size(); ++i) finger.moveBy(way[i] - way[i - 1]);
        finger.lift();
        frames(2);
    }
    static bool hasGoneOn() { return tutorials().stepIndex() == 1; }
    bool isLit(Vec2 place) const { return pixel(place.x, place.y).r == 255; }
    // Counts what tutorials have laid over the forms, to show that a replaced one leaves nothing
    // behind.
    static size_t overlays() { return forms().getTeachLayer()->getChildrenCount(); }

    std::string pressed;
};

// Press and lift both have to be on the target, by the first finger, and not before frame 61.
// Column 27 lets a tap elsewhere end the step too; column 23 decides whether the button hears the
// tap; column 11 holds the step back until its frame although the button already reacts.
TEST_F(TeachTest, OnlyAWholeTapOnTheTargetCounts) {
    const struct {
        const char* what;
        Step step;
        int frames;
        std::vector<Vec2> way;
        bool goesOn;
        const char* pressed;
        int finger = 0;
    } cases[] = {
        {"on it", kTapControl, 61, {kButton}, true, "1"},
        {"too early", kTapControl, 60, {kButton}, false, ""},
        {"beside it", kTapControl, 61, {kOtherButton}, false, ""},
        {"beside an optional one", kTapControl.with(27, {1}), 61, {kOtherButton}, true, ""},
        {"into it", kTapControl, 61, {kOtherButton, kButton}, false, ""},
        {"out of it", kTapControl, 61, {kButton, kOtherButton}, false, ""},
        {"not let through", kTapControl.with(23, {0}), 61, {kButton}, true, ""},
        {"before its frame", kTapControl.with(11, {90}), 61, {kButton}, false, "1"},
        {"by a second finger", kTapControl, 61, {kButton}, false, "", 1},
    };
    for (const auto& each : cases) {
        start(each.step, each.frames);
        touch(each.way, each.finger);
        EXPECT_EQ(hasGoneOn(), each.goesOn) << each.what;
        EXPECT_EQ(pressed, each.pressed) << each.what;
    }
}

TEST_F(TeachTest, TheHoleLiesOverTheControlAndTheDimmingOutlastsTheStep) {
    start(kTapControl);
    // The hole is as large as the button, 100 by 50, so it ends 50 beside and 25 above the middle.
    // (48, 23) is just inside and 52 just outside, where a dimming of 200 leaves 255 - 200 = 55 of
    // the white.
    EXPECT_TRUE(isLit(kButton + Vec2(48, 23)));
    EXPECT_TRUE(isNear(pixel(kButton.x + 52, kButton.y), {55, 55, 55, 255}));
    touch({kButton});
    // The waiting step has no hole, yet the dimming is still there: it belongs to the tutorial and
    // goes only when that ends.
    EXPECT_FALSE(isLit(kButton));
    tutorials().setTeachEnd();
    frames();
    EXPECT_TRUE(isLit(kButton));
}

TEST_F(TeachTest, APopUpGetsTimeToComeAndAMissingFormEndsTheTutorial) {
    Step step = kTapControl;
    step.texts[24] = "window";
    start(step, 1);
    // The window has not been opened, so the step has no target. Ending the tutorial keeps the
    // player from being stuck behind it.
    EXPECT_FALSE(tutorials().isRunning());

    forms().popUpFormByName("window", false);
    start(step, 46);
    // The hole is not there yet after 46 frames but is after 51.
    EXPECT_FALSE(isLit(kOtherButton));
    frames(5);
    EXPECT_TRUE(isLit(kOtherButton));
}

TEST_F(TeachTest, AControlBeyondTheScreenDoesNotLockThePlayerIn) {
    start(kTapControl);
    // At 2000 the target is far outside the 480 units of the screen and cannot be tapped. The next
    // touch ends the tutorial and is used up by that; only the one after it reaches a button.
    forms().getRunningForm(0)->findChildByName("bt1")->setPositionX(2000);
    touch({kOtherButton});
    EXPECT_FALSE(tutorials().isRunning());
    EXPECT_EQ(pressed, "");
    touch({kOtherButton});
    EXPECT_EQ(pressed, "2");
}

TEST_F(TeachTest, AtItsOwnFrameAStepTapsTheMiddleOfItsTargetOrGoesOn) {
    // The codes of type 5 are those of type 0 behind one more rectangle, so the same setting
    // stands one column higher: the frame of the automatic tap is 13 instead of 12, letting it
    // through is 24 instead of 23.
    const Step area{5, {{0, kButtonRect}, {1, kOtherRect}, {13, {70}}, {24, {1}}}};
    for (const Step& step : {kTapControl.with(12, {70}), area}) {
        start(step, 70);
        EXPECT_FALSE(hasGoneOn());
        frames(3);
        EXPECT_TRUE(hasGoneOn());
        // No finger was used here, so this press comes from the step's own tap.
        EXPECT_EQ(pressed, "1");
    }
    // Frame 20 lies before the time at which a finger would be accepted. Without letting the tap
    // through, the step just goes on.
    start(kTapControl.with(12, {20}).with(23, {0}), 22);
    EXPECT_TRUE(hasGoneOn());
    EXPECT_EQ(pressed, "");
}

TEST_F(TeachTest, TheHoleAndTheAreaForTouchesMayDiffer) {
    // Column 0 is the area for touches and column 1 the hole. The lit place does not react, while
    // the dimmed button does.
    start({5, {{0, kButtonRect}, {1, kOtherRect}, {2, {1}}, {3, {200}}, {5, {50}}}, {{4, "hole"}}});
    EXPECT_TRUE(isLit(kOtherButton));
    EXPECT_FALSE(isLit(kButton));
    touch({kOtherButton});
    EXPECT_FALSE(hasGoneOn());
    touch({kButton});
    EXPECT_TRUE(hasGoneOn());
}

TEST_F(TeachTest, ADragCountsFromItsSource) {
    // Source and goal are columns 2 and 3, and the finger counts from the frame in column 19.
    // Without further settings the step ends on arrival at the goal or on any release, once the
    // drag has begun at the source.
    const Step drag{1, {{2, kButtonRect}, {3, kOtherRect}, {19, {10}}}};
    const Vec2 aside(20, 20);
    const struct {
        const char* what;
        Step step;
        std::vector<Vec2> way;
        bool onTheWay, atTheEnd;
    } cases[] = {
        {"arrives", drag, {kButton, aside, kOtherButton}, true, true},
        {"is let go anywhere", drag, {kButton, aside}, false, true},
        {"only by release", drag.with(0, {1}), {kButton, kOtherButton}, false, true},
        {"strays", drag.with(1, {1}), {kButton, aside, kOtherButton}, false, false},
        {"begins elsewhere", drag, {aside, kOtherButton}, false, false},
        {"too early", drag.with(19, {30}), {kButton, kOtherButton}, false, false},
    };
    for (const auto& each : cases) {
        start(each.step, 10);
        Finger finger;
        finger.press(each.way.front());
        for (size_t i = 1; i < each.way.size(); ++i) finger.moveBy(each.way[i] - each.way[i - 1]);
        // Looks before the lift as well, because arriving and letting go are two separate ways to
        // end the step.
        frames();
        EXPECT_EQ(hasGoneOn(), each.onTheWay) << each.what;
        finger.lift();
        frames();
        EXPECT_EQ(hasGoneOn(), each.atTheEnd) << each.what;
    }
}

TEST_F(TeachTest, ThePointerStandsBesideItsTargetOrTravelsAlongTheDrag) {
    const AnimationFiles files;
    files.addClip("hand", flipBook({{1}}));
    // Offsets are hundredths too, so this is (5, 30). The expected places show that it points up
    // beside a control and down for rectangles and drags.
    const std::vector<int> hand{0, 0}, offset{500, 3000};
    const Step drag{1, {{2, kButtonRect}, {3, kOtherRect}, {13, hand}, {15, {100}}, {16, offset}}};
    const struct {
        const char* what;
        Step step;
        Vec2 place;
    } cases[] = {
        {"above a control", kTapControl.with(7, hand).with(8, offset), kButton + Vec2(5, 30)},
        {"below a rectangle",
         {5, {{1, kOtherRect}, {8, hand}, {9, offset}}},
         kOtherButton + Vec2(5, -30)},
        {"at the source", drag, kButton + Vec2(5, -30)},
        {"half way again", drag.with(14, {1}), (kButton + kOtherButton) / 2 + Vec2(5, -30)},
    };
    for (const auto& each : cases) {
        // 92 frames are about 1.5 seconds. The way takes 1 second, so with column 14 set the
        // pointer is half way for the second time.
        start(each.step, 92);
        const Node* pointer = tutorials().teachLayer()->getChildByTag(cc::TeachStep::kPointer);
        ASSERT_TRUE(pointer) << each.what;
        // The way is about 447 units long, some 7.5 for each frame at an even pace; 12 leaves room
        // for one frame more or less.
        EXPECT_LT((pointer->getPosition() - each.place).length(), 12) << each.what;
    }
}

TEST_F(TeachTest, DimmingStepsLastAsLongAsTheirActionsAndTakeEveryTouch) {
    ActionRecords actions;
    const int fade = actions.add(step("fadeOut", {{"duration", "0.5"}}));
    actions.load();
    // Without a dimming, or with an action that there is not, they go on at once.
    load({{{3, {{0, {fade}}}}, {4, {{0, {99}}}}, {2, {{0, {10}}}}, {2}, {3, {{0, {fade}}}}}});
    tutorials().runTeachByIndex(0);
    // The first two steps are passed within the call that starts the tutorial, before any frame.
    EXPECT_EQ(tutorials().stepIndex(), 2);
    frames(10);
    EXPECT_EQ(tutorials().stepIndex(), 2);
    EXPECT_TRUE(isNear(pixel(5, 5), kBlack));
    frames(2);
    // The step at index 3 has no number, which is written as 0 frames, so it takes no time of its
    // own.
    EXPECT_EQ(tutorials().stepIndex(), 4);
    touch({kButton});
    // The fade lasts 30 frames. The touch has used two, so it is still running here and over after
    // five more.
    frames(26);
    EXPECT_TRUE(tutorials().isRunning());
    frames(5);
    EXPECT_FALSE(tutorials().isRunning());
    EXPECT_EQ(pressed, "");
}

TEST_F(TeachTest, TwoTapsInOneFrameEndOneStep) {
    load({{kTapControl, kForEver, kForEver}});
    tutorials().runTeachByIndex(0);
    frames(61);
    // Both taps come before the next frame, when the step has not changed yet. A second waiting
    // step follows so that a double advance would show as index 2.
    Finger().tap(kButton);
    touch({kButton});
    EXPECT_EQ(tutorials().stepIndex(), 1);
}

TEST_F(TeachTest, ATouchFromTheStepBeforeDoesNotEndAnOptionalOne) {
    load({{kTapControl, kTapControl.with(27, {1}), kForEver}});
    tutorials().runTeachByIndex(0);
    frames(61);
    Finger finger;
    finger.tap(kButton);
    // This finger goes down while the first step is still there and is lifted during the second.
    // An optional step would end on a tap anywhere, so it has to ignore a press that it has not
    // seen.
    finger.press(kButton);
    frames(2);
    finger.lift();
    frames(2);
    EXPECT_EQ(tutorials().stepIndex(), 1);
}

TEST_F(TeachTest, ASecondStartEndsTheFirstAndOneWithABadNumberDoesNothing) {
    load({{kTapControl, kForEver}, {kForEver, kForEver}});
    tutorials().runTeachByIndex(0);
    frames(61);
    tutorials().runTeachByIndex(2);
    tutorials().runTeachByIndex(-1);
    EXPECT_EQ(tutorials().teachIndex(), 0);

    // What the first one has posted does not move the second one on.
    Finger().tap(kButton);
    // Starts before a frame has passed, while the change of step asked for by the tap is still
    // waiting.
    tutorials().runTeachByIndex(1);
    frames(2);
    EXPECT_EQ(tutorials().teachIndex(), 1);
    EXPECT_EQ(tutorials().stepIndex(), 0);
    EXPECT_EQ(overlays(), 1u);
}

TEST_F(TeachTest, AListThatOpensMeanwhileRestsUntilTheEnd) {
    start(kForEver, 1);
    const auto* list =
        forms().popUpFormByName("shop", false)->findChildByName<cc::UIListView*>("list");
    frames(2);
    EXPECT_FALSE(list->getListView()->isEnabled());
    tutorials().setTeachEnd();
    frames(2);
    EXPECT_TRUE(list->getListView()->isEnabled());
}

TEST_F(TeachTest, EveryEndFreesTheLists) {
    // The new scene has to be the last case, since it takes away the stage that the other two run
    // on.
    const std::function<void()> ends[] = {
        [] { tutorials().setTeachEnd(); },
        [] { tutorials().runNextTeachData(); },
        [] { Director::get().replaceScene(Scene::create()); },
    };
    // With a single step, asking for the next one ends the tutorial.
    load({{kForEver}});
    for (const auto& end : ends) {
        tutorials().runTeachByIndex(0);
        EXPECT_TRUE(forms().areListsFrozen());
        forms().setIgnoreScrollCheck(true);
        end();
        frames(2);
        EXPECT_FALSE(tutorials().isRunning());
        EXPECT_FALSE(forms().areListsFrozen());
    }
}

}  // namespace
