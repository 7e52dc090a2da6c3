/*
 * Checks each skeleton source against the pictures, skins and sounds it refers to, makes its names
 * known, and writes it out with a page of its pictures and the atlas text that describes the page.
 * A skeleton that lists "actions" also becomes an animation that others can refer to like a clip.
 * The checks only report problems: the files are written all the same. The steps share the parsed
 * source and the Names, and the names of the animations have to be added before the actions are
 * looked up among them.
 */
#include "tools/assetc/animations/Skeletons.h"

#include <set>
#include <sstream>
#include <utility>

#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/base/Json.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/pictures/Atlas.h"

namespace assetc {

namespace {

// Spots and pictures are matched by index, so `pictures` must be the very list, in the same order,
// that the page was made from.
std::string atlasText(const std::string& texture, const Atlas& page,
                      const std::vector<const Picture*>& pictures, size_t folderLength) {
    std::ostringstream text;
    text << texture << "\nsize: " << page.width() << ',' << page.height()
         << "\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n";
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Picture& picture = *pictures[i];
        const std::string size =
            std::to_string(picture.width) + ", " + std::to_string(picture.height);
        // The region gets the name without its folder, as the attachments call it: with a folder
        // length of 12, "effect/boss/arm" becomes "arm". Size and original size are equal and the
        // offset is zero because the whole picture is on the page.
        text << picture.name.substr(folderLength)
             << "\n  rotate: false\n  xy: " << page.spots()[i].x << ", " << page.spots()[i].y
             << "\n  size: " << size << "\n  orig: " << size << "\n  offset: 0, 0\n  index: -1\n";
    }
    return text.str();
}

using Attachments = std::set<std::pair<std::string, std::string>>;  // slot and name

// What an animation shows must belong to a skin: without, the slot is empty, and nobody says so.
void checkShown(Workshop& workshop, const Json& json, const Attachments& known) {
    Problems& problems = workshop.problems;
    for (const auto& animation : members(json, json.root(), "animations", problems)) {
        for (const auto& slot : members(json, animation.value, "slots", problems)) {
            for (const auto& frame : list(json, slot.value, "attachment", problems)) {
                if (!frame.IsObject()) continue;
                const auto shown = frame.FindMember("name");
                if (shown == frame.MemberEnd() || !shown->value.IsString()) continue;  // none
                const std::string name = shown->value.GetString();
                // Slot and name must match together: a "sword" that skins hold only for the slot
                // "belt" is still missing when an animation shows it in "hand".
                if (known.count({slot.name.GetString(), name}) > 0) continue;
                problems.add(
                    json.placeOf(shown->value),
                    "no skin has \"" + name + "\" for the slot \"" + slot.name.GetString() + "\"");
            }
        }
    }
}

// Every attachment that shows a picture needs it: without, the whole skeleton fails to load.
void checkAttachments(Workshop& workshop, const Json& json, const std::string& folder) {
    Problems& problems = workshop.problems;
    const auto skins = json.root().FindMember("skins");
    if (skins == json.root().MemberEnd() || !skins->value.IsArray()) return;
    Attachments known;
    for (const auto& skin : skins->value.GetArray()) {
        for (const auto& slot : members(json, skin, "attachments", problems)) {
            const char* slotName = slot.name.GetString();
            // The plain index is allowed here because the loop around it only runs when the skin
            // has "attachments" as an object.
            for (const auto& attachment : members(json, skin["attachments"], slotName, problems)) {
                // Noted before the type is looked at, so that attachments without a picture count
                // as known too when the animations are checked.
                known.emplace(slotName, attachment.name.GetString());
                const std::string type = text(json, attachment.value, "type", problems);
                // An attachment without a type is a region, so it needs a picture as well.
                if (!type.empty() && type != "region" && type != "mesh") continue;
                std::string name = text(json, attachment.value, "path", problems);
                // The path names the picture, and the attachment's own name serves only when there
                // is none. The animations, however, go by the attachment's name, which is why that
                // one is kept in `known`.
                if (name.empty()) name = attachment.name.GetString();
                if (!workshop.drawings.find(folder + name)) {
                    problems.add(json.placeOf(attachment.name),
                                 "there is no picture \"" + folder + name + "\"");
                }
            }
        }
    }
    // Has to wait until all skins are read, since an animation may show what only the last of them
    // holds.
    checkShown(workshop, json, known);
}

void checkSounds(Workshop& workshop, const Json& json) {
    for (const auto& event : members(json, json.root(), "events", workshop.problems)) {
        const std::string file = text(json, event.value, "audio", workshop.problems);
        // The sound is looked up in the output under the name as written, so it must be there
        // before the skeletons are made. An event without "audio" makes no sound and is passed
        // over.
        if (file.empty() || workshop.output.has(file)) continue;
        workshop.problems.add(json.placeOf(event.name), "there is no file \"" + file + "\"");
    }
}

void addNames(Workshop& workshop, const Json& json, const std::string& skeleton) {
    for (const auto& animation : members(json, json.root(), "animations", workshop.problems)) {
        // The number is 0 for all, since only the name matters here. Names::find therefore gives 0
        // for known and unknown names alike, and the difference is the problem it reports.
        workshop.names.add("animation of the skeleton \"" + skeleton + "\"",
                           animation.name.GetString(), 0, json.placeOf(animation.name));
    }
    const auto skins = json.root().FindMember("skins");
    if (skins == json.root().MemberEnd() || !skins->value.IsArray()) return;
    for (const auto& skin : skins->value.GetArray()) {
        workshop.names.add("skin of the skeleton \"" + skeleton + "\"",
                           text(json, skin, "name", workshop.problems), 0, json.placeOf(skin));
    }
}

void makeActions(Workshop& workshop, const Json& json, const std::string& name) {
    const auto actions = list(json, json.root(), "actions", workshop.problems);
    if (actions.Empty()) return;
    const auto size = json.root().FindMember("skeleton");
    if (size == json.root().MemberEnd()) {
        return workshop.problems.add(json.placeOf(json.root()),
                                     "a picture needs the size of its \"skeleton\"");
    }
    // Half the size, cut to a whole number, gives boxes around the origin: 101 by 60 becomes -50,
    // -30, 50, 30. Each action gets this same box twice.
    const int x = int(decimal(json, size->value, "width", 0, workshop.problems) / 2);
    const int y = int(decimal(json, size->value, "height", 0, workshop.problems) / 2);
    std::vector<std::string> animations;
    for (const auto& action : actions) {
        // An entry that is no text still takes its place, so the actions after it keep their
        // numbers. Its empty name is reported as unknown by the look-up, since Names accepts no
        // empty name.
        animations.push_back(action.IsString() ? action.GetString() : "");
        workshop.names.find("animation of the skeleton \"" + name + "\"", animations.back(),
                            json.placeOf(action));
    }
    // Takes the next free animation number, so making the skeletons before or after the clips
    // changes the numbers of both.
    addAnimation(workshop.names, name, animations, json.placeOf(*actions.Begin()));
    workshop.output.write("ANIMATION/" + name + ".sp", [&](zok::DataOutputStreamEx& out) {
        out.writeShort(0);
        out.writeShort(static_cast<int>(animations.size()));
        for (const std::string& animation : animations) {
            out.writeUTF(animation);
            for (int box = 0; box < 2; ++box) {
                for (const int corner : {-x, -y, x, y}) out.writeShort(corner);
            }
        }
    });
}

}  // namespace

void makeSkeletons(Workshop& workshop) {
    for (const std::string& path : filesIn(workshop.sources + "/skeletons", ".json")) {
        const std::string name = baseName(path);
        const std::string folder = "effect/" + name + "/";
        const std::string source = readText(path);
        const Json json(path, source, workshop.problems);
        workshop.names.add("skeleton", name, 0, {path, 0});
        checkAttachments(workshop, json, folder);
        checkSounds(workshop, json);
        addNames(workshop, json, name);
        makeActions(workshop, json, name);

        const std::vector<const Picture*> pictures = workshop.drawings.in(folder);
        const Atlas page(pictures, workshop.problems);
        page.makePage("EFFECT/" + name + ".png", workshop);
        workshop.output.write("EFFECT/" + name + ".atlas",
                              atlasText(name + ".png", page, pictures, folder.size()));
        // The text goes out just as it was read: Json parses a copy of its own and leaves `source`
        // untouched.
        workshop.output.write("EFFECT/" + name + ".json", source);
    }
}

}  // namespace assetc
