#pragma once

#include <functional>
#include <vector>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace cc {

// The rows of a long list, of which only those exist that fit into its view: one that is scrolled
// out comes in again at the other end, filled with another item. The node is as long as all rows
// together would be, and stands in the list as its only item.
//
// All rows are as large as the first one.
class ListRows : public Node {
public:
    using Create = std::function<Node*()>;
    using Fill = std::function<void(Node* row, int index)>;

    static ListRows* create(bool horizontal, float margin, Create createRow, Fill fill);

    // Makes rows before they are needed.
    void prepare(int rows);
    // How many items there are.
    void setItemCount(int count);
    int getItemCount() const { return count_; }
    // Where the item's row is, or would be.
    Rect getPlace(int index) const;

    // Brings the rows to what is seen, which is a part of this node.
    void show(const Rect& view);
    // Fills all rows anew.
    void refill(const Rect& view);

private:
    struct Row {
        Node* node;
        int index;  // -1 when it waits for an item
    };

    void addRow();
    void putAway(Row& row);
    Row& getFreeRow();
    bool isShown(int index) const;

    bool horizontal_ = false;
    float margin_ = 0;
    Create create_;
    Fill fill_;
    int count_ = 0;
    Size rowSize_;
    std::vector<Row> rows_;
};

}  // namespace cc
