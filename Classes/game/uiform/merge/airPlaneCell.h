#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

struct ZhuanQ;

// A row of the merge game's shop. The list fills it with one level after another.
class airPlaneCell : public cc::CreateSimpleT<airPlaneCell, cc::UIBase> {
public:
    airPlaneCell();

    // The first row has level 1.
    void refresh(int index, const ZhuanQ& plane);

private:
    bool isPurchasable() const;
    bool isForVideo() const;
    void showPicture(const std::string& holder, cc::AniPlayer*& player, const cc::AnimationID& id);
    // Takes the lock, the price or the video offer of its level.
    void ButtonShow();
    void refreshButton();
    void showPrice();
    void buyForCoins();
    void askForVideo();

    int level_ = 1;
    cc::AniPlayer* reachedPicture_ = nullptr;
    cc::AniPlayer* darkPicture_ = nullptr;
    VideoOffer video_;
};

}  // namespace zok
