/*
 * Closes on the back key, while a tap on "or2" ends the director.
 */
#include "game/uiform/common/FormExitUI.h"

#include "engine/scene/Director.h"

namespace zok {

FormExitUI::FormExitUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    onTapPosted("or2", [] { Director::get().end(); });
}

}  // namespace zok
