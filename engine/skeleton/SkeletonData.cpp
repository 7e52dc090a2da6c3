/*
 * Turns the JSON of a skeleton into one data object and finds its parts by name. The reading steps
 * go in a fixed order, because skins refer to bones, slots and constraints by their positions in
 * lists that the earlier steps have filled. Lookups are linear searches in those lists.
 */
#include "engine/skeleton/SkeletonData.h"

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Json.h"
#include "engine/skeleton/Reading.h"

namespace engine::skeleton {

namespace {

// The first of several equal names wins.
template <class List>
int positionOf(const List& list, const std::string& name) {
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.name == name; });
    return found == list.end() ? -1 : int(found - list.begin());
}

template <class T>
T* findByName(const std::vector<RefPtr<T>>& list, const std::string& name) {
    for (const RefPtr<T>& item : list) {
        if (item->name == name) return item.get();
    }
    return nullptr;
}

}  // namespace

SkeletonData* SkeletonData::createFromFile(const std::string& file, const Atlas* atlas,
                                           float scale) {
    return createFromText(Files::get().readText(file), file, atlas, scale);
}

SkeletonData* SkeletonData::createFromText(const std::string& json, const std::string& name,
                                           const Atlas* atlas, float scale) {
    const Value file = parseJson(json);
    auto* data = new SkeletonData;
    // Handed to the autorelease pool before reading, so the early return below has nothing to
    // delete. Whoever keeps the result needs a reference of their own.
    data->autorelease();
    data->name = name;
    if (!readBonesAndSlots(file, scale, *data)) {
        log("no skeleton in %s", name.c_str());
        return nullptr;
    }
    readConstraints(file, scale, *data);
    readSkins(file, scale, atlas, *data);
    readAnimations(file, scale, *data);
    return data;
}

Animation* SkeletonData::findAnimation(const std::string& name) const {
    return findByName(animations, name);
}

Event* SkeletonData::findEvent(const std::string& name) const {
    return findByName(events, name);
}

// The pointer leads into the list itself, so adding a skin can make it dangle.
const Skin* SkeletonData::findSkin(const std::string& name) const {
    const int position = positionOf(skins, name);
    return position < 0 ? nullptr : &skins[size_t(position)];
}

int SkeletonData::findBone(const std::string& name) const {
    return positionOf(bones, name);
}

int SkeletonData::findSlot(const std::string& name) const {
    return positionOf(slots, name);
}

}  // namespace engine::skeleton
