/*
 * Opens a full-screen layer for one game after `HttpGetAdsData` has agreed to an offer, and
 * reports its closing through a callback. Each layer built moves the shared turn on, so the next
 * automatic choice is another game where there are several candidates. Button presses end in
 * `uiExitAction`, which clears the open state, calls back and removes the layer, in that order. If
 * the parent goes first, the destructor clears the state and nobody is called.
 */
#include "qxadscpi/LayerAdsCpiFull.h"

#include <utility>

#include "engine/draw/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/service/Device.h"
#include "layers/uiTools.h"
#include "qxadscpi/HttpGetAdsData.h"

namespace {

constexpr int kMostOffers = 10;
constexpr int kDepth = 99999;
constexpr int kIconCount = 5;
// Without the icons the picture moves down into their room.
constexpr float kIconRowRoom = 104;

}  // namespace

void LayerAdsCpiFull::ShowCpiFull(Node* parent, bool showMore, Callback callback) {
    // This check also stores the chosen game in `curFullAppID`, so it has to run before `open`
    // reads it.
    if (mayShow()) {
        ++showFullCount;
        return open(parent, HttpGetAdsData::curFullAppID, showMore, std::move(callback));
    }
    if (callback) callback();
}

void LayerAdsCpiFull::ShowCpiFull(Node* parent, int appId, bool showMore, Callback callback) {
    // The check serves as a gate here: some game must qualify, though `appId` is the one shown.
    // `showFullCount` is neither tested nor raised.
    if (HttpGetAdsData::checkCpiShowFull())
        return open(parent, appId, showMore, std::move(callback));
    if (callback) callback();
}

bool LayerAdsCpiFull::mayShow() {
    // The count is tested before it is raised, so values 0 to 9 pass, which makes ten offers.
    return HttpGetAdsData::checkCpiShowFull() && showFullCount < kMostOffers;
}

void LayerAdsCpiFull::open(Node* parent, int appId, bool showMore, Callback callback) {
    LayerAdsCpiFull* layer = create(appId, showMore);
    layer->setCloseCpiFullAdCallFunc(std::move(callback));
    parent->addChild(layer, kDepth);
}

LayerAdsCpiFull* LayerAdsCpiFull::create(int appId, bool showMore) {
    return engine::create<LayerAdsCpiFull>(appId, showMore);
}

Scene* LayerAdsCpiFull::createScene() {
    Scene* scene = Scene::create();
    scene->addChild(engine::create<LayerAdsCpiFull>());
    return scene;
}

LayerAdsCpiFull::LayerAdsCpiFull() {
    ++HttpGetAdsData::randFullCount;
}

// It may go with its parent, unanswered.
LayerAdsCpiFull::~LayerAdsCpiFull() {
    // A layer that was closed earlier must leave the flag alone, because its callback may have
    // opened another offer that is showing now.
    if (isOpen_) isInCpiFull = false;
}

bool LayerAdsCpiFull::init(int appId, bool showMore) {
    if (!LayerBase::init()) return false;
    isInCpiFull = isOpen_ = true;
    appId_ = appId;
    // The layout is one of 720 x 1280, of which the lower left corner is seen.
    addLayout("wqui/qxadscpi/Scene_Ads_Cpi_Full.csb", {360, 640});

    if (Node* offer = root_->getChildByName("Node_ad")) {
        HttpGetAdsData::getInstance()->ReplaceImgFull(
            dynamic_cast<Sprite*>(offer->getChildByName("Sprite_ad_full")), appId);
        bindButton(offer, kClose);
        bindButton(offer, kInstall);
        if (!showMore) offer->setPositionY(offer->getPositionY() - kIconRowRoom);
    }
    if (Node* row = root_->getChildByName("ScrollView_items")) {
        row->setVisible(showMore);
        buildIconRow(row);
    }
    uiTools::uiOpenEffect(root_, nullptr, 0.4f, 0.3f, 0.3f);
    return true;
}

void LayerAdsCpiFull::buildIconRow(const Node* row) {
    const HttpGetAdsData& games = *HttpGetAdsData::getInstance();
    for (int position = 0; position < kIconCount; ++position) {
        // The layout's buttons are numbered from 1, the show list from 0: button 1 gets tag 0.
        Widget* button = findButton(row, position + 1);
        if (!button) continue;
        button->setTag(position);
        button->setTouchHandler([this](Widget* sender, Widget::TouchEvent phase) {
            menuItemsIconCallback(sender, phase);
        });
        iconButtons_.emplace_back(button);

        const int id = games.getAppID(position);
        // Past the end of the list the id is 0, which has no icon, so spare buttons are hidden
        // just like those whose icon has not come.
        games.getTextureIcon(id) ? games.showIconOn(button, id) : button->setVisible(false);
    }
}

void LayerAdsCpiFull::menuItemsCallback(Widget* sender, Widget::TouchEvent phase) {
    if (phase == Widget::TouchEvent::Began) showPress(sender);
    // A touch that is cancelled gets no further than this and leaves the offer open.
    if (phase != Widget::TouchEvent::Ended) return;
    if (sender->getTag() == kInstall) gotoAppStore(appId_);
    uiExitAction();
}

void LayerAdsCpiFull::menuItemsIconCallback(Widget* sender, Widget::TouchEvent phase) {
    if (phase == Widget::TouchEvent::Began) showPress(sender);
    if (phase != Widget::TouchEvent::Ended) return;
    gotoAppStore(HttpGetAdsData::getInstance()->getAppID(sender->getTag()));
    uiExitAction();
}

void LayerAdsCpiFull::gotoAppStore(int appId) {
    engine::openAddress(HttpGetAdsData::getInstance()->getUrlMarket(appId));
}

void LayerAdsCpiFull::uiExitAction() {
    // The callback or the removal may drop the last reference to this layer, and its members are
    // still in use until the end.
    const RefPtr<Node> self(this);
    // Cleared before the callback, so that it finds no offer open and can start another.
    isInCpiFull = isOpen_ = false;
    // The member is emptied before the call, so a second exit does not call back again.
    if (const Callback callback = std::exchange(closeCallback_, nullptr)) callback();
    removeFromParent();
}
