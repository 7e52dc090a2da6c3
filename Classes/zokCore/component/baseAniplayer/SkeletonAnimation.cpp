/*
 * Hangs nodes in the slots of a skeleton, plays the sounds of its events and compares the slots
 * that its tracks change. A slot gets a clip node in clipNodes_ on demand, and the first child of
 * that node carries what hangs there. As clip nodes are in no child list, enter, exit, cleanup and
 * camera calls are handed on to them here. During drawing, drawAbove lets a clipping attachment
 * prepare the stencils of higher slots, then places the slot's own node at its bone and visits it
 * through its clip node.
 */
#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"

namespace cc {

using engine::skeleton::Attachment;
using engine::skeleton::Timeline;

SkeletonAnimation* SkeletonAnimation::createWithData(engine::skeleton::SkeletonData* data,
                                                     bool ownsData) {
    auto* node = engine::autoreleased(new SkeletonAnimation);
    return node->initWithData(data, ownsData) ? node : nullptr;
}

SkeletonAnimation* SkeletonAnimation::createWithJsonFile(const std::string& json,
                                                         const std::string& atlas, float scale) {
    auto* node = engine::autoreleased(new SkeletonAnimation);
    return node->initWithFiles(json, atlas, scale) ? node : nullptr;
}

SkeletonAnimation::~SkeletonAnimation() {
    // A clip node can outlive the skeleton if somebody else holds a reference, so its bare parent
    // pointer must be cleared here.
    for (const auto& node : clipNodes_) {
        if (node) node->setParent(nullptr);
    }
}

const engine::skeleton::Skin* SkeletonAnimation::findSkin(const std::string& name) const {
    return getData()->findSkin(name);
}

engine::skeleton::Event* SkeletonAnimation::findEvent(const std::string& name) const {
    return getData()->findEvent(name);
}

float SkeletonAnimation::getTime() const {
    const float scale = getTimeScale();
    // Undoes the time scale: a skeleton time of 6 at scale 2 gives 3. A scale of 0 cannot be
    // divided by, so the skeleton's time is returned as it is.
    return scale == 0 ? getSkeleton()->getTime() : getSkeleton()->getTime() / scale;
}

void SkeletonAnimation::breakTrack(int track) {
    if (TrackEntry* entry = getState()->getCurrent(track)) entry->setLoop(false);
}

void SkeletonAnimation::reverseAnimation(int track) {
    TrackEntry* entry = getState()->getCurrent(track);
    if (!entry) return;
    entry->setTimeScale(-entry->getTimeScale());
    // Backward play has to begin at the end: an entry at scale 1 and 2 seconds long goes to scale
    // -1 and time 2. A second call brings it back to scale 1 and time 0.
    entry->setTrackTime(entry->getTimeScale() < 0 ? entry->getAnimation()->duration : 0);
}

void SkeletonAnimation::onNotice(Notice::Type type, TrackEntry* entry,
                                 engine::skeleton::Event* event) {
    if (!event || event->audioPath.empty()) return SkeletonNode::onNotice(type, entry, event);
    auto& player = SoundManager::getInstance();
    // The volume decides between start and stop: above 0 the file is played and its id kept under
    // the path, otherwise the sound remembered for that path is stopped and forgotten.
    if (event->volume > 0) {
        sounds_[event->audioPath] =
            player.playSound(event->audioPath, false, event->volume, nullptr);
    } else if (const auto playing = sounds_.find(event->audioPath); playing != sounds_.end()) {
        player.setSoundStop(playing->second);
        sounds_.erase(playing);
    }
}

// --- nodes in slots

ClippingNode* SkeletonAnimation::findClipNode(int slot) const {
    return engine::hasIndex(clipNodes_, slot) ? clipNodes_[size_t(slot)].get() : nullptr;
}

ClippingNode* SkeletonAnimation::getClipNode(int slot) {
    if (ClippingNode* known = findClipNode(slot)) return known;
    if (!engine::hasIndex(getSkeleton()->getSlots(), slot)) return nullptr;

    // Sized for all slots at once, so that any valid slot index fits; clip nodes made earlier keep
    // their places.
    clipNodes_.resize(getSkeleton()->getSlots().size());
    ClippingNode* node = ClippingNode::create();
    clipNodes_[size_t(slot)] = node;
    // Only the parent is set, without addChild, which would have the clip node drawn with the
    // children instead of between the pictures.
    node->setParent(this);
    node->setCascadeOpacityEnabled(true);
    // A node made late has missed the calls that the skeleton already got, so it catches up on
    // them here.
    if (isInRunningTree()) node->onEnter();
    if (transitionFinished_) node->onEnterTransitionDidFinish();
    return node;
}

Node* SkeletonAnimation::findSlotNode(int slot) const {
    const ClippingNode* clip = findClipNode(slot);
    return clip && clip->getChildrenCount() > 0 ? clip->getChildren()[0].get() : nullptr;
}

Node* SkeletonAnimation::getSlotNode(int slot) {
    if (Node* known = findSlotNode(slot)) return known;
    ClippingNode* clip = getClipNode(slot);
    if (!clip) return nullptr;
    Node* node = Node::create();
    node->setCascadeOpacityEnabled(true);
    clip->addChild(node);
    return node;
}

void SkeletonAnimation::removeSlotNode(int slot) {
    // The clip node itself stays, with its stencil and its stencilEnabled setting, for whatever is
    // hung in the slot next.
    if (ClippingNode* clip = findClipNode(slot)) clip->removeAllChildren();
}

template <class Function>
void SkeletonAnimation::forEachClipNode(Function function) {
    for (const RefPtr<ClippingNode>& node : clipNodes_) {
        if (node) function(*node);
    }
}

void SkeletonAnimation::onEnter() {
    SkeletonNode::onEnter();
    forEachClipNode([](Node& node) { node.onEnter(); });
}

void SkeletonAnimation::onExit() {
    transitionFinished_ = false;
    // Leaving runs in the reverse order of entering: the clip nodes go first, then the skeleton.
    forEachClipNode([](Node& node) { node.onExit(); });
    SkeletonNode::onExit();
}

void SkeletonAnimation::onEnterTransitionDidFinish() {
    SkeletonNode::onEnterTransitionDidFinish();
    transitionFinished_ = true;
    forEachClipNode([](Node& node) { node.onEnterTransitionDidFinish(); });
}

void SkeletonAnimation::onExitTransitionDidStart() {
    forEachClipNode([](Node& node) { node.onExitTransitionDidStart(); });
    SkeletonNode::onExitTransitionDidStart();
}

void SkeletonAnimation::cleanup() {
    SkeletonNode::cleanup();
    forEachClipNode([](Node& node) { node.cleanup(); });
}

void SkeletonAnimation::setCameraMask(unsigned short mask, bool applyToChildren) {
    SkeletonNode::setCameraMask(mask, applyToChildren);
    if (applyToChildren) forEachClipNode([&](Node& node) { node.setCameraMask(mask); });
}

// --- drawing

namespace {

// Moves what was made for the bone's own space to where the bone is.
void placeAt(const engine::skeleton::Bone& bone, Node& node) {
    node.setPosition(bone.getWorldPosition());
    // Bones and nodes count angles in opposite directions, hence the sign.
    node.setRotation(-bone.getWorldRotation());
    node.setScale(bone.getWorldScaleX(), bone.getWorldScaleY());
}

}  // namespace

void SkeletonAnimation::drawAbove(const Slot& slot, Renderer* renderer,
                                  const Transform& transform) {
    if (clipNodes_.empty()) return;
    clipStart(slot);
    drowSlotNode(renderer, transform, kTransformChanged, slot);
}

void SkeletonAnimation::clipStart(const Slot& slot) {
    const Attachment* shape = slot.attachment;
    if (!shape || shape->type != Attachment::Type::Clipping) return;
    // A negative lastSlot means that the clip reaches to the top: from slot 2 of 8 it covers slots
    // 3 to 7.
    const int end = shape->lastSlot < 0 ? int(clipNodes_.size()) : shape->lastSlot;
    for (int i = slot.index + 1; i < end; ++i) {
        ClippingNode* clip = findClipNode(i);
        if (!clip || !clip->stencilEnabled) continue;
        // The stencil is built once and then only moved along with the bone; one that was set from
        // elsewhere is kept and moved too.
        if (!clip->getStencil()) {
            std::vector<Vec2> outline;
            getSkeleton()->getWorldVertices(slot, *shape, outline);
            // The vertices come in the skeleton's space, but placeAt will apply the bone again, so
            // the bone is taken out first. With an unturned bone at (100, 50) and scale 2, the
            // point (120, 50) is stored as (10, 0).
            const Transform toBone = slot.bone->world.inverted();
            for (Vec2& point : outline) point = toBone.apply(point);
            auto* stencil = engine::DrawNode::create();
            stencil->drawSolidPolygon(outline, Color4F());
            clip->setStencil(stencil);
        }
        placeAt(*slot.bone, *clip->getStencil());
    }
}

void SkeletonAnimation::drowSlotNode(Renderer* renderer, const Transform& transform, uint32_t flags,
                                     const Slot& slot) {
    Node* node = findSlotNode(slot.index);
    if (!node) return;
    const Color4B color = engine::toBytes(slot.tint.light);
    // The slot's node is moved, not its clip node: the stencil may follow another bone, so both
    // need a common parent that stays put.
    placeAt(*slot.bone, *node);
    node->setColor(color.rgb());
    node->setOpacity(engine::share(color.a, getDisplayedOpacity()));
    // Visiting the parent instead of the node is what applies the stencil.
    node->getParent()->visit(renderer, transform, flags);
}

Node* SkeletonAnimation::createStencil(const std::vector<Vec2>& outline) {
    Node* stencil = Node::create();
    if (outline.empty()) return stencil;
    // Begins as an empty box at the first point; one begun at the origin would always take in (0,
    // 0).
    Rect box(outline[0], {});
    for (const Vec2 point : outline) box = box.united({point, {}});

    std::vector<Vec2> moved;
    // The texture starts at (0, 0), so the outline is shifted there and the sprite shifted back.
    // An outline from (-20, 10) to (30, 40) is drawn into 50 by 30 pixels and shown at (-20, 10).
    for (const Vec2 point : outline) moved.push_back(point - box.origin);
    auto* shape = engine::DrawNode::create();
    shape->drawSolidPolygon(moved, Color4F());
    auto* picture = engine::RenderTexture::create(int(std::ceil(box.size.width)),
                                                  int(std::ceil(box.size.height)));
    picture->draw(shape);

    Sprite* sprite = Sprite::createWithTexture(picture->getTexture());
    // The picture in a render texture is upside down.
    sprite->setFlippedY(true);
    sprite->setAnchorPoint({});
    sprite->setPosition(box.origin);
    stencil->addChild(sprite);
    return stencil;
}

// --- for those who make animations

void SkeletonAnimation::checkTrackIndex(int track, const std::string& name) const {
    int highestBefore = -1, lowestBefore = -1;
    for (const TrackEntry* entry : getState()->getCurrentEntries()) {
        int lowest = INT_MAX, highest = -1;
        for (const Timeline& timeline : entry->getAnimation()->timelines) {
            if (timeline.slot < 0) continue;
            lowest = std::min(lowest, timeline.slot);
            highest = std::max(highest, timeline.slot);
        }
        // Without slot timelines highest is still -1; skipping such an entry keeps INT_MAX from
        // becoming the bound for the next one.
        if (highest <= 0) continue;
        // Both ends must rise from entry to entry: after slots 2 to 5, an entry on 4 to 5 is
        // logged, because its highest slot is not above 5. Only the first clash is reported, with
        // the caller's track and name.
        if (lowest <= lowestBefore || highest <= highestBefore) {
            engine::log("Error Animation trackIndex! Spine:%d:%s", track, name.c_str());
            return;
        }
        lowestBefore = lowest;
        highestBefore = highest;
    }
}

}  // namespace cc
