#pragma once

#include "zokCore/component/CreateT.h"
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"

namespace cc {

// Shows an animation from the editor, whatever kind it is of. The inner player does the work and is
// the only child; callers choose its actions and ask it for boxes. There may be none.
class AniPlayer : public CreateSimpleT<AniPlayer, Node> {
public:
    // All are null without a player, so for an animation that has no files.
    static AniPlayer* create(BaseAniPlayer* player);
    static AniPlayer* create(const AnimationID& id);
    static AniPlayer* create(int animationId, int actionId, int keyFrame = 0,
                             bool selfUpdate = true, AniPlayState state = AniPlayState::Loop,
                             AniPlayType type = AniPlayType::Forward);
    static AniPlayer* create(const std::string& name, int actionId, int keyFrame = 0,
                             bool selfUpdate = true, AniPlayState state = AniPlayState::Loop,
                             AniPlayType type = AniPlayType::Forward);

    BaseAniPlayer* getInnerPlayer() const { return innerPlayer_; }
    virtual BaseAniPlayer::PlayerType getPlayerType() const;
    // Another one of the same scale and rotation, at no place yet.
    AniPlayer* clone(bool) const;
    // An animation of the other kind gets a new inner player, without the functions of the old one.
    void resetAnimation(const AnimationID& id);

    // For players that do not update themselves: their owner calls it in each of his frames.
    void update(float seconds) override;

    // See `BaseAniPlayer`.
    virtual void setPlayOverFunction(BaseAniPlayer::PlayOverFunction function);
    virtual void setEventNameListener(BaseAniPlayer::EventNameListener listener);
    virtual void setCustomBlendFunc(engine::BlendFunc blend);
    void setCheckI18nFunc(BaseAniPlayer::I18nFunction function, const std::string& skin);
    void setColor(Color3B color) override;
    Color3B getColor() const override;

private:
    void setInnerPlayer(BaseAniPlayer* player);

    BaseAniPlayer* innerPlayer_ = nullptr;
};

}  // namespace cc
