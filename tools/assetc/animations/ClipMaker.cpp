/*
 * Builds one animation clip from an actor's pictures and writes it together with the pages that
 * hold them. Key frames come from addStills, one for each picture, or from addMoves, which reads
 * them from JSON. Both work through the same steps: beginAction, beginKeyFrame, addPart for each
 * part, then setBoxes, which act on the last action or frame of the clip. write comes last: it
 * packs the pictures that were shown into pages, fills in the modules and puts out the clip.
 */
#include "tools/assetc/animations/ClipMaker.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "tools/assetc/animations/ClipFile.h"
#include "tools/assetc/pictures/Atlas.h"

namespace assetc {

namespace {

using engine::Rect;
using engine::Size;
using engine::Vec2;

// The place of an item in its list, where it is put if need be.
template <class Item>
int placeIn(std::vector<Item>& list, const Item& item) {
    // The place is taken before the item is appended, since push_back may invalidate both
    // iterators. For a new item it equals the old size.
    const auto found = std::find(list.begin(), list.end(), item);
    const auto place = found - list.begin();
    if (found == list.end()) list.push_back(item);
    return static_cast<int>(place);
}

}  // namespace

// The action starts at the next key frame to be made, and beginKeyFrame raises its count from 0.
// The key frames of an action therefore lie next to each other.
void ClipMaker::beginAction(const std::string& name) {
    actions_.push_back(name);
    clip_.actions.push_back({int(clip_.keyFrames.size()), 0});
}

// Needs an action to belong to. Each key frame gets a frame of its own, whose parts start at the
// present end of the list. All its parts must be added before the next key frame begins.
void ClipMaker::beginKeyFrame(int steps) {
    ++clip_.actions.back().keyFrameCount;
    clip_.keyFrames.emplace_back();
    clip_.keyFrames.back().duration = steps;
    clip_.keyFrames.back().frame = int(clip_.frames.size());
    clip_.frames.push_back({0, 0, int(clip_.parts.size()), 0});
    seen_ = {};
}

void ClipMaker::addPart(const Picture& picture, Vec2 center, bool flipped, const Tint& tint) {
    // Quarter turns belong to the part itself, the rest of the rotation to its tint.
    const long quarters = std::lround(tint.rotation / 90);
    // The row is chosen by the flip, the column by the quarter turns. 100 degrees is one quarter
    // with 10 degrees left for the tint. -90 degrees is -1 quarter, and -1 & 3 gives 3, the same
    // as 270 degrees.
    constexpr int kTransforms[2][4] = {{0, 3, 2, 1}, {4, 6, 5, 7}};
    Tint rest = tint;
    rest.rotation -= float(90 * quarters);
    const bool plain =
        rest.rotation == 0 && rest.scaleX == 1 && rest.scaleY == 1 && rest.color == Color4B();
    // A part that is not changed further needs no tint and refers to -1.
    if (!plain) clip_.tints.push_back(rest);

    Size size(float(picture.width), float(picture.height));
    // An odd number of quarter turns lays the picture on its side, so its width and height change
    // places.
    if (quarters % 2 != 0) std::swap(size.width, size.height);
    // Rounded down to whole pixels: around 0 a width of 4 starts at -2, as does a width of 5.
    const Vec2 corner(std::floor((1 - size.width) / 2 + center.x),
                      std::floor((1 - size.height) / 2 + center.y));
    ++clip_.frames.back().partCount;
    // Pictures of light do not count towards the seen area, so a glow does not enlarge the boxes
    // that middle derives.
    if (light_.count(&picture) == 0) {
        const Rect box(corner, size);
        // The first box is taken as it is. United with the empty rectangle, it would be stretched
        // to the origin.
        seen_ = seen_ == Rect() ? box : seen_.united(box);
    }
    // The place in the list of shown pictures is also the number of the module, which addPage
    // fills later.
    clip_.parts.push_back({kTransforms[flipped][quarters & 3], placeIn(shown_, &picture),
                           Vec2(corner.x, -corner.y), plain ? -1 : int(clip_.tints.size()) - 1});
}

// Equal boxes are stored once and shared by the frames.
void ClipMaker::setBoxes(const Rect& collision, const Rect& attack) {
    clip_.frames.back().collisionBox = placeIn(clip_.collisionBoxes, collision);
    clip_.frames.back().attackBox = placeIn(clip_.attackBoxes, attack);
}

// A box around the centre of what the frame shows, reaching 35 percent of the size to each side.
// An area of 50 by 30 gives 17 and 10, so a box of 34 by 20. It must be asked after the parts are
// added; if nothing was seen, the box is empty and lies at the origin.
Rect ClipMaker::middle() const {
    const float width = std::floor(seen_.size.width * 0.35f);
    const float height = std::floor(seen_.size.height * 0.35f);
    const Vec2 center(std::round(seen_.midX()), std::round(seen_.midY()));
    return Rect(center - Vec2(width, height), Size(2 * width, 2 * height));
}

void ClipMaker::addStills() {
    for (const Picture* picture : pictures_) {
        // A picture is named "actor/CLIP/ACTION", so the third piece is the action's name.
        beginAction(parts(picture->name, '/')[2]);
        beginKeyFrame(1);
        addPart(*picture, {}, false, {});
        setBoxes(middle(), middle());
    }
}

// --- sources that say how the pictures move

void ClipMaker::addMoves(const Json& json) {
    const Value& root = json.root();
    Problems& problems = workshop_.problems;
    refuseOthers(json, root, {"for", "light", "actions", "looks"}, problems);
    // Must be read before the key frames, because addPart asks which pictures are light.
    for (const auto& name : list(json, root, "light", problems)) light_.insert(find(json, name));
    const auto actions = members(json, root, "actions", problems);
    if (actions.ObjectEmpty()) problems.add(json.placeOf(root), "the clip has no \"actions\"");
    for (const auto& action : actions) {
        beginAction(action.name.GetString());
        if (!action.value.IsArray() || action.value.Empty()) {
            problems.add(json.placeOf(action.name),
                         "the action \"" + actions_.back() + "\" has no key frames");
            // The action has already been begun and stays in the clip without key frames, so those
            // behind it keep their positions.
            continue;
        }
        for (const auto& keyFrame : action.value.GetArray()) readKeyFrame(json, keyFrame);
    }
    for (const auto& look : list(json, root, "looks", problems)) {
        // Added before the check, so that a wrong look still takes its number and the later ones
        // keep theirs.
        looks_.emplace_back();
        if (!look.IsObject()) {
            problems.add(json.placeOf(look), "a look is written in braces");
            continue;
        }
        for (const auto& change : look.GetObject()) {
            const Picture* own = find(json, change.name);
            const Picture* other = find(json, change.value);
            if (!own || !other) continue;
            // The modules hold one set of rectangles for all looks. They fit another look only if
            // its pictures are packed with the same sizes.
            if (own->width != other->width || own->height != other->height) {
                problems.add(json.placeOf(change.name),
                             "\"" + other->name + "\" has another size than \"" + own->name + "\"");
            }
            looks_.back()[own] = other;
        }
    }
}

// Adds the folder of the clip to the short name. A value that is no text leaves the bare folder,
// which fits no picture and is reported.
const Picture* ClipMaker::find(const Json& json, const Value& name) {
    const std::string wanted = "actor/" + name_ + "/" + (name.IsString() ? name.GetString() : "");
    for (const Picture* picture : pictures_) {
        if (picture->name == wanted) return picture;
    }
    workshop_.problems.add(json.placeOf(name), "there is no picture \"" + wanted + "\"");
    return nullptr;
}

void ClipMaker::readKeyFrame(const Json& json, const Value& source) {
    Problems& problems = workshop_.problems;
    refuseOthers(json, source, {"steps", "parts", "collision", "attack", "sound"}, problems);
    const int steps = number(json, source, "steps", 6, problems);
    if (steps < 1 || steps > 255) {
        problems.add(json.placeOf(source), "\"steps\" must lie between 1 and 255");
    }
    // Begun even if the steps are wrong, so that the parts have a frame to go to and their own
    // mistakes are reported too.
    beginKeyFrame(steps);
    for (const auto& part : list(json, source, "parts", problems)) readPart(json, part);

    // A box that is not given falls back to the middle of the frame, which is why the parts are
    // read first.
    const auto box = [&](const char* member) {
        const std::vector<float> sides = numbers(json, source, member, 4, problems);
        return sides.empty() ? middle() : Rect(sides[0], sides[1], sides[2], sides[3]);
    };
    setBoxes(box("collision"), box("attack"));

    const std::string sound = text(json, source, "sound", problems);
    if (!sound.empty()) {
        clip_.keyFrames.back().sound = workshop_.names.find("sound", sound, json.placeOf(source));
    }
}

void ClipMaker::readPart(const Json& json, const Value& source) {
    if (!source.IsObject()) {
        // A bare name is the short form: the picture at the origin, without any change.
        if (const Picture* picture = find(json, source)) addPart(*picture, {}, false, {});
        return;
    }
    refuseOthers(json, source,
                 {"picture", "at", "flip", "rotation", "scale", "width", "opacity", "color"},
                 workshop_.problems);
    const auto name = source.FindMember("picture");
    // Without a "picture" the whole object is passed on, which is no text and so is reported by
    // find.
    const Picture* picture = find(json, name == source.MemberEnd() ? source : name->value);
    const std::vector<float> at = numbers(json, source, "at", 2, workshop_.problems);
    const bool flipped = yes(json, source, "flip", workshop_.problems);
    const Tint tint = readTint(json, source);
    // The other members have been read by now, so their mistakes are reported even if the picture
    // is not found.
    if (picture) addPart(*picture, at.empty() ? Vec2() : Vec2(at[0], at[1]), flipped, tint);
}

ClipMaker::Tint ClipMaker::readTint(const Json& json, const Value& source) {
    Problems& problems = workshop_.problems;
    Tint tint;
    tint.rotation = float(number(json, source, "rotation", 0, problems));
    tint.scaleX = tint.scaleY = float(number(json, source, "scale", 100, problems)) / 100;
    // "width" works on top of "scale": a scale of 50 with a width of 200 gives 1 across and 0.5 in
    // height.
    tint.scaleX *= float(number(json, source, "width", 100, problems)) / 100;
    const int opacity = number(json, source, "opacity", 100, problems);
    // Clamped first, as a larger value would wrap in a byte. 50 percent becomes 127.
    tint.color.a = uint8_t(std::clamp(opacity, 0, 100) * 255 / 100);
    const std::string color = text(json, source, "color", problems);
    unsigned rgb = 0xFFFFFF;
    // sscanf would be content with fewer than six digits, so the length is checked as well.
    // Without a colour white remains.
    if (!color.empty() && (color.size() != 7 || std::sscanf(color.c_str(), "#%6x", &rgb) != 1)) {
        problems.add(json.placeOf(source), "\"" + color + "\" is no colour like \"#ff8040\"");
    }
    tint.color = {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb), tint.color.a};
    return tint;
}

// --- files

void ClipMaker::write() {
    // Frames refer to boxes by place, and 256 boxes use the places 0 to 255.
    if (std::max(clip_.collisionBoxes.size(), clip_.attackBoxes.size()) > 256) {
        workshop_.problems.add(pictures_[0]->place,
                               "\"" + name_ + "\" has more than 256 different boxes");
    }
    // Each shown picture has its module at the same place. The pages fill them in any order, so
    // the list needs its full size first.
    clip_.modules.resize(shown_.size());
    addPage(name_, false);
    addPage(name_ + "-light", true);
    workshop_.output.write("ANIMATION/" + name_ + ".actor",
                           [this](zok::DataOutputStreamEx& out) { writeClip(out, clip_); });
}

// Packs either the light or the other pictures into one page. If there are none, no page is made
// and no number is used up.
void ClipMaker::addPage(const std::string& name, bool ofLight) {
    std::vector<const Picture*> pictures;
    for (const Picture* picture : shown_) {
        if ((light_.count(picture) > 0) == ofLight) pictures.push_back(picture);
    }
    if (pictures.empty()) return;

    const Atlas page(pictures, workshop_.problems);
    page.makePage("vfs/" + name + ".png", workshop_);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Spot spot = page.spots()[i];
        // The page is appended only after this loop, so the present size is the number that it
        // will get.
        clip_.modules[size_t(placeIn(shown_, pictures[i]))] = {
            int(clip_.pictures.size()),
            Rect(float(spot.x), float(spot.y), float(pictures[i]->width),
                 float(pictures[i]->height))};
    }
    clip_.pictures.push_back({"vfs/" + name + ".png", {}});
    if (ofLight) {
        workshop_.names.add("page of light", name + ".png", 0, pictures[0]->place);
        // Looks apply to the ordinary page alone.
        return;
    }
    // Pictures of the same sizes get the same places.
    for (const auto& look : looks_) {
        // Pictures that the look does not mention stay as they are, and the order is kept, so that
        // the packing sees the same sizes in the same order.
        std::vector<const Picture*> others = pictures;
        for (const Picture*& picture : others) {
            const auto change = look.find(picture);
            if (change != look.end()) picture = change->second;
        }
        auto& alternatives = clip_.pictures.back().alternatives;
        // Alternatives are numbered from 1: the first look of the clip "ship" goes to
        // "vfs/ship-1.png".
        alternatives.push_back("vfs/" + name + "-" + std::to_string(alternatives.size() + 1) +
                               ".png");
        Atlas(others, workshop_.problems).makePage(alternatives.back(), workshop_);
    }
}

}  // namespace assetc
