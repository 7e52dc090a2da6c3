#pragma once

#include <vector>

#include "data/WingmanTables.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "zhuanshop": the planes of the merge game, a row for each level, for coins or a video. The reward
// of the video is heard here and not by a row, because a row may show another level by the time it
// comes.
class FormWmShopUI : public cc::CreateSimpleT<FormWmShopUI, cc::UICustomBase> {
public:
    explicit FormWmShopUI(Parameters&& parameters);

private:
    void initInfo();
    void initWmCoin();
    void initShopUI();
    void grantVideoPlane();
    // A while after the last one.
    void renewVideoOffer();
    void refreshRows();

    std::vector<ZhuanQ> planes_;  // by row
};

}  // namespace zok
