#include "core/startup/RuntimeConfigManager.h"
#include "game/uiform/front/FormGameL.h"
#include "game/uiform/front/FormLogoUI.h"
#include "zokCore/component/ui/UIControlCreators.h"

namespace zok {

// A form that has no line here is built from its layout alone.
void RuntimeConfigManager::registerUI() {
    cc::registerUIDefaultCreater();
    registerUI<FormLogoUI>("logo");
    registerUI<FormGameL>("battle_ui");
}

}  // namespace zok
