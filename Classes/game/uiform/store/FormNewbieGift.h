#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "newplayer": the pack for newcomers, which is sold once. The shop closes it after the sale.
class FormNewbieGift : public cc::CreateSimpleT<FormNewbieGift, cc::UICustomBase> {
public:
    explicit FormNewbieGift(Parameters&& parameters);

    void onEnter() override;

private:
    void onInit();
};

}  // namespace zok
