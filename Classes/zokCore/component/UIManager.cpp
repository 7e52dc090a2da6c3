/*
 * Builds forms out of the UI editor's block trees and control records, and keeps track of those
 * that stand in the current scene. initUISystem() has to come first in a scene, because without
 * its layers neither main forms nor pop-ups are shown. Both kinds go through createFormByName(),
 * which relies on creators registered beforehand. The scene owns the nodes while the tables here
 * hold plain pointers, so forget() and forgetScene() have to drop these before the nodes die. The
 * tables change at once, but closed pop-ups leave the scene, and the backdrop follows the stack,
 * through calls posted to the main thread.
 */
#include "zokCore/component/UIManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/ui/BlurBackdrop.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/ui/UIVideoPlayBoxCache.h"

namespace cc {

namespace {

Node* addLayer(Node* parent, int z) {
    Node* layer = Node::create();
    parent->addChild(layer, z);
    return layer;
}

}  // namespace

// --- once for the whole process

void UIManager::registerUIControlCreateFunc(int id, ControlCreateFunc create) {
    controlCreators_[id] = std::move(create);
}

void UIManager::registUICustomControlCreateFunc(const std::string& formName,
                                                const std::string& elementName,
                                                CustomControlCreateFunc create) {
    customCreators_[formName][elementName] = std::move(create);
}

// --- once for each scene

void UIManager::initUISystem(Node* scene) {
    // The old pointers go first, so that nothing from the previous scene is left in the tables
    // when the new layers are filled.
    forgetScene();
    uiRoot_ = addLayer(scene, 100);
    mainFormLayer_ = addLayer(uiRoot_, 100);
    popUpLayer_ = addLayer(uiRoot_, 102);
    teachLayer_ = addLayer(uiRoot_, 103);
    quickTaps_.listen();

    // The last scene of the process has no successor that would forget it.
    uiRoot_->setOnExitCallback([this, root = uiRoot_] {
        // When the next scene is set up before this one exits, uiRoot_ already points to the new
        // root. The comparison then fails, and the late exit leaves the new scene's tables alone.
        if (uiRoot_ == root) forgetScene();
    });
}

// Clears pointers without removing a node, since the scene owns them. Creators, skip entries, the
// screen scale and the scroll flag stay, as they are not tied to a scene. The null layers also
// serve as the sign by which runWithFormByName() and popUpFormByName() notice that the scene went
// away under them.
void UIManager::forgetScene() {
    uiRoot_ = mainFormLayer_ = popUpLayer_ = teachLayer_ = nullptr;
    backdrop_ = nullptr;
    mainForms_.clear();
    runningForms_.clear();
    popUps_.clear();
    forgetSceneRefreshes();
    UIVideoPlayBoxCache::getInstance().clear();
}

void UIManager::forget(UIBase* node) {
    removeUIRefreshFunction(node);
    removeUIRefreshByNameFunction(node);
    quickTaps_.forget(node);

    // A pop-up closed through closePopUp() has left the stack already and is not found here. This
    // catches one that goes in another way, so that the backdrop is still hidden after the last.
    const auto popUp = std::find(popUps_.begin(), popUps_.end(), node);
    if (popUp != popUps_.end()) takeFromStack(popUp);
    for (auto& [layer, forms] : mainForms_) {
        const auto found = forms.find(node->getFormName());
        // Another node may bear the same form name, so the entry goes only when it holds this very
        // node.
        if (found != forms.end() && found->second == node) forms.erase(found);
    }
    for (auto& running : runningForms_) {
        // The key stays with a null value, which getRunningForm() reports just like a layer
        // without an entry.
        if (running.second == node) running.second = nullptr;
    }
}

// --- main forms

void UIManager::runWithFormByName(const std::string& name, MainFormLayerIndex layer) {
    // Shows a form on its layer and reuses one made earlier. Say A runs and B is asked for the
    // first time: B is built with its enter action, A runs its out action, then B is added. Asking
    // for A again plays B's out action and A's enter action. Asking for the form that already runs
    // only plays its enter action once more.
    if (!mainFormLayer_) return;

    // A form's constructor and an out action may change the scene, which takes the form along.
    const RefPtr<Node> formLayer = mainFormLayer_;
    const bool isNew = mainForms_[layer].count(name) == 0;
    const RefPtr<UIBase> form = isNew ? createFormByName(name, true) : mainForms_[layer][name];
    // Since formLayer holds a reference, the old layer's address cannot be given to a new one, and
    // unequal pointers reliably mean that the scene has changed.
    if (!form || formLayer != mainFormLayer_) return;

    // The new form is entered before the old one's out action, so code called from that action
    // already sees the new one as running.
    UIBase* running = std::exchange(runningForms_[layer], form.get());
    if (running && running != form.get()) running->runOutAction();
    if (formLayer != mainFormLayer_) return;
    if (isNew) {
        mainForms_[layer][name] = form.get();
        mainFormLayer_->addChild(form.get(), layer);
    } else {
        // Only a reused form needs this, because createFormByName() has already run the enter
        // action of a new one.
        form->runEnterAction();
    }
}

UIBase* UIManager::getRunningForm(MainFormLayerIndex layer) const {
    const auto found = runningForms_.find(layer);
    return found == runningForms_.end() ? nullptr : found->second;
}

void UIManager::removeExistFormFromMapByName(const std::string& name, MainFormLayerIndex layer) {
    for (auto& [index, forms] : mainForms_) {
        if (layer != kAnyLayer && layer != index) continue;
        const auto found = forms.find(name);
        if (found == forms.end()) continue;
        // Has to come before the erase below, which would leave `found` invalid.
        if (getRunningForm(index) == found->second) runningForms_.erase(index);
        forms.erase(found);
    }
}

// --- pop-ups

UIBase* UIManager::popUpFormByName(const std::string& name, bool blur) {
    engine::log("popUpFormByName:%s", name.c_str());
    if (!popUpLayer_) return nullptr;
    UIBase* root = createFormByName(name, true);
    // Its constructor may have changed the scene.
    if (!root || !popUpLayer_) return nullptr;

    // Tested before the push below, so that only the first pop-up on an empty stack asks for the
    // blur.
    if (blur && popUps_.empty()) {
        engine::postToMainThread([this] {
            // The scene may have changed by then, and nothing would hide the backdrop in the new
            // one.
            if (isPopUpFormExit()) showBlurEffect(true);
        });
    }
    popUpLayer_->addChild(root);
    popUps_.push_back(root);
    quickTaps_.popUpCame(root);
    return root;
}

void UIManager::popUpFormUnasked(const std::string& name) {
    constexpr float kSecondsToSeeIt = 0.3f;
    if (UIBase* root = popUpFormByName(name, false)) root->ignoreTouches(kSecondsToSeeIt);
}

void UIManager::removePopUpForm() {
    if (!popUps_.empty()) closePopUp(popUps_.end() - 1);
}

void UIManager::removePopUpForm(const UIBase* root) {
    const auto found = std::find(popUps_.begin(), popUps_.end(), root);
    if (found != popUps_.end()) closePopUp(found);
}

void UIManager::removePopUpFormByName(const std::string& name) {
    // An unknown name gives null, which is never on the stack, so nothing is closed.
    removePopUpForm(findPopUp(name));
}

void UIManager::closePopUp(PopUps::iterator popUp) {
    // Copied out of the stack first, because takeFromStack() invalidates the iterator. The
    // reference, copied into the posted call, keeps the form alive until it is removed there.
    const RefPtr<UIBase> root = *popUp;
    root->closing_ = true;
    takeFromStack(popUp);
    engine::postToMainThread([root] { root->removeFromParent(); });
}

void UIManager::takeFromStack(PopUps::iterator popUp) {
    popUps_.erase(popUp);
    quickTaps_.popUpClosed();
    if (popUps_.empty()) engine::postToMainThread([this] { showBlurEffect(false); });
}

bool UIManager::areListsFrozen() const {
    return isIgnoreScrollCheck() || tutorials().isRunning();
}

bool UIManager::isPopUp(const UIBase* root) const {
    return std::find(popUps_.begin(), popUps_.end(), root) != popUps_.end();
}

UIBase* UIManager::findPopUp(const std::string& name) const {
    // Searched from the back, where the top is: with A, B, A on the stack, the name A gives the
    // last one.
    const auto found = std::find_if(popUps_.rbegin(), popUps_.rend(), [&](const UIBase* root) {
        return root->getFormName() == name;
    });
    return found == popUps_.rend() ? nullptr : *found;
}

void UIManager::showBlurEffect(bool on) {
    if (on && !backdrop_ && popUpLayer_) {
        backdrop_ = BlurBackdrop::create();
        // Made on first use and kept for later pop-ups of the scene. At -1 it lies behind the
        // pop-ups, which are added with the default order.
        popUpLayer_->addChild(backdrop_, -1);
    }
    if (!backdrop_) return;
    on ? backdrop_->show() : backdrop_->hide();
}

// --- building

UIBase* UIManager::createFormByName(const std::string& name, bool runEnter) {
    const BlockTreeData* tree = getFormTree(name);
    const ControlRecords* records = getControlRecords(name);
    if (!tree || !records) return nullptr;

    UIBase* root = UIBase::create();
    // The name has to be set before building, because createElementByBlockTreeData() asks the
    // parent for the form name when it looks for custom creators.
    root->setUIElementName(name, name);
    // A form class gets the tree and the records handed over, and the tree is not walked here; its
    // creator answers for the controls.
    if (const CustomControlCreateFunc* create = findCustomCreator(name, name)) {
        (*create)({-1, &name, &name, records, root, tree});
    } else {
        createElementByBlockTreeData(tree, root, *records);
    }
    root->onFormReady();
    root->beforeRunEnterAction();
    if (runEnter) root->runEnterAction();
    return root;
}

// Goes down the tree depth first, so onChildCreateComplete() reaches a control before its parent.
// An element without a record or creator is left out together with everything below it. For a
// custom element the creator gets the subtree, and the walk does not enter it.
void UIManager::createElementByBlockTreeData(const BlockTreeData* tree, UIBase* parent,
                                             const ControlRecords& records) {
    for (const auto& [name, element] : tree->children) {
        const auto found = records.find(name);
        if (found == records.end()) continue;
        const UISourceControlData& record = found->second;
        const std::string& formName = parent->getFormName();

        if (const CustomControlCreateFunc* create = findCustomCreator(formName, name)) {
            (*create)({record.typeIndex, &formName, &name, &records, parent, element});
            continue;
        }
        const auto creator = controlCreators_.find(record.typeIndex);
        if (creator == controlCreators_.end()) continue;
        if (UIBase* control = creator->second(formName, name, record)) {
            parent->addElement(control);
            // The next level reads the form name from this control, so custom creators below are
            // found only if its creator gave it that name.
            createElementByBlockTreeData(element, control, records);
        }
    }
    parent->onChildCreateComplete();
}

// Unlike the walk through the tree, which skips a type without a creator, this gives a plain node
// for it. Null can still come from a creator itself.
UIBase* UIManager::createUIControlBySourceControlType(int type, const std::string& formName,
                                                      const std::string& elementName,
                                                      const UISourceControlData& record) {
    const auto found = controlCreators_.find(type);
    if (found == controlCreators_.end()) return UIBase::create();
    return found->second(formName, elementName, record);
}

// The element itself is made by its type alone, even when a custom creator is registered for it;
// those below it do use custom creators. A negative type index counts as a missing record.
UIBase* UIManager::createControl(const std::string& formName, const std::string& elementName,
                                 bool withChildren) {
    const BlockTreeData* tree = getBlockTreeDataByName(formName, elementName);
    const UISourceControlData& record = getUISourceControlData(formName, elementName);
    if (!tree || record.typeIndex < 0) {
        noteMissing(formName, elementName);
        return nullptr;
    }

    UIBase* control =
        createUIControlBySourceControlType(record.typeIndex, formName, elementName, record);
    if (control && withChildren) {
        createElementByBlockTreeData(tree, control, *getControlRecords(formName));
    }
    return control;
}

const UIManager::CustomControlCreateFunc* UIManager::findCustomCreator(
    const std::string& formName, const std::string& elementName) const {
    const auto form = customCreators_.find(formName);
    if (form == customCreators_.end()) return nullptr;
    const auto element = form->second.find(elementName);
    // The pointer leads into the map and stays valid while creators for other names are added, as
    // std::map does not move its entries.
    return element == form->second.end() ? nullptr : &element->second;
}

// --- touches and actions

void UIManager::setIgnoreScrollCheck(bool ignore) {
    ignoreScrollCheck_ = ignore;
    // Deferred, so existing lists hear of it later, while areListsFrozen() goes by the new value
    // at once.
    callUIRefreshFunctionsWithName(ignore ? UIListView::UIListViewPauseScrollEventSTR
                                          : UIListView::UIListViewResumeScrollEventSTR,
                                   true);
}

void UIManager::registerSkipEnterActionElement(const std::string& formName,
                                               const std::string& elementName) {
    skipEnterAction_[formName].insert(elementName);
}

void UIManager::unRegisterSkipEnterActionElement(const std::string& formName,
                                                 const std::string& elementName) {
    const auto found = skipEnterAction_.find(formName);
    // An emptied set may stay behind, since isElementSkipEnterAction() treats it like a missing
    // form.
    if (found != skipEnterAction_.end()) found->second.erase(elementName);
}

bool UIManager::isElementSkipEnterAction(const std::string& formName,
                                         const std::string& elementName) const {
    const auto found = skipEnterAction_.find(formName);
    return found != skipEnterAction_.end() && found->second.count(elementName) > 0;
}

}  // namespace cc
