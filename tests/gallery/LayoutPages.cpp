#include "engine/layout/Layout.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Node.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// A screen of the sample assets, the way the game shows it.
void show(Node& page, const std::string& file, const std::string& animation) {
    Node* root = createLayout(file);
    root->setAnchorPoint({0.5f, 0.5f});
    root->setPosition(240, 427);
    page.addChild(root);
    Timeline* timeline = Timeline::create(file);
    root->runAction(timeline);
    timeline->play(animation, true);
}

void showLogo(Node& page) {
    show(page, "wqui/Scene_ui_logo.csb", "animation0");
}
void showPrivacy(Node& page) {
    show(page, "wqui/Scene_ui_privacy.csb", "animation1");
}

const Pages pages{{"layout-logo", 40, showLogo}, {"layout-privacy", 2, showPrivacy}};

}  // namespace

}  // namespace gallery
