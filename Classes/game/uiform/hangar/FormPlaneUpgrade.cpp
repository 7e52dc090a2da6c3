/*
 * Raises the fire, power and dodge of an owned plane, and advances it with fragments. A tap runs
 * buy() or advance(), which check, pay, play their effects and then call refresh() to draw the
 * whole page from the player's data again. The three stats share one set of methods; kSections
 * tells these which controls belong to which stat. Other forms hear of a change through
 * broadcasts: "upgradeui" after any upgrade, "upgradeAdvancePlane" after an advance and
 * "UpgradeRedPoint" on leaving.
 */
#include "game/uiform/hangar/FormPlaneUpgrade.h"

#include <iterator>

#include "core/SoundManager.h"
#include "data/RDAirIDData.h"
#include "data/RDMessageBoxData.h"
#include "engine/action/Moves.h"
#include "engine/base/Format.h"
#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "engine/text/Label.h"
#include "game/uiform/common/PlaneLooks.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/hangar/HangarItems.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace zok {

namespace {

constexpr int kTutorial = 9;
constexpr const char* kPlaneBox = "or7";
constexpr int kPlaneTag = 100;
constexpr float kPlaneScale = 0.75f;
// More often, its videos would pay for all upgrades.
constexpr int kSecondsToFund = 86400;

// Each fire level above that of a new plane lights one of six pips.
constexpr int kFirstFireLevel = 3, kFirstPip = 12, kPips = 6;

// The controls of a stat.
struct Section {
    // The currencies are indexed by the currency number of a PlaneStat::Price, so their order
    // matters.
    const char *value, *gauge, *button, *price;
    const char* currencies[PlaneStat::kCurrencyCount];
    const char *affordable, *maximum, *blocked;
};

// Indexed by PlaneStat::Kind, so the rows must stand in the order of that enum. The assertion
// below checks their number, not their order.
constexpr Section kSections[] = {
    {"tb5", "or13", "bt3", "tb10", {"or22", "or23", "or20"}, "or21", "tb11", "tb16"},
    {"tb7", "or18", "bt4", "tb12", {"or26", "or27", "or24"}, "or25", "tb13", "tb17"},
    {"tb9", "or19", "bt5", "tb14", {"or30", "or31", "or28"}, "or29", "tb15", "tb18"},
};
static_assert(std::size(kSections) == PlaneStat::kKindCount);

// Indexed by the grade of an advance level, from the lowest up.
constexpr Color3B kGradeColours[] = {{210, 238, 250}, {109, 255, 34}, {0, 228, 255}, {202, 44, 254},
                                     {255, 204, 0},   {255, 49, 0},   {255, 0, 0}};

}  // namespace

FormPlaneUpgrade::FormPlaneUpgrade(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormPlaneUpgrade::onEnter() {
    HangarForm::onEnter();
    money().settleAllTemp();
    plane_ = player().hangarPlaneId;
    initUI();
    showTutorialOnce(kTutorial);
}

void FormPlaneUpgrade::onExit() {
    HangarForm::onExit();
    broadcastPosted("UpgradeRedPoint");
}

void FormPlaneUpgrade::initUI() {
    badge_ = GradedBox(this, "or6");
    // Must be read before the first refresh, which writes a finished sentence over it. The text of
    // tb16 serves as the pattern for all three stats.
    if (auto* limit = findChildByName<cc::UILabelBase*>("tb16")) limitText_ = limit->getString();
    setOpacityOf("tb28", 0);
    setText("tb1", the<RDAirIDData>().getPlaneName(plane_));
    showPlane();
    decorate(kPlaneBox);

    onTap("bt2", [this] { close(); });
    onTap("bt1", [this] { startTrialFlight(plane_); });
    for (const auto kind : {PlaneStat::kFire, PlaneStat::kPower, PlaneStat::kDodge}) {
        onTap(kSections[kind].button, [this, kind] { buy(kind); });
    }
    onTap("or32", [this] { advance(); });

    keepCurrent({"upgradeUpgradeCoinBuy"}, [this] { refresh(); });
}

void FormPlaneUpgrade::showPlane() {
    // The tag finds the look of an earlier call. Without this step a second look would be laid
    // over the first after an advance.
    removeModel(kPlaneBox, kPlaneTag);
    Node* look = createPresentLook(plane_);
    if (!look) return;
    look->setScale(kPlaneScale);
    hover(look);
    addModel(kPlaneBox, look, kPlaneTag);
}

void FormPlaneUpgrade::refresh() {
    refreshLimit();
    refreshPower();
    refreshDodge();
    refreshAdvance();
    // The fund comes back a full day after upgradeFundTime was last set, which a rewarded video
    // does.
    show("fund", player().upgradeFundTime.passed() >= kSecondsToFund);
    setText("coins", money().getCoin());
    setText("jewels", money().getJewel());
}

// --- fire, power and dodge

void FormPlaneUpgrade::refreshLimit() {
    refreshSection(PlaneStat::kFire);
    // Level 3 lights none, level 5 gives 2 and lights pips 12 and 13, and level 9 or more lights
    // all six. Below 3 the number is negative and no pip is lit.
    const int lit = player().levelLimit(plane_) - kFirstFireLevel;
    for (int pip = 0; pip < kPips; ++pip) show(cc::controlName("or", kFirstPip + pip), pip < lit);
}

// Power and dodge have a bar besides their section. Fire has its pips instead, and its gauge,
// or13, is one of them; it serves as the place of the burst.
void FormPlaneUpgrade::refreshPower() {
    refreshSection(PlaneStat::kPower);
    refreshBar(PlaneStat::kPower);
}

void FormPlaneUpgrade::refreshDodge() {
    refreshSection(PlaneStat::kDodge);
    refreshBar(PlaneStat::kDodge);
}

void FormPlaneUpgrade::refreshSection(PlaneStat::Kind kind) {
    const Section& section = kSections[kind];
    const PlaneStat stat(kind, plane_);
    const PlaneStat::State state = stat.getState();
    // A stat that is too dear still shows its price and takes taps, so that buy() can deal with
    // the refusal. At the maximum or when blocked, the price goes and taps are off.
    const bool isOpen = state == PlaneStat::kAffordable || state == PlaneStat::kTooDear;
    const bool isBlocked = state == PlaneStat::kBlocked;

    setText(section.value, stat.getValueText());
    show(section.affordable, state == PlaneStat::kAffordable);
    show(section.maximum, state == PlaneStat::kMaximum);
    show(section.blocked, isBlocked);
    if (isBlocked) {
        // limitText_ itself is left as it is, so the next refresh finds the "%d" again.
        setText(section.blocked, engine::insertNumber(limitText_, stat.getOpeningLevel()));
    }
    setOpacityOf(section.button, isBlocked ? 1 : 255);
    allowTaps(section.button, isOpen);

    const PlaneStat::Price price = stat.getPrice();
    setText(section.price, price.amount);
    // A negative currency means that there is no price to show; it matches none of the icons below
    // either.
    show(section.price, isOpen && price.currency >= 0);
    for (int currency = 0; currency < PlaneStat::kCurrencyCount; ++currency) {
        show(section.currencies[currency], isOpen && currency == price.currency);
    }
}

void FormPlaneUpgrade::refreshBar(PlaneStat::Kind kind) {
    const PlaneStat stat(kind, plane_);
    setBar(kSections[kind].gauge, percentOf(stat.getLevel(), stat.getCap()));
}

void FormPlaneUpgrade::buy(PlaneStat::Kind kind) {
    // Each stat has its own TapRun, which is told the currency of the coming price and can stop
    // the tap before anything is bought.
    if (!taps_[kind].mayGoOnWith(PlaneStat(kind, plane_).getPrice().currency)) return;
    if (PlaneStat(kind, plane_).buy()) {
        showSpine(kUpgradeBurst);
        showValueSpine(kind);
        announceUpgrade();
    }
    // Also after a purchase that failed, so that the page shows the present state in any case.
    refresh();
}

// --- the advance

void FormPlaneUpgrade::refreshAdvance() {
    showGrade();
    const int level = player().advanceLevel(plane_);
    const bool isComplete = hasAdvances(plane_) && level >= kLastAdvance;
    const bool goesOn = hasAdvances(plane_) && !isComplete;
    show("tb21", isComplete);
    show("tb27", isComplete);
    show("noAdvances", !hasAdvances(plane_));
    show("or37", goesOn);
    show("or32", goesOn);
    show("or36", goesOn && !hasFullFireAndPower(plane_));
    // Past this point the plane has a next advance, so getAdvanceData() is not asked for one
    // beyond the last.
    if (!goesOn) return;

    const AirAdvanceData next = the<RDAirIDData>().getAdvanceData(plane_, level);
    // refresh() runs many times, but the icon is added once: the exchange gives false the first
    // time and true from then on.
    if (!std::exchange(hasFragmentIcon_, true)) {
        addTo("or33", createMaterialIcon(next.fragmentAnimation));
    }
    showFragments("tb20", "or34", next.ownedFragments, next.needFragments);
    // The same two conditions that advance() demands, so this mark shows when a tap would succeed.
    show("or38", hasFullFireAndPower(plane_) && next.ownedFragments >= next.needFragments);
}

void FormPlaneUpgrade::showGrade() {
    const int level = player().advanceLevel(plane_);
    badge_.show(gradeOf(level));
    setText("tb2", levelMark(level));
    const auto* label = findChildByName<cc::UILabelBase*>("tb2");
    if (label && label->getBaseLabel()) {
        label->getBaseLabel()->setTextColor(Color4B(getColorForNum()));
    }
}

Color3B FormPlaneUpgrade::getColorForNum() const {
    // The level is capped at kLastAdvance before it is turned into an index of the colours.
    return kGradeColours[gradeOf(std::min(player().advanceLevel(plane_), kLastAdvance))];
}

void FormPlaneUpgrade::advance() {
    const int level = player().advanceLevel(plane_);
    if (level >= kLastAdvance) return;
    const AirAdvanceData next = the<RDAirIDData>().getAdvanceData(plane_, level);
    // Missing fragments are answered with a message box. Fire or power below the cap ends the tap
    // silently, as or36 already shows it.
    if (next.ownedFragments < next.needFragments) {
        return the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::NeedPlaneFragments);
    }
    if (!hasFullFireAndPower(plane_)) return;

    const engine::KeyValueStore::Hold together;
    player().setAdvanceLevel(plane_, -1);
    player().setFragment(next.fragmentType, -next.needFragments);

    showSpine(kAdvanceBurst);
    announceUpgrade();
    // level is still the value from before the advance, so the look is made anew after the first
    // advance and kept after later ones.
    if (level == 0) showPlane();
    refresh();
    broadcastPosted("upgradeAdvancePlane");
}

// --- effects

void FormPlaneUpgrade::showSpine(Effect burst) {
    playBurst(kPlaneBox, burst);
    if (burst == kAdvanceBurst) showAddPowerEffect(kPowerOfAdvance);
}

void FormPlaneUpgrade::showValueSpine(PlaneStat::Kind kind) {
    if (Node* burst = playBurst(kSections[kind].gauge, kStatBurst)) {
        // The middle of the gauge's left edge.
        burst->setPosition({0, burst->getParent()->getContentSize().height / 2});
    }
    showAddPowerEffect(PlaneStat::getPowerOfLevel(kind));
}

void FormPlaneUpgrade::showAddPowerEffect(int amount) {
    floatNumber("tb26", "tb28", amount, MoveBy::create(kFloatSeconds, kFloatWay));
}

void FormPlaneUpgrade::announceUpgrade() {
    // Captures nothing of the page, so the task may run even after the page is gone.
    engine::postToMainThread([] {
        broadcastPosted("upgradeui");
        ::SoundManager::playSound(::SoundManager::kLevelUp);
    });
}

}  // namespace zok
