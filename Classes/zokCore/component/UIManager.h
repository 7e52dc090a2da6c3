#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "zokCore/component/QuickTaps.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/UIRefreshes.h"
#include "zokCore/component/editorData/UIEditorData.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

class BlurBackdrop;

// What the maker of a form class or of a special control gets. The object that it makes hangs
// itself below the parent.
struct CustomControlCreateFuncParameters {
    int typeIndex;  // -1 for a form
    const std::string* formName;
    const std::string* elementName;  // for a form its name once more
    const std::map<std::string, UISourceControlData>* controlRecords;
    UIBase* parent;
    const BlockTreeData* tree;
};

// Builds every screen outside the battle from the UI editor's files, and shows it: main forms on
// numbered layers, and pop-ups on a stack above them.
//
// What stands on the screen for a form name is its root. When a form class is registered for the
// name, its one object hangs below the root and carries the controls; else they hang below the root
// itself. The look-ups by type find either.
//
// What closes leaves the stack at once and the scene at the start of the next frame, so a form may
// close itself from its own button.
class UIManager : public SingletonT<UIManager>, public UIEditorData, public UIRefreshes {
public:
    using MainFormLayerIndex = int;
    static constexpr MainFormLayerIndex kAnyLayer = -1;

    using ControlCreateFunc = std::function<UIBase*(
        const std::string& formName, const std::string& elementName, const UISourceControlData&)>;
    using CustomControlCreateFunc = std::function<void(CustomControlCreateFuncParameters&&)>;

    // --- once for the whole process

    // `id` is the number of the type in `uiControlTypes`.
    void registerUIControlCreateFunc(int id, ControlCreateFunc create);
    // A form class has its form's name for both names.
    void registUICustomControlCreateFunc(const std::string& formName,
                                         const std::string& elementName,
                                         CustomControlCreateFunc create);
    // How much larger than the editor's space the screen is; set by the launch.
    void setScreenScale(Vec2 scale) { screenScale_ = scale; }
    Vec2 getScreenScale() const { return screenScale_; }

    // --- once for each scene

    // Makes the layers for the forms, and forgets those of the scene before.
    void initUISystem(Node* scene);
    void forgetScene();
    // Above every pop-up; null before the layers are made.
    Node* getTeachLayer() const { return teachLayer_; }

    // --- main forms. Each stays with its layer until it is removed, also while another one is
    // shown.

    void runWithFormByName(const std::string& name, MainFormLayerIndex layer);
    UIBase* getRunningForm(MainFormLayerIndex layer) const;
    template <class Form>
    Form getFormByName(const std::string& name, MainFormLayerIndex layer) const {
        for (const auto& [index, forms] : mainForms_) {
            if (layer != kAnyLayer && layer != index) continue;
            const auto found = forms.find(name);
            if (found == forms.end()) continue;
            if (Form form = as<Form>(found->second)) return form;
        }
        return nullptr;
    }
    // Only forgets it; the caller takes it out of the scene.
    void removeExistFormFromMapByName(const std::string& name, MainFormLayerIndex layer);

    // --- pop-ups

    // With `blur` the scene behind is shown blurred, when this is the only pop-up.
    UIBase* popUpFormByName(const std::string& name, bool blur);
    template <class Form>
    Form popUpFormByNameTo(const std::string& name, bool blur) {
        return as<Form>(popUpFormByName(name, blur));
    }
    // For what comes in the midst of a battle: it is deaf until the player can have seen it.
    void popUpFormUnasked(const std::string& name);
    void removePopUpForm();
    void removePopUpForm(const UIBase* root);
    // The topmost of that name.
    void removePopUpFormByName(const std::string& name);
    bool isPopUpFormExit() const { return !popUps_.empty(); }  // whether there is any
    bool isPopUpFormExit(const std::string& name) const { return findPopUp(name); }
    bool isPopUp(const UIBase* root) const;
    UIBase* getTopPopUpForm() const { return popUps_.empty() ? nullptr : popUps_.back(); }
    // The root of the topmost pop-up of that name, or null.
    UIBase* findPopUp(const std::string& name) const;
    template <class Form>
    Form getPopUpForm(const std::string& name) const {
        for (size_t i = popUps_.size(); i-- > 0;) {
            UIBase* root = popUps_[i];
            if (root->getFormName() != name) continue;
            if (Form form = as<Form>(root)) return form;
            if (root->getChildrenCount() > 0) return nullptr;
        }
        return nullptr;
    }
    void showBlurEffect(bool on);

    // --- building

    // Null when one of the editor's files does not know the name.
    UIBase* createFormByName(const std::string& name, bool runEnter);
    // Another control like one of the editor's, without a parent; with all below it, if wanted.
    template <class Control>
    Control createUIControlByName(const std::string& formName, const std::string& elementName,
                                  bool withChildren) {
        return dynamic_cast<Control>(createControl(formName, elementName, withChildren));
    }
    // Everything below the tree node.
    void createElementByBlockTreeData(const BlockTreeData* tree, UIBase* parent,
                                      const ControlRecords& records);
    // A plain `UIBase` for a type that has no class.
    UIBase* createUIControlBySourceControlType(int type, const std::string& formName,
                                               const std::string& elementName,
                                               const UISourceControlData& record);

    // The root itself or the form object below it, whichever is a `Form`; else null.
    template <class Form>
    static Form as(UIBase* root) {
        if (Form form = dynamic_cast<Form>(root)) return form;
        if (!root || root->getChildrenCount() == 0) return nullptr;
        return dynamic_cast<Form>(root->getChildren().front().get());
    }

    // --- touches and actions

    // When set, lists stand still, and a button counts a click also when it has moved.
    void setIgnoreScrollCheck(bool ignore);
    bool isIgnoreScrollCheck() const { return ignoreScrollCheck_; }
    // Whether a list that comes now stands still until lists are resumed.
    bool areListsFrozen() const;

    // These elements and all below them sit out the enter action of their form.
    void registerSkipEnterActionElement(const std::string& formName,
                                        const std::string& elementName);
    void unRegisterSkipEnterActionElement(const std::string& formName,
                                          const std::string& elementName);
    bool isElementSkipEnterAction(const std::string& formName,
                                  const std::string& elementName) const;

    // Which of the controls a finger may press.
    QuickTaps& quickTaps() { return quickTaps_; }

    // A node that leaves the scene or dies is no form and no listener any more.
    void forget(UIBase* node);

private:
    using Forms = std::map<std::string, UIBase*>;
    using PopUps = std::vector<UIBase*>;  // the top one last

    UIBase* createControl(const std::string& formName, const std::string& elementName,
                          bool withChildren);
    const CustomControlCreateFunc* findCustomCreator(const std::string& formName,
                                                     const std::string& elementName) const;
    void closePopUp(PopUps::iterator popUp);
    // With the last one goes the backdrop.
    void takeFromStack(PopUps::iterator popUp);

    std::map<int, ControlCreateFunc> controlCreators_;
    std::map<std::string, std::map<std::string, CustomControlCreateFunc>> customCreators_;
    std::map<std::string, std::set<std::string>> skipEnterAction_;
    Vec2 screenScale_{1, 1};
    bool ignoreScrollCheck_ = false;
    QuickTaps quickTaps_;

    // Of the scene, which owns them.
    Node* uiRoot_ = nullptr;
    Node* mainFormLayer_ = nullptr;
    Node* popUpLayer_ = nullptr;
    Node* teachLayer_ = nullptr;
    BlurBackdrop* backdrop_ = nullptr;
    std::map<MainFormLayerIndex, Forms> mainForms_;
    std::map<MainFormLayerIndex, UIBase*> runningForms_;
    PopUps popUps_;
};

}  // namespace cc

inline cc::UIManager& forms() {
    return the<cc::UIManager>();
}
