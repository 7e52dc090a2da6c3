#pragma once

#include <vector>

#include "game/uiform/store/BoxReels.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// A box of the box store is opened: its reels spin, and stop one after the other on the prizes.
// These are drawn and granted with the box that is taken, so the player may leave at any time; the
// layout then closes the form.
class FormBoxOpening : public cc::UICustomBase {
public:
    void update(float seconds) override;
    void onExit() override;

protected:
    void open(const std::vector<BoxReel>& reels);

private:
    struct Reel {
        BoxReel rule;
        int prize;
        cc::AniPlayer* picture;
    };

    std::vector<Reel> reels_;
    float seconds_ = 0;
};

// "box1"
class FormNormalBoxRewardUI : public cc::CreateSimpleT<FormNormalBoxRewardUI, FormBoxOpening> {
public:
    explicit FormNormalBoxRewardUI(Parameters&& parameters) {
        initWith(std::move(parameters));
        open(normalBoxReels());
    }
};

// "box2"
class FormEpicBoxRewardUI : public cc::CreateSimpleT<FormEpicBoxRewardUI, FormBoxOpening> {
public:
    explicit FormEpicBoxRewardUI(Parameters&& parameters) {
        initWith(std::move(parameters));
        open(epicBoxReels());
    }
};

}  // namespace zok
