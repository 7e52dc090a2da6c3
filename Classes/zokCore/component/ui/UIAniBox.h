#pragma once

#include <array>

#include "zokCore/component/ui/UITouchBox.h"

namespace cc {

// Shows one of up to three animations that the editor gave it, perhaps on a coloured ground. Forms
// also use it without any of these, to hold other controls.
//
// An animation can only be started again when the scene data lists it.
class UIAniBox : public CreateT<UIAniBox, UITouchBox> {
public:
    enum EditorAniID { kFirstAnimation, kSecondAnimation, kThirdAnimation };

    // One that code makes; it goes on with `initWith`.
    UIAniBox() = default;
    UIAniBox(const std::string& formName, const std::string& elementName,
             const UISourceControlData& record);
    // `full` is for the records of animation boxes; other kinds have only the first fields in
    // common with them.
    void initWith(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record, bool full);
    // With the place and the animations of one of the editor's.
    void initWith(int formIndex, int elementIndex);

    // Null when the layout names no animation, or one without files. All that follows then does
    // nothing.
    AniPlayer* getAniPlayer() const { return player_; }
    // `onOver` gets null when the animation has come to its end, at the start of a frame; only with
    // `Once`, and not when the box has gone by then.
    void setAnimationIDByEditorAniID(EditorAniID id, AniPlayState state,
                                     std::function<void(void*)> onOver);
    const AnimationID& getAnimationIdByEditorAniId(EditorAniID id) const;
    void setAnimationID(const AnimationID& id);
    void setAnimationID(const std::string& name, int action, int keyFrame, bool selfUpdate,
                        AniPlayState state);
    // Plays what it played when it was made.
    void reset();
    // Scales the player so that its collision box is as large as this box.
    void resizeAniplayerByCollisionBox(AniPlayer* player) const;
    // Whether the animation begins anew whenever the box is shown.
    void setReplayOnShow(bool replay) { replaysOnShow_ = replay; }

    void setVisible(bool visible) override;
    void setContentSize(Size size) override;
    // Another point of the box becomes its position; what is seen stays where it is.
    void setAnchorType(int type) override { moveAnchorTo(type); }
    void onFormReadyLogic() override;
    GLProgramState* getBaseGLProgramState() override;

protected:
    // For boxes that code makes from an animation.
    void setAniPlayer(AniPlayer* player);

private:
    // What the box does with its animations, as the editor numbers it: the first one plays in a
    // loop, or once; or the second one follows it, in a loop or once.
    enum PlayState { kLoop, kOnce, kThenLoop, kThenOnce };

    void initAnimations();
    void preparePlayer();
    AnimationID findAnimation(int first) const;
    AniPlayState getFirstState() const;
    void setAniplayerPlayerState();
    void callWhenOver(std::function<void()> function);
    void addBackground(Color4B color, bool wholeScreen);
    void fitBackground();
    void scalePlayer(Vec2 factor);

    AniPlayer* player_ = nullptr;
    std::array<AnimationID, 3> animations_;
    int playState_ = kLoop;
    bool localised_ = false;
    bool replaysOnShow_ = false;
    Sprite* background_ = nullptr;
    bool hasEndlessBackground_ = false;
};

}  // namespace cc
