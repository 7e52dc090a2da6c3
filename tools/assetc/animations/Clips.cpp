/*
 * Groups the pictures under "actor/" by their middle name and has a ClipMaker write one clip for
 * each group, with moves from a source or else with pictures that stand still. An animation's
 * number is the count of those already known, so the order in which animations are added decides
 * the numbers in the game's files. The look-ups at the end read the same Names, so they find only
 * what was added before them.
 */
#include "tools/assetc/animations/Clips.h"

#include <algorithm>

#include "tools/assetc/animations/ClipMaker.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

std::string actionsOf(const std::string& animation) {
    return "action of \"" + animation + "\"";
}

// In the order of their numbers, where the tables give some, or else of the tables.
void sortStills(std::vector<const Picture*>& pictures, const std::string& animation,
                Problems& problems) {
    std::sort(pictures.begin(), pictures.end(), [](const Picture* a, const Picture* b) {
        return std::make_pair(a->action, a->order) < std::make_pair(b->action, b->order);
    });
    // The last picture has the highest number, so one below zero means that none is numbered. The
    // list must not be empty here.
    if (pictures.back()->action < 0) return;
    const Picture* wrong = nullptr;
    int free = 0;
    for (const Picture* picture : pictures) {
        if (picture->action == free) {
            ++free;
        } else if (!wrong) {
            // Only the first misfit is reported, but the count goes on to the end: 0, 1, 3 blames
            // the last picture and offers 2, and -1, 0, 1 blames the first and offers 2 as well.
            wrong = picture;
        }
    }
    if (wrong) {
        problems.add(wrong->place, "the next free \"action\" of \"" + animation + "\" is " +
                                       std::to_string(free));
    }
}

// The source of each animation that moves: the file of its name, or the one that lists it "for".
std::map<std::string, std::string> findMoves(Workshop& workshop) {
    std::map<std::string, std::string> paths;
    for (const std::string& path : filesIn(workshop.sources + "/clips", ".json")) {
        const Json json(path, readText(path), workshop.problems);
        std::string names = text(json, json.root(), "for", workshop.problems);
        // With a "for", the file's own name no longer counts: "a.json" for "b c" moves b and c,
        // but not a.
        if (names.empty()) names = baseName(path);
        for (const std::string& name : parts(names, ' ')) {
            if (paths.emplace(name, path).second) continue;
            workshop.problems.add({path, 0}, "another file moves \"" + name + "\" too");
        }
    }
    return paths;
}

// Without `moves`, which are reported under `path`, the pictures stand still.
void makeClip(Workshop& workshop, const std::string& name, std::vector<const Picture*> pictures,
              const std::string& path, const std::string& moves) {
    sortStills(pictures, name, workshop.problems);
    ClipMaker maker(workshop, name, pictures);
    if (!moves.empty()) {
        maker.addMoves(Json(path, moves, workshop.problems));
    } else {
        maker.addStills();
    }
    // The maker's list of actions is empty until the moves or the stills are added, so the names
    // can only be taken now.
    addAnimation(workshop.names, name, maker.actions(), pictures[0]->place);
    maker.write();
}

}  // namespace

void makeClips(Workshop& workshop, const WrittenMoves& written) {
    std::map<std::string, std::vector<const Picture*>> clips;
    for (const Picture* picture : workshop.drawings.in("actor/")) {
        const auto name = parts(picture->name, '/');
        if (name.size() == 3) {
            clips[name[1]].push_back(picture);
        } else {
            workshop.problems.add(picture->place, "an action is named \"actor/ANIMATION/ACTION\"");
        }
    }
    std::map<std::string, std::string> moves = findMoves(workshop);
    for (const auto& [name, pictures] : clips) {
        const auto found = written.find(name);
        const std::string& model = pictures[0]->movesLike;
        const std::string path = moves[model.empty() ? name : model];
        // Written moves go before the file, but they are looked up by the clip's own name, not by
        // that of its model.
        makeClip(workshop, name, pictures, path.empty() ? pictures[0]->place.file : path,
                 found != written.end() ? found->second : readText(path));
    }
    for (const auto& [name, path] : moves) {
        if (clips.count(name) > 0) continue;
        workshop.problems.add({path, 0}, "there are no pictures \"actor/" + name + "/...\"");
    }
}

void addAnimation(Names& names, const std::string& animation,
                  const std::vector<std::string>& actions, const Place& place) {
    // A refused name does not raise the count, so the numbers of the animations have no gaps.
    names.add("animation", animation, static_cast<int>(names.all("animation").size()), place);
    for (size_t i = 0; i < actions.size(); ++i) {
        names.add(actionsOf(animation), actions[i], static_cast<int>(i), place);
    }
}

std::vector<std::string> listActions(const Names& names, const std::string& animation) {
    return names.all(actionsOf(animation));
}

PictureNumbers findPicture(Names& names, const std::string& picture, const Place& place) {
    const size_t slash = picture.find('/');
    const std::string animation = picture.substr(0, slash);
    const std::string action = slash == std::string::npos ? "" : picture.substr(slash + 1);
    // Names::find gives 0 for an unknown name, which would pass for the first animation. So it is
    // called here only to report the problem, and both numbers stay -1.
    if (names.ifKnown("animation", animation) < 0) {
        names.find("animation", animation, place);
        return {};
    }
    return {names.ifKnown("animation", animation), names.find(actionsOf(animation), action, place)};
}

}  // namespace assetc
