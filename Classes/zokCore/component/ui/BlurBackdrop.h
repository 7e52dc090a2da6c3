#pragma once

#include "core/EngineNames.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Node.h"
#include "zokCore/component/CreateT.h"

namespace cc {

// The scene as it was before the first pop-up opened, blurred, behind all pop-ups.
class BlurBackdrop : public CreateT<BlurBackdrop, Node> {
public:
    bool init() override;

    // Takes a new picture of the running scene, without the pop-ups, and fades it in.
    void show();
    void hide();

private:
    void takePicture();

    RefPtr<engine::RenderTexture> sharp_;
    RefPtr<engine::RenderTexture> blurred_;
};

}  // namespace cc
