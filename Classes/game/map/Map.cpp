/*
 * Builds a backdrop from the map file's records, one child layer for each of a known type, and
 * passes later calls on to those children. Every layer starts inactive and is activated by its own
 * delayed action; scrolling is a separate, tagged action that `setSpeed` puts on each layer.
 * Layers are found by the tag of their record, and a tag without a layer is ignored.
 */
#include "game/map/Map.h"

#include "actions/FrameMoves.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/map/Decoration.h"
#include "game/map/MapManager.h"
#include "game/map/RollingBG.h"

namespace zok {

namespace {

constexpr int kScrollTag = 10000;

// Null for a type that is neither kind.
MapLayer* createLayer(const MapM& record) {
    switch (record.type) {
        case MapM::kRolling:
            return RollingBG::create(record.fileName, record.overlap, record.delay, record.visible);
        case MapM::kDecoration:
            return Decoration::create(record.fileName, record.delay, record.visible);
    }
    return nullptr;
}

}  // namespace

Map* Map::create(int id) {
    auto* map = engine::autoreleased(new Map);
    map->initWithId(id);
    return map;
}

bool Map::initWithId(int id) {
    const std::vector<MapM>* records = the<MapManager>().getMap(id);
    if (!records) return true;

    for (const MapM& record : *records) {
        MapLayer* layer = createLayer(record);
        if (!layer) continue;
        addChild(layer, 0, record.tag);
        layer->setFlipX(record.flipX);
        layer->setAnchor(record.anchor);
        // The record holds hundredths: 200 there is a speed of 2.
        layer->setSpeed(record.speed / 100);
        layer->inActive();
        // A delay of 0 or less still waits one frame. The layer runs the action itself, so the
        // captured pointer is valid when the call comes.
        layer->runAction(Sequence::create({FrameDelay::create(std::max<int>(record.delay, 1)),
                                           CallFunc::create([this, layer] { start(layer); })}));
    }
    return true;
}

void Map::start(Node* layer) {
    if (auto* protocol = dynamic_cast<MapProtocol*>(layer)) protocol->active();
}

void Map::setSpeed(float factor) {
    for (const RefPtr<Node>& layer : getChildren()) {
        auto* protocol = dynamic_cast<MapProtocol*>(layer.get());
        if (!protocol) continue;
        // The old scroll never ends by itself, and a second one beside it would add to the
        // movement. The factor applies to the layer's own speed, so 2 followed by 1 gives the
        // normal speed again.
        layer->stopActionByTag(kScrollTag);
        Action* scroll =
            DynamicMoveBy::create(DynamicMoveBy::kEndless, {0, protocol->getSpeed() * factor});
        scroll->setTag(kScrollTag);
        layer->runAction(scroll);
    }
}

void Map::pauseSpeed() {
    for (const RefPtr<Node>& layer : getChildren()) layer->pause();
}

void Map::resumeSpeed() {
    for (const RefPtr<Node>& layer : getChildren()) layer->resume();
}

void Map::readMapItem(int tag) {
    if (auto* layer = dynamic_cast<MapLayer*>(getChildByTag(tag))) layer->readPicture();
}

void Map::showMapItem(int tag) {
    auto* layer = dynamic_cast<MapLayer*>(getChildByTag(tag));
    if (!layer) return;
    layer->appear();
    layer->active();
}

void Map::fadeInMapItem(int tag) {
    auto* layer = dynamic_cast<MapLayer*>(getChildByTag(tag));
    // Asked before `showMapItem`, which makes the layer visible. One that is still fading out
    // counts as visible and returns at full opacity at once.
    const bool isNew = layer && !layer->isVisible();
    showMapItem(tag);
    if (isNew) layer->fadeIn();
}

void Map::hideMapItem(int tag) {
    auto* layer = dynamic_cast<MapLayer*>(getChildByTag(tag));
    if (!layer) return;
    // This alone is what hides a layer that was built visible, because `fadeOut` does nothing for
    // it.
    layer->inActive();
    layer->fadeOut();
}

}  // namespace zok
