/*
 * Shows animated layouts of the sample assets on two pages, one combining four of them and one
 * with a single scene. The pages let 30 and 40 frames pass, so their pictures show the animations
 * under way.
 */
#include "engine/layout/Layout.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Node.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// A layout of the sample assets, moving as the game lets it.
void show(Node& page, const std::string& file, Vec2 position) {
    Node* root = createLayout(file);
    // With the anchor in its centre, the position given is that of the layout's middle.
    root->setAnchorPoint({0.5f, 0.5f});
    root->setPosition(position);
    page.addChild(root);
    // The timeline is read from the same file as the nodes and has to run on their root before it
    // is told to play.
    Timeline* timeline = Timeline::create(file);
    root->runAction(timeline);
    timeline->playAll(true);
}

void showWheel(Node& page) {
    show(page, "wqui/effect_anis/Node_Item_AniLuckWheel_0.csb", {240, 400});
    show(page, "wqui/ui_ad_loading/Node_Ads_Load_Fail.csb", {240, 284});
    show(page, "wqui/effect_anis/Node_Item_AniClick_0.csb", {240, 760});
    show(page, "wqui/effect_anis/Node_Item_ui_down_0.csb", {240, 30});
}

void showWaiting(Node& page) {
    show(page, "wqui/ui_ad_loading/Scene_AD_Loading.csb", {240, 427});
}

const Pages pages{{"layout-wheel", 30, showWheel}, {"layout-waiting", 40, showWaiting}};

}  // namespace

}  // namespace gallery
