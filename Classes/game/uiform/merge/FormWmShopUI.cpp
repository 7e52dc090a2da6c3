/*
 * Lists the merge game's planes and grants the one that is paid for with a video. The list keeps a
 * small pool of rows and fills them from planes_ as it scrolls. A check each second reopens the
 * video offer once its wait is over, and grantVideoPlane() closes it again; both redraw the rows,
 * so that they follow isCanWatchAD. After a grant, "buyairCallBack" tells FormWingmanUI to renew
 * its labels.
 */
#include "game/uiform/merge/FormWmShopUI.h"

#include "core/SoundManager.h"
#include "data/WingmanTables.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/airPlaneCell.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kPooledRows = 7;
// The list opens so many levels before the highest one for sale.
constexpr int kRowsBeforeBest = 3;

}  // namespace

FormWmShopUI::FormWmShopUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initInfo();
    initWmCoin();
    initShopUI();
    closeOnBackKey();
    everySecond("cool-down", [this] { renewVideoOffer(); });
    onRefresh([this] { initWmCoin(); });
    VideoOffer::onReward(this, kMergeShopVideo, [this] {
        // The sound plays at once, while the grant is posted and runs after the video's callback
        // has returned.
        SoundManager::playSound(SoundManager::kBuy);
        postTask([this] { grantVideoPlane(); });
    });
}

void FormWmShopUI::initInfo() {
    // Row 0 holds level 1. The entries are copied, so the rows read from this form.
    for (int row = 0; row < kMergeLevels; ++row) planes_.push_back(the<RDZhuanQData>().at(row));
}

void FormWmShopUI::initWmCoin() {
    setText("tb1", merge::coinText(wingmen().wingmanCoin()));
}

void FormWmShopUI::initShopUI() {
    auto* list = findChildByName<cc::UIListView*>("or2");
    if (!list) return;
    // Seven row nodes serve all levels. Whenever a node is given another index, the second
    // function fills it again.
    list->setUseItemPoolMode(
        true, true, kPooledRows, kMergeLevels, [] { return airPlaneCell::create(); },
        [this](Node* row, int index) {
            static_cast<airPlaneCell*>(row)->refresh(index, planes_[size_t(index)]);
        });
    postTask([list] {
        // An id of 8 jumps to index 5. An id of 2 would give -1, so the list goes to its top
        // instead.
        const int row = wingmen().getShopCanBuyAirplaneID() - kRowsBeforeBest;
        row < 0 ? list->jumpToTop() : list->jumpToItem(row, {0.5f, 0.5f}, {0.5f, 0.5f});
    });
}

void FormWmShopUI::grantVideoPlane() {
    const KeyValueStore::Hold together;
    WingmanManager& record = wingmen();
    // The offer is closed and its wait begun before the plane is handed over, and the rows are
    // redrawn from that state.
    record.isCanWatchAD = false;
    record.setAdBuyTime(engine::Clock::seconds());
    refreshRows();

    // The plane's level is derived from the best level reached, not from the row that was tapped.
    merge::shopQuickBuy(record.ADBuyAirID(record.bestAirId()));
    player().setWatchADCount(1);
    broadcastPosted("buyairCallBack");
    ZokSDK::trackEvent("merge_shop_flyship_ads", "");
}

void FormWmShopUI::renewVideoOffer() {
    // Leaves early while an offer is open or the wait still runs, so the rows are redrawn once per
    // offer and not every second.
    if (wingmen().isCanWatchAD() || !wingmen().wmShopAD()) return;
    wingmen().isCanWatchAD.unsaved() = true;
    refreshRows();
}

void FormWmShopUI::refreshRows() {
    if (auto* list = findChildByName<cc::UIListView*>("or2")) list->forceRefreshInPoolMode();
}

}  // namespace zok
