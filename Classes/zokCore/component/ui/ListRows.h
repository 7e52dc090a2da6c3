#pragma once

#include <functional>
#include <vector>

#include "zokCore/component/ui/ListCell.h"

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
    // Empty cells for later rows; nothing before a row has shown how large they are.
    void prepareCells(int cells);
    void addRow();
    // Rows are made again when they are needed.
    void removeRows();
    // How many items there are.
    void setItemCount(int count);
    int getItemCount() const { return count_; }
    // Where the item's row is, or would be.
    Rect getPlace(int index) const;
    // The first item that lies in a part of this node, and the one behind the last.
    std::pair<int, int> getItemsIn(const Rect& view) const;

    // Brings the rows to what is seen, which is a part of this node.
    void show(const Rect& view);
    // Fills all rows anew.
    void refill(const Rect& view);

private:
    struct Row {
        ListCell* node;
        int index;  // -1 when it waits for an item
    };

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
    std::vector<RefPtr<ListCell>> spareCells_;
};

}  // namespace cc
