#include "game/uiform/store/Purchases.h"

#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

void buyNewcomerPack() {
    if (player().isBuyNewerGift()) return;
    // The listener goes with the report, paid or not.
    const bool isOnlyTry = ZokSDK::paymentListeners_.emplace(kNewcomerBill, nullptr).second;
    if (isOnlyTry) ZokSDK::pay(kNewcomerBill);
}

}  // namespace zok
