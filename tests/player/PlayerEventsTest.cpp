/*
 * Checks what a change to GameData sets off elsewhere: the analytics events sent to the Java side,
 * which JavaHost collects, and the refresh functions called through UIManager, which here append
 * their names to one text.
 */
#include <gmock/gmock.h>

#include "engine/base/MainThread.h"
#include "player/GameData.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/UIManager.h"

using testing::ElementsAre;

namespace {

using PlayerEventsTest = JavaHost;

TEST_F(PlayerEventsTest, PlanesAndPropsAreReportedToTheAnalytics) {
    GameData data;
    data.setPlaneUnclock(0);
    data.setPlaneUnclock(13);
    data.setPlaneUnclock(99);
    for (int kind = 0; kind < 5; ++kind) data.setPropType(kind, true);
    data.setPropType(3, false);
    // Events count from 1: plane 0 is fighter_1 and plane 13 is fighter_14. Plane 99 does not
    // exist and sends nothing, and neither does switching a prop off.
    EXPECT_THAT(calls(), ElementsAre(R"(trackEvent("fighter_unlocked", "action, fighter_1"))",
                                     R"(trackEvent("fighter_unlocked", "action, fighter_14"))",
                                     R"(trackEvent("prop_used", "action, power"))",
                                     R"(trackEvent("prop_used", "action, superpower"))",
                                     R"(trackEvent("prop_used", "action, life"))",
                                     R"(trackEvent("prop_used", "action, bomb"))",
                                     R"(trackEvent("prop_used", "action, shield"))"));
}

TEST(PlayerRefreshTest, FormsHearOfWhatTheyShow) {
    std::string heard;
    auto& forms = cc::UIManager::getInstance();
    forms.registerUIRefreshFunction(nullptr, [&] { heard += "all "; });
    for (const char* name : {"UpdateTitanDebris", "advanceRefresh"}) {
        forms.registerUIRefreshFunctionWithName(name, nullptr, [&heard, name] {
            heard += name;
            heard += " ";
        });
    }

    GameData data;
    // The rows share one GameData, so their order matters. The third row ends by reading the
    // lottery time; when the fourth reads it again, no form is refreshed.
    const struct {
        void (*change)(GameData&);
        const char* heard;
    } kRows[] = {
        {[](GameData& d) { d.setNormalBoxCount(1); }, "all "},
        {[](GameData& d) { d.resetEpicBoxCount(); }, "all "},
        {[](GameData& d) { d.setWatchVideo(false), d.getLotteyTime(); }, "all "},
        {[](GameData& d) { d.getLotteyTime(); }, ""},
        {[](GameData& d) { d.setFragment(0, 1); }, "advanceRefresh "},
        {[](GameData& d) { d.resetTitanDebrisCount(); }, "all UpdateTitanDebris advanceRefresh "},
    };
    for (const auto& row : kRows) {
        heard.clear();
        row.change(data);
        // Refreshes may wait in the main thread's queue, so it has to run before the texts are
        // compared.
        engine::runMainThreadQueue();
        EXPECT_EQ(heard, row.heard);
    }
}

}  // namespace
