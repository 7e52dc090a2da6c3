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

    // The prizes are granted, and the player has not seen them yet.
    bool isDrawing() const { return drawing_; }

    struct DrawButton;

private:
    void initUI();
    void initBoxSpine();
    void drawLuckyBox(const DrawButton& button);
    // Until the result comes nothing may restart the animation or close the form.
    void setDrawing(bool drawing);
    static void buyBestWingman(int wingman);

    cc::Spine* box_ = nullptr;
    bool drawing_ = false;
};

}  // namespace zok
