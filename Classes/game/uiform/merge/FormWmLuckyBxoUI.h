#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class Spine;
}

namespace zok {

// "liaojichou": the lucky box of the merge game. Merge coins buy one draw or ten, and jewels one of
// the three best wingmen.
class FormWmLuckyBxoUI : public cc::CreateSimpleT<FormWmLuckyBxoUI, cc::UICustomBase> {
public:
    explicit FormWmLuckyBxoUI(Parameters&& parameters);

    struct Draw;

private:
    void initUI();
    void initBoxSpine();
    void drawLuckyBox(const Draw& draw);
    // From the payment to the result nothing may restart the animation or close the form.
    void setDrawing(bool drawing);
    static void buyBestWingman(int wingman);

    cc::Spine* box_ = nullptr;
    bool drawing_ = false;
};

}  // namespace zok
