/*
 * Turns the animations of a skeleton file into timelines with sorted keys, in which names have
 * become numbers and values are those the pose gets. The reader goes from group to owner to
 * timeline and picks the method for the kind; each of these ends in `add`, which builds the
 * timeline and calls back for what a key of that kind holds. Bones, slots, constraints, skins and
 * events are looked up in the skeleton data, so they must have been read before. One reader serves
 * all animations, which lets them share property numbers and lists of moved vertices.
 */
#include <map>
#include <set>

#include "engine/skeleton/Bone.h"
#include "engine/skeleton/Reading.h"

namespace engine::skeleton {

namespace {

using Kind = Timeline::Kind;

struct Field {
    const char* name;
    // Stands in when a key leaves the field out, as 1 does for a scale.
    float usual;
    // Lengths are multiplied by the scale of the skeleton; angles, factors and mixes are not.
    bool isLength = false;
};

// The timelines that consist of numbers.
struct NumberTimeline {
    const char* group;
    const char* name;  // empty where the group's things have one timeline only
    Kind kind;
    std::vector<Field> fields;
    float BonePose::*setup = nullptr;  // what the first field of a bone adds to
};

// The fields must stand in the order of the members in the pose, because `Timeline::place` gives
// only the address of the first and the rest are written behind it. For "ik" the two blended ones
// must come first.
const std::vector<NumberTimeline>& numberTimelines() {
    static const auto* const kTimelines = new std::vector<NumberTimeline>{
        {"bones", "rotate", Kind::Rotate, {{"angle", 0}}, &BonePose::rotation},
        {"bones", "translate", Kind::Translate, {{"x", 0, true}, {"y", 0, true}}, &BonePose::x},
        {"bones", "scale", Kind::Scale, {{"x", 1}, {"y", 1}}, &BonePose::scaleX},
        {"bones", "shear", Kind::Shear, {{"x", 0}, {"y", 0}}, &BonePose::shearX},
        {"ik",
         "",
         Kind::Ik,
         {{"mix", 1}, {"softness", 0, true}, {"bendPositive", 1}, {"compress", 0}, {"stretch", 0}}},
        {"transform",
         "",
         Kind::Transform,
         {{"rotateMix", 1}, {"translateMix", 1}, {"scaleMix", 1}, {"shearMix", 1}}},
        {"path", "position", Kind::PathPosition, {{"position", 0, true}}},
        {"path", "spacing", Kind::PathSpacing, {{"spacing", 0, true}}},
        {"path", "mix", Kind::PathMix, {{"rotateMix", 1}, {"translateMix", 1}}},
    };
    return *kTimelines;
}

// A curve comes in one of three forms: the word "stepped", a list of four numbers, or a number
// with the other three beside it as "c2" to "c4". The second point falls back to 1 and 1. Anything
// else gives the default curve.
KeyCurve readCurve(const Value& key) {
    const Value& curve = key["curve"];
    if (curve.asString() == "stepped") return KeyCurve::jump();
    if (curve.isArray()) {
        return KeyCurve::bezier({curve[0].asFloat(), curve[1].asFloat()},
                                {curve[2].asFloat(1), curve[3].asFloat(1)});
    }
    if (!curve.isNumber()) return {};
    return KeyCurve::bezier({curve.asFloat(), key["c2"].asFloat()},
                            {key["c3"].asFloat(1), key["c4"].asFloat(1)});
}

class AnimationReader {
public:
    AnimationReader(SkeletonData& data, float scale) : data_(data), scale_(scale) {}

    void read(const std::string& name, const Value& groups);
    int countProperties() const { return int(properties_.size()); }

private:
    int findTarget(const std::string& group, const std::string& name);
    void readTimeline(const std::string& group, const std::string& name, const Value& keys,
                      int target);
    void readNumbers(const NumberTimeline& form, const Value& keys, int target);
    float getLengthScale(Kind kind, int target) const;
    void readSlot(const std::string& name, const Value& keys, int slot);
    void readDeforms(const Value& bySkin);
    void readDeform(const Value& keys, int slot, Attachment& attachment);
    void readEvents(const Value& keys);
    void readDrawOrder(const Value& keys);
    std::vector<int> readOrder(const Value& offsets) const;

    // Adds a timeline; `readKey` gives it what the kind has for a key.
    template <class ReadKey>
    void add(Kind kind, int target, int slot, const Value& keys, ReadKey readKey);
    void complainOnce(const std::string& timeline);

    SkeletonData& data_;
    float scale_;
    RefPtr<Animation> animation_;
    // Kept across animations, so that timelines of two animations that change the same thing have
    // the same number.
    std::map<std::pair<Kind, int>, int> properties_;
    std::set<std::string> unknown_;
};

void AnimationReader::read(const std::string& name, const Value& groups) {
    animation_ = RefPtr<Animation>::adopt(new Animation);
    animation_->name = name;
    // The data and `animation_` share one object, so the timelines added from here on reach the
    // data as well.
    data_.animations.push_back(animation_);
    for (const auto& [title, content] : groups.members()) {
        if (title == "deform") {
            readDeforms(content);
        } else if (title == "events") {
            readEvents(content);
        } else if (title == "drawOrder" || title == "draworder") {
            readDrawOrder(content);
        } else {
            const std::string group = title == "paths" ? "path" : title;
            for (const auto& [owner, timelines] : content.members()) {
                const int target = findTarget(group, owner);
                // Only this owner is passed over; the others of the group are still read.
                if (target < 0) continue;
                // Keys directly under the owner, without a timeline name, match the forms whose
                // name is empty, such as "ik" and "transform".
                if (timelines.isArray()) readTimeline(group, "", timelines, target);
                for (const auto& [timeline, keys] : timelines.members()) {
                    readTimeline(group, timeline, keys, target);
                }
            }
        }
    }
}

// Gives the index in the list that belongs to the group, or a negative number when there is no
// such thing.
int AnimationReader::findTarget(const std::string& group, const std::string& name) {
    static const std::map<std::string, Constraint::Kind> kConstraints = {
        {"ik", Constraint::Kind::Ik},
        {"transform", Constraint::Kind::Transform},
        {"path", Constraint::Kind::Path},
    };
    if (group == "bones") return requireBone(data_, name);
    if (group == "slots") return requireSlot(data_, name);
    const auto kind = kConstraints.find(group);
    if (kind == kConstraints.end()) {
        complainOnce(group);
        return -1;
    }
    const int constraint = findConstraint(data_, kind->second, name);
    if (constraint < 0) complain(data_, "there is no constraint \"" + name + "\"");
    return constraint;
}

void AnimationReader::readTimeline(const std::string& group, const std::string& name,
                                   const Value& keys, int target) {
    // Slots have a method of their own, since their keys hold names and colours instead of plain
    // numbers.
    if (group == "slots") return readSlot(name, keys, target);
    for (const NumberTimeline& form : numberTimelines()) {
        if (group == form.group && name == form.name) return readNumbers(form, keys, target);
    }
    complainOnce(group + " " + name);
}

void AnimationReader::complainOnce(const std::string& timeline) {
    // `insert` tells whether the name is new, so a timeline found on a hundred bones is reported
    // once.
    if (unknown_.insert(timeline).second) {
        complain(data_, "the timelines \"" + timeline + "\" are not known");
    }
}

// Calls `readKey` once for each key, in order of time. It must add equally much each time, since
// the rows are later found by multiplying the key's index by their width.
template <class ReadKey>
void AnimationReader::add(Kind kind, int target, int slot, const Value& keys, ReadKey readKey) {
    const auto timeOf = [](const Value* key) { return (*key)["time"].asFloat(); };
    std::vector<const Value*> sorted;
    for (const Value& key : keys.items()) sorted.push_back(&key);
    // Without a key there would be no last time, and the width would be divided by 0.
    if (sorted.empty()) return;
    // Stable, so that keys with the same time stay in the order of the file, and the last of them
    // is the one that `Timeline::apply` uses.
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](const Value* a, const Value* b) { return timeOf(a) < timeOf(b); });

    Timeline timeline;
    timeline.kind = kind;
    timeline.target = target;
    timeline.slot = slot;
    // A timeline of two colours also changes the light one, so it must count as changing the same
    // thing as a timeline of one colour.
    const Kind changed = kind == Kind::TwoColor ? Kind::Color : kind;
    // A known pair keeps its number. A new one gets the count of the pairs before it, so the
    // numbers run from 0 without gaps: after three pairs the next has 3.
    const auto property = properties_.try_emplace({changed, target}, countProperties()).first;
    timeline.property = property->second;
    for (const Value* key : sorted) {
        timeline.times.push_back(timeOf(key));
        timeline.curves.push_back(readCurve(*key));
        readKey(*key, timeline);
    }
    // Three keys of a translation have 6 numbers, which makes a width of 2. Attachments, draw
    // orders and events have no numbers here and get 0.
    timeline.width = timeline.values.size() / timeline.times.size();
    // The keys are sorted, so the last time is the greatest; the longest timeline decides the
    // duration.
    animation_->duration = std::max(animation_->duration, timeline.times.back());
    animation_->timelines.push_back(std::move(timeline));
}

// --- numbers

void AnimationReader::readNumbers(const NumberTimeline& form, const Value& keys, int target) {
    // Points to the first member; `setup[i]` below reaches the second one, so x and y of a pair
    // must lie side by side. Constraints have no such pointer, and their values are taken as they
    // are.
    const float* setup = form.setup ? &(data_.bones[size_t(target)].setup.*form.setup) : nullptr;
    const float lengthScale = getLengthScale(form.kind, target);
    add(form.kind, target, -1, keys, [&](const Value& key, Timeline& timeline) {
        for (size_t i = 0; i < form.fields.size(); ++i) {
            const Field& field = form.fields[i];
            float value = key[field.name].toFloat(field.usual) * (field.isLength ? lengthScale : 1);
            // The file tells the difference from the setup pose. An angle of 10 on a bone set up
            // at 30 becomes 40; a scale of 1.5 on one of 2 becomes 3.
            if (setup) value = form.kind == Kind::Scale ? setup[i] * value : setup[i] + value;
            // A rotation has one field, so the last value is that of the key before. The first key
            // has none and stays as it is.
            if (form.kind == Kind::Rotate && !timeline.values.empty()) {
                // The short way round from the key before, so that nobody has to ask later.
                const float last = timeline.values.back();
                // After 170, a key of -170 differs by -340, which the short way makes 20. The key
                // is stored as 190, and blending turns the bone by 20 degrees only.
                value = last + shortWay(value - last);
            }
            timeline.values.push_back(value);
        }
    });
}

float AnimationReader::getLengthScale(Kind kind, int target) const {
    if (kind != Kind::PathPosition && kind != Kind::PathSpacing) return scale_;
    // The cast holds because these two kinds occur only in the "path" group, for which
    // `findTarget` looks among path constraints alone.
    const auto& path = static_cast<const PathConstraint&>(*data_.constraints[size_t(target)]);
    return kind == Kind::PathPosition ? path.getPositionScale(scale_)
                                      : path.getSpacingScale(scale_);
}

// --- slots

void AnimationReader::readSlot(const std::string& name, const Value& keys, int slot) {
    // Adds four numbers, so a key has a width of 4 with one colour and 8 with two, light before
    // dark.
    const auto put = [](const Color4F& c, Timeline& timeline) {
        timeline.values.insert(timeline.values.end(), {c.r, c.g, c.b, c.a});
    };
    if (name == "attachment") {
        SlotData& data = data_.slots[size_t(slot)];
        add(Kind::Attachment, slot, slot, keys, [&](const Value& key, Timeline& timeline) {
            // The name becomes the number that this slot has for it, which is what
            // `Timeline::choose` hands to the skeleton.
            timeline.choices.push_back(chooseName(data, key["name"].asString()));
        });
    } else if (name == "color") {
        add(Kind::Color, slot, slot, keys,
            [&](const Value& key, Timeline& timeline) { put(readColor(key["color"]), timeline); });
    } else if (name == "twoColor") {
        add(Kind::TwoColor, slot, slot, keys, [&](const Value& key, Timeline& timeline) {
            put(readColor(key["light"]), timeline);
            put(readColor(key["dark"]), timeline);
        });
    } else {
        complainOnce("slots " + name);
    }
}

void AnimationReader::readDeforms(const Value& bySkin) {
    for (const auto& [skinName, bySlot] : bySkin.members()) {
        // Null for an unknown skin. Each attachment below it is then reported and skipped.
        const Skin* skin = data_.findSkin(skinName);
        for (const auto& [slotName, byAttachment] : bySlot.members()) {
            const int slot = requireSlot(data_, slotName);
            for (const auto& [name, keys] : byAttachment.members()) {
                Attachment* attachment = nullptr;
                if (skin && slot >= 0) {
                    // The same name can have different numbers in different slots, so it is looked
                    // up in the slot at hand.
                    attachment =
                        skin->find(size_t(slot), chooseName(data_.slots[size_t(slot)], name));
                }
                if (attachment) {
                    readDeform(keys, slot, *attachment);
                } else {
                    complain(data_, "there is no attachment \"" + name + "\" to deform");
                }
            }
        }
    }
}

void AnimationReader::readDeform(const Value& keys, int slot, Attachment& attachment) {
    // An attachment gets its list of moved vertices once, with two numbers for each point, all 0.
    // Later animations find the index set and use the same list, so their timelines share a target
    // and with it a property.
    if (attachment.deform < 0) {
        attachment.deform = int(data_.deforms.size());
        data_.deforms.emplace_back(attachment.countMovable() * 2);
    }
    const size_t count = data_.deforms[size_t(attachment.deform)].size();
    add(Kind::Deform, attachment.deform, slot, keys, [&](const Value& key, Timeline& timeline) {
        // Each key starts from zeros and has the full count, however few numbers the file gives.
        // With a count of 6, an offset of 2 and the numbers 5 and 6, a scale of 1 makes it 0 0 5 6
        // 0 0.
        std::vector<float> moved(count);
        const auto first = size_t(std::max(0, key["offset"].toInt()));
        const Value::Array& numbers = key["vertices"].items();
        // Numbers that would run past the end of the list are dropped.
        for (size_t i = 0; i < numbers.size() && first + i < count; ++i) {
            moved[first + i] = numbers[i].asFloat() * scale_;
        }
        timeline.values.insert(timeline.values.end(), moved.begin(), moved.end());
    });
}

// --- the whole skeleton

void AnimationReader::readEvents(const Value& keys) {
    // Events belong to no slot or bone; with target 0 throughout, they all share one property.
    add(Kind::Event, 0, -1, keys, [&](const Value& key, Timeline& timeline) {
        const std::string& name = key["name"].asString();
        const Event* known = data_.findEvent(name);
        if (!known) complain(data_, "there is no event \"" + name + "\"");
        // An unknown event is added too, without usual values, so that times and events keep the
        // same length.
        timeline.events.push_back(readEvent(name, key, known));
    });
}

void AnimationReader::readDrawOrder(const Value& keys) {
    add(Kind::DrawOrder, 0, -1, keys, [&](const Value& key, Timeline& timeline) {
        const std::vector<int> order = readOrder(key["offsets"]);
        // Each key adds one number for every slot, also when its offsets are damaged, because
        // `Timeline::choose` counts on rows of that length.
        timeline.choices.insert(timeline.choices.end(), order.begin(), order.end());
    });
}

// The slots that are named go to places counted from their usual ones; the others fill the rest in
// their usual order.
std::vector<int> AnimationReader::readOrder(const Value& offsets) const {
    // -1 marks a place that is still free.
    std::vector<int> order(data_.slots.size(), -1);
    std::vector<bool> placed(data_.slots.size());
    for (const Value& record : offsets.items()) {
        const int slot = requireSlot(data_, record["slot"].asString());
        // In 64 bits, so that a huge offset cannot overflow the sum before it is compared.
        const int64_t place = int64_t(slot) + record["offset"].toInt();
        // The test for an unknown slot comes first, since the next one uses it as an index.
        // Refused as well are a slot named twice, a place outside the list and a place already
        // taken.
        if (slot < 0 || placed[size_t(slot)] || place < 0 || place >= int64_t(order.size()) ||
            order[size_t(place)] >= 0) {
            complain(data_, "a draw order is damaged");
            // Without offsets nothing can be refused, so this second call ends with the usual
            // order.
            return readOrder({});
        }
        order[size_t(place)] = slot;
        placed[size_t(slot)] = true;
    }
    // There are as many free places as slots left over, so `next` finds one each time. With 4
    // slots and slot 3 moved by -2, the places are first -1 3 -1 -1 and then 0 3 1 2.
    int next = 0;
    for (int& slot : order) {
        if (slot >= 0) continue;
        while (placed[size_t(next)]) ++next;
        slot = next++;
    }
    return order;
}

}  // namespace

void readAnimations(const Value& file, float scale, SkeletonData& data) {
    AnimationReader reader(data, scale);
    for (const auto& [name, groups] : file["animations"].members()) reader.read(name, groups);
    // Taken after the last animation, when the count covers the numbers of all timelines: each is
    // below it.
    data.propertyCount = reader.countProperties();
}

}  // namespace engine::skeleton
