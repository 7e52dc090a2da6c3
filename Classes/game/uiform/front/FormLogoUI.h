#pragma once

#include <vector>

#include "core/ResourcePManager.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class UILabelBase;
}

namespace zok {

// "logo": counts the player's stars anew and loads what the game needs soon, one thing a frame,
// while its label counts in percent. Then it leads on: a player who has seen the tutorial to the
// title, a new one into the first battle.
class FormLogoUI : public cc::CreateSimpleT<FormLogoUI, cc::UICustomBase> {
public:
    explicit FormLogoUI(cc::CustomControlCreateFuncParameters&& parameters);

    void update(float) override;

private:
    // Without its label the form stays as it is.
    void loadReasource();
    void leave();

    cc::UILabelBase* progressLabel_ = nullptr;  // one of the controls
    std::vector<ResourcePManager::Resource> resources_;
    size_t nextIndex_ = 0;
};

}  // namespace zok
