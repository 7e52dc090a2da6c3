/*
 * Holds the packs and the shop to what their own forms promise: price, goods, time left and the
 * bill they wait for. Some tests report a payment themselves with onPaymentResult(0, bill); the
 * one for the goods puts up a Store, taps each button and reports the bill that the tap asked for.
 * Its expectations come from the layout files, in which findOffers() looks for prices in dollars
 * and adds up the amounts beside them, so a new offer is tested without a new row here.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "engine/base/Clock.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/store/FormShop.h"
#include "game/uiform/store/Purchases.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "tests/support/JavaHost.h"
#include "tests/support/OwnedGoods.h"
#include "tests/support/ShownForms.h"
#include "tools/assetc/base/Xml.h"
#include "zokCore/component/ui/UIListView.h"

using namespace zok;

namespace {

// There is no host: the store names no prices, and a payment is its report.
class PackOffersTest : public GameForms {
protected:
    static bool isOpen(const char* form) { return forms().isPopUpFormExit(form); }
    // Ends a round. A confirmation left open would count as that of the next pack, since isOpen()
    // asks by name alone.
    void closeAll() {
        removeAllPopUps();
        frames(3);
    }
};

// Its sections stand in a list, and are no elements of the form.
cc::UIBase* findInShop(const std::string& name, Node* holder = forms().findPopUp("shop1")) {
    // Goes depth first and returns the first match, a child before its own descendants. Nodes that
    // are no controls are searched as well, as the list's containers may be among them.
    for (const auto& child : holder->getChildren()) {
        auto* control = dynamic_cast<cc::UIBase*>(&*child);
        if (control && control->getElementName() == name) return control;
        if (cc::UIBase* found = findInShop(name, &*child)) return found;
    }
    return nullptr;
}

// That of a host, which reports nothing as long as its time stands still.
class Store : public JavaHost {
public:
    // The bills that it was asked for in this run.
    std::vector<int> payments() const {
        std::vector<int> bills;
        for (const std::string& call : calls()) {
            int bill = 0;
            // Reads 36 from "pay(36)"; other calls do not match and are skipped.
            if (std::sscanf(call.c_str(), "pay(%d)", &bill) == 1) bills.push_back(bill);
        }
        return bills;
    }

private:
    // A test fixture is abstract without a body, and here the host is made as a plain object.
    void TestBody() override {}
};

// A button with a price in dollars, as the layouts have it, and the goods that stand with it.
struct Offer {
    // The form is the layout's file name without its ending, which is also the name it pops up by.
    std::string form, button;
    GoodsCounts wares;
};

// "goods/plane-3", "boxes/epic" and "shop/coins-4" are tickets, epic boxes and coins.
std::string goodsOf(const std::string& picture) {
    // Without a slash, find gives npos, and npos + 1 is 0, so the whole name is kept.
    const std::string name = picture.substr(picture.find('/') + 1);
    if (name == "normal") return "box";
    if (name == "epic") return "epic-box";
    // Just the shop's pictures lose what follows the dash: "plane-3" has to keep its number, as
    // each plane is counted apart.
    return picture.rfind("shop/", 0) == 0 ? name.substr(0, name.find('-')) : name;
}

void addWares(const assetc::XmlElement& element, GoodsCounts& wares) {
    // Leaves out all that is inside, too, since a hidden parent hides its children.
    if (element["hidden"] == "yes") return;
    if (element.has("amount")) {
        std::string amount = element["amount"];
        // The commas have to go first: stoi would read "10,000" as 10.
        amount.erase(std::remove(amount.begin(), amount.end(), ','), amount.end());
        // Adds up, because one offer may show the same goods in several places.
        wares[goodsOf(element["shows"])] += std::stoi(amount);
    }
    for (const assetc::XmlElement& inner : element.inner) addWares(inner, wares);
}

void findOffers(const assetc::XmlElement& element, const std::string& form,
                std::vector<Offer>& offers) {
    for (const assetc::XmlElement& inner : element.inner) {
        // A price stands in one of two ways. As a card's own attribute, the goods are inside that
        // card; as the text of a label, they are the label's neighbours, so the element around it
        // is searched.
        const bool isCard = inner["price"].rfind('$', 0) == 0;
        if (isCard || inner["text"].rfind('$', 0) == 0) {
            // Takes whichever of the two attributes is set. With neither, the surrounding element
            // is the button.
            Offer offer{form, inner["button"] + inner["name"], {}};
            if (offer.button.empty()) offer.button = element["name"];
            addWares(isCard ? inner : element, offer.wares);
            offers.push_back(offer);
        }
        findOffers(inner, form, offers);
    }
}

std::vector<Offer> findOffers() {
    std::vector<Offer> offers;
    assetc::Problems problems;
    // FORMS has to be a string literal, as the two are joined at compile time. The directory gives
    // its files in no fixed order, so nothing below may rely on one.
    for (const auto& file : std::filesystem::directory_iterator(FORMS "/store")) {
        findOffers(assetc::readXml(file.path(), problems), file.path().stem(), offers);
    }
    return offers;
}

// Scrolls the list of the shop until the button is in the middle.
void reveal(cc::UIBase& button) {
    auto* shop = forms().getTopPopUpForm();
    auto* list = shop->findChildByName<cc::UIListView*>("or3")->getListView();
    // The distance still to go: a button at 127 moves the list's content up by 300. A finger needs
    // this, as it taps a place on the screen.
    const float way = 427 - button.convertToWorldSpace({}).y;
    list->setInnerContainerPosition(list->getInnerContainerPosition() + Vec2(0, way));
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
        // Bill 7 belongs to none of these packs, so it has to leave the form open.
        onPaymentResult(0, 7);
        EXPECT_EQ(top().getFormName(), pack.form);
        onPaymentResult(0, pack.bill);
        EXPECT_FALSE(isOpen(pack.form));
        EXPECT_EQ(isOpen("tan_tips1"), pack.confirms);
        closeAll();
    }
}

TEST_F(PackOffersTest, EachBringsTheGoodsThatItShows) {
    player().setPassMaxLevelMode(5, 0);
    player().setTopLevel(6);
    const std::vector<Offer> offers = findOffers();
    // If the search found nothing, the loop below would pass without testing anything.
    EXPECT_GE(offers.size(), 23u);
    const Store store;
    size_t payments = 0;
    for (const Offer& offer : offers) {
        SCOPED_TRACE(offer.form + "/" + offer.button);
        // Buying the newcomer's pack sets this mark, so it is taken back before each offer.
        player().setIsBuyNewerGift(false);
        popUp(offer.form.c_str());
        frames(60);
        const bool isShop = offer.form == "shop1";
        cc::UIBase* button =
            isShop ? findInShop(offer.button) : top().findChildByName(offer.button);
        ASSERT_TRUE(button);
        if (isShop) reveal(*button);
        Finger().tap(button->convertToWorldSpace({}));
        frames(3);

        // The host's calls pile up over the rounds. One more than before means that the tap asked
        // for exactly one payment, and the last bill is its own.
        ASSERT_EQ(store.payments().size(), ++payments);
        // Taken after the tap, so the gains are those of the report alone.
        const GoodsCounts before = ownedGoods();
        onPaymentResult(0, store.payments().back());
        EXPECT_EQ(goodsSince(before), offer.wares);
        closeAll();
    }
}

TEST_F(PackOffersTest, TheShopConfirmsItsSalesAgainWhenAPackHasGone) {
    for (const char* pack : {"valuepack", "tpack"}) {
        SCOPED_TRACE(pack);
        FormShop::popUpWithBackButton();
        popUp(pack);
        // The pack goes without a sale while the shop is still open beneath it. The report that
        // follows has to reach the shop again.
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
        // A reference, so that begin() starts the player's own offer and not a copy in the table.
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

        // Set from the start and not from the present time, so the hour is exact: 4 hours less
        // 3600 seconds is 03:00:00, though the form was closed and opened again in between.
        engine::Clock::set(start + 3600);
        popUp(pack.form);
        EXPECT_EQ(textOf(pack.label), pack.anHourLater);
        onPaymentResult(0, pack.bill);
        EXPECT_FALSE(pack.offer.isOn());
        closeAll();

        pack.offer.begin();
        popUp(pack.form);
        // Now the whole time runs out while the form is open, and its label has to become empty by
        // itself.
        engine::Clock::set(engine::Clock::seconds() + 3600 * pack.hours);
        frames(60);
        EXPECT_EQ(textOf(pack.label), "");
        closeAll();
    }
}

TEST_F(PackOffersTest, TheNewcomersPackShowsItsFlightsToOwnersOfThePlane) {
    for (const bool isOwner : {false, true}) {
        // The plane is not taken away again, so the round without it has to come first.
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
    // Two labels in one comparison, so a failure prints both prices.
    EXPECT_EQ(textInShop("tb39") + " " + textInShop("tb48"), "$39.99 $4.99");
    EXPECT_FALSE(findInShop("or79")->isVisible());
    player().setPlaneUnclock(3);
    // The shop stays open: the mark has to appear within these frames, without a new popUp.
    frames(70);
    EXPECT_TRUE(findInShop("or79")->isVisible());
}

}  // namespace
