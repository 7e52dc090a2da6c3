/*
 * Closes itself on a tap and opens the live match form in its place.
 */
#include "game/uiform/ranked/FormPvpIntroduce.h"

namespace zok {

FormPvpIntroduce::FormPvpIntroduce(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTapPosted("bt1", [this] {
        close();
        popUp("pvp_1v1");
    });
}

}  // namespace zok
