/*
 * Reads the columns of one step and turns them into nodes on the overlay. The dimming hangs in the
 * clip node, the shapes that cut holes into it in the stencil node, and the bubble and the pointer
 * on the layer itself. The object keeps no node, so later calls find them by tag. A step ends by
 * dismissing its things and then going on, which has an effect only while the tutorial still
 * stands at this step.
 */
#include "zokCore/component/teach/TeachStep.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/MainThread.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/scene/ColorLayer.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/teach/TeachDataManager.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/teach/UITeachLayerBase.h"
#include "zokCore/component/ui/UIRichTextSimple.h"

namespace cc {

namespace {

constexpr int kNoTag = -1;

const TeachDataManager& data() {
    return the<TeachDataManager>();
}

// Opacity and colour reach children only through nodes that pass them on. This lets an action that
// fades a holder fade what is in it.
template <class Kind>
Kind* cascading(Kind* node) {
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
    return node;
}

// A holder joins the screen at its place, and then makes its entry.
void present(Node* holder, Node* parent, int tag, Vec2 place, int entryAction) {
    // The place is set before the action runs, so the action starts from there.
    holder->setTag(tag);
    holder->setPosition(place);
    parent->addChild(holder);
    the<KodoActionDataManager>().runActionByNode(holder, entryAction, kNoTag);
}

// False when there is no such action; then nothing runs.
bool runAndThen(Node* node, int action, FiniteTimeAction* last) {
    // The lambda holds `runs` and `last` by reference, so it must be called before
    // runActionByNodeBy returns. If it is not called, `last` does not run either, and the caller
    // has to do that work itself.
    bool runs = false;
    const auto append = [&](FiniteTimeAction* first) -> FiniteTimeAction* {
        runs = true;
        return first ? Sequence::create({first, last}) : last;
    };
    the<KodoActionDataManager>().runActionByNodeBy(node, action, append, kNoTag);
    return runs;
}

}  // namespace

bool TeachStep::isCurrent() const {
    const TeachManager& manager = tutorials();
    // The overlay is only compared by address and not touched, so this works after it is gone. The
    // numbers are needed as well, because one overlay serves all steps of a tutorial.
    return manager.teachLayer() == layer_ && manager.teachIndex() == tutorial_ &&
           manager.stepIndex() == step_;
}

// Shifts add up, and each read adds the total once: after shifted(2), column 0 reads column 2.
// Callers therefore pass the unshifted columns.
TeachStep TeachStep::shifted(int columns) const {
    TeachStep step = *this;
    step.shift_ += columns;
    return step;
}

// --- values

int TeachStep::number(int column) const {
    return data().getTeachIntDataBy(tutorial_, step_, column + shift_);
}

bool TeachStep::flag(int column) const {
    // A missing column gives -1 and so counts as no.
    return data().getTeachListDataBy(tutorial_, step_, column + shift_) == 1;
}

int TeachStep::action(int column) const {
    return data().getTeachActionDataBy(tutorial_, step_, column + shift_);
}

float TeachStep::decimal(int column) const {
    return data().getTeachFloatDataBy(tutorial_, step_, column + shift_);
}

const std::string& TeachStep::text(int column) const {
    return data().getTeachStringDataBy(tutorial_, step_, column + shift_);
}

Vec2 TeachStep::point(int column) const {
    return data().getTeachVec2DataBy(tutorial_, step_, column + shift_);
}

Rect TeachStep::worldRect(int column) const {
    const Rect& rect = data().getTeachRectDataBy(tutorial_, step_, column + shift_);
    // The editor counts downwards, so the lower edge, maxY, becomes the origin. With a plain flip
    // on a screen 640 high, a rectangle at y 100 with height 50 has its lower edge at 150 and
    // starts at 490 in the world.
    return {Tools::ConvertPointToGL({rect.minX(), rect.maxY()}), rect.size};
}

// --- what it shows

Node* TeachStep::findDimming() const {
    return layer_->clipNode()->getChildByTag(kDimming);
}

Node* TeachStep::getDimming() const {
    // A later step gets the dimming of an earlier one with its opacity, and not a second one on
    // top.
    if (Node* dimming = findDimming()) return dimming;
    Node* dimming = ColorLayer::create({0, 0, 0, 255});
    dimming->setTag(kDimming);
    layer_->clipNode()->addChild(dimming);
    return dimming;
}

void TeachStep::dim(int opacity) const {
    // The value should lie between 0 and 255. The cast keeps the low eight bits, so 256 would give
    // 0.
    getDimming()->setOpacity(static_cast<uint8_t>(opacity));
}

// The holder stays hidden at the origin until coverWithShape places it. The picture is a child of
// its own, so its scaling to the target does not mix with what actions do to the holder.
void TeachStep::addShape(Tag tag, const ShapeColumns& columns) const {
    Sprite* picture = Sprite::create(text(columns.picture));
    if (!picture) return;
    Node* holder = Node::create();
    holder->addChild(picture);
    holder->setVisible(false);
    present(holder, layer_->stencilNode(), tag, {}, action(columns.entry));
}

// Call it once for each shape: the centre is added to the holder's position, so a second call
// would move it again. A picture of 100 by 50 over a target of 200 by 100 is scaled by 2 both
// ways. The picture must not have a side of 0.
void TeachStep::coverWithShape(Tag tag, const Rect& rect) const {
    Node* holder = layer_->stencilNode()->getChildByTag(tag);
    if (!holder) return;
    Node* picture = holder->getChildren().front().get();
    const Size size = picture->getContentSize();
    picture->setScale(rect.size.width / size.width, rect.size.height / size.height);
    // What its entry action has moved it by stays.
    holder->setPosition(holder->getPosition() + Vec2(rect.midX(), rect.midY()));
    holder->setVisible(true);
}

void TeachStep::showBubble(int firstColumn, const Rect& place) const {
    const std::string& markup = text(firstColumn + kBubbleText);
    if (!flag(firstColumn + kBubbleShown) || markup.empty()) return;

    Node* holder = cascading(Node::create());
    auto* label =
        UIRichTextSimple::create(markup, place, false, decimal(firstColumn + kBubbleLineSpacing));
    // The holder carries the place, so the text sits at its origin and moves with it.
    label->setPosition(0, 0);
    holder->addChild(label);
    // The background needs the size of the laid out text, so it is made afterwards; order -1 still
    // draws it behind.
    if (Node* background = createBackground(firstColumn, label->getRealSize())) {
        holder->addChild(background, -1);
    }
    present(holder, layer_, kBubble, {place.midX(), place.midY()},
            action(firstColumn + kBubbleEntry));
}

Node* TeachStep::createBackground(int firstColumn, Size textSize) const {
    const std::string& file = text(firstColumn + kBubbleBackground);
    NineSliceSprite* background = file.empty() ? nullptr : NineSliceSprite::create(file);
    if (!background) return nullptr;

    const Vec2 origin = point(firstColumn + kBubbleCapOrigin);
    const Vec2 size = point(firstColumn + kBubbleCapSize);
    // With either coordinate at 0 the sprite keeps the insets it has.
    if (origin.x != 0 && origin.y != 0)
        background->setCapInsets({origin.x, origin.y, size.x, size.y});
    const Vec2 margin = point(firstColumn + kBubbleMargin);
    // The margin counts on both sides: text of 200 by 40 with a margin of 10 and 8 gives 220 by
    // 56.
    background->setContentSize({textSize.width + 2 * margin.x, textSize.height + 2 * margin.y});
    return cascading(background);
}

Node* TeachStep::showPointer(const PointerColumns& columns, Vec2 place) const {
    const std::vector<int>& pair =
        data().getTeachAniDataBy(tutorial_, step_, columns.animation + shift_);
    // A missing or mismatched column comes as a pair of -1, so this also covers a step without a
    // pointer.
    if (pair[0] < 0 || pair[1] < 0) return nullptr;
    AniPlayer* player = AniPlayer::create(forms().getAniFileNameByUIAniID(pair[0]), pair[1]);
    if (!player) return nullptr;

    Node* holder = cascading(Node::create());
    holder->addChild(cascading(player));
    present(holder, layer_, kPointer, place, action(columns.entry));
    return holder;
}

// --- how it ends

void TeachStep::dismiss(Tag tag, int exitColumn) const {
    const bool isShape = tag == kShape || tag == kSecondShape;
    Node* node = (isShape ? layer_->stencilNode() : layer_)->getChildByTag(tag);
    if (!node) return;
    // Without its tag the node can play its exit while the next step puts up and finds its own
    // under the same tag.
    node->setTag(kNoTag);
    if (runAndThen(node, action(exitColumn), RemoveSelf::create())) return;
    // The reference keeps the node alive until the task runs, even if the overlay lets go of it
    // first.
    engine::postToMainThread([held = RefPtr<Node>(node)] { held->removeFromParent(); });
}

// Two fingers may finish a step in one frame, and what a tap presses may start another tutorial.
void TeachStep::goOn() const {
    if (isCurrent()) tutorials().runNextTeachData();
}

void TeachStep::goOnPosted() const {
    // The step is copied, as this object may be gone by the time the task runs.
    layer_->postTask([step = *this] { step.goOn(); });
}

void TeachStep::goOnAfterDimming(int actionColumn) const {
    CallFunc* next = CallFunc::create([step = *this] { step.goOn(); });
    // goOn comes either from the end of the action or from here, not from both.
    if (!runAndThen(findDimming(), action(actionColumn), next)) goOn();
}

}  // namespace cc
