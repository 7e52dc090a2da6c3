/*
 * Offers one of two cargoes for a video and records the choice when the player taps. The
 * constructor draws a cargo that differs from the stored one, shows its panel and button, and
 * starts the video offer on them. The reward itself is handled by FormWingmanUI, which also waits
 * on the time stored here before it shows the UFO again.
 */
#include "game/uiform/merge/FormUFOUI.h"

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "game/uiform/merge/MergeGame.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

struct Cargo {
    int kind;  // as it is stored
    const char* panel;
    const char* button;
    VideoOffer::Video video;
};

const Cargo kKingBox{0, "or2", "or6", {kKingBoxVideo, "action, video_watchKingBoxAD"}};
const Cargo kCoinRain{2, "or4", "or10", {kCoinRainVideo, "action, video_watchCoinRainAD"}};

const Cargo& drawCargo() {
    for (;;) {
        // The two kinds differ, so at most one can match the stored kind and the loop ends: after
        // 0 it returns the coin rain, after 2 the king box.
        const Cargo& cargo = Tools::canHappen(50, 100) ? kKingBox : kCoinRain;
        if (cargo.kind != wingmen().ufoType()) return cargo;
    }
}

}  // namespace

FormUFOUI::FormUFOUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();

    const Cargo& cargo = drawCargo();
    for (const std::string panel : {"or2", "or3", "or4"}) show(panel, panel == cargo.panel);
    for (const std::string button : {"or6", "or8", "or10"}) {
        allowTaps(button, button == cargo.button);
    }
    setText("tb1", "+" + merge::coinText(merge::coinRain()));

    // Asking is enough to send the UFO away, whether or not the video is watched to its end.
    video_.whenTapped = [this, kind = cargo.kind] {
        wingmen().ufoType.unsaved() = kind;
        wingmen().setUFOTime(engine::Clock::seconds());
        video_.take();
    };
    video_.start(this, {cargo.button, "or16", "or14", "or15"}, cargo.video);
}

}  // namespace zok
