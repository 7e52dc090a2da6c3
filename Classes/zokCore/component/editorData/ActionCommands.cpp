/*
 * Turns the numbered types of action records into calls on forms, pop-ups, nodes, sounds and
 * adverts. findActionCommand looks a type up in one table and returns a plain function, which the
 * caller runs with the node and the record's values. Each command reads its values by position, so
 * the order in a record is part of its meaning. The commands keep no state of their own and reach
 * the game through its managers.
 */
#include "zokCore/component/editorData/ActionCommands.h"

#include <algorithm>

#include "engine/base/MainThread.h"
#include "layers/LayerAdLoading.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/editorData/KodoActionCreater.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

namespace cc {

namespace {

constexpr int kNoTag = -1;
constexpr UIManager::MainFormLayerIndex kMainForms = 0;

// --- other records

void reportNumber(Node*, const ActionValues& values) {
    const auto& report = KodoActionCreater::getInstance().intCallback;
    // The callback is optional; without one the number is dropped.
    if (report) report(values.getInt(0));
}

void runRecord(Node* node, const ActionValues& values) {
    KodoActionDataManager::getInstance().runActionByNode(node, values.getInt(0), kNoTag);
}

// The values are, in order, the kind of form, its name, the name of the child and the number of
// the record to run on that child. Kind 1 looks among the pop-ups and 0 among the main forms; with
// another kind, or a form that is not found, nothing happens.
void runRecordOnControl(Node*, const ActionValues& values) {
    const int where = values.getInt(0);
    const std::string& name = values.getString(1);
    UIBase* form = nullptr;
    if (where == 1) form = forms().findPopUp(name);
    if (where == 0) form = forms().getFormByName<UIBase*>(name, kMainForms);
    if (!form) return;
    KodoActionDataManager::getInstance().runActionByNode(form->findChildByName(values.getString(2)),
                                                         values.getInt(3), kNoTag);
}

// --- main forms

void removeMainForm(Node*, const ActionValues& values) {
    const std::string& name = values.getString(0);
    // Looked up before the name is taken out of the map, since the form could not be found by it
    // afterwards.
    auto* form = forms().getFormByName<UIBase*>(name, kMainForms);
    forms().removeExistFormFromMapByName(name, kMainForms);
    if (form) form->removeFromParent();
}

void showMainForm(Node*, const ActionValues& values) {
    forms().runWithFormByName(values.getString(0), kMainForms);
}

// --- pop-ups. To close one is to run its out action, which removes it in the end.

void openPopUp(Node*, const ActionValues& values) {
    forms().popUpFormByName(values.getString(0), false);
}

void close(UIBase* popUp) {
    // Takes null, so that callers can pass on a lookup that found nothing.
    if (popUp) popUp->runOutAction();
}

void closeOwnPopUp(Node* node, const ActionValues&) {
    const auto* control = dynamic_cast<UIBase*>(node);
    // A control closes the pop-up that bears its form's name. A node that is no UIBase has no such
    // name, so the topmost pop-up is closed.
    close(control ? forms().findPopUp(control->getFormName()) : forms().getTopPopUpForm());
}

void closePopUpOfName(Node*, const ActionValues& values) {
    close(forms().findPopUp(values.getString(0)));
}

// Chooses the pop-up much as closeOwnPopUp does, but removes it without the out action.
void removeOwnPopUp(Node* node, const ActionValues&) {
    if (const auto* control = dynamic_cast<UIBase*>(node)) {
        forms().removePopUpFormByName(control->getFormName());
    } else {
        forms().removePopUpForm();
    }
}

void removePopUpOfName(Node*, const ActionValues& values) {
    forms().removePopUpFormByName(values.getString(0));
}

// --- the node

void takeTouches(Node* node, const ActionValues& values) {
    const int on = values.getInt(0);
    auto* control = dynamic_cast<UIBase*>(node);
    // Values other than 0 and 1 leave the control as it is, and so does a node that is no UIBase.
    if (control && (on == 0 || on == 1)) control->setEnableUserTouch(on == 1);
}

void setDepth(Node* node, const ActionValues& values) {
    node->setLocalZOrder(values.getInt(0));
}

// Goes when it is over.
void playAnimation(Node* node, const ActionValues& values) {
    AniPlayer* player = AniPlayer::create(values.getString(0), values.getInt(1), 0, true,
                                          AniPlayState::Once, AniPlayType::Forward);
    if (!player) return;
    // The player is captured as a plain pointer, because a counted one inside its own callback
    // could keep it alive for good. The removal is posted, since the player is still at work when
    // it calls this; the reference taken then keeps it until the task runs.
    player->setPlayOverFunction([player](void*) {
        engine::postToMainThread([over = RefPtr<Node>(player)] { over->removeFromParent(); });
    });
    node->addChild(player);
}

void addParticles(Node* node, const ActionValues& values) {
    Node* group = the<ExtendParticleDataManager>().createParticleGroupByName(values.getString(0));
    if (!group) return;
    // Puts the group at the node's own origin, whatever place it was created with.
    group->setPosition({});
    node->addChild(group);
}

// --- sounds, which hidden nodes do not make

void playSound(Node* node, const ActionValues& values) {
    // Looks at the node's own flag only, so the check does not cover a hidden parent.
    if (!node->isVisible()) return;
    SoundManager::getInstance().playSound(values.getString(0), false, 1, nullptr);
}

void playMusic(Node* node, const ActionValues& values) {
    if (!node->isVisible()) return;
    const std::string& file = values.getString(0);
    // An empty file name is the way for a record to stop the music.
    if (file.empty()) return SoundManager::getInstance().setMusicStop();
    SoundManager::getInstance().playMusic(file, true, 1, nullptr, false);
}

// --- adverts

void offerInterstitial(Node*, const ActionValues&) {
    // Posted, so the advert does not open in the middle of the running action.
    engine::postToMainThread([] { LayerAdLoading::ShowAdLoadingSecondAction(true, nullptr); });
}

struct Row {
    int type;
    ActionCommand command;
};
// The first row with a type wins, so each type should stand here once. The numbers have gaps: 50
// or 53, for example, finds no row and gives null.
constexpr Row kCommands[] = {
    {43, reportNumber},       {44, runRecord},        {45, removeMainForm}, {46, showMainForm},
    {47, removeOwnPopUp},     {48, closeOwnPopUp},    {49, openPopUp},      {52, playSound},
    {54, removePopUpOfName},  {55, closePopUpOfName}, {56, playMusic},      {57, takeTouches},
    {58, runRecordOnControl}, {59, setDepth},         {60, playAnimation},  {61, addParticles},
    {64, offerInterstitial},
};

}  // namespace

ActionCommand findActionCommand(int type) {
    const auto* found = std::find_if(std::begin(kCommands), std::end(kCommands),
                                     [=](const Row& row) { return row.type == type; });
    // The end has to be ruled out first, as there is no row to read there.
    return found == std::end(kCommands) ? nullptr : found->command;
}

}  // namespace cc
