/*
 * Builds forms in memory, opens them on gallery pages and then brings some controls into states
 * that the layouts alone don't give. KitForm adds the elements, and its calls after an add change
 * the element added last, so their order matters. Once openForm has returned the shown form,
 * controls are found in it by name, and hold puts fingers on the page afterwards. The sticks page
 * first writes its own animation files, which its form then names like any others.
 */
#include "engine/service/Files.h"
#include "tests/gallery/Page.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tools/assetc/animations/ClipFile.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIProgressBar.h"
#include "zokCore/component/ui/UISkillButton.h"

using cc::AnimationData;
using cc::UIManager;
using engine::Node;
using engine::Rect;
using engine::Vec2;

namespace gallery {

namespace {

// A form whose elements are drawn by the kit's pictures.
class KitForm : public Layouts {
public:
    // Opens a form at once, because count() and the methods that use it read the last form of the
    // list and need one to be there.
    explicit KitForm(const std::string& name) { form(name); }

    void text(const std::string& words, const Rect& box, const std::string& father = "") {
        // The number of elements so far is part of the name, so two labels with the same words in
        // one form still have different names.
        add("text" + words + std::to_string(count()), "label", box, father)
            .set("text", words)
            .set("font", "fonts/ziti_2.ttf")
            .set("fontSize", "18")
            .layout(UIManager::kDepth, 10);
    }
    KitForm& ground(const std::string& picture, int corner, const Rect& box,
                    const std::string& father = "") {
        add("ground" + std::to_string(count()), "nineSliceBox", box, father)
            .set("picture", picture);
        // One corner size serves all four sides. The ground stays the element added last, so a
        // caller can go on with set or layout on what is returned.
        for (const char* side : {"insetLeft", "insetRight", "insetTop", "insetBottom"}) {
            set(side, std::to_string(corner));
        }
        return *this;
    }
    // At one of the three places of the element that was added last.
    void shows(UIManager::FormDataType place, const std::string& animation, int action,
               int frame = -1) {
        auto& names = files.animations;
        const auto found = std::find(names.begin(), names.end(), animation);
        // A name that is not yet in the list gives its length, which is just the index it gets
        // when it is appended below. With "round" alone in the list, "tick" gets 1. The test for
        // the end must come before the push_back, which makes the iterator invalid.
        layout(place, int(found - names.begin()));
        if (found == names.end()) names.push_back(animation);
        // Counts on the enum to list the action and then the frame right behind each of the three
        // animation places.
        layout(UIManager::FormDataType(place + 1), action);
        layout(UIManager::FormDataType(place + 2), frame);
        layout(UIManager::kRecordKind, 3);
    }

private:
    size_t count() const { return files.forms.back().elements.size(); }
};

// Animations that are started again are looked up there.
cc::SceneCommonDataManager& readScenes() {
    auto& scenes = the<cc::SceneCommonDataManager>();
    scenes.initWithFile("Scene/scene.config");
    return scenes;
}

// Fingers that stay down on the page.
void hold(Node& page, const std::vector<Vec2>& places) {
    // Static, so that the fingers outlive both this call and the callback and stay down. Those of
    // an earlier page go when the next page's callback clears the list.
    static std::vector<Finger> fingers;
    page.scheduleOnce(
        "hold",
        [places](float) {
            // The press comes from a scheduled callback, after the page function has gone on, and
            // therefore the places are captured by value.
            fingers.clear();
            for (const Vec2 place : places) fingers.emplace_back().press(place);
        },
        0);
}

// Buttons at rest and pressed; check boxes that are off, on and of no use; and a
// group that turns over two cards.
void showButtons(Node& page) {
    readScenes();
    KitForm form("buttons");
    const char* const kWords[] = {"Start", "Pressed", "Held"};
    const char* const kLooks[] = {"ember", "ember", "mint"};
    for (int i = 0; i < 3; ++i) {
        const std::string name = "bt" + std::to_string(i);
        const Rect box(20 + 150.0f * float(i), 40, 140, 66);
        form.add(name, "button", box);
        // Ground and words get the same box as the button that is their father: a child's box is
        // measured in the form, not from its father's corner.
        form.ground("kit/button-" + std::string(kLooks[i]) + ".png", 24, box, name);
        form.text(kWords[i], box, name);
    }
    for (int i = 0; i < 4; ++i) {
        // The first two and the last two differ in pressLook. One of each pair is held below, so
        // that both looks can be seen next to a button at rest.
        form.add("round" + std::to_string(i), "button", {60 + 100.0f * float(i), 130, 60, 60});
        form.shows(UIManager::kAnimation, "round", 4);
        form.shows(UIManager::kSecondAnimation, "round", 0);
        form.set("pressLook", i < 2 ? "0" : "1");
    }

    // Check boxes let touches through; here they are not for the gallery.
    form.add("ground", "animationBox", {0, 220, 480, 320})
        .layout(UIManager::kDepth, -1)
        .set("touchMode", "1");
    const char* const kKinds[] = {"switch", "tick", "tab"};
    const char* const kStates[] = {"off", "on", "disabled"};
    for (int kind = 0; kind < 3; ++kind) {
        for (int state = 0; state < 3; ++state) {
            form.add(std::string(kKinds[kind]) + kStates[state], "checkBox",
                     {30 + 145.0f * float(state), 230 + 75.0f * float(kind), 130, 50});
            // All three boxes of a kind get the same three actions; what sets them apart is
            // "checked" and, for the last, the call after the form is open.
            form.shows(UIManager::kAnimation, kKinds[kind], 0);
            form.shows(UIManager::kSecondAnimation, kKinds[kind], 1);
            form.shows(UIManager::kThirdAnimation, kKinds[kind], 2);
            form.set("checked", state == 1 ? "1" : "0").set("displayMode", kind == 1 ? "1" : "0");
        }
    }

    // The group refers to its boxes and layers by name, although they are added only below.
    // Whoever renames "first" or "card1" there must change the lists here as well.
    form.add("group", "layerGroup", {0, 470, 480, 60})
        .layout(UIManager::kDepth, 20)
        .set("boxes", "first|second")
        .set("layers", "card1|card2")
        .set("layersBehind", "1")
        .set("hiddenDepth", "-10");
    const char* const kBoxes[] = {"first", "second"};
    for (int i = 0; i < 2; ++i) {
        const Rect tab(60 + 140.0f * float(i), 480, 130, 50);
        form.add(kBoxes[i], "checkBox", tab, "group").set("checked", i == 0 ? "1" : "0");
        form.shows(UIManager::kAnimation, "tab", 0);
        form.shows(UIManager::kSecondAnimation, "tab", 1);
        form.text(i == 0 ? "Planes" : "Wings", tab, kBoxes[i]);

        // The second card lies 30 further right and 20 further down than the first, so an edge of
        // the one behind stays in sight.
        const Rect card(40 + 30.0f * float(i), 528 + 20.0f * float(i), 360, 260);
        const std::string name = "card" + std::to_string(i + 1);
        form.add(name, "animationBox", card).layout(UIManager::kDepth, 18);
        form.ground(i == 0 ? "kit/card-gold.png" : "kit/card-bright.png", 16, card, name);
        form.text(i == 0 ? "The card of the planes" : "The card of the wings",
                  {card.minX(), card.minY(), card.size.width, 40}, name);
    }

    cc::UIBase* shown = openForm(page, form, "buttons");
    for (const char* kind : kKinds) {
        // Set on the opened controls, because the layouts above only say whether a box is checked.
        shown->findChildByName<cc::UICheckBox*>(std::string(kind) + "disabled")->setSelect(false);
    }
    // A form counts y from the top, a finger from the bottom of a page that is 854 high. The
    // middle of "bt1" is at 40 + 33 = 73 in the form, so the finger goes to 854 - 73 = 781. The
    // others hold "bt2", "round1" and "round3" in the same way.
    hold(page, {{240, 781}, {390, 781}, {190, 694}, {390, 694}});
}

// Bars that grow from each edge, with trails that are still on their way; sectors; sliders.
void showBars(Node& page) {
    KitForm form("bars");
    // Opens with 90 percent, more than the bar shows in the end; the loop at the end of the page
    // lowers it, and that gives the trail its way to go.
    const auto addShip = [&](int number, const Rect& box, bool radial, int direction) {
        form.add("ship" + std::to_string(number), "bar", box)
            .set("picture", "ship.png")
            .set("percent", "90")
            .set("direction", std::to_string(direction))
            .set("radial", radial ? "1" : "0")
            .set("trail", "1")
            .set("trailPicture", "ship.png")
            .set("trailColour", "0x70FFFFFF")
            .set("trailSpeed", "60");
    };
    // Numbers 0 to 3 are the straight bars, one for each direction, and 4 and 5 the sectors. The
    // last loop tells them apart by these numbers.
    for (int i = 0; i < 4; ++i) addShip(i, {15 + 115.0f * float(i), 30, 110, 130}, false, i);
    for (int i = 0; i < 2; ++i) addShip(4 + i, {80 + 180.0f * float(i), 180, 130, 130}, true, i);

    const char* const kLooks[] = {"mint", "cyan", "amber", "ember"};
    for (int i = 0; i < 4; ++i) {
        const float y = 350 + 45.0f * float(i);
        form.ground("kit/bar-back.png", 10, {60, y, 360, 26});
        // Set in by 3 on every side of its ground, 354 by 20 within 360 by 26, and one depth
        // higher so that the ground doesn't cover it. The four are filled to 20, 45, 70 and 95
        // percent.
        form.add("gauge" + std::to_string(i), "bar", {63, y + 3, 354, 20})
            .layout(UIManager::kDepth, 1)
            .set("picture", "kit/bar-" + std::string(kLooks[i]) + ".png")
            .set("capInsets", "8|7|32|2")
            .set("direction", i % 2 ? "1" : "0")
            .set("percent", std::to_string(20 + 25 * i));
    }
    for (int i = 0; i < 3; ++i) {
        form.add("slider" + std::to_string(i), "slider", {120, 570 + 80.0f * float(i), 240, 22})
            .set("picture", "kit/dial-back.png")
            .set("colour", i == 0   ? "0"
                           : i == 1 ? "0xFFFFFFFF"
                                    : "0xFFFFB060")
            .set("progressPicture", "kit/dial-mint.png")
            .set("ballPicture", "kit/knob.png")
            .set("percent", std::to_string(25 + 25 * i));
    }
    cc::UIBase* shown = openForm(page, form, "bars");
    // Must follow openForm, since the bars first have to exist with their 90 percent. The straight
    // ones drop to 50 and the sectors to 30.
    for (int i = 0; i < 6; ++i) {
        auto* bar = shown->findChildByName<cc::UIProgressBar*>("ship" + std::to_string(i));
        bar->setPercent(i < 4 ? 50 : 30, false);
    }
}

// Boxes with animations and grounds, nine-slice pictures that dissolve, tiles, clips, and boxes
// that keep to the corners of their panel.
void showBoxes(Node& page) {
    KitForm form("boxes");
    const char* const kEnemies[] = {"hornet", "spinner", "crab"};
    for (int i = 0; i < 3; ++i) {
        form.add(kEnemies[i], "animationBox", {20 + 100.0f * float(i), 20, 90, 90});
        form.shows(UIManager::kAnimation, kEnemies[i], 0);
        form.set("background", i == 0 ? "0x80FF9040" : i == 1 ? "0x8040C0FF" : "0");
    }
    form.add("wide", "animationBox", {330, 20, 130, 90}).layout(UIManager::kScaleX, 180);
    form.shows(UIManager::kAnimation, "hornet", 0);

    for (int i = 0; i < 4; ++i) {
        const Rect box(15 + 115.0f * float(i), 130, 105, 150);
        form.ground("kit/plate.png", 30, box).layout(UIManager::kSwitch, 1);
        // ground() has given the element a numbered name. It gets a known one before the form is
        // opened, so that the loop at the end can find it.
        form.files.forms.back().elements.back().name = "dissolving" + std::to_string(i);
    }
    for (int i = 0; i < 4; ++i) {
        // Both directions always get the same value, from 0 to 3; mixed pairs are not on the page.
        form.add("tiles" + std::to_string(i), "tiledPicture",
                 {15 + 115.0f * float(i), 300, 105, 130})
            .set("picture", "mark.png")
            .set("wrapX", std::to_string(i))
            .set("wrapY", std::to_string(i))
            .set("borderColour", "0xFF40204A");
    }
    for (int i = 0; i < 3; ++i) {
        const Rect box(15 + 155.0f * float(i), 450, 140, 140);
        const std::string name = "clip" + std::to_string(i);
        // The first box has a colour as its stencil and no picture, the second a picture, and the
        // third the same picture inverted.
        form.add(name, "clipBox", box)
            .set("stencilColour", i == 0 ? "0xFF000000" : "0")
            .set("stencilPicture", i == 0 ? "" : "ship.png")
            .set("alphaThreshold", "0.5")
            .set("inverted", i == 2 ? "1" : "0");
        // The tiles are 160 wide in a box of 140 and stand out by 10 on the left and on the right,
        // so that there is something to cut off.
        form.add(name + "tiles", "tiledPicture", {box.minX() - 10, box.minY() + 20, 160, 100}, name)
            .set("picture", "mark.png");
    }
    const Rect panel(40, 610, 400, 225);
    form.add("panel", "animationBox", panel);
    form.ground("kit/panel.png", 40, panel, "panel");
    for (int i = 1; i <= 8; ++i) {
        const std::string name = "relative" + std::to_string(i);
        // All eight have the same box, so their places can come only from "placement". The icon
        // inside shows the action with the same number, which tells on the picture which placement
        // it is.
        form.add(name, "relativeBox", {0, 0, 60, 60}, "panel").set("placement", std::to_string(i));
        form.add(name + "icon", "animationBox", {0, 0, 60, 60}, name);
        form.shows(UIManager::kAnimation, "round", i);
    }
    cc::UIBase* shown = openForm(page, form, "boxes");
    for (int i = 0; i < 4; ++i) {
        // The threshold is a uniform of the opened control, not a value of the form. The four get
        // 0, 0.25, 0.5 and 0.75, from left to right.
        shown->findChildByName("dissolving" + std::to_string(i))
            ->getBaseGLProgramState()
            ->setUniformFloat("_DissolveThreshold", 0.25f * float(i));
    }
}

// --- sticks. The sample game has none, so their animations are made here.

struct Still {
    const char* picture;
    float side;  // it is square
    Vec2 place;  // of its middle
    int transform;
    engine::Color4B color;
};

// Each of its actions is one picture.
void makeAnimation(const std::string& name, const std::vector<Still>& actions) {
    AnimationData clip;
    for (const Still& still : actions) {
        // Every list of the clip grows by one entry for each still, so a single number links
        // picture, module, tint, part, frame, key frame and action. Adding to one list without the
        // others would break these links.
        const int number = int(clip.actions.size());
        // Where the game looks for the pictures of clips.
        const std::string path = std::string("vfs/") + still.picture;
        // The picture is loaded under its own name but kept in the cache under the path that the
        // clip names, so the two paths must stay the same.
        engine::TextureCache::get().addImage(engine::Image::load(still.picture), path);
        clip.pictures.push_back({path, {}});
        clip.modules.push_back({number, {0, 0, still.side, still.side}});
        clip.tints.push_back({0, 1, 1, still.color});
        // A part is placed by its upper left corner, with y going up, while a still gives its
        // middle. An arrow with side 60 and its middle at (60, 0) gets the corner (30, 30).
        const Vec2 corner = still.place + Vec2(-still.side, still.side) / 2;
        clip.parts.push_back({still.transform, number, corner, number});
        clip.frames.push_back({-1, -1, number, 1});
        clip.keyFrames.emplace_back().frame = number;
        clip.actions.push_back({number, 1});
    }
    // Static, so that one folder serves all calls and is still there when the form loads the
    // animations later.
    static const TempFolder folder;
    std::filesystem::create_directories(folder.file("ANIMATION"));
    zok::DataOutputStreamEx out(folder.file("ANIMATION/" + name + ".actor"));
    assetc::writeClip(out, clip);
    // Has to be written out before anyone looks for the file through the search path added next.
    out.flush();
    engine::Files::get().addSearchPath(folder.file(""));
}

// A stick at rest and one that is pulled to its edge; one that lights the arrow to which it points;
// and a skill that cools down.
void showSticks(Node& page) {
    const engine::Color4B dim(110, 140, 215, 255), lit(255, 211, 107, 255), white;
    // Action 0 is the ring and action 1 the ball. The forms below refer to them by these numbers,
    // so the order of the list counts.
    makeAnimation("gallery-stick",
                  {{"ring.png", 160, {}, 0, white}, {"slider-ball.png", 48, {}, 0, white}});
    // The actions come in pairs, dim and then lit: 0 and 1 point up, 2 and 3 to the right, 4 and 5
    // down, 6 and 7 to the left.
    makeAnimation("gallery-arrows", {{"arrow.png", 60, {0, 60}, 0, dim},
                                     {"arrow.png", 60, {0, 60}, 0, lit},
                                     {"arrow.png", 60, {60, 0}, 3, dim},
                                     {"arrow.png", 60, {60, 0}, 3, lit},
                                     {"arrow.png", 60, {0, -60}, 2, dim},
                                     {"arrow.png", 60, {0, -60}, 2, lit},
                                     {"arrow.png", 60, {-60, 0}, 1, dim},
                                     {"arrow.png", 60, {-60, 0}, 1, lit}});
    KitForm form("sticks");
    for (int i = 0; i < 2; ++i) {
        form.add("stick" + std::to_string(i), "joystick", {50 + 220.0f * float(i), 80, 160, 160});
        form.shows(UIManager::kAnimation, "gallery-stick", 0);
        form.shows(UIManager::kSecondAnimation, "gallery-stick", 1);
    }
    form.add("arrows", "buttonStick", {150, 330, 180, 180});
    form.shows(UIManager::kAnimation, "gallery-arrows", 0);
    form.shows(UIManager::kSecondAnimation, "gallery-stick", 1);
    const char* const kLetters[] = {"A", "B", "C", "D"};
    for (int i = 0; i < 4; ++i) {
        // The letters A to D stand for the angles 0, 90, 180 and 270, with the same width and
        // strength.
        form.set(std::string("angle") + kLetters[i], std::to_string(90 * i))
            .set(std::string("width") + kLetters[i], "45")
            .set(std::string("strength") + kLetters[i], "20");
    }
    for (int i = 0; i < 2; ++i) {
        form.add("skill" + std::to_string(i), "skillButton",
                 {100 + 180.0f * float(i), 600, 100, 100})
            .set("coolDownFont", "fonts/numbers.fnt");
        form.shows(UIManager::kAnimation, "round", 9);
        form.shows(UIManager::kSecondAnimation, "round", 9);
    }
    cc::UIBase* shown = openForm(page, form, "sticks");
    // The scenes are read first, as the lookup of the animation's number needs them. The lambda
    // keeps that number by value, because it is called after this function has returned.
    const int shade = readScenes().getClassIDByAniFileName("tick");
    // Only the second button gets a provider, so the first one shows the same skill without a
    // cooldown.
    shown->findChildByName<cc::UISkillButton*>("skill1")->setStateProvider(
        [shade](cc::UISkillButton*, cc::UISkillButton::SkillState& state, int) {
            state.coolDown = {shade, 0};
            state.showsNumber = true;
            state.number = 7;
        });
    // The second stick's middle is at 270 + 80 = 350 and 854 - 160 = 694, and the finger is 50 to
    // the right of it and 30 above. The other finger is 70 to the right of the middle of the
    // arrows, (240, 434).
    hold(page, {{350 + 50, 694 + 30}, {240 + 70, 434}});
}

const Pages pages{{"form-buttons", 8, showButtons},
                  {"form-bars", 30, showBars},
                  {"form-boxes", 3, showBoxes},
                  {"form-sticks", 10, showSticks}};

}  // namespace

}  // namespace gallery
