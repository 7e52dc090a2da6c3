#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "choose": holds the battle still, and each of its buttons begins it again.
class FormChoose : public cc::CreateSimpleT<FormChoose, cc::UICustomBase> {
public:
    explicit FormChoose(Parameters&& parameters) { initWith(std::move(parameters)); }

    void onEnter() override;
    void onExit() override;

private:
    void initUI();
    void restart();

    bool restarts_ = false;
};

}  // namespace zok
