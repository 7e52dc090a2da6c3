/*
 * Counts destructor calls to show when objects made by create die: at the drain, at once if init
 * refuses, or later if a pointer holds them.
 */
#include <gtest/gtest.h>

#include "engine/base/Ref.h"

using namespace engine;

namespace {

struct Thing : Ref {
    bool init(int* deaths_, bool accept) {
        // Stored before the answer, because the destructor counts through this pointer even when
        // init returns false.
        deaths = deaths_;
        return accept;
    }
    ~Thing() override { ++*deaths; }
    int* deaths = nullptr;
};

TEST(Ref, ACreatedObjectLivesToTheEndOfTheFrameUnlessItIsHeld) {
    int deaths = 0;
    auto* loose = create<Thing>(&deaths, true);
    const RefPtr<Thing> held(create<Thing>(&deaths, true));
    EXPECT_EQ(loose->getReferenceCount(), 1u);  // the release that waits counts
    EXPECT_EQ(held->getReferenceCount(), 2u);
    drainDeferredReleases();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(held->getReferenceCount(), 1u);
}

TEST(Ref, AnObjectThatRefusesToBeginIsNone) {
    int deaths = 0;
    EXPECT_EQ(create<Thing>(&deaths, false), nullptr);
    EXPECT_EQ(deaths, 1);
}

TEST(Ref, ReleasesThatAReleaseCausesAreCarriedOutToo) {
    int deaths = 0;
    struct Chain : Thing {
        // Runs during the drain and queues another release, which the same drain must still carry
        // out.
        ~Chain() override { create<Thing>(deaths, true); }
    };
    create<Chain>(&deaths, true);
    drainDeferredReleases();
    EXPECT_EQ(deaths, 2);
}

}  // namespace
