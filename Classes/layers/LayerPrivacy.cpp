/*
 * Decides at start whether consent is still needed, and holds up the caller's next step until it
 * is given. CheckAndShowPrivacy either runs the callback at once or keeps it in onDone_ and puts
 * the layer over the parent. A finished tap reaches menuItemsCallback, which opens a page or goes
 * on to accept; that saves the consent, runs the callback and takes the layer away.
 */
#include "layers/LayerPrivacy.h"

#include "core/Constants.h"
#include "core/Language.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "extension/io/uiData.h"
#include "extension/io/uiRms.h"
#include "layers/uiTools.h"
#include "zokCore/component/MultiLanguageManager.h"

namespace {

void openPage(const char* setting) {
    engine::openAddress(engine::setting(setting));
}

// The question comes before the preload, and before the player can have chosen a language.
void speakLikeDevice() {
    the<cc::MultiLanguageManager>().initWithFile("i18n/i18n.bin");
    zok::speak(zok::deviceLanguageTag());
}

}  // namespace

bool LayerPrivacy::CheckAndShowPrivacy(Node* parent, std::function<void()> onDone) {
    auto* layer = uiData::privacyShowCount > 0 ? nullptr : engine::create<LayerPrivacy>();
    // A layout whose first bound button is not the accept button would block the player for good,
    // so it is skipped.
    if (!layer || !layer->canBeAccepted()) {
        if (onDone) onDone();
        return false;
    }
    layer->onDone_ = std::move(onDone);
    parent->addChild(layer, 999);
    return true;
}

bool LayerPrivacy::init() {
    if (!LayerBase::init()) return false;
    speakLikeDevice();
    LoadRootFile("wqui/Scene_ui_privacy.csb");
    for (int i = 0; i < kButtonCount; ++i) {
        // A missing holder is no failure: the button is then bound from the root.
        const Node* holder = root_->getChildByName("Button_Node_" + std::to_string(i));
        bindButton(holder ? holder : root_, i);
    }
    uiTools::uiOpenEffect(root_, nullptr, 0.4f, 0.3f, 0.3f);
    return true;
}

bool LayerPrivacy::canBeAccepted() const {
    return !buttons_.empty() && buttons_.front()->getTag() == kAccept;
}

void LayerPrivacy::menuItemsCallback(Widget* sender, Widget::TouchEvent phase) {
    if (phase == Widget::TouchEvent::Began) showPress(sender);
    if (phase != Widget::TouchEvent::Ended) return;
    const int button = sender->getTag();
    if (button == kAccept) accept();
    if (button == kPrivacyPage) openPage(zok::kPrivacyPageSetting);
    if (button == kTermsPage) openPage(zok::kTermsPageSetting);
}

void LayerPrivacy::accept() {
    // Saved before the callback runs, so whatever it starts already finds the consent recorded.
    uiData::privacyShowCount = 1;
    uiRms::writeRMS();
    // The exchange empties onDone_ first, so a second tap cannot run the callback again.
    if (const auto onDone = std::exchange(onDone_, nullptr)) onDone();
    removeFromParent();
}
