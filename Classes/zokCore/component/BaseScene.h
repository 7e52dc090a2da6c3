#pragma once

#include <functional>
#include <string>

#include "core/EngineNames.h"
#include "engine/scene/Scene.h"
#include "zokCore/component/CreateT.h"

namespace cc {

// A scene whose screen is built of forms. The forms of the scene before are forgotten as soon as it
// is made.
class BaseScene : public CreateSimpleT<BaseScene, Scene> {
public:
    bool init() override;

protected:
    // For `init`: the scene with its main form.
    bool initWithForm(const std::string& name);
    // While the scene is shown.
    void listenToReleasedKeys(std::function<void(int key)> callback);
};

}  // namespace cc
