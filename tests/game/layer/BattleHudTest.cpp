/*
 * Runs real battles and reads the head-up display as a player would see it. A test first sets up
 * what the battle takes over at its start, such as fire limits, stock and props taken along, then
 * starts a sortie, changes the plane or the player, and compares named controls with the expected
 * picture. Rows of marks are read as strings of ones and zeros, so one comparison covers lit and
 * dark marks alike. Prop counts are checked together with the buttons, because a prop leaves the
 * stock before the battle and has to come back if it is not used.
 */
#include "core/startup/scene/GameScene.h"
#include "fightServer/PVEDataManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "player/Escrow.h"
#include "tests/support/Finger.h"
#include "tests/support/HudBattle.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/UIManager.h"

namespace {

class BattleHudTest : public HudBattle {
protected:
    // Fire over limit.
    static std::string fireBar() { return shown(35, 9) + "/" + shown(25, 9); }

    // As the preparation does it: the first of a day is free, others leave the stock.
    static void takeAlong(int prop) {
        // Choosing the prop and having it in use are two separate marks; the battle clears the
        // first when the power prop is spent, as a test below checks.
        player().setPropType(prop, true);
        player().propInUse[prop] = true;
        // Without a record for the day this is the free one, so neither stock nor escrow changes.
        // With a record and a stock of 5, the count drops to 4 and one waits in escrow until it is
        // used or given back.
        if (!player().getPropsRecords(prop)) return;
        player().setPropCount(prop, -1);
        zok::escrow().addProp(prop);
    }
    static void own(int prop, int count) {
        // setPropCount adds to the count, as the -1 above shows, so the old count has to be
        // cleared first.
        player().resetPropCount(prop);
        player().setPropCount(prop, count);
    }
    void tap(const std::string& button) {
        draw();
        // The place of the tap comes from the control's own touch rectangle, so a changed layout
        // needs no change here.
        const Rect area = control(button).getTouchRectInWorldTransform();
        Finger().tap({area.midX(), area.midY()});
        draw(false);
    }
};

TEST_F(BattleHudTest, TheFireBarFollowsThePlaneUpToItsLimit) {
    player().setLevelLimit(0, 6);
    startEmpty();
    // Limit 6 lights six marks on the right and the battle begins with three on the left. A fire
    // buff adds one on the left and leaves the limit alone.
    EXPECT_EQ(fireBar(), "111000000/111111000");
    plane().pickBuff(zok::Player::kFireBuff, 0);
    EXPECT_EQ(fireBar(), "111100000/111111000");

    // Ten is more than the nine marks can show, so both halves go dark and a caption takes their
    // place. Back at 5 the caption has to go.
    player().setCurPowerWave(10);
    EXPECT_EQ(fireBar(), "000000000/000000000");
    EXPECT_TRUE(shown("tb5"));
    EXPECT_EQ(text("tb5"), "SMAX");
    the<cc::MultiLanguageManager>().changeLanguageByTag("cn");
    player().setCurPowerWave(10);
    EXPECT_EQ(text("tb5"), "超级暴走");
    player().setCurPowerWave(5);
    EXPECT_FALSE(shown("tb5"));
}

TEST_F(BattleHudTest, EachModeBeginsWithItsOwnBarAndWaveCounter) {
    player().setLevelLimit(0, 5);
    start(Sortie::boss(0));
    // A boss battle begins at the limit, 5 of 5, and its counter stays at 1 even when the wave is
    // set to 4.
    EXPECT_EQ(fireBar(), "111110000/111110000");
    player().setCurWave(4);
    EXPECT_EQ(text("tb6"), "1");

    // Plane 3 flies here, so the limit of 5 given to plane 0 does not apply and all nine limit
    // marks are lit.
    start(Sortie::level(5).with(3));
    EXPECT_EQ(fireBar(), "111000000/111111111");
    const std::string all = std::to_string(the<zok::DungeonManager>().getNormalTotalWave());
    EXPECT_EQ(text("tb6"), "0/" + all);
    player().setCurWave(2);
    EXPECT_EQ(text("tb6"), "2/" + all);

    // An endless run with rank 4 begins one mark higher than a level does, at 4 instead of 3. Its
    // counter shows the bare wave without a total.
    rankedPvp().pvpRank = 4;
    start(Sortie::endless());
    EXPECT_EQ(fireBar(), "111100000/111110000");
    EXPECT_EQ(text("tb6"), "0");
    player().setCurWave(12);
    EXPECT_EQ(text("tb6"), "12");
    EXPECT_TRUE(shown("tb8"));
    EXPECT_FALSE(shown("or68"));
}

TEST_F(BattleHudTest, ThePowerPropIsSpentOnlyByAPlaneThatCanUseIt) {
    own(GameData::kPowerProp, 5);
    player().setPropsRecord(GameData::kPowerProp);
    takeAlong(GameData::kPowerProp);
    start(Sortie::level(5));
    // Three of three marks: the plane is already at its limit, so the prop cannot add anything.
    // The one taken along goes back, which makes the count 4 + 1 = 5.
    EXPECT_EQ(fireBar(), "111000000/111000000");
    EXPECT_EQ(player().getPropCount(GameData::kPowerProp), 5);

    player().setLevelLimit(0, 5);
    takeAlong(GameData::kPowerProp);
    start(Sortie::level(5));
    // With limit 5 there is room, so the prop lifts the start from 3 to 4. It is paid for now, the
    // count stays at 4, and the choice is cleared.
    EXPECT_EQ(fireBar(), "111100000/111110000");
    EXPECT_EQ(player().getPropCount(GameData::kPowerProp), 4);
    EXPECT_FALSE(player().getPropType(GameData::kPowerProp));
}

TEST_F(BattleHudTest, APropWorksOnceAndIsPaidOnlyWhenUsedAndNotFree) {
    for (int prop : {GameData::kShieldProp, GameData::kBombProp, GameData::kSuperPowerProp}) {
        own(prop, 5);
        // The super power prop gets no record, so it is the free one of the day, while shield and
        // bomb come out of the stock.
        if (prop != GameData::kSuperPowerProp) player().setPropsRecord(prop);
        takeAlong(prop);
    }
    startEmpty();
    tap("or6");
    // The second tap must not cost another one: 5 - 1 = 4 is expected below, not 3.
    tap("or6");
    frames(2);
    EXPECT_TRUE(plane().isShielded());
    EXPECT_FALSE(shown("or6"));
    tap("or16");
    frames(120);
    EXPECT_TRUE(plane().isSuperMan());

    EXPECT_EQ(player().getPropCount(GameData::kShieldProp), 4);
    // The bomb was taken along but never used, so its count is 5 again.
    EXPECT_EQ(player().getPropCount(GameData::kBombProp), 5);
    EXPECT_EQ(player().getPropCount(GameData::kSuperPowerProp), 5);
    // Using the free prop costs nothing but leaves the record that makes the next one of the day a
    // paid one.
    EXPECT_TRUE(player().getPropsRecords(GameData::kSuperPowerProp));
}

TEST_F(BattleHudTest, APropCallsForTheThumbInTheFirstSecondsAlone) {
    takeAlong(GameData::kShieldProp);
    startEmpty();
    const cc::UIBase* icon = &control("or14");
    const auto largestWithin = [&](int frameCount) {
        float largest = 0;
        for (int i = 0; i < frameCount; ++i) {
            frames(1);
            largest = std::max(largest, icon->getScaleX());
        }
        return largest;
    };
    EXPECT_GT(largestWithin(180), 1.1f);
    frames(300);
    // Exactly 1 means that the icon never grew beyond its normal size in this second. The first
    // check covers three seconds, and five more pass in between.
    EXPECT_EQ(largestWithin(60), 1);
}

TEST_F(BattleHudTest, APropThatComesTooLateCostsNothingAndCanStillBeUsed) {
    const std::function<void()> lastMoments[] = {
        [] { layer().announceVictory(); },
        [] { EXPECT_TRUE(hitPlane()); },
    };
    takeAlong(GameData::kShieldProp);
    // The prop is taken along once, before the loop. The second battle can offer it again only
    // because the first did not use it up.
    for (const auto& happen : lastMoments) {
        startEmpty();
        Finger finger;
        finger.press(control("or6").convertToWorldSpace({}));
        // The button is already held when the battle is won or the plane is hit, and the finger
        // goes up two frames later. That release must neither raise the shield nor use up the free
        // prop.
        happen();
        frames(2);
        finger.lift();
        frames(2);
        EXPECT_FALSE(plane().isShielded());
        EXPECT_TRUE(shown("or6"));
        EXPECT_FALSE(player().getPropsRecords(GameData::kShieldProp)) << "the free one of the day";
    }
    // The last round ended with a hit, so its battle goes on here with a revive. The prop that
    // came too late has to work now.
    ASSERT_TRUE(waitUntil([] { return forms().isPopUpFormExit("saveme"); }, 400));
    forms().removePopUpForm();
    layer().reviveHero(0, 2);
    frames(400);  // until its own shield has gone
    ASSERT_FALSE(plane().isShielded());
    tap("or6");
    frames(2);
    EXPECT_TRUE(plane().isShielded());
}

TEST_F(BattleHudTest, ATrialFlightHasNoProps) {
    for (const int prop : {GameData::kBombProp, GameData::kPowerProp, GameData::kLifeProp}) {
        own(prop, 5);
        player().setPropsRecord(prop);
        takeAlong(prop);
    }
    player().setLevelLimit(0, 6);
    start(Sortie::boss(1));
    leaveBattle();

    // The trial starts straight from the plan, without takeAlong. Any prop used here would be one
    // left over from the boss battle before.
    zok::battlePlan().skipPreparation(zok::BattleChoice::level(0), 1);
    Director::get().replaceScene(zok::GameScene::create());
    frames(100);
    EXPECT_FALSE(shown("or7"));
    // The hit would call on the life prop if the trial had one.
    hitPlane();
    for (const int prop : {GameData::kBombProp, GameData::kPowerProp, GameData::kLifeProp}) {
        EXPECT_EQ(player().getPropCount(prop), 5) << prop;
    }
}

TEST_F(BattleHudTest, AButtonLetsThePlaneShineThrough) {
    takeAlong(GameData::kBombProp);
    startEmpty();
    const Rect area = control("or7").getTouchRectInWorldTransform();
    // Three units inside the right edge the plane is behind the button, which fades to 100 of 255.
    // Three units outside it is opaque again.
    plane().setPosition(area.maxX() - 3, area.minY() + 3);
    frames();
    EXPECT_EQ(control("or15").getOpacity(), 100);
    plane().setPosition(area.maxX() + 3, area.minY() + 3);
    frames();
    EXPECT_EQ(control("or15").getOpacity(), 255);
}

TEST_F(BattleHudTest, ShowsOneLifeMoreThanThereAreSpareOnes) {
    start(Sortie::level(5));
    // The icons show spare lives plus one: 0 gives one, 2 gives three and 5 fills all six. With 6
    // a seventh would be needed, so none is lit, and -1 shows none either.
    const std::pair<int, const char*> kCases[] = {
        {0, "100000"}, {2, "111000"}, {5, "111111"}, {6, "000000"}, {-1, "000000"}};
    for (const auto& [spare, icons] : kCases) {
        player().battleLifeCount = spare;
        layer().showEndlessLifeRemian();
        // The sixth icon is numbered 69, apart from the five that start at 19.
        EXPECT_EQ(shown(19, 5) + shown(69, 1), icons) << spare;
    }
}

TEST_F(BattleHudTest, ThePauseButtonAsksForThePause) {
    startEmpty();
    tap("bt1");
    frames(2);
    EXPECT_TRUE(wasAskedFor("pause"));
}

}  // namespace
