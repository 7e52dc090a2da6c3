/*
 * Keeps a list of text rows in a node that is made on demand and then belongs to the scene graph.
 * `showIn` has to come first: it builds the holder and hangs it under a parent, and from then on
 * `add`, `setText` and `end` work on the rows through the ids in the holder's map. The holder is a
 * raw pointer, so its weak life token is checked before the pointer is used.
 */
#include "fightServer/RequestList.h"

#include <map>

#include "core/Constants.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/Lifetime.h"
#include "engine/text/Label.h"
#include "engine/widget/Box.h"
#include "engine/widget/ListView.h"

namespace zok {

namespace {

constexpr Size kLineSize{kDesignSize.width, 60};
constexpr float kSecondsAfterEnd = 2;

}  // namespace

class RequestList::Holder : public Node {
public:
    Holder() : list(ListView::create(kDesignSize)) {
        list->setCascadeColorEnabled(true);
        list->setCascadeOpacityEnabled(true);
        list->setMagneticType(ListView::Magnetic::Center);
        list->setGravity(ListView::Gravity::Left);
        list->setTouchEnabled(false);
        addChild(list);
    }

    ListView* const list;
    std::map<int, engine::Label*> waiting;
    const engine::Lifetime life;
};

void RequestList::showIn(Node* node, int localZ) {
    if (!node) return;
    if (holderLives_.expired()) {
        holder_ = engine::autoreleased(new Holder);
        holderLives_ = holder_->life.token();
    }
    // Holds the node while it has no parent, as leaving the old one could drop the last reference.
    // Removal without cleanup keeps the delayed removal of ended rows going.
    const RefPtr<Node> moving(holder_);
    holder_->removeFromParentAndCleanup(false);
    node->addChild(holder_, localZ);
}

int RequestList::add(const std::string& text) {
    if (holderLives_.expired()) return -1;

    auto* label = engine::Label::create(text, 12);
    label->setDimensions(kLineSize.width, kLineSize.height);
    label->setAlignment(engine::TextHAlignment::Left);
    label->setTextColor({255, 0, 0, 255});
    label->setPosition(kLineSize.width / 2, 0);

    Box* row = Box::create(kLineSize);
    row->setCascadeColorEnabled(true);
    row->setCascadeOpacityEnabled(true);
    row->setTouchEnabled(true);
    row->addChild(label);
    holder_->list->addItem(row);
    // The counter outlives the holder, so ids are not used twice: if 3 was the last id of a lost
    // holder, the next one starts with 4.
    holder_->waiting[++lastLabelId_] = label;
    return lastLabelId_;
}

void RequestList::setText(int id, const std::string& text) {
    if (!holderLives_.expired() && holder_->waiting.count(id))
        holder_->waiting[id]->setString(text);
}

void RequestList::end(int id) {
    if (holderLives_.expired()) return;
    // The id leaves the map at once, 2 s before the row goes, so a second `end` finds nothing and
    // starts no second removal.
    const auto line = holder_->waiting.extract(id);
    if (!line) return;
    line.mapped()->getParent()->runAction(
        Sequence::create({DelayTime::create(kSecondsAfterEnd), RemoveSelf::create()}));
}

}  // namespace zok
