#include "layers/LayerPrivacy.h"

#include "core/Constants.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "extension/io/uiData.h"
#include "extension/io/uiRms.h"
#include "layers/MusicHelper.h"
#include "layers/uiTools.h"

namespace {

void openPage(const char* setting) {
    engine::openAddress(engine::setting(setting));
}

}  // namespace

bool LayerPrivacy::CheckAndShowPrivacy(Node* parent, std::function<void()> onDone) {
    if (uiData::privacyShowCount > 0) {
        if (onDone) onDone();
        return false;
    }
    auto* layer = engine::create<LayerPrivacy>();
    layer->onDone_ = std::move(onDone);
    parent->addChild(layer, 999);
    return true;
}

bool LayerPrivacy::init() {
    if (!LayerBase::init()) return false;
    LoadRootFile("wqui/Scene_ui_privacy.csb");
    for (int i = 0; i < kButtonCount; ++i) {
        const std::string number = std::to_string(i);
        const Node* holder = root_->getChildByName("Button_Node_" + number);
        if (!holder) holder = root_;
        auto* button = dynamic_cast<Widget*>(holder->getChildByName("Button_" + number));
        if (!button) continue;
        button->setTouchHandler([this, i](Widget* sender, Widget::TouchEvent phase) {
            menuItemsCallback(i, sender, phase);
        });
    }
    uiTools::uiOpenEffect(root_, nullptr, 0.4f, 0.3f, 0.3f);
    return true;
}

void LayerPrivacy::menuItemsCallback(int button, Widget* sender, Widget::TouchEvent phase) {
    if (phase == Widget::TouchEvent::Began) {
        MusicHelper::shared().playEffect("sound/click.mp3", false);
        uiTools::uiButtonPressedEffect(sender, nullptr, 0.3f, 0.9f, 0.9f);
    }
    if (phase != Widget::TouchEvent::Ended) return;
    if (button == kAccept) accept();
    if (button == kPrivacyPage) openPage(zok::kPrivacyPageSetting);
    if (button == kTermsPage) openPage(zok::kTermsPageSetting);
}

void LayerPrivacy::accept() {
    uiData::privacyShowCount = 1;
    uiRms::writeRMS();
    if (const auto onDone = std::exchange(onDone_, nullptr)) onDone();
    removeFromParent();
}
