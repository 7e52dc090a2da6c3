/*
 * Plays the key frames in the "timeline" object of a layout file on the node that runs it and on
 * nodes below. read turns the file into named ranges and into tracks, each of which changes one
 * property of one node. startWithTarget looks the nodes up, step turns passed time into a frame,
 * and show applies the tracks at that frame. play may come before the start: it then only
 * remembers the first frame, which startWithTarget shows. Positions and ranges are counted in
 * frames, not in seconds.
 */
#include "engine/layout/Timeline.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/action/Ease.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutFile.h"

namespace engine {

namespace {

struct Easing {
    Curve curve;
    Pace pace;
};

// "sineOut" and the like; nothing for an even movement.
std::optional<Easing> readEasing(const std::string& name) {
    // The index is cast to Curve and Pace below, so both arrays have to keep the order of those
    // enumerations.
    constexpr const char* kCurves[] = {"back",        "bounce",    "circular", "cubic",   "elastic",
                                       "exponential", "quadratic", "quartic",  "quintic", "sine"};
    constexpr const char* kPaces[] = {"In", "Out", "InOut"};
    if (name.empty()) return std::nullopt;
    for (size_t curve = 0; curve < std::size(kCurves); ++curve) {
        for (size_t pace = 0; pace < std::size(kPaces); ++pace) {
            if (name != std::string(kCurves[curve]) + kPaces[pace]) continue;
            return Easing{Curve(curve), Pace(pace)};
        }
    }
    // Logged, and then treated like an even movement.
    log("there is no easing \"%s\"", name.c_str());
    return std::nullopt;
}

// What a node is to look like at one frame; what lies between two keys is worked out.
struct Key {
    float frame = 0;
    // Depending on the property a pair, a single number in x, or red, green and blue.
    Vec3 value;
    RefPtr<SpriteFrame> picture;
    std::optional<Easing> easing;  // of the way to this key
};

// A single number fills both parts: 2 scales both ways, while rotation and opacity look at x
// alone.
void readNumbers(const Value& from, Key& key) {
    const Vec2 pair = readPair(from);
    key.value = {pair.x, pair.y, 0};
}

// What of a node a track can change.
struct Property {
    const char* name;
    // The value holds until the next key instead of blending into it.
    bool inSteps;
    void (*read)(const Value& from, Key& key);
    // `value` may lie between two keys; `key` is the one whose picture counts.
    void (*apply)(Node& node, Vec3 value, const Key& key);
};
constexpr Property kProperties[] = {
    {"position", false, readNumbers,
     [](Node& node, Vec3 value, const Key&) { node.setPosition(value.x, value.y); }},
    {"scale", false, readNumbers,
     [](Node& node, Vec3 value, const Key&) { node.setScale(value.x, value.y); }},
    {"rotation", false, readNumbers,
     [](Node& node, Vec3 value, const Key&) { node.setRotation(value.x); }},
    {"opacity", false, readNumbers,
     [](Node& node, Vec3 value, const Key&) { node.setOpacity(toNearestByte(value.x)); }},
    {"color", false,
     [](const Value& from, Key& key) {
         const Color4B color = readColor(from);
         // The alpha is dropped; opacity has a track of its own.
         key.value = Vec3(color.r, color.g, color.b);
     },
     [](Node& node, Vec3 value, const Key&) {
         node.setColor({toNearestByte(value.x), toNearestByte(value.y), toNearestByte(value.z)});
     }},
    {"visible", true, [](const Value& from, Key& key) { key.value.x = from.asBool(); },
     [](Node& node, Vec3 value, const Key&) { node.setVisible(value.x != 0); }},
    {"picture", true, [](const Value& from, Key& key) { key.picture = readPicture(from); },
     [](Node& node, Vec3, const Key& key) {
         // On a node that is no sprite, or with a picture that was not found, the track does
         // nothing.
         auto* sprite = dynamic_cast<Sprite*>(&node);
         if (sprite && key.picture) sprite->showFrame(key.picture.get());
     }},
};

// The result points into the constant table, so a track can keep it.
const Property* findProperty(const std::string& name) {
    const auto* found = std::find_if(std::begin(kProperties), std::end(kProperties),
                                     [&](const Property& p) { return name == p.name; });
    return found == std::end(kProperties) ? nullptr : found;
}

// Names from the node downwards, with slashes between them.
Node* findNode(Node* from, const std::string& path) {
    // "arm/hand" looks for "arm" from 0 to 3, then for "hand" from 4 to 8, and ends with begin at
    // 9. A missing child makes `from` null and ends the loop; an empty path gives the node itself.
    for (size_t begin = 0; from && begin < path.size();) {
        const size_t end = std::min(path.find('/', begin), path.size());
        from = from->getChildByName(path.substr(begin, end - begin));
        begin = end + 1;
    }
    return from;
}

}  // namespace

struct Timeline::Track {
    std::string path;  // empty for the node that runs the timeline
    const Property* property;
    std::vector<Key> keys;  // by frame, at least one
    // Found at the start, so it may change its parent meanwhile.
    RefPtr<Node> node;

    void apply(Node& to, float frame) const {
        // Finds the first key after the frame, so the keys have to be sorted. With keys at 0 and
        // 10 and the frame at 4, next is the one at 10 and the share is 0.4.
        const auto next = std::upper_bound(keys.begin(), keys.end(), frame,
                                           [](float f, const Key& key) { return f < key.frame; });
        // Before the first key its value already holds.
        if (next == keys.begin()) return property->apply(to, next->value, *next);
        // Where several keys share a frame, this is the last of them, which allows a sudden jump.
        const Key& last = *std::prev(next);
        if (next == keys.end() || property->inSteps) return property->apply(to, last.value, last);

        // The divisor is above zero, because the last key lies at or before the frame and the next
        // one after it.
        float share = (frame - last.frame) / (next->frame - last.frame);
        if (next->easing) share = ease(next->easing->curve, next->easing->pace, share);
        property->apply(to, last.value.lerp(next->value, share), last);
    }
};

// Defined here, where Track is complete; the vector of tracks needs that to destroy its elements.
Timeline::Timeline() = default;
Timeline::~Timeline() = default;

Timeline* Timeline::create(const std::string& file) {
    const Value timeline = readLayoutPart(file, "timeline");
    if (timeline.isNull()) return nullptr;
    auto* result = autoreleased(new Timeline);
    result->file_ = file;
    result->read(timeline);
    return result;
}

void Timeline::read(const Value& timeline) {
    const float fps = timeline["fps"].asFloat();
    if (fps > 0) framesPerSecond_ = fps;
    // Never negative, so the clamps below have valid bounds.
    whole_.last = std::max(timeline["end"].asFloat(), 0.0f);
    for (const Value::Member& animation : timeline["animations"].members()) {
        const Vec2 range = readPair(animation.value);
        // The end is clamped first and then bounds the start. With 60 frames in all, [50, 90]
        // becomes 50 to 60, and [40, 20] becomes an empty range at 20.
        const float last = std::clamp(range.y, 0.0f, whole_.last);
        animations_.push_back({animation.name, {std::clamp(range.x, 0.0f, last), last}});
    }
    for (const Value& from : timeline["tracks"].items()) {
        Track track{from["node"].asString(), findProperty(from["key"].asString()), {}, nullptr};
        // Track::apply relies on a property and at least one key, so a track without them is left
        // out.
        if (!track.property || from["frames"].items().empty()) {
            log("%s has a track that says nothing about \"%s\"", file_.c_str(), track.path.c_str());
            continue;
        }
        for (const Value& frame : from["frames"].items()) {
            Key key;
            key.frame = frame[size_t(0)].asFloat();
            track.property->read(frame[size_t(1)], key);
            key.easing = readEasing(frame[size_t(2)].asString());
            track.keys.push_back(std::move(key));
        }
        // Stable, so keys on the same frame stay in the order of the file and the later one wins.
        std::stable_sort(track.keys.begin(), track.keys.end(),
                         [](const Key& a, const Key& b) { return a.frame < b.frame; });
        tracks_.push_back(std::move(track));
    }
}

// --- playing

void Timeline::play(const std::string& animation, bool loop) {
    const auto found = std::find_if(animations_.begin(), animations_.end(),
                                    [&](const Animation& a) { return a.name == animation; });
    if (found != animations_.end()) return play(found->range, loop);
    // An unknown name still plays something, namely the whole timeline.
    log("%s has no animation \"%s\"", file_.c_str(), animation.c_str());
    playAll(loop);
}

void Timeline::playAll(bool loop) {
    play(whole_, loop);
}

void Timeline::play(Range range, bool loop) {
    range_ = range;
    loop_ = loop;
    playing_ = true;
    // Tells step that its callback has begun another playback.
    ++playback_;
    show(range.first);
}

void Timeline::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    for (Track& track : tracks_) {
        if (track.path.empty()) continue;
        track.node = findNode(target, track.path);
        if (!track.node)
            log("%s moves \"%s\", which is not there", file_.c_str(), track.path.c_str());
    }
    // Shows what a play before the start could not show for want of a target.
    if (playing_) show(frame_);
}

void Timeline::stop() {
    // Lets go of the nodes, which the tracks would otherwise keep alive after they have left the
    // tree.
    for (Track& track : tracks_) track.node = nullptr;
    Action::stop();
}

void Timeline::show(float frame) {
    frame_ = frame;
    // Without a target the frame is still remembered.
    if (!target_) return;
    for (const Track& track : tracks_) {
        Node* node = track.path.empty() ? target_ : track.node.get();
        if (node) track.apply(*node, frame);
    }
}

void Timeline::step(float dt) {
    if (!playing_) return;
    const float frame = frame_ + dt * framesPerSecond_;
    // The tolerance, turned from seconds into frames, keeps rounding in the summed time from
    // putting off the end by a step.
    if (frame + float(kTimeTolerance) * framesPerSecond_ < range_.last) return show(frame);

    // The last frame is shown exactly, however far the step went beyond it.
    show(range_.last);
    // Set before the callback, so that a play in there is not undone.
    playing_ = loop_;
    const unsigned playback = playback_;
    // A copy runs, because it may set another one.
    if (const auto callback = lastFrameCallback_) callback();
    // The callback has started another playback, whose frame must not be overwritten.
    if (playback != playback_) return;

    const float length = range_.last - range_.first;
    // What went beyond the end counts for the next round: in a range from 10 to 30, frame 33 goes
    // on at 13. The tolerance can let the frame lie just below the end, hence the max. An empty
    // range is left out, because fmod by zero gives no number.
    if (loop_ && length > 0)
        frame_ = range_.first + std::fmod(std::max(frame - range_.last, 0.0f), length);
}

}  // namespace engine
