#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "recommend": stands between the preparation and a level for which the player looks too weak. It
// shows a plane worth having, and leads to the hangar or into the level all the same.
class FormRecommodUI : public cc::CreateSimpleT<FormRecommodUI, cc::UICustomBase> {
public:
    explicit FormRecommodUI(Parameters&& parameters);

private:
    void showRecommendedPlane();
    void openHangar() const;
    static void startAnyway(int difficulty);

    int recommendedPlane_ = 0;
};

}  // namespace zok
