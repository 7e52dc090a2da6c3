#pragma once

#include "engine/base/Value.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine::skeleton {

// The steps of reading a skeleton file, in their order. What is damaged is logged and left out.

// False when there are no bones.
bool readBonesAndSlots(const Value& file, float scale, SkeletonData& data);
void readConstraints(const Value& file, float scale, SkeletonData& data);
void readSkins(const Value& file, float scale, const Atlas* atlas, SkeletonData& data);
void readAnimations(const Value& file, float scale, SkeletonData& data);

// --- what several of them need

void complain(const SkeletonData& data, const std::string& fault);
// From 6 or 8 hexadecimal digits; white when it is something else.
Color4F readColor(const Value& digits);
// What the record leaves out is as in `usual`, which may be null.
RefPtr<Event> readEvent(const std::string& name, const Value& record, const Event* usual);
// The position of the name, logged and -1 when it is missing.
int requireBone(const SkeletonData& data, const std::string& name);
int requireSlot(const SkeletonData& data, const std::string& name);
// The number that the slot gives to an attachment's name, new ones included; -1 for an empty name.
int chooseName(SlotData& slot, const std::string& name);
// The position of a constraint of that kind, or -1.
int findConstraint(const SkeletonData& data, Constraint::Kind kind, const std::string& name);

}  // namespace engine::skeleton
