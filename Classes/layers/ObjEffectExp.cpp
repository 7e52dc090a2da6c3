/*
 * Plays a one-shot effect chosen by number: fileOf turns the number into a layout file, init
 * starts its timeline, and the last frame reports to the listener and removes the node. The
 * listener is looked up only then, so it can be set after create.
 */
#include "layers/ObjEffectExp.h"

#include "engine/layout/Timeline.h"
#include "layers/uiTools.h"

namespace {

std::string fileOf(int kind) {
    switch (kind) {
        case ObjEffectExp::kFlyingStar:
            return "Node_Level_Item_Act_Star_Fly.csb";
        case ObjEffectExp::kFlyingStarTrail:
            return "Node_Level_Item_Act_Star_Fly_Effect.csb";
        case ObjEffectExp::kHarvest:
            return "Node_Effect_Harvest.csb";
        case ObjEffectExp::kNoVideo:
            return "wqui/ui_ad_loading/Node_Ads_Load_Fail.csb";
    }
    if (kind < 1 || kind > 12) return "";
    // Three for each of four types.
    const std::string type = std::to_string((kind - 1) / 3);
    // Kind 5 gives type 1 and number 2, kind 12 gives type 3 and number 3.
    const std::string number = std::to_string((kind - 1) % 3 + 1);
    return "wqui/map_big_vloop/Node_Level_Item_Act_Star_Type_" + type + "_" + number + ".csb";
}

}  // namespace

ObjEffectExp* ObjEffectExp::create(int kind) {
    return engine::create<ObjEffectExp>(kind);
}

bool ObjEffectExp::init(int kind) {
    const std::string file = fileOf(kind);
    Node* root = uiTools::createLayout(file);
    if (!root) return false;
    addChild(root);
    Timeline* timeline = uiTools::playTimeLineAni(root, file, false);
    // Without a timeline the last frame would never come and the node would stay, so creation
    // fails.
    if (!timeline) return false;
    timeline->setLastFrameCallback([this] {
        // Runs before the removal, which may destroy the node and whenOver_ with it.
        if (whenOver_) whenOver_();
        removeFromParent();
    });
    return true;
}

void ObjEffectExp::setEndAniCallFunc(std::function<void(int, int)> callback, int a, int b) {
    whenOver_ = [callback = std::move(callback), a, b] {
        if (callback) callback(a, b);
    };
}
