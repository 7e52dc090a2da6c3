#pragma once

#include <array>

#include "core/EngineNames.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace engine {
class Label;
}

namespace cc {

class AniPlayer;

// A tab of a tab group: a picture as wide as the tab, an icon, and perhaps a text.
class DynamicControlNode : public Node {
public:
    enum State { kNormal, kSelected, kLocked, kStateCount };
    enum LabelVisibility { kAlways, kNever, kWhenSelected, kWhenNotSelected };

    // What all tabs of a group have in common.
    struct Look {
        RefPtr<SpriteFrame> pictures[kStateCount];
        Vec2 iconPlaces[kStateCount];  // from the tab's middle
        // How long a tab and its icon take to a new place. The eases are those of forms.
        float seconds = 0;
        int ease = 0;
        float iconSeconds = 0;
        int iconEase = 0;
        int labelVisibility = kAlways;
    };
    // An icon's action for each state.
    using IconActions = std::array<int, kStateCount>;

    // Icon and label may be null. The look belongs to the group.
    static DynamicControlNode* create(const Look& look, AniPlayer* icon, IconActions iconActions,
                                      engine::Label* label);

    // `room` is in the bar.
    void show(State state, const Rect& room, bool gliding);
    const Rect& getRoom() const { return room_; }

    // Brings a node to a place, wherever it was on its way to.
    static void glideTo(Node* node, Vec2 place, float seconds, int ease);
    static void stopGliding(Node* node);

private:
    void stretch(float factor, float seconds);

    const Look* look_ = nullptr;
    Sprite* background_ = nullptr;
    AniPlayer* icon_ = nullptr;
    IconActions iconActions_{};
    engine::Label* label_ = nullptr;
    Rect room_;
};

}  // namespace cc
