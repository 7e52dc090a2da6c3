/*
 * Turns the pictures under "actor/" into animations, each with a page of pictures and a binary
 * clip. makeClips() groups and sorts the pictures, registers the names, and then has makeClip()
 * write both files from one Atlas. The position of a picture in its sorted list is at once its
 * action, frame, part and box number, so this order must not change between the steps.
 * findPicture() later turns a name into these numbers.
 */
#include "Clips.h"

#include <algorithm>

#include "Atlas.h"

namespace assetc {

namespace {

// Each animation has its own kind of action names, so "coin" may occur in several animations.
std::string actionsOf(const std::string& animation) {
    return "action of \"" + animation + "\"";
}

// What can be hit and what hits: the middle of the picture, without its glow and its tips.
void writeBox(zok::DataOutputStreamEx& out, const Picture& picture) {
    // Half the extent of a box that covers 70 percent. A picture 100 wide gives -35 to 35, and one
    // 10 wide gives -3 to 3, as the division cuts off.
    const int x = picture.width * 35 / 100, y = picture.height * 35 / 100;
    for (const int corner : {-x, -y, x, y}) out.writeShort(corner);
}

// One key frame for each action, which shows one whole picture around the origin.
void writeClip(zok::DataOutputStreamEx& out, const std::string& name,
               const std::vector<const Picture*>& pictures, const std::vector<Spot>& spots) {
    // The stream has no labels, so the order of the writes and the width of each number are the
    // format itself. Changing either shifts everything after it.
    const int count = static_cast<int>(pictures.size());
    const auto firstIndexes = [&] {
        // Writes one number more than there are items: item i reaches from entry i to entry i + 1.
        // Three items give 0, 1, 2, 3.
        for (int i = 0; i <= count; ++i) out.writeShort(i);
    };
    const auto ones = [&] {
        for (int i = 0; i < count; ++i) out.writeChar(1);
    };

    out.writeChar(0);
    out.writeChar(1);  // pictures
    out.writeUTF(name + ".png");
    out.writeChar(0);

    out.writeShort(count);  // modules
    for (int i = 0; i < count; ++i) {
        out.writeChar(0);
        for (const int number : {spots[i].x, spots[i].y, pictures[i]->width, pictures[i]->height}) {
            out.writeShort(number);
        }
    }
    for (int i = 0; i < 3; ++i) out.writeShort(0);  // nothing that a player reads

    out.writeShort(count);  // frames, each with the boxes of its own number
    for (int i = 0; i < count; ++i) {
        // The frame's number goes out as a single byte, which is why makeClip() refuses more than
        // 256 pictures.
        out.writeChar(i);
        out.writeChar(i);
    }
    ones();
    firstIndexes();

    out.writeShort(count);  // parts
    for (int i = 0; i < count; ++i) {
        out.writeChar(0);
        // Part i shows module i, moved by half its size so that its middle lies on the origin. A
        // width of 15 gives -7.
        for (const int number :
             {i, -pictures[i]->width / 2, -pictures[i]->height / 2, 0, 0, -1, 0}) {
            out.writeShort(number);
        }
    }

    out.writeShort(count);  // actions
    for (int i = 0; i < count; ++i) out.writeChar(0);
    ones();
    firstIndexes();

    out.writeShort(count);  // key frames
    for (int i = 0; i < count; ++i) {
        for (int value = 0; value < 4; ++value) out.writeShort(0);
        out.writeChar(1);
        // Key frame i shows frame i, which completes the chain from action to picture.
        for (const int number : {i, -1, 0, 0, 0, 0}) out.writeShort(number);
    }

    out.writeShort(count);  // boxes
    out.writeShort(count);
    // Both kinds of box get the same values. All boxes of the first kind must come before those of
    // the second, as their two counts stand ahead.
    for (int round = 0; round < 2; ++round) {
        for (const Picture* picture : pictures) writeBox(out, *picture);
    }
    out.writeShort(0);
    out.writeShort(0);  // colours
}

void makeClip(Workshop& workshop, const std::string& name,
              const std::vector<const Picture*>& pictures) {
    if (pictures.size() > 256) {
        workshop.problems.add(pictures[0]->place, "\"" + name + "\" has more than 256 actions");
        return;
    }
    // The page and the clip share these spots. Packing twice would risk a clip that points beside
    // its pictures.
    const Atlas page(pictures, workshop.problems);
    page.makePage("vfs/" + name + ".png", workshop);
    workshop.output.write("ANIMATION/" + name + ".actor", [&](zok::DataOutputStreamEx& out) {
        writeClip(out, name, pictures, page.spots());
    });
}

}  // namespace

void makeClips(Workshop& workshop) {
    // The map is sorted by name, so animations get their numbers in that order and not in the
    // order of the drawings.
    std::map<std::string, std::vector<const Picture*>> clips;
    for (const Picture* picture : workshop.drawings.in("actor/")) {
        const auto name = parts(picture->name, '/');
        // "actor/goods/coin" splits into three parts, of which the second names the animation and
        // the third the action.
        if (name.size() == 3) {
            clips[name[1]].push_back(picture);
        } else {
            workshop.problems.add(picture->place, "an action is named \"actor/ANIMATION/ACTION\"");
        }
    }
    for (auto& [name, pictures] : clips) {
        // Sorts by the action's number, then by the order of the tables, which alone decides among
        // pictures with equal numbers.
        std::sort(pictures.begin(), pictures.end(), [](const Picture* a, const Picture* b) {
            return std::make_pair(a->action, a->order) < std::make_pair(b->action, b->order);
        });
        std::vector<std::string> actions;
        for (const Picture* picture : pictures) {
            // The size of the list is the number this picture is about to get. Actions 0, 1, 3
            // fail at the third, where 2 is due, and so does a number used twice. A negative
            // number is not checked.
            if (picture->action >= 0 && picture->action != static_cast<int>(actions.size())) {
                workshop.problems.add(
                    picture->place,
                    "the actions of \"" + name + "\" are not numbered from 0 without a gap");
            }
            actions.push_back(parts(picture->name, '/')[2]);
        }
        addAnimation(workshop.names, name, actions, pictures[0]->place);
        makeClip(workshop, name, pictures);
    }
}

void addAnimation(Names& names, const std::string& animation,
                  const std::vector<std::string>& actions, const Place& place) {
    // The next free number is the count of animations so far, taken before this one is added.
    names.add("animation", animation, static_cast<int>(names.all("animation").size()), place);
    for (size_t i = 0; i < actions.size(); ++i) {
        names.add(actionsOf(animation), actions[i], static_cast<int>(i), place);
    }
}

PictureNumbers findPicture(Names& names, const std::string& picture, const Place& place) {
    const size_t slash = picture.find('/');
    // Without a slash the whole text is the animation and the action stays empty.
    const std::string animation = picture.substr(0, slash);
    const std::string action = slash == std::string::npos ? "" : picture.substr(slash + 1);
    if (names.ifKnown("animation", animation) < 0) {
        // Called with the place although its result is dropped. Returning here, with -1 for both,
        // avoids looking for an action in an unknown animation.
        names.find("animation", animation, place);
        return {};
    }
    return {names.ifKnown("animation", animation), names.find(actionsOf(animation), action, place)};
}

}  // namespace assetc
