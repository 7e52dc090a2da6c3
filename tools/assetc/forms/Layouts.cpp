#include "tools/assetc/forms/Layouts.h"

#include <filesystem>
#include <set>

#include "tools/assetc/base/Json.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

class Layout {
public:
    Layout(Workshop& workshop, const std::string& file, const Json& json)
        : workshop_(workshop), file_(file), json_(json) {}

    void check() {
        const rapidjson::Value* root = json_.find(json_.root(), "root");
        if (!root || !root->IsObject()) {
            problem(json_.root(), "the layout has no \"root\"");
            return;
        }
        checkElement(*root, "");
        const rapidjson::Value* timeline = json_.find(json_.root(), "timeline");
        if (timeline) checkTimeline(*timeline);
        json_.refuseOthers(json_.root(), workshop_.problems);
    }

private:
    void problem(const rapidjson::Value& at, const std::string& sentence) {
        workshop_.problems.add(json_.placeOf(at), sentence);
    }
    std::string textOf(const rapidjson::Value& object, const char* member) {
        return text(json_, object, member, workshop_.problems);
    }

    // `path` leads from the root to the element.
    void checkElement(const rapidjson::Value& element, const std::string& path) {
        paths_.insert(path);
        if (!path.empty()) {
            workshop_.names.add("element of \"" + file_ + "\"", path, 0, json_.placeOf(element));
        }
        for (const char* member : {"picture", "normal", "pressed", "disabled"}) {
            const std::string picture = textOf(element, member);
            if (!picture.empty() && !workshop_.output.has(picture) &&
                workshop_.names.ifKnown("sprite frame", picture) < 0) {
                problem(element, "there is no picture \"" + picture + "\"");
            }
        }
        workshop_.shownTexts.emplace_back(textOf(element, "text"), json_.placeOf(element));
        const std::string file = textOf(element, "file");
        if (!file.empty() && !workshop_.output.has(file)) {
            problem(element, "there is no layout \"" + file + "\"");
        }
        checkLook(element);
        for (const auto& child : list(json_, element, "children", workshop_.problems)) {
            checkElement(child, path + (path.empty() ? "" : "/") + textOf(child, "name"));
        }
    }

    // What only the game reads, in "engine/layout/Layout.cpp".
    void checkLook(const rapidjson::Value& element) {
        for (const char* member : {"type", "color", "font", "align", "direction"}) {
            textOf(element, member);
        }
        for (const char* member : {"rotation", "opacity", "z", "fontSize"}) {
            decimal(json_, element, member, 0, workshop_.problems);
        }
        for (const char* member : {"visible", "clip"}) {
            yes(json_, element, member, workshop_.problems);
        }
        for (const char* member : {"position", "anchor", "size", "scale", "insets", "innerSize"}) {
            json_.find(element, member);
        }
    }

    void checkTimeline(const rapidjson::Value& timeline) {
        const int end = number(json_, timeline, "end", 0, workshop_.problems);
        if (end < 1) problem(timeline, "the timeline has no last frame, and somebody waits for it");
        decimal(json_, timeline, "fps", 0, workshop_.problems);
        if (const rapidjson::Value* animations = json_.find(timeline, "animations")) {
            for (const auto& animation : animations->GetObject()) {
                const auto& range = animation.value;
                workshop_.names.add("animation of \"" + file_ + "\"", animation.name.GetString(), 0,
                                    json_.placeOf(animation.name));
                if (!range.IsArray() || range.Size() != 2 || !range[0].IsInt() ||
                    !range[1].IsInt() || range[0].GetInt() > range[1].GetInt() ||
                    range[1].GetInt() > end) {
                    problem(animation.name, "\"" + std::string(animation.name.GetString()) +
                                                "\" lies outside the timeline");
                }
            }
        }
        for (const auto& track : list(json_, timeline, "tracks", workshop_.problems)) {
            textOf(track, "key");
            list(json_, track, "frames", workshop_.problems);
            const std::string node = textOf(track, "node");
            if (paths_.count(node) == 0) problem(track, "there is no element \"" + node + "\"");
        }
    }

    Workshop& workshop_;
    std::string file_;
    const Json& json_;
    std::set<std::string> paths_;
};

}  // namespace

void makeLayouts(Workshop& workshop) {
    namespace fs = std::filesystem;
    const fs::path folder = workshop.sources + "/layouts";
    std::vector<std::pair<std::string, std::string>> layouts;  // the game's name and the source
    std::error_code missing;
    for (const auto& entry : fs::recursive_directory_iterator(folder, missing)) {
        if (entry.path().extension() != ".json") continue;
        fs::path name = fs::relative(entry.path(), folder);
        layouts.emplace_back("wqui/" + name.replace_extension(".csb").generic_string(),
                             entry.path().string());
    }
    // All of them first: they may hold each other.
    for (const auto& [name, source] : layouts) workshop.output.write(name, readText(source));
    for (const auto& [name, source] : layouts) {
        const Json json(source, readText(source), workshop.problems);
        Layout(workshop, name, json).check();
    }
}

}  // namespace assetc
