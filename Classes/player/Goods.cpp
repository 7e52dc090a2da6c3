/*
 * Hands goods to whoever keeps them: coins and jewels go to the money manager, the rest to the
 * player's records. Numbers of a giver come here through grantNumber: in a row from 5 to 8 whose
 * goods start at 0, number 7 becomes 0 + 7 - 5 = 2.
 */
#include "player/Goods.h"

#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

void grant(Goods goods, int count) {
    switch (goods.kind) {
        case Goods::kCoins:
            return money().plusTempCoinNum(count);
        case Goods::kJewels:
            return money().plusTempJewelNum(count);
        case Goods::kProp:
            return player().setPropCount(goods.which, count);
        case Goods::kFlight:
            return player().addPlaneShipCount(goods.which, count);
        case Goods::kFragment:
            return player().setFragment(goods.which, count);
        case Goods::kDebris:
            return player().setTitanDebrisCount(count);
        case Goods::kNormalBox:
            return player().setNormalBoxCount(count);
        case Goods::kEpicBox:
            return player().setEpicBoxCount(count);
    }
}

}  // namespace zok
