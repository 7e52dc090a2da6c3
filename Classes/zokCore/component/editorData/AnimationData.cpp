/*
 * Loads a frame animation from a binary file and answers questions about its actions and key
 * frames. Reader takes the parts in file order, then initWithStream accepts them only if the
 * stream did not run out and isConsistent finds the references between the lists good. An action
 * names a range of key frames, a key frame names a frame, and a frame names a range of parts and
 * its boxes. The getters follow that path through findKeyFrame and findFrame, relying on the
 * checks made at loading.
 */
#include "zokCore/component/editorData/AnimationData.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

using engine::hasIndex;

namespace {

// Each count comes first. A damaged one costs no more memory than the file has bytes.
template <class Item, class Read>
void readList(InputStream& in, int count, std::vector<Item>& list, Read read) {
    // A count of zero or below leaves the list empty.
    list.clear();
    while (count-- > 0 && !in.ranOut()) list.push_back(read());
}

Rect readRect(InputStream& in) {
    // Read into variables first, because C++ does not fix the order in which the arguments of a
    // call are evaluated.
    const int x = in.ReadJInt16(), y = in.ReadJInt16();
    const int width = in.ReadJInt16(), height = in.ReadJInt16();
    return Rect(float(x), float(y), float(width), float(height));
}

template <class List>
bool hasRange(const List& list, int first, int count) {
    // An empty range is good wherever it begins. Otherwise its end must fit: first 3 with count 2
    // needs a list of at least 5.
    return count == 0 || (first >= 0 && static_cast<size_t>(first + count) <= list.size());
}

template <class Value>
const Value* find(const std::vector<std::pair<int, Value>>& values, int key) {
    // If a key occurs twice, the first one counts. The pointer leads into the list, so it is good
    // only as long as the list is unchanged.
    for (const auto& [known, value] : values) {
        if (known == key) return &value;
    }
    return nullptr;
}

}  // namespace

// Reads the parts of the file in their order.
class AnimationData::Reader {
public:
    Reader(AnimationData& data, InputStream& in) : data_(data), in_(in) {}

    void read() {
        // Not used, but it has to be taken, or everything after it would be read one byte off.
        in_.ReadInt8();
        // The count is an argument, so it is read before readList calls the lambda for the first
        // item. The other lists rely on this too.
        readList(in_, in_.ReadUInt8(), data_.pictures, [&] { return readPicture(); });
        readList(in_, in_.ReadJUInt16(), data_.modules, [&] {
            const int picture = in_.ReadUInt8();
            return Module{picture, readRect(in_)};
        });
        skipEditorData();
        readFrames();
        readList(in_, in_.ReadJInt16(), data_.parts, [&] { return readPart(); });
        readActions();
        readList(in_, in_.ReadJInt16(), data_.keyFrames, [&] { return readKeyFrame(); });

        const int collisionBoxes = in_.ReadJInt16(), attackBoxes = in_.ReadJInt16();
        const auto readBox = [&] { return readCorners(in_); };
        readList(in_, collisionBoxes, data_.collisionBoxes, readBox);
        readList(in_, attackBoxes, data_.attackBoxes, readBox);
        // Passes over 5 bytes for each entry, so a count of 3 skips 15. A negative count is taken
        // as 0, so that it cannot move the stream backwards.
        in_.Skip(5 * std::max<int>(0, in_.ReadJInt16()));
        readList(in_, in_.ReadJInt16(), data_.tints, [&] { return readTint(); });
    }

private:
    Picture readPicture() {
        const auto& config = the<GlobleConfig>();
        Picture picture;
        // The picture's own path is used as it stands in the file, while the alternatives are
        // stored without their ending and get it here.
        picture.path = config.getAnimationImagePath(in_.ReadStringUTF8());
        readList(in_, in_.ReadInt8(), picture.alternatives,
                 [&] { return config.getAnimationImagePath(in_.ReadStringUTF8() + ".png"); });
        return picture;
    }

    void skipEditorData() {
        const int count = in_.ReadJInt16();
        // One byte for each entry and then one more two-byte value than there are entries: a count
        // of 4 skips 4 + 2 * 5 = 14 bytes. A count of -1 would give a skip of -1, hence the check.
        if (count >= 0) in_.Skip(count + 2 * (count + 1));
        in_.Skip(4 * std::max<int>(0, in_.ReadJInt16()));
    }

    void readFrames() {
        // Frames are stored by column: first the two box numbers of each frame, then all part
        // counts, then all first parts. Three frames take 6, 3 and 6 bytes, and 2 more close the
        // list. The loops must therefore stay separate and in this order.
        readList(in_, in_.ReadJInt16(), data_.frames, [&] {
            Frame frame;
            frame.collisionBox = in_.ReadUInt8();
            frame.attackBox = in_.ReadUInt8();
            return frame;
        });
        for (Frame& frame : data_.frames) frame.partCount = in_.ReadUInt8();
        for (Frame& frame : data_.frames) frame.firstPart = in_.ReadJUInt16();
        in_.ReadJUInt16();  // closes the list
    }

    Part readPart() {
        Part part;
        part.transform = in_.ReadInt8();
        part.module = in_.ReadJInt16();
        const int x = in_.ReadJInt16();
        // The vertical offset changes its sign: 12 in the file becomes -12. x is read in a
        // statement of its own so that it surely comes first.
        part.corner = Vec2(float(x), float(-in_.ReadJInt16()));
        in_.Skip(4);
        // Below 0 means that the part has no tint.
        part.tint = in_.ReadJInt16();
        in_.Skip(2);
        return part;
    }

    void readActions() {
        const int count = std::max<int>(0, in_.ReadJInt16());
        // One unused byte for each action stands before the counts.
        in_.Skip(count);
        // The first key frame is only a placeholder here. Those numbers follow after all the
        // counts, so the next loop fills them in.
        readList(in_, count, data_.actions, [&] { return Action{0, in_.ReadUInt8()}; });
        for (Action& action : data_.actions) action.firstKeyFrame = in_.ReadJInt16();
        in_.ReadJInt16();  // closes the list
    }

    KeyFrame readKeyFrame() {
        KeyFrame keyFrame;
        // The file holds no count for these, so the length of the array is part of the format.
        for (int& value : keyFrame.baseValues) value = in_.ReadJInt16();
        keyFrame.duration = in_.ReadUInt8();
        keyFrame.frame = in_.ReadJInt16();
        keyFrame.sound = in_.ReadJInt16();
        in_.Skip(4);
        readList(in_, in_.ReadJInt16(), keyFrame.customValues, [&] {
            // Key and value are read in two statements, because the arguments of make_pair could
            // be evaluated in either order.
            const int key = in_.ReadJInt16();
            return std::make_pair(key, int(in_.ReadJInt16()));
        });
        readList(in_, in_.ReadJInt16(), keyFrame.zones, [&] {
            const int zone = in_.ReadJInt16();
            return std::make_pair(zone, readRect(in_));
        });
        return keyFrame;
    }

    Tint readTint() {
        Tint tint;
        tint.rotation = float(in_.ReadJInt16());
        // Scales are stored in hundredths: 150 becomes 1.5.
        tint.scaleX = float(in_.ReadJInt32()) / 100;
        tint.scaleY = float(in_.ReadJInt32()) / 100;
        tint.color = engine::fromArgb(in_.ReadJUInt32());
        return tint;
    }

    AnimationData& data_;
    InputStream& in_;
};

std::shared_ptr<const AnimationData> AnimationData::createWithFileName(const std::string& path) {
    InputStream in(path);
    // A stream that cannot be used gives null without a message; only contents that fail the
    // checks are logged.
    if (in.invalid()) return nullptr;
    auto data = std::make_shared<AnimationData>();
    if (data->initWithStream(in)) return data;
    engine::log("%s is damaged", path.c_str());
    return nullptr;
}

bool AnimationData::initWithStream(InputStream& in) {
    Reader(*this, in).read();
    // Reading goes on to the end even when the stream runs out, so this is where a short file is
    // noticed. Lists cut off that way are not examined further.
    return !in.ranOut() && isConsistent();
}

bool AnimationData::isConsistent() const {
    const auto all = [](const auto& list, auto isGood) {
        return std::all_of(list.begin(), list.end(), isGood);
    };
    // Later lookups index pictures, modules, parts, frames and key frames by these numbers, so a
    // new reference between lists needs its check here. Box numbers are left out, because the box
    // getters test them on each call.
    return all(modules, [&](const Module& module) { return hasIndex(pictures, module.picture); }) &&
           all(parts,
               [&](const Part& part) {
                   // There are eight transforms, 0 to 7. A tint below 0 is allowed and stands for
                   // none.
                   return hasIndex(modules, part.module) && part.transform >= 0 &&
                          part.transform < 8 && (part.tint < 0 || hasIndex(tints, part.tint));
               }) &&
           all(frames,
               [&](const Frame& frame) {
                   return hasRange(parts, frame.firstPart, frame.partCount);
               }) &&
           all(keyFrames,
               [&](const KeyFrame& keyFrame) { return hasIndex(frames, keyFrame.frame); }) &&
           all(actions, [&](const Action& action) {
               return hasRange(keyFrames, action.firstKeyFrame, action.keyFrameCount);
           });
}

const AnimationData::KeyFrame* AnimationData::findKeyFrame(int action, int keyFrame) const {
    // The count is 0 for an unknown action, so this one test covers both numbers.
    if (keyFrame < 0 || keyFrame >= getKeyFrameCount(action)) return nullptr;
    // Key frames of all actions share one list: key frame 2 of an action that begins at 10 is
    // entry 12.
    return &keyFrames[size_t(actions[size_t(action)].firstKeyFrame + keyFrame)];
}

const AnimationData::Frame* AnimationData::findFrame(int action, int keyFrame) const {
    if (frames.empty()) return nullptr;
    const KeyFrame* found = findKeyFrame(action, keyFrame);
    // An unknown action or key frame falls back to the first frame, so null comes back only when
    // there are no frames at all.
    return &frames[found ? size_t(found->frame) : 0];
}

int AnimationData::getKeyFrameCount(int action) const {
    return hasIndex(actions, action) ? actions[size_t(action)].keyFrameCount : 0;
}

int AnimationData::getMaxPartCount() const {
    int count = 0;
    // The largest count in a single frame, not the sum over all frames.
    for (const Frame& frame : frames) count = std::max(count, frame.partCount);
    return count;
}

// --- boxes

Rect AnimationData::getCollisionBox(int action, int keyFrame) const {
    const Frame* frame = findFrame(action, keyFrame);
    // A number beyond the list means no box: 255 with three boxes gives an empty rectangle.
    return frame && hasIndex(collisionBoxes, frame->collisionBox)
               ? collisionBoxes[size_t(frame->collisionBox)]
               : Rect();
}

Rect AnimationData::getAttackBox(int action, int keyFrame) const {
    const Frame* frame = findFrame(action, keyFrame);
    return frame && hasIndex(attackBoxes, frame->attackBox) ? attackBoxes[size_t(frame->attackBox)]
                                                            : Rect();
}

// --- what a key frame says to the game

int AnimationData::getKeyFrameBaseData(int action, int keyFrame, KeyFrameBaseType type) const {
    const KeyFrame* found = findKeyFrame(action, keyFrame);
    return found && hasIndex(found->baseValues, type) ? found->baseValues[size_t(type)] : 0;
}

bool AnimationData::isKeyFrameBaseDataExist(int action, int keyFrame, KeyFrameBaseType type) const {
    // A stored 0 cannot be told from a missing key frame here; both count as not there.
    return getKeyFrameBaseData(action, keyFrame, type) != 0;
}

// Returns a pointer so that a stored 0 differs from a key that is missing.
const int* AnimationData::findCustomValue(int action, int keyFrame, int key) const {
    const KeyFrame* found = findKeyFrame(action, keyFrame);
    return found ? find(found->customValues, key) : nullptr;
}

int AnimationData::getKeyFrameCustomData(int action, int keyFrame, int key) const {
    const int* value = findCustomValue(action, keyFrame, key);
    return value ? *value : 0;
}

bool AnimationData::isKeyFrameCustomDataExist(int action, int keyFrame, int key) const {
    // The pointer becomes true when the key is there, even if its value is 0.
    return findCustomValue(action, keyFrame, key);
}

const Rect* AnimationData::findZone(int action, int keyFrame, int zone) const {
    const KeyFrame* found = findKeyFrame(action, keyFrame);
    return found ? find(found->zones, zone) : nullptr;
}

Rect AnimationData::getKeyFrameCustomZoneData(int action, int keyFrame, int zone) const {
    const Rect* rect = findZone(action, keyFrame, zone);
    // All four being -1 marks a missing zone, unlike the box getters, which give an empty
    // rectangle.
    return rect ? *rect : Rect(-1, -1, -1, -1);
}

bool AnimationData::isKeyFrameCustomZoneDataExist(int action, int keyFrame, int zone) const {
    return findZone(action, keyFrame, zone);
}

}  // namespace cc
