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
    // The editor's numbers for the values that it gives to a key frame, 0 to 3.
    using KeyFrameBaseType = int;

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
    virtual void reset() {}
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

    // A player that does not update itself waits for calls of `update`: clips take one step in each,
    // whatever its time.
    virtual void setSelfUpdate(bool selfUpdate) { selfUpdate_ = selfUpdate; }
    // Stands still while the parent is hidden.
    bool pauseWhenParentHidden = false;
    // The speed of a skeleton.
    virtual void setPlayRate(float rate) { playRate_ = rate; }
    virtual float getPlayRate() const { return playRate_; }
    // Holds the picture: a clip's key frame for so many steps more, a skeleton for twice as many
    // frames.
    virtual void setExDuration(int) {}

    // --- looks

    virtual void setFlippedX(bool) {}
    virtual void setCustomBlendFunc(engine::BlendFunc) {}
    virtual GLProgramState* getBaseGLProgramState() const { return nullptr; }
    // Clips ask the function for every picture, skeletons wear the skin of that name.
    virtual void setI18nFunc(I18nFunction, const std::string& /*skin*/) {}
    virtual void setEnablePlaySound(bool) {}

    // --- what can be hit and what hits, in the animation's own space with y pointing down

    virtual Rect getAttackBox() const { return {}; }
    virtual Rect getCollisionBox() const { return {}; }
    // The skeleton's bounding boxes of that name, or all for an empty one; here y points up.
    virtual std::vector<Polygon> getCollisionPolygons(const std::string&) const { return {}; }

    // --- key frames, which only clips have

    virtual int getSequenceCount(int /*action*/) const { return 0; }
    int getSequenceCount() const { return getSequenceCount(action_); }
    virtual void setSequenceID(int) {}
    // To where the action begins: the last key frame when it plays backwards.
    virtual void autoSetSequenceID() {}

    // Whether the current key frame has any data for the game.
    virtual bool isKeyFrameDataNeedToDeal() const { return false; }
    virtual int getKeyFrameBaseData(int /*action*/, int /*keyFrame*/, KeyFrameBaseType) const {
        return 0;
    }
    virtual int getKeyFrameCustomData(int /*action*/, int /*keyFrame*/, int /*key*/) const {
        return 0;
    }
    virtual Rect getKeyFrameCustomZoneData(int /*action*/, int /*keyFrame*/, int /*zone*/) const {
        return {};
    }
    virtual bool isKeyFrameBaseDataExist(int, int, KeyFrameBaseType) const { return false; }
    virtual bool isKeyFrameCustomDataExist(int, int, int) const { return false; }
    virtual bool isKeyFrameCustomZoneDataExist(int, int, int) const { return false; }
    // The same of the current key frame.
    int getKeyFrameBaseData(KeyFrameBaseType type) const {
        return getKeyFrameBaseData(action_, keyFrame_, type);
    }
    int getKeyFrameCustomData(int key) const {
        return getKeyFrameCustomData(action_, keyFrame_, key);
    }
    Rect getKeyFrameCustomZoneData(int zone) const {
        return getKeyFrameCustomZoneData(action_, keyFrame_, zone);
    }
    bool isKeyFrameBaseDataExist(KeyFrameBaseType type) const {
        return isKeyFrameBaseDataExist(action_, keyFrame_, type);
    }
    bool isKeyFrameCustomDataExist(int key) const {
        return isKeyFrameCustomDataExist(action_, keyFrame_, key);
    }
    bool isKeyFrameCustomZoneDataExist(int zone) const {
        return isKeyFrameCustomZoneDataExist(action_, keyFrame_, zone);
    }

    // --- other pictures for a clip, such as another skin. Seen from the next key frame on.

    // One of the alternatives that the clip has for the picture; a negative one brings its own back.
    virtual void setSuitChange(int /*picture*/, int /*alternative*/) {}
    virtual void setSuitChangeMap(const std::map<int, int>&) {}
    // -1 for the picture's own.
    virtual int getSuitChangeID(int) const { return 0; }
    virtual void clearSuitChangeData() {}

    // --- outlines over a clip, for the eye of a developer

    virtual void setShowColAtkBoxRect(bool) {}
    virtual void setShowCustomZoneBox(int /*zone*/, bool /*show*/, engine::Color4F) {}

protected:
    int action_ = -1;
    int keyFrame_ = 0;
    AniPlayState state_ = AniPlayState::Loop;
    bool selfUpdate_ = false;
    float playRate_ = 1;
};

}  // namespace cc
