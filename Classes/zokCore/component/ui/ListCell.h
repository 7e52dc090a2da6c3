#pragma once

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace cc {

// The room of one item in a list.
class ListCell : public Node {
public:
    static ListCell* create(Size size);
    static ListCell* createFor(Node* item);

    // A control stands in the cell by its anchor, any other node where it is.
    void hold(Node* item);
    // Null when somebody has taken it out.
    Node* getItem() const { return getChildren().empty() ? nullptr : getChildren().front().get(); }

private:
    void onChildRemoved(Node* child) override;
};

}  // namespace cc
