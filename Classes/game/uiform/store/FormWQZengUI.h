#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "wq_zeng": a gift of wingman fragments, granted as the form comes.
class FormWQZengUI : public cc::CreateSimpleT<FormWQZengUI, cc::UICustomBase> {
public:
    explicit FormWQZengUI(Parameters&& parameters);

    void onEnter() override;
};

}  // namespace zok
