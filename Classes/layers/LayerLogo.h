#pragma once

#include "layers/LayerBase.h"

// The first thing that the player sees. Three seconds later it asks for the acceptance of the
// privacy policy, once and for all, and leads on to the preload.
class LayerLogo : public LayerBase {
public:
    static Scene* createScene();
    bool init() override;
    void update(float) override;

protected:
    void AniActionOutEndLogic() override;

private:
    static void gotoSceneHome();

    int frames_ = 0;
};
