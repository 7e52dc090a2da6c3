#include "zokCore/component/ui/UIControlCreators.h"

#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIControlTypes.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIEditBox.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UILabelFNT.h"
#include "zokCore/component/ui/UILabelTTF.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/ui/UIParticleBox.h"
#include "zokCore/component/ui/UIRichTextSimple.h"
#include "zokCore/component/ui/UIVideoPlayBox.h"

namespace cc {

namespace {

// `type` is a name from the table of control types. The class is constructed from the names of the
// form and the element and from the element's record.
template <class Control>
void add(const char* type) {
    UIManager::getInstance().registerUIControlCreateFunc(
        uiControlTypeId(type), [](const std::string& formName, const std::string& elementName,
                                  const UISourceControlData& record) {
            return Control::create(formName, elementName, record);
        });
}

}  // namespace

// A type has a line here as soon as its class exists.
void registerUIDefaultCreater() {
    add<UILabelTTF>("label");
    add<UILabelFNT>("bitmapLabel");
    add<UIListView>("list");
    add<UIRichTextSimple>("richText");
    add<UIEditBox>("editBox");
    add<UIFlowLayoutPanel>("flowPanel");
    add<UIParticleBox>("particleBox");
    add<UIVideoPlayBox>("videoBox");
    add<UIDynamicCheckBoxGroup>("tabGroup");
    UIRichTextSimple::addAniPlayerTagDescription();
}

}  // namespace cc
