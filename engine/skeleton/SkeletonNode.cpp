/*
 * Moves a skeleton through its animations and draws it slot by slot. An update advances the
 * animation state, applies it to the skeleton, places the bones and only then calls the listeners,
 * who thus see the finished pose. Drawing walks the slots in drawing order, turns each picture
 * into tinted triangles, cuts them by the clipping outline in force and passes them to the
 * renderer. One of the init methods has to succeed before anything else is called, since the
 * skeleton and the state are null until then.
 */
#include "engine/skeleton/SkeletonNode.h"

#include <GLES2/gl2.h>

#include <optional>

#include "engine/base/MainThread.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Renderer.h"
#include "engine/skeleton/Atlas.h"
#include "engine/skeleton/OutlineClip.h"

namespace engine {

using skeleton::Attachment;
using skeleton::OutlineClip;
using skeleton::SkeletonData;
using skeleton::Slot;

SkeletonNode::SkeletonNode() = default;
SkeletonNode::~SkeletonNode() = default;

SkeletonNode* SkeletonNode::createWithData(SkeletonData* data, bool ownsData) {
    auto* node = new SkeletonNode;
    node->autorelease();
    return node->initWithData(data, ownsData) ? node : nullptr;
}

SkeletonNode* SkeletonNode::createWithFiles(const std::string& json, const std::string& atlas,
                                            float scale) {
    auto* node = new SkeletonNode;
    node->autorelease();
    return node->initWithFiles(json, atlas, scale) ? node : nullptr;
}

// The order matters with `ownsData`: the skeleton takes its own reference first, so giving away
// the caller's cannot free the data.
bool SkeletonNode::initWithData(SkeletonData* data, bool ownsData) {
    if (!data) return false;
    skeleton_ = std::make_unique<Skeleton>(data);
    state_ = std::make_unique<skeleton::AnimationState>(data);
    if (ownsData) data->release();
    return init();
}

// Without an atlas the JSON is not read at all. The data comes back autoreleased, so there is no
// reference to give away, and null data fails in `initWithData`.
bool SkeletonNode::initWithFiles(const std::string& json, const std::string& atlas, float scale) {
    const skeleton::Atlas* pictures = skeleton::Atlas::createFromFile(atlas);
    return pictures && initWithData(SkeletonData::createFromFile(json, pictures, scale), false);
}

SkeletonData* SkeletonNode::getData() const {
    return skeleton_->getData();
}

// --- playing

SkeletonNode::TrackEntry* SkeletonNode::setAnimation(int track, const std::string& name,
                                                     bool loop) {
    return state_->setAnimation(track, name, loop);
}

SkeletonNode::TrackEntry* SkeletonNode::addAnimation(int track, const std::string& name, bool loop,
                                                     float delay) {
    return state_->addAnimation(track, name, loop, delay);
}

void SkeletonNode::clearTrack(int track) {
    state_->clearTrack(track);
}

bool SkeletonNode::setSkin(const std::string& name) {
    return skeleton_->setSkin(name);
}

void SkeletonNode::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void SkeletonNode::update(float seconds) {
    // A listener may drop the last other reference to the node; this one keeps it alive until
    // `tellNotices` has reset its flag.
    const RefPtr<SkeletonNode> guard(this);
    // At a time scale of 0.5, a frame of 0.04 seconds counts as 0.02. At 0 the steps below still
    // run, with no time passing.
    seconds *= timeScale_;
    skeleton_->addTime(seconds);
    state_->advance(seconds);
    state_->apply(*skeleton_);
    skeleton_->updateWorld();
    tellNotices();
}

void SkeletonNode::tellNotices() {
    // A listener may update the node; what happens then is told after the next update.
    if (telling_) return;
    // Taken into a local list first, so listeners that start or clear animations cannot disturb
    // the loop. The list also keeps the entries and events alive while raw pointers to them are
    // passed on.
    std::vector<Notice> notices = state_->takeNotices();
    if (notices.empty()) return;
    telling_ = true;
    for (const Notice& notice : notices) {
        onNotice(notice.type, notice.entry.get(), notice.event.get());
    }
    telling_ = false;
    // Whoever posts an entry or an event to the main thread still finds it there.
    postToMainThread([notices = std::move(notices)] {});
}

// A complete pass is told to the playback's own listener before the node's. Empty listeners are
// skipped.
void SkeletonNode::onNotice(Notice::Type type, TrackEntry* entry, skeleton::Event* event) {
    // Copies are called, because a listener may set another one.
    const auto tell = [&](const Listener& listener) {
        if (const Listener copy = listener) copy(entry);
    };
    switch (type) {
        case Notice::Type::Start:
            tell(startListener_);
            break;
        case Notice::Type::End:
            tell(endListener_);
            break;
        case Notice::Type::Complete:
            tell(entry->getCompleteListener());
            tell(completeListener_);
            break;
        case Notice::Type::Event:
            if (const EventListener copy = eventListener_) copy(entry, event);
            break;
    }
}

// --- drawing

void SkeletonNode::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    // What was set since the last update is to be seen at once.
    if (state_->isChanged()) state_->apply(*skeleton_);
    skeleton_->updateWorldIfChanged();

    // One outline at most is in force. With slots drawn as 0, 1, 2, 3, a clipping attachment in
    // slot 1 that ends at slot 2 cuts the picture of slot 2 but not that of 3. A further clipping
    // attachment met in between is ignored, and if the last slot does not come up again, the
    // outline holds to the end of the drawing.
    std::optional<OutlineClip> clip;
    int lastClipped = -1;
    for (int index : skeleton_->drawOrder) {
        const Slot& slot = skeleton_->getSlots()[size_t(index)];
        const Attachment* attachment = slot.attachment;
        if (attachment && attachment->type == Attachment::Type::Picture) {
            drawPicture(slot, clip ? &*clip : nullptr, renderer, transform);
        }
        if (attachment && attachment->type == Attachment::Type::Clipping && !clip) {
            std::vector<Vec2> outline;
            skeleton_->getWorldVertices(slot, *attachment, outline);
            clip.emplace(std::move(outline));
            lastClipped = attachment->lastSlot;
        }
        // Dropped after the picture is drawn, so the last slot is still cut.
        if (clip && index == lastClipped) clip.reset();
        drawAbove(slot, renderer, transform);
    }
}

// Multiplies a colour by the node's displayed one. For premultiplied pictures the alpha goes into
// the colour too: red 1 with alpha 0.5 under an opaque white node gives red 0.5, but stays 1 when
// `opacityModifiesColor_` is off.
Color4F SkeletonNode::getTint(Color4F own) const {
    const Color4F shown(Color4B(getDisplayedColor(), getDisplayedOpacity()));
    const float alpha = own.a * shown.a;
    const float share = opacityModifiesColor_ ? alpha : 1;
    return {own.r * shown.r * share, own.g * shown.g * share, own.b * shown.b * share, alpha};
}

void SkeletonNode::drawPicture(const Slot& slot, const OutlineClip* clip, Renderer* renderer,
                               const Transform& transform) {
    // Kept, because most frames draw as many vertices as the one before.
    static auto* const places = new std::vector<Vec2>;
    // These buffers are shared by all nodes and overwritten by the next picture.
    static auto* const vertices = new std::vector<Vertex>;
    static auto* const indices = new std::vector<uint16_t>;

    const Attachment& picture = *slot.attachment;
    // A picture that the atlas lacked has no texture and is skipped.
    if (!picture.texture) return;
    const Color4F &light = slot.tint.light, &color = picture.color;
    const Color4B tint = toBytes(
        getTint({light.r * color.r, light.g * color.g, light.b * color.b, light.a * color.a}));

    skeleton_->getWorldVertices(slot, picture, *places);
    vertices->clear();
    for (size_t i = 0; i < places->size(); ++i) {
        const Vec2 place = (*places)[i], point = picture.texturePoints[i];
        vertices->push_back({place.x, place.y, 0, tint, point.x, point.y});
    }
    *indices = picture.triangles;
    // Cutting rewrites both lists, which is why the triangles were copied from the attachment,
    // whose data other skeletons share.
    if (clip) clip->cut(*vertices, *indices);

    // Indexed by `SlotBlend`, so the rows must keep the order of that enum. The node's own
    // blending replaces just the first.
    const BlendFunc blends[] = {blend_,
                                {GL_ONE, GL_ONE},
                                {GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA},
                                {GL_ONE, GL_ONE_MINUS_SRC_COLOR}};
    // A program set on the node takes precedence over the two-colour one.
    GLProgramState* state = getGLProgramState();
    if (!state && slot.data->twoColored) state = getTwoColorState(slot);
    renderer->addTriangles(getEffectiveGlobalZOrder(),
                           {picture.texture.get(), state, blends[size_t(slot.data->blend)]},
                           vertices->data(), int(vertices->size()), indices->data(),
                           int(indices->size()), transform);
}

GLProgramState* SkeletonNode::getTwoColorState(const Slot& slot) {
    // Works on premultiplied pixels: an opaque grey of 0.5 with light 1 and dark 0.2 becomes 0.5 *
    // 1 + (1 - 0.5) * 0.2 = 0.6. Transparent pixels stay empty, as both parts are then zero.
    constexpr const char* kFragmentBody = R"(
uniform vec3 u_dark;

void main() {
    vec4 picture = texture2D(u_texture, v_texCoord);
    vec3 color = picture.rgb * v_color.rgb + (picture.a - picture.rgb) * u_dark;
    gl_FragColor = vec4(color, picture.a * v_color.a);
}
)";
    twoColorStates_.resize(skeleton_->getSlots().size());
    // Each slot has its own state because the dark colour is a uniform of the state; slots sharing
    // one would overwrite each other's. The program behind them is shared.
    RefPtr<GLProgramState>& state = twoColorStates_[size_t(slot.index)];
    if (!state) {
        state = GLProgramState::create(GLProgram::getShared("SkeletonTwoColors", kFragmentBody));
    }
    if (state) {
        const Color4F& dark = slot.tint.dark;
        // The light colour's alpha is used, so both colours are premultiplied by the same amount;
        // the alpha of the dark one has no effect.
        const Color4F tint = getTint({dark.r, dark.g, dark.b, slot.tint.light.a});
        state->setUniformVec3("u_dark", {tint.r, tint.g, tint.b});
    }
    return state.get();
}

}  // namespace engine
