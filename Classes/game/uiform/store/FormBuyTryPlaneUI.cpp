/*
 * Shows its layout as it stands, and lets the back key close it.
 */
#include "game/uiform/store/FormBuyTryPlaneUI.h"

namespace zok {

FormBuyTryPlaneUI::FormBuyTryPlaneUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
}

}  // namespace zok
