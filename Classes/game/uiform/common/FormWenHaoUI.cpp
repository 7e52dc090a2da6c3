/*
 * Loads its layout and closes on the back key.
 */
#include "game/uiform/common/FormWenHaoUI.h"

namespace zok {

FormWenHaoUI::FormWenHaoUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
}

}  // namespace zok
