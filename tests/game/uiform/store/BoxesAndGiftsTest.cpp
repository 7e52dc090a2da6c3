/*
 * Opens the boxes, gifts and reward forms and compares the player's goods before and after with
 * what the form shows. owned() takes a snapshot, gainedSince() subtracts an earlier one, and
 * pictureIn() reads a picture from the form on top, so that grants and pictures meet as equal
 * maps. The snapshot has to be taken before popUp, because the boxes grant on opening and not when
 * their reels stop. Where a result hangs on the time, the clock is set by hand.
 */
#include <gmock/gmock.h>

#include <map>

#include "data/RDShopBoxRewardData.h"
#include "data/RDStarRewardData.h"
#include "engine/base/Clock.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/store/BoxReels.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "game/uiform/store/ShopGifts.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

using namespace zok;

namespace {

// Amounts by the pictures of a box's reels; none of them is 0.
using Prizes = std::map<int, int>;

Prizes owned() {
    Prizes prizes;
    // Zeros are left out so that a snapshot or a gain equals a literal that names just the goods
    // it is about.
    const auto note = [&](int picture, int amount) {
        if (amount != 0) prizes[picture] = amount;
    };
    for (int prop = 0; prop <= 4; ++prop) note(prop, player().getPropCount(prop));
    // Planes stand two pictures further on than their own numbers: plane 3 is picture 5, plane 8
    // is picture 10.
    for (int plane = 3; plane <= 8; ++plane) note(plane + 2, player().planeShipCount(plane));
    note(11, player().titanDebrisCount());
    // Both purses count, so moving coins from the temporary one to the real one is no gain.
    note(12, money().getCoin() + money().getTempCoinNum());
    note(13, money().getJewel() + money().getTempJewelNum());
    return prizes;
}

Prizes gainedSince(const Prizes& before) {
    Prizes gained = owned();
    for (const auto& [picture, amount] : before) {
        // Goods that have since run out are missing in gained; the subscript adds them with 0, and
        // a loss stays visible as a negative amount.
        if ((gained[picture] -= amount) == 0) gained.erase(picture);
    }
    return gained;
}

// In percent.
Prizes oddsOf(const BoxReel& reel) {
    Prizes odds;
    // Passes each roll from 0 to 99 once, so the counts are exact percentages and need no
    // tolerance.
    for (int roll = 0; roll < 100; ++roll) ++odds[reel.draw(roll)];
    return odds;
}

class BoxesAndGiftsTest : public GameForms {
protected:
    // The action of the picture that code has put there; -1 without one.
    static int pictureIn(const char* holder) {
        // Children of another kind, such as a nested form, are passed over. The name has to exist
        // on the top form, since its children are read at once.
        for (const auto& child : top().findChildByName(holder)->getChildren()) {
            auto* picture = dynamic_cast<cc::AniPlayer*>(child.get());
            if (picture) return picture->getInnerPlayer()->getActionID();
        }
        return -1;
    }
};

TEST_F(BoxesAndGiftsTest, TheReelsHaveTheirOdds) {
    const auto &normal = normalBoxReels(), &epic = epicBoxReels();
    player().setTitanDebrisCount(29);
    // Has to stay ahead of the other draws: later the same reel gives picture 11 for 21 of its 100
    // rolls.
    EXPECT_EQ(normal[2].draw(0), kCoinPrize) << "the very first box";

    for (const auto* box : {&normal, &epic}) {
        EXPECT_EQ(oddsOf((*box)[0]), (Prizes{{0, 21}, {1, 20}, {2, 20}, {3, 20}, {4, 19}}));
        EXPECT_EQ(oddsOf((*box)[1]), (Prizes{{5, 21}, {6, 20}, {7, 20}, {8, 20}, {9, 19}}));
    }
    EXPECT_EQ(oddsOf(normal[2]), (Prizes{{11, 21}, {12, 79}}));
    EXPECT_EQ(oddsOf(epic[2]), (Prizes{{6, 21}, {7, 20}, {8, 20}, {9, 20}, {10, 19}}));
    EXPECT_EQ(oddsOf(epic[4]), (Prizes{{11, 41}, {13, 59}}));

    // With a single piece of debris, picture 11 leaves two of the reels and its share goes to the
    // other prize: 21 + 79 coins make 100, and 41 + 59 jewels do. The epic box's fourth reel keeps
    // it.
    player().setTitanDebrisCount(1);
    EXPECT_EQ(oddsOf(normal[2]), (Prizes{{12, 100}}));
    EXPECT_EQ(oddsOf(epic[3]), (Prizes{{11, 21}, {12, 79}}));
    EXPECT_EQ(oddsOf(epic[4]), (Prizes{{13, 100}}));
}

TEST_F(BoxesAndGiftsTest, ABoxGrantsWhatItsReelsStopOn) {
    const std::map<std::string, std::vector<const char*>> boxes = {
        {"box1", {"or2", "or3", "or4"}}, {"box2", {"or2", "or3", "or4", "or6", "or7"}}};
    for (int second = 0; second < 4; ++second) {
        for (const auto& [form, slots] : boxes) {
            engine::Clock::set(1700000000 + second);
            const Prizes before = owned();
            popUp(form);
            // Taken before any frame runs, which pins down that the grant does not wait for the
            // reels.
            const Prizes gained = gainedSince(before);
            frames(form == "box1" ? 160 : 220);
            Prizes shown;
            for (const char* slot : slots) {
                const int picture = pictureIn(slot);
                // Adds up, because two reels may stop on the same picture: in the epic box the
                // second and third can both show 7, which makes 2 of it. Coins and jewels count by
                // their fixed amounts.
                shown[picture] += picture == 12 ? 5000 : picture == 13 ? 5 : 1;
            }
            EXPECT_EQ(gained, shown) << form;
            tap("or5");
            // Closing the form adds nothing more; the next line shows that it empties the
            // temporary purses.
            EXPECT_EQ(gainedSince(before), shown) << form;
            EXPECT_EQ(money().getTempCoinNum() + money().getTempJewelNum(), 0);
        }
    }
}

TEST_F(BoxesAndGiftsTest, TheBoxWithOneReelGrantsAtOnceWhatItStopsOn) {
    const Prizes before = owned();
    popUp("box0");
    const Prizes gained = gainedSince(before);
    // An ASSERT, because the first element is read below.
    ASSERT_EQ(gained.size(), 1u);
    frames(15);
    // Expected whatever the prize is: at this point the reel is still running.
    EXPECT_EQ(pictureIn("or2"), 7);
    frames(40);
    constexpr int kMoreCoins = 14;  // the picture of the others says how many they are
    const int prize = gained.begin()->first;
    EXPECT_EQ(pictureIn("or2"), prize == kCoinPrize ? kMoreCoins : prize);
}

TEST_F(BoxesAndGiftsTest, DailyBoxesGrowAtLevel20AndEndInJewelsOnSundays) {
    // One coin amount for each of the three boxes. Jewels are expected in the last box alone,
    // where on Sundays they replace the coins.
    const struct {
        int level;
        bool isSunday;
        int coins[3];
        int lastJewels;
    } cases[] = {{19, false, {500, 1000, 1500}, 0},
                 {20, false, {1000, 1000, 2000}, 0},
                 {20, true, {1000, 1000, 0}, 2}};
    for (const auto& day : cases) {
        for (int box = 0; box < 3; ++box) {
            const auto contents = DailyBoxes::contents(box, day.level, day.isSunday);
            EXPECT_EQ(contents.coins, day.coins[box]);
            EXPECT_EQ(contents.jewels, box == 2 ? day.lastJewels : 0);
        }
    }
}

TEST_F(BoxesAndGiftsTest, AVideoGiftTakesTwentyVideosAndIsFollowedByAnother) {
    const Prizes gifts[] = {
        {{13, 9}, {10, 1}, {8, 1}}, {{12, 10000}, {9, 1}, {7, 1}}, {{13, 3}, {12, 10000}}};
    // Twelve claims use up 240 of the 243 videos, which leaves the 3 checked at the end.
    player().setWatchADCount(12 * 20 + 3);
    for (int claim = 0; claim < 12; ++claim) {
        const int kind = claim % 3;
        // Set anew each time, since a claim moves the player on to another kind.
        player().setGiftType(kind);
        const Prizes before = owned();
        VideoGift::claim();
        EXPECT_EQ(gainedSince(before), gifts[kind]);
        EXPECT_NE(player().giftType(), kind);
    }
    // Boxes are not among the Prizes, so they are counted here: 4 in twelve claims, or one for
    // each round of the three kinds.
    EXPECT_EQ(player().normalBoxCount(), 4);
    EXPECT_EQ(player().watchADCount(), 3);
}

TEST_F(BoxesAndGiftsTest, TheGiftsWeekBeginsAnewAndKeepsTheVideos) {
    const double start = engine::Clock::seconds();
    player().setgiftTime(engine::Clock::seconds());
    player().setWatchADCount(7);
    // A week has 604800 seconds. At its last second 1 is left, then the full week stands there
    // again, and 604810 is ten seconds into the second one.
    for (const auto& [passed, left] : {std::pair{604799, 1}, {604800, 604800}, {604810, 604790}}) {
        engine::Clock::set(start + passed);
        EXPECT_EQ(VideoGift::countDownWeek(), left) << passed;
    }
    EXPECT_EQ(player().watchADCount(), 7);
}

TEST_F(BoxesAndGiftsTest, ReceivedGoodsComeOneByOneAtTheSamePlace) {
    const RDGoodsData& goods = the<RDGoodsData>();
    // The empty entry in the middle takes its turn like the others: the first tap leads to it,
    // without a picture, the second to the jewels, and the third closes the form.
    FormNewGetItems::popUpWith({{goods.getGoodsDataById(kCoinGoods), 1500},
                                {{}, 0},
                                {goods.getGoodsDataById(kJewelGoods), 7}});
    frames(60);
    EXPECT_EQ(textOf("tb2") + textOf("tb3"), "Coinsx1500");
    // This form numbers its pictures differently from the reels: coins are 9 here and 12 there.
    EXPECT_EQ(pictureIn("or4"), 9);
    const float iconHeight = top().findChildByName("or4")->getPosition().y;

    tap("bt1");
    EXPECT_EQ(pictureIn("or4"), -1);
    tap("bt1");
    frames(30);
    EXPECT_EQ(textOf("tb2") + textOf("tb3"), "Jewelsx7");
    EXPECT_EQ(pictureIn("or4"), 3);
    EXPECT_NEAR(top().findChildByName("or4")->getPosition().y, iconHeight, 0.01);
    tap("bt1");
    EXPECT_FALSE(forms().isPopUpFormExit());
}

TEST_F(BoxesAndGiftsTest, AStarRewardIsShownAsItIsGranted) {
    const StarReward& reward = the<RDStarRewardData>().getDataById(5);
    // The lookup above merely reads the row; this call grants it and opens the form.
    the<RDStarRewardData>().getRewardById(5);
    ASSERT_TRUE(forms().isPopUpFormExit("get_ban"));
    EXPECT_EQ(textOf("tb2"), reward.goods.name);
    // Compares the amount shown with all that is owned, which holds because the player starts
    // without any.
    EXPECT_EQ(textOf("tb3"), "x" + std::to_string(player().getFragment(0)));
}

TEST_F(BoxesAndGiftsTest, SmallRewardsShowTheirOwnPairAndOnlyThePrizeTellsTheWheels) {
    int redraws = 0;
    onEvent(scene.get(), "refreshLottery", [&] { ++redraws; });
    // The two pairs are kept apart: "getitem" shows the first, 17 and 3, and "getrichang" the
    // second, 1 and 25.
    player().disposeBuySccucessItemData(17, 3);
    player().setSccucessItemData(1, 25);

    popUp("getrichang");
    EXPECT_EQ(pictureIn("or5"), 1);
    EXPECT_EQ(textOf("tb2"), "25");
    tap("bt1");
    EXPECT_EQ(redraws, 0);

    player().setSccucessItemData(-1, 25);
    popUp("getrichang");
    EXPECT_EQ(pictureIn("or5"), -1);
    // For picture -1 the holder gets a nested form in place of an animation, found as its last
    // child.
    auto* seasonal =
        dynamic_cast<cc::UIBase*>(top().findChildByName("or5")->getChildren().back().get());
    ASSERT_TRUE(seasonal && seasonal->findChildByName("or19"));
    EXPECT_FALSE(seasonal->findChildByName("tb8")->isVisible());
    tap("bt1");

    popUp("getitem");
    EXPECT_EQ(pictureIn("or3"), 17);
    EXPECT_EQ(textOf("tb2"), "3");
    tap("bt1");
    // Closing "getrichang" twice has left the count at 0, so this one redraw comes from "getitem".
    EXPECT_EQ(redraws, 1);

    popUp("wq_zeng");
    tap("or4");
    EXPECT_EQ(player().getFragment(3), 100);
    EXPECT_FALSE(forms().isPopUpFormExit());
}

}  // namespace
