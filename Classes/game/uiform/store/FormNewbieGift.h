#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "newplayer": the pack for newcomers, which is sold once. It stays open after the payment.
class FormNewbieGift : public cc::CreateSimpleT<FormNewbieGift, cc::UICustomBase> {
public:
    explicit FormNewbieGift(Parameters&& parameters);

    void onEnter() override;

private:
    void onInit();
};

}  // namespace zok
