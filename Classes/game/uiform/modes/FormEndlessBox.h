#pragma once

#include <vector>

#include "data/RDEndlessBoxData.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "endlesbox": a box of an endless run springs open, and shows what was in it.
class FormEndlessBox : public cc::CreateSimpleT<FormEndlessBox, cc::UICustomBase> {
public:
    explicit FormEndlessBox(Parameters&& parameters);

    // Rolls and grants the goods at once, since the slot is empty already. They are shown when the
    // box has opened.
    void onInit(const RDEndlessBoxData::BoxType& type);
    void showRewardItem(const std::vector<EndlessBox::Reward>& rewards);
};

}  // namespace zok
