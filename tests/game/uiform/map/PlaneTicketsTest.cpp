/*
 * Taps the ticket of each plane from 1 upwards and expects the shop to open on that plane's offer.
 * The control names come from the layout file, while the taps go to the live form, so a ticket
 * that is missing or covered fails here.
 */
#include <gtest/gtest.h>

#include <map>

#include "core/Constants.h"
#include "game/uiform/map/FormPropShopUI.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "tools/assetc/base/Xml.h"

using namespace zok;

namespace {

using PlaneTicketsTest = GameForms;

// The tickets of the layout, by plane.
std::map<int, std::string> findTickets(const assetc::XmlElement& element) {
    std::map<int, std::string> tickets;
    for (const assetc::XmlElement& inner : element.inner) {
        if (inner.name == "plane-ticket") tickets[std::stoi(inner["plane"])] = inner["name"];
        // A merge leaves keys that are already there alone, so a ticket found deeper down never
        // replaces one found before.
        tickets.merge(findTickets(inner));
    }
    return tickets;
}

// Whoever has none is offered one. The button that wins tickets stands among them.
TEST_F(PlaneTicketsTest, EachPlaneHasOneThatAFingerReaches) {
    assetc::Problems problems;
    auto tickets = findTickets(assetc::readXml(FORMS "/map/selectship.xml", problems));
    for (int plane = 1; plane < kPlaneCount; ++plane) {
        SCOPED_TRACE(plane);
        popUp("selectship");
        ASSERT_TRUE(top().findChildByName("or30")->isVisible());
        ASSERT_TRUE(top().findChildByName(tickets[plane]));
        tap(tickets[plane].c_str());
        EXPECT_EQ(topFormName(), "buyitem");
        EXPECT_EQ(player().shopItemIndex, FormPropShopUI::kLastProp + plane);
        removeAllPopUps();
    }
}

}  // namespace
