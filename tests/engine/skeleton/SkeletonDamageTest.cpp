/*
 * Damages skeleton and atlas files on purpose and plays whatever can still be read. countValues
 * and replaced walk the JSON tree in the same order, so a number below the count picks exactly one
 * value to swap. The damaged tree goes back to text, and play runs it through the ordinary reader.
 * No picture is compared: reaching the end without a crash is the test.
 */
#include <random>

#include "engine/service/Files.h"
#include "engine/service/Json.h"
#include "engine/skeleton/Atlas.h"
#include "tests/support/Skeletons.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

size_t countValues(const Value& value) {
    size_t count = 1;
    for (const Value& item : value.items()) count += countValues(item);
    for (const auto& [name, member] : value.members()) count += countValues(member);
    return count;
}

// A copy in which the value number `place` is another one.
Value replaced(const Value& value, size_t& place, const Value& by) {
    // The number is shared by reference through the whole recursion. After the hit at 0 the
    // decrement wraps to the largest size_t, so no later value matches.
    if (place-- == 0) return by;
    Value::Array items;
    for (const Value& item : value.items()) items.push_back(replaced(item, place, by));
    if (value.isArray()) return items;
    Value copy = value.isObject() ? Value::Object() : value;
    for (const auto& [name, member] : value.members()) copy.set(name, replaced(member, place, by));
    return copy;
}

class SkeletonDamageTest : public Stage {
protected:
    void play(const std::string& json, const skeleton::Atlas* atlas) {
        SkeletonNode* node = SkeletonNode::createWithData(readSkeleton(json, atlas));
        // A damaged file may be refused; one that still gives a node must get through all its
        // skins and animations.
        if (!node) return;
        scene->addChild(node);
        for (const auto& skin : node->getData()->skins) {
            node->setSkin(skin.name);
            for (const auto& animation : node->getData()->animations) {
                node->setAnimation(0, animation->name, true);
                frames();
                node->update(0.7f);
                frames();
            }
        }
        node->removeFromParent();
    }
};

TEST_F(SkeletonDamageTest, NoDamagedFileDoesHarm) {
    // A fixed seed damages the same places in each run, so a failure can be repeated.
    std::mt19937 random(1);
    TextureCache::get().addImage(plainPicture(kWhite, 8, 8), "puppets.png");
    const std::string list = Files::get().readText(SKELETONS "/puppets.atlas");
    const RefPtr<skeleton::Atlas> atlas = skeleton::Atlas::createFromText(list, "");
    const Value others[] = {{}, -1, 1000000, 1e30, "root", "mesh", Value::Array(), Value::Object()};
    for (const char* name : {"walker", "machine"}) {
        const Value file =
            parseJson(Files::get().readText(SKELETONS "/" + std::string(name) + ".json"));
        const size_t count = countValues(file);
        // A file that was not found would count far fewer values and leave hardly anything to
        // damage.
        ASSERT_GT(count, 500u);
        for (int i = 0; i < 150; ++i) {
            size_t place = random() % count;
            const Value damaged = replaced(file, place, others[random() % std::size(others)]);
            play(toJson(damaged), atlas.get());
        }
    }
    // An atlas whose text ends anywhere.
    for (size_t length = 0; length < 200; length += 3) {
        skeleton::Atlas::createFromText(list.substr(0, length), "");
    }
}

}  // namespace
