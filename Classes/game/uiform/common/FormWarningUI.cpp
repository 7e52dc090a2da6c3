/*
 * Loads its layout and adds no behaviour of its own.
 */
#include "game/uiform/common/FormWarningUI.h"

namespace zok {

FormWarningUI::FormWarningUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

}  // namespace zok
