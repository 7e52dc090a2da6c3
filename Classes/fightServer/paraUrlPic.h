#pragma once

#include <memory>
#include <string>

#include "core/EngineNames.h"

namespace cc {
class UIBase;
}

// Fetches profile pictures into controls. Reached through `cc::SingletonT`; it keeps nothing, so
// every call downloads and adds one more sprite.
class paraUrlPic {
public:
    // The control stays as it is when no usable picture comes. `token` is the life token of the
    // control or its form.
    void paraPicrl(std::string url, cc::UIBase* control, std::weak_ptr<void> token);
    void requestCallback(HttpClient* client, HttpResponse* response, cc::UIBase* control,
                         const std::weak_ptr<void>& token);
    // Adds the sprite so that it covers the control.
    void scalPicrl(cc::UIBase* control, Sprite* sprite);
};
