#pragma once

#include <functional>
#include <string>

#include "core/EngineNames.h"
#include "engine/scene/Layer.h"

// A full-screen layer of the older screen kit. Nothing below it is touched while it is there.
class LayerBase : public Layer {
public:
    bool init() override;

    // Shows a layout in the middle of the window. It comes, stays and goes by its animations
    // "animation0" to "animation2"; a layout without them is always ready. Its "Panel_bg" becomes
    // the background, which does not move with the rest.
    void LoadRootFile(const std::string& file);
    void AniActionIn();
    void AniActionStand();
    void AniActionOut();

protected:
    // The layout has come, has stayed for one round, has gone. The animation goes on in a loop.
    virtual void AniActionInEndLogic() {}
    virtual void AniActionHoldEndLogic() {}
    virtual void AniActionOutEndLogic() {}

    Node* root_ = nullptr;  // a child, once a layout was loaded

private:
    void play(const char* animation, const std::function<void()>& whenOver);

    Timeline* timeline_ = nullptr;  // the root runs it
};
