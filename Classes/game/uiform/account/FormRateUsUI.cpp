/*
 * On a tap, notes that the player has been to rate, opens the rating and closes the form.
 */
#include "game/uiform/account/FormRateUsUI.h"

#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormRateUsUI::FormRateUsUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    onTapPosted("or18", [this] {
        player().setIsRateUs();
        ZokSDK::rate();
        close();
    });
}

}  // namespace zok
