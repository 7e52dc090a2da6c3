#pragma once

#include <vector>

#include "data/RDGoodsData.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "get_ban": shows what the player has received, one thing for each tap. Its opener grants them.
class FormNewGetItems : public cc::CreateSimpleT<FormNewGetItems, cc::UICustomBase> {
public:
    struct ShowGoodsData {
        RDGoodsData::GoodsData goods;
        int count = 0;
    };

    // Opens the form with this list.
    static void popUpWith(const std::vector<ShowGoodsData>& list);

    explicit FormNewGetItems(Parameters&& parameters);

    // Once for each form. An empty list closes it.
    void setGoodsData(const std::vector<ShowGoodsData>& list);
    void onInit();

private:
    void showEntry();
    void showIcon(const std::vector<int>& icon);
    void slideIn();
    void next();

    std::vector<ShowGoodsData> list_;
    size_t index_ = 0;
    bool busy_ = false;  // an entry is sliding in
    cc::AniPlayer* icon_ = nullptr;
};

}  // namespace zok
