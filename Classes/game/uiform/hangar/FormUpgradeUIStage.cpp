// The upper half of the hangar: the preview of the choice, and what is told about it.

#include "data/RDAirIDData.h"
#include "data/WingmanTables.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/hangar/PlaneStat.h"
#include "game/uiform/map/PlaneShipLook.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

constexpr const char* kPreviewBox = "or14";
constexpr int kPreviewTag = 20;
constexpr float kPreviewDelay = 0.15f;      // until the arrival's flash hides the change
constexpr float kPreviewPlaneScale = 2.1f;  // of the small look that the preparation shows
// The effects with which planes and wingmen arrive. Those beyond them begin with the first again.
constexpr struct { int first, count; } kArrivals[] = {{8, 13}, {21, 9}};

constexpr int kSlotPictureTag = 100;
constexpr float kSlotPictureScale = 0.4f;

// The track is stored apart from the number because the two do not keep a fixed distance: effect
// 32 plays on track 31, but effect 42 on 40 and effect 51 on 7.
struct MaterialEffect {
    const char* skeleton;
    int number, track;
};
// Indexed by the material's number, so the rows follow the numbering of getMaterial().
constexpr MaterialEffect kMaterialEffects[] = {
    {"UI_dongxiao", 32, 31}, {"UI_dongxiao", 33, 32}, {"UI_dongxiao", 34, 33},
    {"UI_dongxiao", 42, 40}, {"UI_dongxiao2", 51, 7},
};

}  // namespace

// --- what is told about the choice

void FormUpgradeUI::refreshUpdate() {
    showTotalPower();
    showName();
    show("or16", !isOwned(current()));
    show("or17", mode_ == kPlaneMode);
    show("or18", mode_ == kPlaneMode);
    // In the other modes current() is the number of a wingman or a material, which must not be
    // taken for a plane's.
    if (mode_ == kPlaneMode) showPlaneStats();
    showSlotLocks();
}

void FormUpgradeUI::showTotalPower() {
    setText("tb19", player().planeTotalPower());
}

void FormUpgradeUI::showName() {
    // Stays 0 outside the plane mode, so wingmen and materials get the plate of grade 0 even when
    // a wingman's level limit puts a mark such as "+3" beside the name.
    const int advance = mode_ == kPlaneMode ? player().advanceLevel(current()) : 0;
    const int level = mode_ == kWingmanMode ? wingmen().wingmanLevelLimit(current()) : advance;
    setText("tb1", getCurrentName());
    setText("tb54", levelMark(level));
    namePlate_.show(gradeOf(advance));
}

std::string FormUpgradeUI::getCurrentName() const {
    if (mode_ == kPlaneMode) return the<RDAirIDData>().getPlaneName(current());
    if (mode_ == kWingmanMode) return the<RDWingmanIDData>().getWingmanName(current());
    return getMaterial(current()).name;
}

void FormUpgradeUI::showPlaneStats() {
    setText("tb61", PlaneStat(PlaneStat::kFire, current()).getValueText());
    setText("tb63", PlaneStat(PlaneStat::kPower, current()).getValueText());
    setText("tb65", PlaneStat(PlaneStat::kDodge, current()).getValueText());
}

// The counterpart of showWingmanUI(): in the plane mode a slot shows either its lock or its
// button. A changed condition has to be changed in both.
void FormUpgradeUI::showSlotLocks() {
    show("or85", mode_ == kPlaneMode && !isLeftSlotOpen());
    show("or86", mode_ == kPlaneMode && !isRightSlotOpen());
}

void FormUpgradeUI::showWingmanUI() {
    show("bt1", mode_ == kPlaneMode && isLeftSlotOpen());
    show("bt2", mode_ == kPlaneMode && isRightSlotOpen());
    showSlot("bt1", wingmen().leftWingmanId());
    showSlot("bt2", wingmen().rightWingmanId());
}

// The old picture goes first, so repeated calls do not pile pictures up. A negative number stands
// for an empty slot: no picture is made, addModel() skips the null, and the button's "Empty"
// control appears instead.
void FormUpgradeUI::showSlot(const std::string& button, int wingman) {
    removeModel(button, kSlotPictureTag);
    Node* picture = wingman >= 0 ? createWingmanPicture(wingman) : nullptr;
    if (picture) picture->setScale(kSlotPictureScale);
    addModel(button, picture, kSlotPictureTag);
    show(button + "Empty", !picture);
}

// --- the preview

void FormUpgradeUI::changeShowPlan() {
    UIBase* box = findChildByName(kPreviewBox);
    if (!box) return;
    // Ends the swaying and a preview that still waits for its delay; otherwise two quick changes
    // of the choice would add two previews. The sway may have stopped halfway, say 2 above its
    // place, so the position is put back before a new one starts from it.
    box->stopAllActions();
    box->setPosition(box->getDesignPosition());
    removeModel(kPreviewBox, kPreviewTag);

    // Reads the mode and the choice when it runs, not when it is made, so the delayed call shows
    // what is chosen at that moment.
    const auto addPreview = [this] { addModel(kPreviewBox, createPreview(), kPreviewTag); };
    // Must return before the arrival effect: kArrivals has rows for planes and wingmen but none
    // for materials.
    if (mode_ == kMaterialMode) return addPreview();

    box->runAction(RepeatForever::create(
        Sequence::create({MoveBy::create(0.5f, Vec2(0, 3)), MoveBy::create(0.5f, Vec2(0, -3))})));
    // Sits in front of the model's depth, so it covers the spot where the preview is added 0.15
    // seconds later.
    showSpineEffect(mode_, current());
    box->runAction(
        Sequence::create({DelayTime::create(kPreviewDelay), CallFunc::create(addPreview)}));
}

// Counts by cell and not by item, so the unlisted plane or wingman leaves no gap in the sequence.
// Planes use effects 8 to 20: cell 12 gets 20 and cell 13 gets 8 again. The item must be a listed
// one, since cellOf() gives -1 for others.
void FormUpgradeUI::showSpineEffect(HangarMode kind, int index) {
    const auto& [first, count] = kArrivals[kind];
    spindeAdd(kPreviewBox, first + cellOf(kind, index) % count, kBeforeModel, false);
}

// May return null, which addModel() passes over; the box then stays without a preview.
Node* FormUpgradeUI::createPreview() const {
    if (mode_ == kWingmanMode) return createWingmanPicture(current());
    if (mode_ == kPlaneMode) {
        Node* plane = PlaneShipLook::create(current());
        if (plane) plane->setScale(kPreviewPlaneScale);
        return plane;
    }
    const MaterialEffect& effect = kMaterialEffects[current()];
    cc::Spine* material = cc::Spine::create(effect.skeleton);
    if (material) material->setAnimation(effect.track, getEffectName(effect.number), true);
    return material;
}

void FormUpgradeUI::showAddPowerEffect(int amount) {
    // The move lasts as long as the fade in floatNumber(), so the number has vanished when it
    // arrives.
    floatNumber("tb28", "tb74", amount, MoveTo::create(kFloatSeconds, kFloatWay));
}

}  // namespace zok
