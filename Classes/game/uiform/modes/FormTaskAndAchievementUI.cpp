/*
 * Holds the two pages with their tabs, red points and balances, and turns claims into payments. A
 * page marks its item as claimed and calls pay(), which books the amount as waiting, counts the
 * red points anew and starts a flight. The flight settles the amount when it arrives. The pages
 * are built before the tabs, and either may be missing.
 */
#include "game/uiform/modes/FormTaskAndAchievementUI.h"

#include <algorithm>

#include "core/Tools.h"
#include "game/layer/GameManager.h"
#include "platform/ADs.h"
#include "platform/abManager.h"
#include "player/AchievementManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIProgressBar.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kAboveAll = 1000;

// A negative way moves the control down. The new design position starts from where the control is
// now.
void moveUp(cc::UIBase* control, float way) {
    if (control) control->setDesignPosition(control->getPosition() + Vec2(0, way));
}

// By currency, whose number is also the kind of the last reward.
constexpr struct {
    const char *layer, *target;
    // Pointers to members let pay() treat coins and jewels with the same code. The order of the
    // entries must follow the numbers of CurrencyFlight::Currency.
    void (ECOManager::*addWaiting)(int);
    void (ECOManager::*settle)(int);
} kPurses[] = {
    {"or22", "or14", &ECOManager::plusTempCoinNum, &ECOManager::settleTempCoins},
    {"or23", "or16", &ECOManager::plusTempJewelNum, &ECOManager::settleTempJewels},
};

}  // namespace

FormTaskAndAchievementUI::FormTaskAndAchievementUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    showBalances();
    addPages();
    // The tabs copy the page pointers, so the pages must have been built by now.
    setUpTabs();
    showRedPoints();
    onRefresh([this] {
        tasks_.refresh();
        showRedPoints();
    });

    if (UIBase* exit = findChildByName("or6")) exit->setGlobalZOrder(kAboveAll);
    onTap("or6", [] {
        if (remoteSwitches().gohomeads) player().showOneFullAD();
    });
    closeOnBackKey();
    if (UIBase* topBar = findChildByName("or10")) ADs::fullScreenUI(topBar);
    ZokSDK::trackEvent("quest_shown", "");
}

void FormTaskAndAchievementUI::onExit() {
    forms().callUIRefreshFunctions(true);
    CreateT::onExit();
}

void FormTaskAndAchievementUI::showBalances() {
    keepCurrent({"updateCoinUI", "updateJewelUI"}, [this] {
        setText("tb4", money().getCoin());
        setText("tb3", money().getJewel());
    });
}

void FormTaskAndAchievementUI::addPages() {
    // Without this control no page is built. Both pointers stay null, which turnTo() and moveUp()
    // allow for.
    if (!findChildByName("or1")) return;
    achievementPage_ = achievements_.build();
    taskPage_ = tasks_.build();
    addTo("or1", achievementPage_);
    addTo("or1", taskPage_);
    if (taskPage_) taskPage_->runEnterAction();

    // On higher screens the pages stay at the foot.
    postTask([this] {
        // An offset of 50 moves both pages down by 100 and bt4 up by 41.5.
        const float offset = battleClock().offset.height;
        moveUp(taskPage_, -2 * offset);
        moveUp(achievementPage_, -2 * offset);
        moveUp(findChildByName("bt4"), 0.83f * offset);
    });
}

void FormTaskAndAchievementUI::setUpTabs() {
    const auto bind = [this](const char* name, UIBase* page) {
        auto* tab = findChildByName<cc::UICheckBox*>(name);
        if (!tab) return;
        tab->changed += [this, tab, page](UIBase*) {
            // A tab that has just been unchecked changes nothing; the one now checked turns the
            // page.
            if (tab->isChecked()) turnTo(page);
        };
    };
    bind("bt1", taskPage_);
    bind("bt2", achievementPage_);
    // The form opens on the tasks, whichever tabs were found.
    turnTo(taskPage_);
}

void FormTaskAndAchievementUI::turnTo(UIBase* page) {
    for (UIBase* each : {taskPage_, achievementPage_}) {
        if (each) each->setVisible(each == page);
    }
    // These two controls go with the achievements and disappear on the task page.
    for (const char* control : {"bt6", "or13"}) show(control, page == achievementPage_);
}

void FormTaskAndAchievementUI::showRedPoints() {
    const int tasks = the<DailyTaskManager>().getCanGetRedPointNum();
    const int achievements = the<AchievementManager>().getAchievementRedPointNum();
    setText("tb7", tasks);
    show("or17", tasks > 0);
    setText("tb8", achievements);
    show("or18", achievements > 0);
}

// The amount is booked before anything is looked up for the flight, so the claim is kept even if
// no flight can start.
void FormTaskAndAchievementUI::pay(CurrencyFlight::Currency currency, int amount) {
    const auto purse = kPurses[currency];
    (money().*purse.addWaiting)(amount);
    player().setSccucessItemData(currency, amount);
    // The page has already marked the claim, so the new counts take it into account.
    showRedPoints();

    Node* layer = findChildByName(purse.layer);
    const Node* target = findChildByName(purse.target);
    // Without a layer or a target the amount simply stays waiting.
    if (!layer || !target) return;
    // The flight runs inside the layer, so its end has to be given in the layer's coordinates.
    const Vec2 end = layer->convertToNodeSpace(target->convertToWorldSpace({}));
    // Holds copies of the purse and the amount and nothing of the form, so settling does not
    // depend on the form's members.
    const auto arrive = [purse, amount] { (money().*purse.settle)(amount); };
    CurrencyFlight{currency, layer, kAboveAll, end, arrive}.start();
}

void showTaskProgress(cc::UIBase* row, const char* label, const char* bar, int count, int target) {
    // Progress beyond the target is cut off: 7 of 5 shows as 5 of 5 with a full bar.
    const int done = std::min(count, target);
    row->setText(label, Tools::fraction(done, target));
    auto* found = row->findChildByName<cc::UIProgressBar*>(bar);
    if (!found) return;
    const bool isFull = done == target;
    found->setBaseLoadingBarTexture(isFull ? "img/jindutiao_2da.png" : "img/jindutiao_1da.png");
    // 2 of 5 fills 40 percent. A count and target of 0 are full already, so nothing is divided by
    // zero.
    found->setPercent(isFull ? 100 : 100.0f * float(done) / float(target), true);
}

}  // namespace zok
