/*
 * Shows a long list with few nodes by giving rows that left the view to items that entered it.
 * Creating the list makes one row at once, whose size all later arithmetic uses. After that the
 * item count sets the node's length, and show() puts away, places and fills rows for the visible
 * part. A row with index -1 is free, and more rows are made only when none is.
 */
#include "zokCore/component/ui/ListRows.h"

#include <algorithm>
#include <cmath>

namespace cc {

namespace {

// Hidden buttons can be touched, so a row that waits must also be where no finger gets.
constexpr Vec2 kOutOfReach(-100000, 0);

}  // namespace

ListRows* ListRows::create(bool horizontal, float margin, Create createRow, Fill fill) {
    ListRows* rows = engine::create<ListRows>();
    rows->setCascadeColorEnabled(true);
    rows->setCascadeOpacityEnabled(true);
    rows->horizontal_ = horizontal;
    rows->margin_ = margin;
    rows->create_ = std::move(createRow);
    rows->fill_ = std::move(fill);
    rows->addRow();
    return rows;
}

void ListRows::prepare(int rows) {
    while (static_cast<int>(rows_.size()) < rows) addRow();
}

void ListRows::prepareCells(int cells) {
    if (rowSize_.width == 0 || rowSize_.height == 0) return;
    for (int i = 0; i < cells; ++i) spareCells_.emplace_back(ListCell::create(rowSize_));
}

void ListRows::addRow() {
    Node* item = create_();
    // Without a node from the callback an empty one takes its place, so the cell still has an
    // item.
    if (!item) item = Node::create();
    if (rows_.empty()) rowSize_ = item->getContentSize();
    if (spareCells_.empty()) spareCells_.emplace_back(ListCell::create(rowSize_));

    ListCell* cell = spareCells_.back().get();
    // Added before the spare list lets go of it, so that the cell has an owner throughout. Row
    // itself holds only a plain pointer.
    addChild(cell);
    spareCells_.pop_back();
    cell->hold(item);
    rows_.push_back({cell, -1});
    putAway(rows_.back());
}

void ListRows::removeRows() {
    // The rows point to children without owning them, so they are forgotten before the children
    // go. The next row made is then the first again and sets the row size anew.
    rows_.clear();
    removeAllChildren();
}

void ListRows::putAway(Row& row) {
    row.index = -1;
    row.node->setVisible(false);
    row.node->setPosition(kOutOfReach);
}

void ListRows::setItemCount(int count) {
    count_ = std::max(count, 0);
    // Places are counted from the far end, so none of them holds any longer.
    for (Row& row : rows_) putAway(row);
    // Ten rows of 50 with a margin of 10 make 500 + 90 = 590, as there is no gap after the last.
    const float items = static_cast<float>(count_), gaps = std::max(items - 1, 0.0f) * margin_;
    setContentSize(horizontal_ ? Size(items * rowSize_.width + gaps, rowSize_.height)
                               : Size(rowSize_.width, items * rowSize_.height + gaps));
}

Rect ListRows::getPlace(int index) const {
    const float before = static_cast<float>(index);
    if (horizontal_) return {{before * (rowSize_.width + margin_), 0}, rowSize_};
    // Item 0 is at the top while y grows upwards: in a height of 590 with steps of 60, item 2 has
    // its top at 470.
    const float top = getContentSize().height - before * (rowSize_.height + margin_);
    return {{0, top - rowSize_.height}, rowSize_};
}

std::pair<int, int> ListRows::getItemsIn(const Rect& view) const {
    const float step = (horizontal_ ? rowSize_.width : rowSize_.height) + margin_;
    if (step <= 0) return {};

    const float from = horizontal_ ? view.minX() : getContentSize().height - view.maxY();
    const float to = horizontal_ ? view.maxX() : getContentSize().height - view.minY();
    // In that list a view from y 100 to 300 lies 290 to 490 below the top, which gives the items
    // from 4 up to, but not including, 9.
    const int first = std::max(static_cast<int>(std::floor(from / step)), 0);
    const int end = std::min(static_cast<int>(std::ceil(to / step)), count_);
    return {first, end};
}

void ListRows::show(const Rect& view) {
    const auto [first, end] = getItemsIn(view);
    // Rows out of view are freed first, so that the loop below can use them instead of making new
    // ones.
    for (Row& row : rows_) {
        if (row.index < first || row.index >= end) putAway(row);
    }
    for (int index = first; index < end; ++index) {
        // An item that stays in view keeps its row and is not filled again; refill() gets round
        // this by putting all rows away first.
        if (isShown(index)) continue;
        Row& row = getFreeRow();
        row.index = index;
        ListCell* node = row.node;
        node->setPosition(getPlace(index).origin);
        node->setVisible(true);
        if (Node* item = node->getItem()) fill_(item, index);
    }
}

void ListRows::refill(const Rect& view) {
    for (Row& row : rows_) putAway(row);
    show(view);
}

bool ListRows::isShown(int index) const {
    return std::any_of(rows_.begin(), rows_.end(),
                       [=](const Row& row) { return row.index == index; });
}

ListRows::Row& ListRows::getFreeRow() {
    const auto isFree = [](const Row& row) { return row.index < 0; };
    if (std::none_of(rows_.begin(), rows_.end(), isFree)) addRow();
    // Searched only after addRow(), which may move the vector's contents and would leave an
    // earlier reference dangling.
    return *std::find_if(rows_.begin(), rows_.end(), isFree);
}

}  // namespace cc
