#pragma once

#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/EngineNames.h"

namespace cc {

class InputStream;

// A clip animation as its file has it. An action is a row of key frames. A key frame shows a frame
// for a while and has data for the game. A frame is put together from parts, which are modules:
// pieces of pictures.
//
// Lists refer to each other by place, and every reference of a file that was read is good, except
// that frames may lack their boxes. Rectangles have y pointing down.
struct AnimationData {
    // The editor's number for one of the four values that every key frame has.
    using KeyFrameBaseType = int;

    struct Picture {
        std::string path;
        std::vector<std::string> alternatives;  // paths of what can be shown instead
    };
    struct Module {
        int picture = 0;
        Rect rect;  // pixels, from the upper left corner of the picture
    };
    // What a part can get besides its transform.
    struct Tint {
        float rotation = 0;
        float scaleX = 1, scaleY = 1;
        Color4B color;
    };
    struct Part {
        int transform = 0;  // 0 to 7, see `ClipAniPlayer`
        int module = 0;
        Vec2 corner;    // the upper left one, with y pointing up
        int tint = -1;  // -1 for none
    };
    struct Frame {
        int collisionBox = 0, attackBox = 0;
        int firstPart = 0, partCount = 0;
    };
    struct KeyFrame {
        std::array<int, 4> baseValues{};  // 0 says nothing
        int duration = 1;                 // steps
        int frame = 0;
        int sound = -1;  // of the editor's list; -1 for none
        std::vector<std::pair<int, int>> customValues;
        std::vector<std::pair<int, Rect>> zones;

        bool hasData() const {
            return baseValues != decltype(baseValues){} || !customValues.empty() || !zones.empty();
        }
    };
    struct Action {
        int firstKeyFrame = 0, keyFrameCount = 0;
    };

    // Null, with a log line for a damaged file, when there is nothing to show.
    static std::shared_ptr<const AnimationData> createWithFileName(const std::string& path);
    // False for damaged data.
    bool initWithStream(InputStream& in);

    // Null when there is no such key frame.
    const KeyFrame* findKeyFrame(int action, int keyFrame) const;
    // The key frame's, or else the first; null in an animation without frames.
    const Frame* findFrame(int action, int keyFrame) const;
    // 0 for an action that does not exist.
    int getKeyFrameCount(int action) const;
    int getMaxPartCount() const;

    // The boxes of the frame that `findFrame` gives.
    Rect getCollisionBox(int action, int keyFrame) const;
    Rect getAttackBox(int action, int keyFrame) const;

    // What a key frame says to the game. Missing values are 0, a missing zone has a width of -1.
    int getKeyFrameBaseData(int action, int keyFrame, KeyFrameBaseType type) const;
    int getKeyFrameCustomData(int action, int keyFrame, int key) const;
    Rect getKeyFrameCustomZoneData(int action, int keyFrame, int zone) const;
    bool isKeyFrameBaseDataExist(int action, int keyFrame, KeyFrameBaseType type) const;
    bool isKeyFrameCustomDataExist(int action, int keyFrame, int key) const;
    bool isKeyFrameCustomZoneDataExist(int action, int keyFrame, int zone) const;

    std::vector<Picture> pictures;
    std::vector<Module> modules;
    std::vector<Frame> frames;
    std::vector<Part> parts;
    std::vector<Action> actions;
    std::vector<KeyFrame> keyFrames;
    std::vector<Rect> collisionBoxes, attackBoxes;
    std::vector<Tint> tints;

private:
    class Reader;

    bool isConsistent() const;
    const int* findCustomValue(int action, int keyFrame, int key) const;
    const Rect* findZone(int action, int keyFrame, int zone) const;
};

}  // namespace cc
