#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {

struct CustomControlCreateFuncParameters;

// The base of the form classes. Each derives from `CreateSimpleT<FormX, UICustomBase>`, is
// constructed from the parameters and calls `initWith` before anything else: then its controls are
// there, and it hangs below the form's root.
class UICustomBase : public UIBase {
public:
    void initWith(CustomControlCreateFuncParameters&& parameters);
};

}  // namespace cc
