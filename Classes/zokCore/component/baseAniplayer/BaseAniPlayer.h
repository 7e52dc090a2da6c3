#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"
#include "zokCore/component/baseAniplayer/AnimationID.h"

namespace cc {

struct AnimationData;

// Plays the actions of one animation, which is a clip of pictures or a skeleton. Callers know only
// this of the two; what one of them cannot do does nothing, or answers 0, false or empty.
//
// Usually an `AniPlayer` holds it.
class BaseAniPlayer : public Node {
public:
    enum PlayerType { kNoPlayer, kClipPlayer, kSkeletonPlayer };
    // Gets the skeleton's `TrackEntry` that has come to its end, and null from a clip.
    using PlayOverFunction = std::function<void(void*)>;
    using EventNameListener = std::function<void(const char*)>;
    // From a picture's path to that of the same picture in the player's language.
    using I18nFunction = std::function<std::string(const std::string&)>;
    using Polygon = std::vector<Vec2>;

    // The kind follows from the files that the animation has; a clip comes first. Null when there
    // are none, or damaged ones.
    static BaseAniPlayer* create(const AnimationID& id);
    static BaseAniPlayer* create(int animationId, int actionId, int keyFrame = 0,
                                 bool selfUpdate = true, AniPlayState state = AniPlayState::Loop,
                                 AniPlayType type = AniPlayType::Forward);
    static BaseAniPlayer* create(const std::string& name, int actionId, int keyFrame = 0,
                                 bool selfUpdate = true, AniPlayState state = AniPlayState::Loop,
                                 AniPlayType type = AniPlayType::Forward);
    static PlayerType getPlayerType(const AnimationID& id);

    virtual PlayerType getPlayerType() const { return kNoPlayer; }
    // Another player of the same action. The flag means nothing.
    virtual BaseAniPlayer* clone(bool) const { return nullptr; }
    // Goes over to another animation of the same kind.
    virtual void resetAnimation(const AnimationID&) {}

    // --- what plays

    virtual int getActionCount() const { return 0; }
    // Starts the action, unless it is the current one already and `force` is off. Skeletons play
    // one on each track.
    virtual void setActionID(int, bool /*force*/, int /*track*/ = 0) {}
    int getActionID() const { return action_; }
    // Starts the current action again.
    void reset() { setActionID(action_, true); }
    // A skeleton always restarts, and a state of `Once` takes its play-over function away: set that
    // afterwards.
    virtual void setPlayState(AniPlayState, bool /*restart*/) {}
    virtual void setPlayType(AniPlayType, bool /*restart*/) {}
    // What loops on the track ends after this pass.
    virtual void breakTrack(int) {}

    // Called when an action that plays once ends, and by a skeleton after every pass of a loop.
    virtual void setPlayOverFunction(PlayOverFunction) {}
    virtual void setEventNameListener(EventNameListener) {}

    // --- time

    // A clip that does not update itself waits for calls of `update`; each is one step.
    void setSelfUpdate(bool selfUpdate) { selfUpdate_ = selfUpdate; }
    // Stands still while the parent is hidden.
    bool pauseWhenParentHidden = false;
    // The speed of a skeleton.
    virtual void setPlayRate(float rate) { playRate_ = rate; }
    float getPlayRate() const { return playRate_; }
    // Holds the picture: a clip's key frame for so many steps more, a skeleton for twice as many
    // frames.
    virtual void setExDuration(int) {}

    // --- looks

    virtual void setFlippedX(bool) {}
    virtual void setCustomBlendFunc(engine::BlendFunc) {}
    virtual GLProgramState* getBaseGLProgramState() const { return nullptr; }
    // A clip asks the function for every picture, a skeleton wears the skin of that name.
    virtual void setI18nFunc(I18nFunction, const std::string& /*skin*/) {}

    // --- what can be hit and what hits, in the animation's own space with y pointing down

    virtual Rect getAttackBox() const { return {}; }
    virtual Rect getCollisionBox() const { return {}; }
    // The skeleton's bounding boxes of that name, or all for an empty one. Here y points up.
    virtual std::vector<Polygon> getCollisionPolygons(const std::string&) const { return {}; }

    // --- clips only: key frames

    int getSequenceCount() const { return getSequenceCount(action_); }
    int getSequenceCount(int action) const;
    virtual void setSequenceID(int) {}
    // To where the action begins: the last key frame when it plays backwards.
    virtual void autoSetSequenceID() {}

    // What a key frame says to the game; see `AnimationData`.
    int getKeyFrameBaseData(int action, int keyFrame, int type) const;
    int getKeyFrameCustomData(int action, int keyFrame, int key) const;
    Rect getKeyFrameCustomZoneData(int action, int keyFrame, int zone) const;
    bool isKeyFrameBaseDataExist(int action, int keyFrame, int type) const;
    bool isKeyFrameCustomDataExist(int action, int keyFrame, int key) const;
    bool isKeyFrameCustomZoneDataExist(int action, int keyFrame, int zone) const;
    // The same for the key frame of the moment, and whether it says anything at all.
    int getKeyFrameBaseData(int type) const {
        return getKeyFrameBaseData(action_, keyFrame_, type);
    }
    int getKeyFrameCustomData(int key) const {
        return getKeyFrameCustomData(action_, keyFrame_, key);
    }
    Rect getKeyFrameCustomZoneData(int zone) const {
        return getKeyFrameCustomZoneData(action_, keyFrame_, zone);
    }
    bool isKeyFrameBaseDataExist(int type) const {
        return isKeyFrameBaseDataExist(action_, keyFrame_, type);
    }
    bool isKeyFrameCustomDataExist(int key) const {
        return isKeyFrameCustomDataExist(action_, keyFrame_, key);
    }
    bool isKeyFrameCustomZoneDataExist(int zone) const {
        return isKeyFrameCustomZoneDataExist(action_, keyFrame_, zone);
    }
    bool isKeyFrameDataNeedToDeal() const;

    // --- clips only: other pictures, such as another skin. Seen from the next key frame on.

    // One of the picture's alternatives; a negative one stands for the picture itself.
    virtual void setSuitChange(int /*picture*/, int /*alternative*/) {}
    virtual int getSuitChangeID(int) const { return 0; }
    virtual void setSuitChangeMap(const std::map<int, int>&) {}
    virtual void clearSuitChangeData() {}

    // --- clips only: sounds, and outlines for the eye of a developer

    virtual void setEnablePlaySound(bool) {}
    virtual void setShowColAtkBoxRect(bool) {}
    virtual void setShowCustomZoneBox(int /*zone*/, bool /*show*/, engine::Color4F) {}

protected:
    // Null for a skeleton.
    virtual const AnimationData* getClip() const { return nullptr; }

    int action_ = -1;
    int keyFrame_ = 0;
    AniPlayState state_ = AniPlayState::Loop;
    bool selfUpdate_ = false;
    float playRate_ = 1;
};

}  // namespace cc
