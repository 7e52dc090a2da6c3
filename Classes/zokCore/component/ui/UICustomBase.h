#pragma once

#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

// The base of the form classes. Each derives from `CreateSimpleT<FormX, UICustomBase>`, is
// constructed from the parameters and calls `initWith` before anything else: then its controls are
// there, and it hangs below the form's root.
//
// A form says its rules in the words of `UIBase`, which are about its controls, and in these.
class UICustomBase : public UIBase {
public:
    using Parameters = CustomControlCreateFuncParameters;

    void initWith(Parameters&& parameters);

    // Takes the pop-up off the stack at once, without its out action.
    void close();
    // Lets it go by its out action; the back key rests meanwhile.
    void closeWithOutAction();

    // The task runs when the key is pressed while this pop-up is on top and not closing.
    void onBackKey(Task task);
    void closeOnBackKey();
};

}  // namespace cc

// --- what forms, and all who deal with them, say to other forms

// Null when there is no such form, or it is of another class.
template <class Form = cc::UIBase>
Form* popUp(const std::string& name) {
    return forms().popUpFormByNameTo<Form*>(name, false);
}

// To all that hear the name: at once, or once at the start of the next frame.
inline void broadcast(const std::string& name) {
    forms().callUIRefreshFunctionsWithName(name, false);
}
inline void broadcastPosted(const std::string& name) {
    forms().callUIRefreshFunctionsWithName(name, true);
}
