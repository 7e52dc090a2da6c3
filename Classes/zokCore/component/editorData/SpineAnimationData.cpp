/*
 * Joins a skeleton, its atlas and the editor's list of actions into one object. createWithFileName
 * looks for an atlas under the skeleton's own name, then for a shared one through findAtlas; after
 * that it loads the skeleton and reads the actions last. An action's number is its place in the
 * list, and it leads through the animation's name to the boxes.
 */
#include "zokCore/component/editorData/SpineAnimationData.h"

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/skeleton/Atlas.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

const GlobleConfig& config() {
    return the<GlobleConfig>();
}

// From a skeleton's name to that of its atlas. A line of the file reads "atlas:skeleton,skeleton".
std::map<std::string, std::string> readAtlasMap() {
    std::map<std::string, std::string> result;
    std::string text = engine::Files::get().readText(config().atlasMapPath);
    // Otherwise the last skeleton on a line would keep a carriage return in its name and not be
    // found.
    Tools::replace_all(text, "\r\n", "\n");
    for (const std::string& line : Tools::split(text, "\n")) {
        const size_t colon = line.find(':');  // a line without one names an atlas and its skeleton
        // The line "ui:hero,boss" gives both hero and boss the atlas ui. Without a colon, substr
        // takes the whole line, so "tree" maps tree to itself.
        const std::string atlas = line.substr(0, colon);
        const std::string list = colon == std::string::npos ? line : line.substr(colon + 1);
        for (const std::string& skeleton : Tools::split(list, ",")) {
            // A skeleton that stands on two lines gets the atlas of the later one.
            if (!skeleton.empty()) result[skeleton] = atlas;
        }
    }
    return result;
}

}  // namespace

const std::map<std::string, std::string>& SpineAnimationData::loadAtlasMap() {
    // Read once per run: the configured path must be set before the first call, and later changes
    // to the file are not seen.
    static const std::map<std::string, std::string> atlases = readAtlasMap();
    return atlases;
}

std::string SpineAnimationData::findAtlas(const std::string& name) {
    const auto& atlases = loadAtlasMap();
    const auto found = atlases.find(name);
    if (found == atlases.end()) return {};
    const std::string path = config().getSpineAtlasDataPath(found->second);
    // An entry whose atlas file does not exist counts as no entry.
    return engine::Files::get().exists(path) ? path : std::string();
}

std::shared_ptr<const SpineAnimationData> SpineAnimationData::createWithFileName(
    const std::string& name) {
    std::string atlasPath = config().getSpineAtlasDataPath(name);
    if (!engine::Files::get().exists(atlasPath)) atlasPath = findAtlas(name);
    if (atlasPath.empty()) return nullptr;

    const auto* atlas = engine::skeleton::Atlas::createFromFile(atlasPath);
    ENGINE_ASSERT(atlas, "Error reading atlas file.");
    // Still needed where the assertion does not stop the program.
    if (!atlas) return nullptr;

    auto data = std::make_shared<SpineAnimationData>();
    // The skeleton is looked up under its own name even when its atlas belongs to others.
    data->skeleton_ =
        engine::skeleton::SkeletonData::createFromFile(config().getSpineJsonDataPath(name), atlas);
    if (!data->skeleton_) return nullptr;
    data->readActions(config().getSpineAnimationDataPath(name));
    return data;
}

void SpineAnimationData::readActions(const std::string& path) {
    InputStream in(path);
    // The first list matters to the editor only.
    for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
        // The texts vary in length, so this list has to be read through to reach the next one.
        in.ReadStringUTF8();
        for (int pairs = in.ReadJInt16(); pairs > 0 && !in.ranOut(); --pairs) {
            in.ReadStringUTF8();
            in.ReadJInt16();
        }
    }
    for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
        actions_.push_back(in.ReadStringUTF8());
        const Rect attack = readCorners(in);
        // The attack box stands before the collision box in the file. A name listed twice
        // overwrites its entry, so both actions then give the later boxes.
        boxes_[actions_.back()] = {attack, readCorners(in)};
    }
}

const std::string& SpineAnimationData::getActionNameByIndex(int action) const {
    static const std::string kNone;
    return hasAction(action) ? actions_[static_cast<size_t>(action)] : kNone;
}

const SpineAnimationData::Boxes& SpineAnimationData::findBoxes(int action) const {
    static const Boxes kNone;
    // at() finds its entry, because readActions stores boxes under each name that it lists.
    return hasAction(action) ? boxes_.at(actions_[static_cast<size_t>(action)]) : kNone;
}

int SpineAnimationData::getActionIndexByName(const std::string& name) const {
    // Searches from the back: with walk, hit, walk the name walk gives 2. An unknown name, or an
    // empty list, brings the index down to -1, which is the answer.
    int action = getActionCount() - 1;
    while (action >= 0 && getActionNameByIndex(action) != name) --action;
    return action;
}

const Rect& SpineAnimationData::getAttackBox(int action, int) const {
    return findBoxes(action).attack;
}

const Rect& SpineAnimationData::getCollisionBox(int action, int) const {
    return findBoxes(action).collision;
}

}  // namespace cc
