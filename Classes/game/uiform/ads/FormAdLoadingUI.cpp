/*
 * Shows its layout for 1.2 seconds and then closes itself.
 */
#include "game/uiform/ads/FormAdLoadingUI.h"

namespace zok {

FormAdLoadingUI::FormAdLoadingUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    after(1.2f, [this] { close(); });
}

}  // namespace zok
