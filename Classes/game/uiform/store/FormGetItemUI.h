#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "getitem": shows the prize that its opener has granted and named with
// `disposeBuySccucessItemData`. When it closes, the wheels draw themselves anew.
class FormGetItemUI : public cc::CreateSimpleT<FormGetItemUI, cc::UICustomBase> {
public:
    explicit FormGetItemUI(Parameters&& parameters);
};

}  // namespace zok
