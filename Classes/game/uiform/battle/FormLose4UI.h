#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "sssupport": for a player who keeps losing a level. After a video it starts again at once, with
// a strong plane and one life more.
class FormLose4UI : public cc::CreateSimpleT<FormLose4UI, cc::UICustomBase> {
public:
    explicit FormLose4UI(Parameters&& parameters);

private:
    void takeOff();

    int supportPlane_ = 0;
};

}  // namespace zok
