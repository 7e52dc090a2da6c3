/*
 * Only lays out its form and sets no timer or handler.
 */
#include "game/uiform/ads/FormRemoveADOneDayTipUI.h"

namespace zok {

FormRemoveADOneDayTipUI::FormRemoveADOneDayTipUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

}  // namespace zok
