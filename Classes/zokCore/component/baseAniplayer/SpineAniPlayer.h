#pragma once

#include <memory>

#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"
#include "zokCore/component/baseAniplayer/SkeletonHolder.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

namespace cc {

// Plays a skeletal animation whose actions the editor has numbered. It goes by the game's time;
// updates from outside do not move it. There is no skeleton while the first action has no
// animation.
class SpineAniPlayer : public BaseAniPlayer, public SkeletonHolder {
public:
    // The colour mode of new players; see `SkeletonNode::setOpacityModifyRGB`.
    static bool bOpacityIsModifyRGB;

    // Null without data. The id's animation has been looked up by then.
    static SpineAniPlayer* create(std::shared_ptr<const SpineAnimationData> data,
                                  const AnimationID& id);

    PlayerType getPlayerType() const override { return kSkeletonPlayer; }
    SpineAniPlayer* clone(bool) const override;
    // Another skeleton comes without the functions that were set on the old one.
    void resetAnimation(const AnimationID& id) override;

    int getActionCount() const override { return data_->getActionCount(); }
    void setActionID(int action, bool force, int track = 0) override;
    void setPlayState(AniPlayState state, bool restart) override;
    void breakTrack(int track) override;
    void setPlayOverFunction(PlayOverFunction function) override;
    void setEventNameListener(EventNameListener listener) override;

    void setPlayRate(float rate) override;
    void setExDuration(int frames) override { framesHeld_ = 2 * frames; }

    // Turns it upside down: the animations lie on their side.
    void setFlippedX(bool flipped) override;
    void setCustomBlendFunc(engine::BlendFunc blend) override;
    void setI18nFunc(I18nFunction, const std::string& skin) override;
    void setColor(Color3B color) override;
    Color3B getColor() const override;
    void setGLProgramState(GLProgramState* state) override;
    GLProgramState* getBaseGLProgramState() const override;

    Rect getAttackBox() const override { return data_->getAttackBox(action_); }
    Rect getCollisionBox() const override { return data_->getCollisionBox(action_); }
    std::vector<Polygon> getCollisionPolygons(const std::string& name) const override;

    void onEnter() override;
    void update(float seconds) override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;

private:
    void start(std::shared_ptr<const SpineAnimationData> data, const AnimationID& id);

    std::shared_ptr<const SpineAnimationData> data_;
    int framesHeld_ = 0;
    bool skeletonGoes_ = true;
};

}  // namespace cc
