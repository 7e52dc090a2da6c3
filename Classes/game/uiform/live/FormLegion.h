#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "legion": covers the chat room until that has joined, and offers another try when it could not.
class FormLegion : public cc::CreateSimpleT<FormLegion, cc::UICustomBase> {
public:
    explicit FormLegion(Parameters&& parameters);

private:
    void onInit();
    void showFailure(bool hasFailed);
};

}  // namespace zok
