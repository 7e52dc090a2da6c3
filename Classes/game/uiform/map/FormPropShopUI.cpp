/*
 * Sells the single item whose number and icon the opener left in the shared player state.
 * Construction fills the form and shows either the price with a buy button or the notice that the
 * item is not for sale. A tap checks the coins, posts delivery and payment to the main thread,
 * announces the change and closes the form.
 */
#include "game/uiform/map/FormPropShopUI.h"

#include "core/Constants.h"
#include "engine/base/Lists.h"
#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/NamedEvents.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// By item; 0 is not for sale.
constexpr int kPrices[] = {1000, 2000, 3000, 3000, 2000,  1000, 1000, 2000,  2000,
                           3000, 3000, 5000, 8000, 10000, 8000, 8000, 10000, 0};
static_assert(std::size(kPrices) == FormPropShopUI::kLastProp + kPlaneCount);

}  // namespace

FormPropShopUI::FormPropShopUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
    money().settleAllTemp();
    closeOnBackKey();
}

void FormPropShopUI::initUIStatus() {
    // Emptied for the next opener; the local reference holds the node until it is added below.
    const RefPtr<Node> icon = std::exchange(player().shopItemIcon, nullptr);
    addTo("or4", icon.get());

    const int item = player().shopItemIndex;
    const bool isForSale = engine::hasIndex(kPrices, item) && kPrices[item] > 0;
    show("price", isForSale);
    show("bt1", isForSale);
    show("notForSale", !isForSale);
    if (!isForSale) return;
    setText("tb4", kPrices[item]);
    onTap("bt1", [this, item] { buy(item); });
}

void FormPropShopUI::buy(int item) {
    if (!money().decideCoin(kPrices[item], true)) return;
    // Before whatever the event's listeners post.
    engine::postToMainThread([item] {
        // The task takes only the item number, as the form may be closed before it runs.
        const KeyValueStore::Hold together;
        getProp(item);
        money().plusCoin(-kPrices[item]);
    });
    sendEvent(item > kLastProp ? "changePlaneNum" : "changeNum");
    close();
}

// Item 7 is plane 3 (7 - 4); items up to 4 keep their number as props.
void FormPropShopUI::getProp(int item) {
    if (item > kLastProp) return player().addPlaneShipCount(item - kLastProp, 1);
    player().setPropCount(item, 1);
}

}  // namespace zok
