#include "tests/support/Battle.h"
#include "tests/support/Campaign.h"

namespace {

// A sample of what `./campaign` plays: every region, the ages of the bosses, every difficulty.
class CampaignTest : public Battle, public testing::WithParamInterface<Sortie> {};

TEST_P(CampaignTest, EndsInVictoryAndFindsAllItsAssets) {
    const Outcome outcome = playThrough(GetParam());
    EXPECT_TRUE(outcome.ended);
    EXPECT_LT(outcome.frames, 180 * 60);
    for (const auto& line : log.lines()) {
        EXPECT_LT(line.priority, engine::LogPriority::Warning) << line.text;
    }
}

INSTANTIATE_TEST_SUITE_P(Sample, CampaignTest,
                         testing::Values(Sortie::level(10), Sortie::level(21, 1),
                                         Sortie::level(51, 2), Sortie::level(62),
                                         Sortie::level(92, 1), Sortie::level(260, 2),
                                         Sortie::boss(18, 1), Sortie::boss(32, 2)),
                         [](const auto& info) {
                             std::string name = nameOf(info.param);
                             std::replace(name.begin(), name.end(), ' ', '_');
                             return name;
                         });

using FirstLevelTest = Battle;

TEST_F(FirstLevelTest, TakesLessThanAMinuteAndForgivesAPlaneThatOnlySweepsToAndFro) {
    start(Sortie::level(1).with(0, 1));  // a new player has one spare life
    frames(100);
    int frame = 100;
    for (; frame < 60 * 60 && !layer().hasEnded() && !plane().hasDie(); ++frame) {
        plane().onMouseDraged({(frame + 20) / 80 % 2 == 0 ? 4.0f : -4.0f, 0});
        frames();
    }
    EXPECT_TRUE(layer().hasEnded());
    EXPECT_FALSE(plane().hasDie());
}

}  // namespace
