/*
 * Wraps a list item in a node of a given size and passes a removed child to
 * UIBase::dropIfElement().
 */
#include "zokCore/component/ui/ListCell.h"

#include "zokCore/component/ui/UIBase.h"

namespace cc {

ListCell* ListCell::create(Size size) {
    ListCell* cell = engine::create<ListCell>();
    cell->setCascadeColorEnabled(true);
    cell->setCascadeOpacityEnabled(true);
    cell->setContentSize(size);
    return cell;
}

ListCell* ListCell::createFor(Node* item) {
    ListCell* cell = create(item->getContentSize());
    cell->hold(item);
    return cell;
}

void ListCell::hold(Node* item) {
    addChild(item);
    if (auto* control = dynamic_cast<UIBase*>(item)) {
        // A control whose touch area begins at (-40, -20) is placed at (40, 20), which makes up
        // for that offset.
        control->setDesignPosition(-control->getTouchRect().origin);
    }
}

void ListCell::onChildRemoved(Node* child) {
    UIBase::dropIfElement(child);
}

}  // namespace cc
