/*
 * Checks the life of a node made through CreateSimpleT: create runs init, hands out the node or
 * nullptr, and drainDeferredReleases destroys it in both cases.
 */
#include <gtest/gtest.h>

#include "engine/scene/Node.h"
#include "zokCore/component/CreateT.h"

namespace {

// A form that shows itself only for levels that exist.
class LevelForm : public cc::CreateSimpleT<LevelForm, engine::Node> {
public:
    LevelForm(int level, bool* destroyed) : level_(level), destroyed_(destroyed) {}
    ~LevelForm() override { *destroyed_ = true; }
    bool init() override { return level_ > 0; }

private:
    int level_;
    bool* destroyed_;
};

TEST(CreateTest, GivesAnInitialisedNodeToTheFrameOrNothing) {
    bool destroyed = false;
    EXPECT_EQ(LevelForm::create(0, &destroyed), nullptr);
    engine::drainDeferredReleases();
    EXPECT_TRUE(destroyed);

    destroyed = false;
    const LevelForm* form = LevelForm::create(1, &destroyed);
    ASSERT_NE(form, nullptr);
    // The one reference belongs to the pending release, so form must not be used after the next
    // drain.
    EXPECT_EQ(form->getReferenceCount(), 1u);
    engine::drainDeferredReleases();
    EXPECT_TRUE(destroyed);
}

}  // namespace
