#pragma once

#include <functional>

#include "engine/widget/Widget.h"
#include "layers/LayerBase.h"

// Asks the player to accept the privacy policy and the terms of use.
class LayerPrivacy : public LayerBase {
public:
    // Shows the question over `parent` and calls `onDone` when it is accepted. When it was before,
    // calls it at once and returns false.
    static bool CheckAndShowPrivacy(Node* parent, std::function<void()> onDone);
    bool init() override;

private:
    enum Button { kAccept, kPrivacyPage, kTermsPage, kButtonCount };

    void menuItemsCallback(int button, Widget* sender, Widget::TouchEvent phase);
    void accept();

    std::function<void()> onDone_;
};
