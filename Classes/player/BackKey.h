#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace cc {
class UIBase;
}

namespace zok {

// Lets the back key close the pop-up on top as its own close button does. Scenes name the form that
// a press is meant for and call all handlers; each acts only when it is meant.
class BackKey {
public:
    std::string uiKeyBackTargetName;
    // The form is closing; until it has left the scene, scenes ignore the key.
    bool isUIOutActionRunning = false;

    // A form class calls it when it is made. The handler stays until the form leaves the scene.
    void registerUIKeyBackFunction(cc::UIBase* form, std::function<void()> handler);
    bool isUIKeyBackTarget(const cc::UIBase* form) const;

    // The device's own key and the one that stands for it on a keyboard.
    static bool isBackKey(int key);
    // What the key does outside the battle. Without a pop-up the host is asked to quit.
    void goBack();

    // At the start of the next frame.
    void callUIKeyBackFunction();
    // Closes the form through its out action. Close buttons may use it, too.
    void executeUIOutAction(cc::UIBase* form);

private:
    struct Handler {
        std::weak_ptr<void> life;  // a form may go without ever having been in the scene
        std::function<void()> function;
    };
    std::map<cc::UIBase*, Handler> uiKeyBackFunctions_;
};

}  // namespace zok
