#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/ranked/PvpOffers.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_shop": six offers for PVP coins. New ones come every three hours, and for a video.
class FormPvpShopUI : public cc::CreateSimpleT<FormPvpShopUI, cc::UICustomBase> {
public:
    explicit FormPvpShopUI(Parameters&& parameters);

private:
    void initUI();
    UIBase* createItem(int slot);
    void buy(int slot, UIBase* item);
    void checkTime();
    void refreshForVideo();

    PvpOffers offers_;
    std::array<UIBase*, PvpOffers::kSlots> items_{};  // in the panel
    VideoOffer video_;
};

}  // namespace zok
