#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvpdate": how the final score in one row of a ranked match came about. Its opener names the row
// in `pvpDataRow`.
class FormPvpDataUI : public cc::CreateSimpleT<FormPvpDataUI, cc::UICustomBase> {
public:
    explicit FormPvpDataUI(Parameters&& parameters);

private:
    void pvpUserData(int row);
};

}  // namespace zok
