#pragma once

#include <functional>

#include "layers/LayerBase.h"

// Asks the player to accept the privacy policy and the terms of use.
class LayerPrivacy : public LayerBase {
public:
    // Shows the question over `parent` and calls `onDone` when it is accepted. When it was before,
    // calls it at once and returns false; so too when the question cannot be shown, which then
    // stays open for the next start.
    static bool CheckAndShowPrivacy(Node* parent, std::function<void()> onDone);
    bool init() override;

private:
    enum Button { kAccept, kPrivacyPage, kTermsPage, kButtonCount };

    void menuItemsCallback(Widget* sender, Widget::TouchEvent phase) override;
    bool canBeAccepted() const;
    void accept();

    std::function<void()> onDone_;
};
