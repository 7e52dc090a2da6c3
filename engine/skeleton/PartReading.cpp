/*
 * Reads the bones, slots and events of a skeleton file, and holds the helpers that the other
 * reading steps share. Bones come first because slots look them up by name, and slots give numbers
 * to the names of their attachments through `chooseName`. A name that cannot be found is logged
 * and yields -1, and each caller decides what becomes of it.
 */
#include <charconv>

#include "engine/base/Log.h"
#include "engine/skeleton/Reading.h"

namespace engine::skeleton {

namespace {

Inherit readInherit(const Value& name) {
    static constexpr std::pair<const char*, Inherit> kNames[] = {
        {"onlyTranslation", Inherit::Nothing},
        {"noRotationOrReflection", Inherit::Scale},
        {"noScale", Inherit::RotationAndReflection},
        {"noScaleOrReflection", Inherit::Rotation},
    };
    for (const auto& [text, inherit] : kNames) {
        if (name.asString() == text) return inherit;
    }
    // Also for a missing or unknown name.
    return Inherit::All;
}

BoneData readBone(const Value& record, float scale, const SkeletonData& data) {
    BoneData bone;
    bone.name = record["name"].asString();
    // The bone itself is not in `data` yet, so only earlier bones can be its parent. Others rely
    // on this order: the skeleton links to parents already built, and the followers of constraints
    // are found in one pass. A parent that is not found leaves -1, which makes the bone a root.
    if (!record["parent"].isNull()) bone.parent = requireBone(data, record["parent"].asString());
    // Lengths and offsets take the scale of the file; angles and factors do not.
    bone.length = record["length"].asFloat() * scale;
    bone.setup.x = record["x"].asFloat() * scale;
    bone.setup.y = record["y"].asFloat() * scale;
    bone.setup.rotation = record["rotation"].asFloat();
    bone.setup.scaleX = record["scaleX"].asFloat(1);
    bone.setup.scaleY = record["scaleY"].asFloat(1);
    bone.setup.shearX = record["shearX"].asFloat();
    bone.setup.shearY = record["shearY"].asFloat();
    bone.inherit = readInherit(record["transform"]);
    bone.onlyInSkins = record["skin"].asBool();
    return bone;
}

SlotBlend readBlend(const Value& name) {
    if (name.asString() == "additive") return SlotBlend::Additive;
    if (name.asString() == "multiply") return SlotBlend::Multiply;
    if (name.asString() == "screen") return SlotBlend::Screen;
    return SlotBlend::Normal;
}

SlotData readSlot(const Value& record, const SkeletonData& data) {
    SlotData slot;
    slot.name = record["name"].asString();
    // A slot without a bone keeps its place in the draw order.
    slot.bone = std::max(0, requireBone(data, record["bone"].asString()));
    // Enters the name among the slot's choices, or gives -1 when the slot starts out empty.
    slot.setupChoice = chooseName(slot, record["attachment"].asString());
    slot.setup.light = readColor(record["color"]);
    // Only a slot with a dark colour in the file is tinted with two colours.
    slot.twoColored = record["dark"].isString();
    if (slot.twoColored) slot.setup.dark = readColor(record["dark"]);
    slot.blend = readBlend(record["blend"]);
    return slot;
}

}  // namespace

bool readBonesAndSlots(const Value& file, float scale, SkeletonData& data) {
    const Value& header = file["skeleton"];
    data.size = Size(header["width"].asFloat(), header["height"].asFloat()) * scale;
    for (const Value& bone : file["bones"].items()) {
        data.bones.push_back(readBone(bone, scale, data));
    }
    // Must come before the slots: one whose bone is missing falls back to bone 0, which has to
    // exist.
    if (data.bones.empty()) return false;
    for (const Value& slot : file["slots"].items()) data.slots.push_back(readSlot(slot, data));
    for (const auto& [name, event] : file["events"].members()) {
        data.events.push_back(readEvent(name, event, nullptr));
    }
    return true;
}

// --- what several steps need

void complain(const SkeletonData& data, const std::string& fault) {
    log("%s: %s", data.name.c_str(), fault.c_str());
}

Color4F readColor(const Value& digits) {
    const std::string& text = digits.asString();
    if (text.size() != 6 && text.size() != 8) return {};
    // The last channel stays 1 when there are only six digits.
    float channels[4] = {1, 1, 1, 1};
    for (size_t i = 0; i < text.size(); i += 2) {
        // Stays 255 when the two characters are no hexadecimal number. "ff8000" gives 1, 128 / 255
        // = 0.502 and 0.
        unsigned value = 255;
        std::from_chars(&text[i], &text[i] + 2, value, 16);
        channels[i / 2] = float(value) / 255;
    }
    return {channels[0], channels[1], channels[2], channels[3]};
}

RefPtr<Event> readEvent(const std::string& name, const Value& record, const Event* usual) {
    const auto event = RefPtr<Event>::adopt(new Event);
    // Without a usual event the new one stands in for it, so each missing field falls back to its
    // own default.
    if (!usual) usual = event.get();
    event->name = name;
    event->intValue = record["int"].toInt(usual->intValue);
    event->floatValue = record["float"].asFloat(usual->floatValue);
    event->stringValue = record["string"].toString(usual->stringValue);
    event->audioPath = record["audio"].toString(usual->audioPath);
    event->volume = record["volume"].asFloat(usual->volume);
    event->balance = record["balance"].asFloat(usual->balance);
    return event;
}

// The result may be -1, so it must be checked before it serves as an index.
int requireBone(const SkeletonData& data, const std::string& name) {
    const int bone = data.findBone(name);
    if (bone < 0) complain(data, "there is no bone \"" + name + "\"");
    return bone;
}

int requireSlot(const SkeletonData& data, const std::string& name) {
    const int slot = data.findSlot(name);
    if (slot < 0) complain(data, "there is no slot \"" + name + "\"");
    return slot;
}

int chooseName(SlotData& slot, const std::string& name) {
    if (name.empty()) return -1;
    const auto known = std::find(slot.choices.begin(), slot.choices.end(), name);
    // Taken before the name is added, as `push_back` may make `known` invalid. For a new name it
    // equals the old size, which is just where the name lands: the third name gets 2.
    const auto position = int(known - slot.choices.begin());
    if (known == slot.choices.end()) slot.choices.push_back(name);
    return position;
}

}  // namespace engine::skeleton
