/*
 * Chooses the kind of player for an animation by looking which files exist under its name, and
 * answers questions about key frames from the clip's data. The overloads that take a number turn
 * it into a name and then share `typeOf`, so `getPlayerType` and `create` agree on the kind. The
 * key frame methods all go through `getClip`.
 */
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"

#include <unordered_set>

#include "engine/service/Files.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/ClipAniPlayer.h"
#include "zokCore/component/baseAniplayer/SpineAniPlayer.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

namespace cc {

namespace {

const std::string& nameOf(int animation) {
    return the<SceneCommonDataManager>().getAniFileNameByClassID(animation);
}

// With files of both kinds the clip wins, as it is tested first. Only clips are remembered: a
// skeleton or a missing animation asks the disk again at each call, so files that turn up later
// are found. A remembered name stays a clip even if its file goes away.
BaseAniPlayer::PlayerType typeOf(const std::string& name) {
    const auto& config = the<GlobleConfig>();
    const auto& files = engine::Files::get();
    // A long list shows the same clip hundreds of times, and asking the disk is slow.
    static auto* const clips = new std::unordered_set<std::string>;
    if (clips->count(name) || files.exists(config.getAnimationDataPath(name))) {
        clips->insert(name);
        return BaseAniPlayer::kClipPlayer;
    }
    if (files.exists(config.getSpineAnimationDataPath(name))) return BaseAniPlayer::kSkeletonPlayer;
    return BaseAniPlayer::kNoPlayer;
}

}  // namespace

// Looks at the existence of files and not at their content, so a damaged clip has a kind here
// although `create` gives null for it.
BaseAniPlayer::PlayerType BaseAniPlayer::getPlayerType(const AnimationID& id) {
    return typeOf(nameOf(id.animationId));
}

BaseAniPlayer* BaseAniPlayer::create(const AnimationID& id) {
    return create(nameOf(id.animationId), id.actionId, id.keyFrame, id.selfUpdate, id.state,
                  id.type);
}

BaseAniPlayer* BaseAniPlayer::create(int animationId, int actionId, int keyFrame, bool selfUpdate,
                                     AniPlayState state, AniPlayType type) {
    return create(nameOf(animationId), actionId, keyFrame, selfUpdate, state, type);
}

BaseAniPlayer* BaseAniPlayer::create(const std::string& name, int actionId, int keyFrame,
                                     bool selfUpdate, AniPlayState state, AniPlayType type) {
    auto& data = the<EditorDataManager>();
    // The data is found by name below, so the id carries -1 in place of a number.
    const AnimationID id{-1, actionId, keyFrame, selfUpdate, state, type};
    switch (typeOf(name)) {
        case kClipPlayer:
            return ClipAniPlayer::create(data.getAnimationDataBy(name), id);
        case kSkeletonPlayer:
            return SpineAniPlayer::create(data.getSpineAnimationDataBy(name), id);
        case kNoPlayer:
            break;
    }
    return nullptr;
}

// --- key frames

int BaseAniPlayer::getSequenceCount(int action) const {
    return getClip() ? getClip()->getKeyFrameCount(action) : 0;
}

// A 0 does not tell whether there is a clip at all; ask `isKeyFrameBaseDataExist` for that.
int BaseAniPlayer::getKeyFrameBaseData(int action, int keyFrame, int type) const {
    return getClip() ? getClip()->getKeyFrameBaseData(action, keyFrame, type) : 0;
}

int BaseAniPlayer::getKeyFrameCustomData(int action, int keyFrame, int key) const {
    return getClip() ? getClip()->getKeyFrameCustomData(action, keyFrame, key) : 0;
}

Rect BaseAniPlayer::getKeyFrameCustomZoneData(int action, int keyFrame, int zone) const {
    return getClip() ? getClip()->getKeyFrameCustomZoneData(action, keyFrame, zone) : Rect();
}

bool BaseAniPlayer::isKeyFrameBaseDataExist(int action, int keyFrame, int type) const {
    return getClip() && getClip()->isKeyFrameBaseDataExist(action, keyFrame, type);
}

bool BaseAniPlayer::isKeyFrameCustomDataExist(int action, int keyFrame, int key) const {
    return getClip() && getClip()->isKeyFrameCustomDataExist(action, keyFrame, key);
}

bool BaseAniPlayer::isKeyFrameCustomZoneDataExist(int action, int keyFrame, int zone) const {
    return getClip() && getClip()->isKeyFrameCustomZoneDataExist(action, keyFrame, zone);
}

// False as well when the current action or key frame is not found in the clip.
bool BaseAniPlayer::isKeyFrameDataNeedToDeal() const {
    const auto* keyFrame = getClip() ? getClip()->findKeyFrame(action_, keyFrame_) : nullptr;
    return keyFrame && keyFrame->hasData();
}

}  // namespace cc
