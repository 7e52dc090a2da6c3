/*
 * Shows a plane, a wingman or a material in one cell, depending on mode_. The constructor builds
 * the cell from a control of the hangar form, and setUnlockState() first resets what the modes
 * share and then lets one of three methods fill it. A timer keeps the red point up to date. A tap
 * marks the cell, stores its item as the chosen one and posts an event.
 */
#include "game/uiform/hangar/CycleItem.h"

#include <algorithm>

#include "data/RDAirIDData.h"
#include "engine/draw/Sprite.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/extension/ShaderManager.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

namespace {

constexpr const char* kForm = "plane1";
constexpr int kIconDepth = 10;
// About 50 checks a second, so the point follows a change almost at once.
constexpr float kRedPointSeconds = 0.02f;

}  // namespace

CycleItem::CycleItem(int cell) : cell_(cell) {
    setUIElementName(kForm, "");
    auto* look = forms().createUIControlByName<UIBase*>(kForm, "or114", true);
    // Without its control the cell stays empty, with neither a tap handler nor a timer.
    if (!look) return;
    addElement(look);
    look->setDesignPosition({0, 0});
    setContentSize(look->getContentSize());

    // The parts can be found only after addElement(), and frame_ has to be ready before
    // setUnlockState() draws on it.
    frame_ = GradedBox(this, "or115");
    redPoint_ = findChildByName("or127");
    setUnlockState();

    // Lets a touch on the cell reach what lies below it as well, such as a list that is being
    // dragged.
    if (UIBase* button = findChildByName("or115")) button->setSwallowTouches(false);
    onTap("or115", [this] { choose(); });
    schedule(
        "red point", [this](float seconds) { freshUpgrade(seconds); }, kRedPointSeconds);
}

void CycleItem::setInUse(bool inUse) {
    setVisible(inUse);
    // A hidden cell must not be chosen either.
    allowTaps("or115", inUse);
}

// --- looks

void CycleItem::setUnlockState() {
    // Clears the traces of another mode first: the count belongs to materials and the frame to
    // owned planes.
    show("tb70", mode_ != kMaterialMode);
    setText("tb72", "");
    frame_.show(0);
    if (mode_ == kPlaneMode) showPlane();
    if (mode_ == kWingmanMode) showWingman();
    if (mode_ == kMaterialMode) showMaterial();
}

void CycleItem::showPlane() {
    const bool isOwned = player().planeUnlockStatus(item());
    const bool lacksStars = money().stars() < the<RDAirIDData>().getUnlockStars(item());
    const int advance = player().advanceLevel(item());
    // A plane is grey only when it is not owned and the stars do not suffice. One within reach
    // keeps its colours but still shows or124.
    showPicture("img/z3_" + std::to_string(item()) + ".png", !isOwned && lacksStars);
    show("or124", !isOwned);
    setText("tb70", levelMark(advance));
    // 0 stands for no frame, so the grades are shifted by one: grade 0 shows frame 1.
    if (isOwned) frame_.show(gradeOf(advance) + 1);
}

void CycleItem::showWingman() {
    const bool isOwned = wingmen().wingmanUnlockStatus(item());
    // The pictures count from 1 and the items from 0: wingman 0 uses lan1.png.
    showPicture("img/lan" + std::to_string(item() + 1) + ".png", !isOwned);
    show("or124", !isOwned);
    setText("tb70", levelMark(wingmen().wingmanLevelLimit(item())));
}

void CycleItem::showMaterial() {
    const Material material = getMaterial(item());
    setIcon(createMaterialIcon(material.icon));
    hide("or124");
    setText("tb72", material.count);

    const UIBase* count = findChildByName("tb72");
    // Raises the icon by half the height of the count: a label 20 high lifts it by 10.
    if (icon_ && count) icon_->setPosition({0, count->getContentSize().height / 2});
}

void CycleItem::showPicture(const std::string& frame, bool isGrey) {
    setIcon(Sprite::createWithSpriteFrameName(frame));
    if (!icon_) return;

    const float room = icon_->getParent()->getContentSize().width;
    // Shrinks but does not enlarge: a picture 200 wide in a box of 150 gets 0.75, one of 100 stays
    // at 1.
    icon_->setScale(std::min(1.0f, room / icon_->getContentSize().width));
    const char* shader = isGrey ? "shader/gray.fsh" : "shader/gray_original.fsh";
    if (auto* program = the<ShaderManager>().getOrCreateWithGLProgram(shader, true)) {
        icon_->setGLProgramState(program);
    }
}

void CycleItem::setIcon(Node* icon) {
    if (icon_) icon_->removeFromParent();
    UIBase* box = findChildByName("or116");
    // Without a box the new icon is dropped and icon_ stays null, which is why the callers check
    // icon_ afterwards.
    icon_ = box ? icon : nullptr;
    if (icon_) box->addChild(icon_, kIconDepth);
}

void CycleItem::freshUpgrade(float) {
    if (!redPoint_) return;
    // Materials match neither case, so their point stays hidden.
    redPoint_->setVisible((mode_ == kPlaneMode && player().isSpecialPlaneShowPoint(item())) ||
                          (mode_ == kWingmanMode && player().isWingManCanUpgrade(item())));
}

void CycleItem::choose() {
    setMarked(true);
    // Stored before the event is posted, so that whoever receives it reads the new choice.
    player().hangarPlaneId = item();
    broadcastPosted("upgradeAfterChoose");
}

}  // namespace zok
