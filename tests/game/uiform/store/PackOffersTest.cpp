#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/store/FormShop.h"
#include "game/uiform/store/Purchases.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "tests/support/ShownForms.h"

using namespace zok;

namespace {

// There is no host: the store names no prices, and a payment is its report.
class PackOffersTest : public GameForms {
protected:
    static bool isOpen(const char* form) { return forms().isPopUpFormExit(form); }
    void closeAll() {
        removeAllPopUps();
        frames(3);
    }
};

// Its sections stand in a list, and are no elements of the form.
cc::UIBase* findInShop(const std::string& name, Node* holder = forms().findPopUp("shop1")) {
    for (const auto& child : holder->getChildren()) {
        auto* control = dynamic_cast<cc::UIBase*>(&*child);
        if (control && control->getElementName() == name) return control;
        if (cc::UIBase* found = findInShop(name, &*child)) return found;
    }
    return nullptr;
}

std::string textInShop(const std::string& label) {
    return static_cast<cc::UILabelBase*>(findInShop(label))->getString();
}

TEST_F(PackOffersTest, EachHasAPriceOfItsOwnAndClosesForItsOwnBillOnly) {
    const struct {
        const char *form, *label, *price;
        int bill;
        bool confirms;
    } kPacks[] = {
        {"999bao", "tb1", "$9.99", 3, false},   {"1999bao", "tb1", "$19.99", 4, false},
        {"2999bao", "tb1", "$29.99", 36, true}, {"supplypack", "tb1", "$2.99", 35, true},
        {"tpack", "tb5", "$0.99", 1, true},     {"valuepack", "tb2", "$7.99", 37, true},
    };
    for (const auto& pack : kPacks) {
        SCOPED_TRACE(pack.form);
        popUp(pack.form);
        EXPECT_EQ(textOf(pack.label), pack.price);
        onPaymentResult(0, 7);
        EXPECT_EQ(top().getFormName(), pack.form);
        onPaymentResult(0, pack.bill);
        EXPECT_FALSE(isOpen(pack.form));
        EXPECT_EQ(isOpen("tan_tips1"), pack.confirms);
        closeAll();
    }
}

TEST_F(PackOffersTest, TheShopConfirmsItsSalesAgainWhenAPackHasGone) {
    for (const char* pack : {"valuepack", "tpack"}) {
        SCOPED_TRACE(pack);
        FormShop::popUpWithBackButton();
        popUp(pack);
        forms().removePopUpFormByName(pack);
        frames(3);
        onPaymentResult(0, 7);
        EXPECT_TRUE(isOpen("tan_tips1"));
        closeAll();
    }
}

TEST_F(PackOffersTest, NoRefusalMovesAnOffersTimeAndASaleEndsIt) {
    const struct {
        const char *form, *label, *anHourLater;
        int bill, hours;
        TimedOffer& offer;
    } kPacks[] = {
        {"2999bao", "tb3", "03:00:00", 36, 4, player().legendaryPack},
        {"supplypack", "tb2", "07:00:00", 35, 8, rankedPvp().supplyPack},
    };
    for (const auto& pack : kPacks) {
        SCOPED_TRACE(pack.form);
        const double start = engine::Clock::seconds();
        pack.offer.begin();
        popUp(pack.form);
        frames(30);
        Finger().tap(top().findChildByName("or3")->convertToWorldSpace({}));
        frames(30);
        EXPECT_FALSE(isOpen(pack.form));

        engine::Clock::set(start + 3600);
        popUp(pack.form);
        EXPECT_EQ(textOf(pack.label), pack.anHourLater);
        onPaymentResult(0, pack.bill);
        EXPECT_FALSE(pack.offer.isOn());
        closeAll();

        pack.offer.begin();
        popUp(pack.form);
        engine::Clock::set(engine::Clock::seconds() + 3600 * pack.hours);
        frames(60);
        EXPECT_EQ(textOf(pack.label), "");
        closeAll();
    }
}

TEST_F(PackOffersTest, TheNewcomersPackShowsItsFlightsToOwnersOfThePlane) {
    for (const bool isOwner : {false, true}) {
        if (isOwner) player().setPlaneUnclock(3);
        popUp("newplayer");
        EXPECT_EQ(textOf("tb1"), "$0.99");
        for (const char* mark : {"or3", "or4"}) {
            EXPECT_EQ(top().findChildByName(mark)->isVisible(), isOwner) << mark;
        }
        closeAll();
    }
}

TEST_F(PackOffersTest, TheShopHasPricesOfItsOwnAndShowsTheSameFlights) {
    player().setPassMaxLevelMode(5, 0);
    player().setTopLevel(6);
    popUp("shop1");
    EXPECT_EQ(textInShop("tb39") + " " + textInShop("tb48"), "$39.99 $4.99");
    EXPECT_FALSE(findInShop("or79")->isVisible());
    player().setPlaneUnclock(3);
    frames(70);
    EXPECT_TRUE(findInShop("or79")->isVisible());
}

}  // namespace
