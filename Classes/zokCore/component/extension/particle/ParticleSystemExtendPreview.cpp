// What `ParticleSystemExtend` does only in the editor's preview.

#include "engine/draw/DrawNode.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

namespace {

constexpr int kRedrawCommand = 119;
constexpr int kMarkerTag = 100;
// Markers are drawn for a value of this size, and scaled from there.
constexpr float kDrawnSize = 100;
constexpr float kSmallestScale = 0.03f;

// The markers take turns: one for the preview's time, one for now.
constexpr struct {
    Color4F color;
    int zOrder;
} kMarkerLooks[] = {{{0.7f, 0.7f, 0.7f, 0.4f}, 100}, {{0.7f, 0, 0, 0.4f}, 101}};

}  // namespace

// Shows where particles are born, unless the command is 0.
void ParticleSystemExtend::createAndUpdateCreateZoneShow(int command) {
    if (command == kRedrawCommand) drawZoneMarkers();
    const float percent = the<ExtendParticleDataManager>().previewTimePercent;
    const float times[] = {percent * values_.duration / 100, elapsed_};

    for (size_t i = 0; i < zoneMarkers_.size() && zoneMarkers_[i]; ++i) {
        const auto scaleBy = [&](int type) {
            const float size =
                timeLineCheckers_[type].getTimeLineValue(times[i % 2], values_.duration);
            return size > 0 ? size / kDrawnSize : kSmallestScale;
        };
        if (falls()) {
            zoneMarkers_[i]->setScale(scaleBy(Data::AreaWidth), scaleBy(Data::AreaHeight));
        } else {
            zoneMarkers_[i]->setScale(scaleBy(i < 2 ? Data::StartRadius : Data::EndRadius));
        }
        zoneMarkers_[i]->setVisible(command != 0);
    }
}

void ParticleSystemExtend::drawZoneMarkers() {
    constexpr Vec2 kCorner(kDrawnSize / 2, kDrawnSize / 2);
    for (DrawNode* marker : zoneMarkers_) {
        if (marker) marker->clear();
    }
    const int zone = extendParticalDataPtr_->createZoneType;
    for (size_t i = 0; i < (falls() ? 2u : 4u); ++i) {
        const auto& look = kMarkerLooks[i % 2];
        DrawNode*& marker = zoneMarkers_[i];
        if (!marker) addChild(marker = DrawNode::create(), look.zOrder, kMarkerTag);

        if (!falls()) {
            marker->drawSolidCircle({}, kDrawnSize, look.color);
        } else if (zone == Data::Rectangle) {
            marker->drawSolidRect(-kCorner, kCorner, look.color);
        } else if (zone == Data::Ellipse) {
            marker->drawSolidCircle({}, kDrawnSize / 2, look.color);
        }
    }
}

// The groups of earlier deaths, which have hidden themselves. The first child always stays.
void ParticleSystemExtend::removeSpentGroups() {
    for (size_t i = getChildrenCount(); i-- > 1;) {
        Node* child = getChildren()[i].get();
        const bool isPermanent =
            child->getTag() == kMarkerTag || dynamic_cast<ParticleSystemExtend*>(child);
        if (!child->isVisible() && !isPermanent) removeChild(child);
    }
}

}  // namespace cc
