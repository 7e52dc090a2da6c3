#pragma once

#include "game/layer/GameLayer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "lose": a level is lost for good. It pays a coin for each enemy, and leads to another try, home,
// or to where the player gets stronger.
class FormLose : public cc::CreateSimpleT<FormLose, cc::UICustomBase> {
public:
    explicit FormLose(Parameters&& parameters);
    ~FormLose() override;

private:
    void offerVideo();
    void showRedPoint();

    void offerSupport();
    void retry();
    void goHome();

    const LevelDefeat defeat_ = GameLayer::getResult<LevelDefeat>();
};

}  // namespace zok
