/*
 * Writes an animation clip to a stream as a row of tables: pictures, modules, frames, parts,
 * actions, key frames, boxes and tints. Tables refer to each other by position, and nothing in the
 * stream is labelled, so the order and width of the calls are the format. Writer.write sets the
 * order of the tables and its helpers write the single records. Floats are rounded to whole
 * numbers on the way.
 */
#include "tools/assetc/animations/ClipFile.h"

#include <cmath>

namespace assetc {

namespace {

using cc::AnimationData;
using engine::Rect;

// Pictures lie in "vfs/", and alternatives are always PNG files.
std::string withoutFolder(const std::string& path) {
    // "vfs/ship.png" gives "ship.png". Without a slash npos + 1 wraps to 0 and the path stays
    // whole.
    return path.substr(path.find('/') + 1);
}
std::string withoutEnding(const std::string& path) {
    // "ship-1.png" gives "ship-1"; a path without a dot stays as it is.
    return path.substr(0, path.rfind('.'));
}

class Writer {
public:
    explicit Writer(zok::DataOutputStreamEx& out) : out_(out) {}

    void write(const AnimationData& clip) {
        out_.writeChar(0);
        out_.writeChar(int(clip.pictures.size()));
        for (const auto& picture : clip.pictures) writePicture(picture);
        out_.writeShort(int(clip.modules.size()));
        for (const auto& module : clip.modules) {
            out_.writeChar(module.picture);
            writeRect(module.rect);
        }
        for (int i = 0; i < 3; ++i) out_.writeShort(0);  // what only the editor reads

        writeFrames(clip);
        // The same count already stands at the end of what writeFrames wrote. Both belong to the
        // layout, and without one of them everything behind it would be read from the wrong place.
        // The key frames have two counts in the same way.
        out_.writeShort(int(clip.parts.size()));
        for (const auto& part : clip.parts) writePart(part);
        writeActions(clip);
        out_.writeShort(int(clip.keyFrames.size()));
        for (const auto& keyFrame : clip.keyFrames) writeKeyFrame(keyFrame);

        // Both counts come before the first box, so the two lists follow each other without a
        // break.
        out_.writeShort(int(clip.collisionBoxes.size()));
        out_.writeShort(int(clip.attackBoxes.size()));
        for (const Rect& box : clip.collisionBoxes) writeCorners(box);
        for (const Rect& box : clip.attackBoxes) writeCorners(box);
        out_.writeShort(0);
        out_.writeShort(int(clip.tints.size()));
        for (const auto& tint : clip.tints) writeTint(tint);
    }

private:
    void writeNumbers(std::initializer_list<float> numbers) {
        // Halves are rounded away from zero: 2.5 becomes 3 and -2.5 becomes -3.
        for (const float number : numbers) out_.writeShort(int(std::lround(number)));
    }
    void writeRect(const Rect& rect) {
        writeNumbers({rect.minX(), rect.minY(), rect.size.width, rect.size.height});
    }
    // Boxes are written by two opposite corners, unlike modules and zones: one at -4, -6 with the
    // size 8 by 12 becomes -4, -6, 4, 6.
    void writeCorners(const Rect& rect) {
        writeNumbers({rect.minX(), rect.minY(), rect.maxX(), rect.maxY()});
    }

    void writePicture(const AnimationData::Picture& picture) {
        out_.writeUTF(withoutFolder(picture.path));
        out_.writeChar(int(picture.alternatives.size()));
        for (const std::string& path : picture.alternatives) {
            out_.writeUTF(withoutEnding(withoutFolder(path)));
        }
    }

    // Written column by column: the boxes of all frames, then all part counts, then all first
    // parts.
    void writeFrames(const AnimationData& clip) {
        out_.writeShort(int(clip.frames.size()));
        for (const auto& frame : clip.frames) {
            out_.writeChar(frame.collisionBox);
            out_.writeChar(frame.attackBox);
        }
        for (const auto& frame : clip.frames) out_.writeChar(frame.partCount);
        for (const auto& frame : clip.frames) out_.writeShort(frame.firstPart);
        out_.writeShort(int(clip.parts.size()));
    }

    void writePart(const AnimationData::Part& part) {
        out_.writeChar(part.transform);
        out_.writeShort(part.module);
        // The clip holds the corner with its y turned round, and the sign is turned back here: 8
        // in the clip is written as -8.
        writeNumbers({part.corner.x, -part.corner.y, 0, 0});
        out_.writeShort(part.tint);
        out_.writeShort(0);
    }

    // Also column by column. No names are written, so an action is known by its position alone.
    void writeActions(const AnimationData& clip) {
        out_.writeShort(int(clip.actions.size()));
        for (size_t i = 0; i < clip.actions.size(); ++i) out_.writeChar(0);
        for (const auto& action : clip.actions) out_.writeChar(action.keyFrameCount);
        for (const auto& action : clip.actions) out_.writeShort(action.firstKeyFrame);
        out_.writeShort(int(clip.keyFrames.size()));
    }

    void writeKeyFrame(const AnimationData::KeyFrame& keyFrame) {
        for (const int value : keyFrame.baseValues) out_.writeShort(value);
        out_.writeChar(keyFrame.duration);
        out_.writeShort(keyFrame.frame);
        out_.writeShort(keyFrame.sound);
        writeNumbers({0, 0});
        out_.writeShort(int(keyFrame.customValues.size()));
        for (const auto& [key, value] : keyFrame.customValues) {
            out_.writeShort(key);
            out_.writeShort(value);
        }
        out_.writeShort(int(keyFrame.zones.size()));
        for (const auto& [zone, rect] : keyFrame.zones) {
            out_.writeShort(zone);
            writeRect(rect);
        }
    }

    void writeTint(const AnimationData::Tint& tint) {
        // The rotation is rounded to whole degrees, and the scales are written in hundredths: 1.25
        // becomes 125.
        out_.writeShort(int(std::lround(tint.rotation)));
        out_.writeInt(int(std::lround(tint.scaleX * 100)));
        out_.writeInt(int(std::lround(tint.scaleY * 100)));
        // Alpha comes first, although the colour is built as red, green, blue, alpha elsewhere.
        for (const int channel : {tint.color.a, tint.color.r, tint.color.g, tint.color.b}) {
            out_.writeChar(channel);
        }
    }

    zok::DataOutputStreamEx& out_;
};

}  // namespace

void writeClip(zok::DataOutputStreamEx& out, const AnimationData& clip) {
    Writer(out).write(clip);
}

}  // namespace assetc
