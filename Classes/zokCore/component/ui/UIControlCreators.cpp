#include "zokCore/component/ui/UIControlCreators.h"

#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/ui/UIBGSprite.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UICheckBoxGroup.h"
#include "zokCore/component/ui/UIClipBox.h"
#include "zokCore/component/ui/UIControlTypes.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIEditBox.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UIJoyStick.h"
#include "zokCore/component/ui/UIJoyStickWithFourButton.h"
#include "zokCore/component/ui/UILabelFNT.h"
#include "zokCore/component/ui/UILabelTTF.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/ui/UIMultiLayerCheckBoxGroup.h"
#include "zokCore/component/ui/UIParticleBox.h"
#include "zokCore/component/ui/UIProgressBar.h"
#include "zokCore/component/ui/UIRelativeBox.h"
#include "zokCore/component/ui/UIRichTextSimple.h"
#include "zokCore/component/ui/UIScale9SpriteBox.h"
#include "zokCore/component/ui/UIShrinkGroup.h"
#include "zokCore/component/ui/UISkillButton.h"
#include "zokCore/component/ui/UISlider.h"
#include "zokCore/component/ui/UIVideoPlayBox.h"

namespace cc {

namespace {

// `type` is a name from the table of control types. The class is constructed from the names of the
// form and the element and from the element's record.
template <class Control>
void add(const char* type) {
    forms().registerUIControlCreateFunc(
        uiControlTypeId(type), [](const std::string& formName, const std::string& elementName,
                                  const UISourceControlData& record) {
            return Control::create(formName, elementName, record);
        });
}

}  // namespace

void registerUIDefaultCreater() {
    add<UIAniBox>("animationBox");
    add<UIButton>("button");
    add<UILabelTTF>("label");
    add<UILabelFNT>("bitmapLabel");
    add<UIProgressBar>("bar");
    add<UICheckBox>("checkBox");
    add<UICheckBoxGroup>("checkBoxGroup");
    add<UIMultiLayerCheckBoxGroup>("layerGroup");
    add<UIListView>("list");
    add<UISkillButton>("skillButton");
    add<UIJoyStick>("joystick");
    add<UISlider>("slider");
    add<UIRichTextSimple>("richText");
    add<UIEditBox>("editBox");
    add<UIJoyStickWithFourButton>("buttonStick");
    add<UIFlowLayoutPanel>("flowPanel");
    add<UIShrinkGroup>("shrinkGroup");
    add<UIParticleBox>("particleBox");
    add<UIScale9SpriteBox>("nineSliceBox");
    add<UIVideoPlayBox>("videoBox");
    add<UIClipBox>("clipBox");
    add<UIRelativeBox>("relativeBox");
    add<UIBGSprite>("tiledPicture");
    add<UIDynamicCheckBoxGroup>("tabGroup");
    UIRichTextSimple::addAniPlayerTagDescription();
}

}  // namespace cc
