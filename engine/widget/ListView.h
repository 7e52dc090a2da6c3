#pragma once

#include "engine/widget/ScrollView.h"

namespace engine {

// A scroll view whose items stand in a row, from the top or from the left. Hidden ones keep their
// room.
//
// They are laid out when their place begins to count: before the list is drawn or touched, and
// before anything of its content is asked for or moved. Until items are added, removed or resized
// again, they may be put elsewhere.
class ListView : public ScrollView {
public:
    // Across the list.
    enum class Gravity {
        Left = 0,
        Right = 1,
        CenterHorizontal = 2,
        Top = 3,
        Bottom = 4,
        CenterVertical = 5,
    };
    // Where an item comes to rest when the list is let go. With both ends it is the one at which
    // new items have come into view.
    enum class Magnetic {
        None = 0,
        Center = 1,
        BothEnds = 2,
        Left = 3,
        Right = 4,
        Top = 5,
        Bottom = 6,
    };
    enum class Selection { Started = 0, Ended = 1 };
    using SelectionHandler = std::function<void(ListView*, Selection)>;

    static ListView* create(Size size = {}, Direction direction = Direction::Vertical);

    void setDirection(Direction direction) override;
    void setGravity(Gravity gravity);
    void setItemsMargin(float margin);  // between two items
    float getItemsMargin() const { return margin_; }
    void setMagneticType(Magnetic type) { magnetic_ = type; }
    // Whether the first and the last item may come to rest where others do, although the list ends
    // there. Off by default.
    void setMagneticAllowedOutOfBoundary(bool allowed) { setRestsOutside(allowed); }

    // --- items, counted from 0

    void addItem(Node* item) { insertItem(item, getItemCount()); }
    void insertItem(Node* item, int index);
    // Ends the item's actions and timers.
    void removeItem(int index);
    void removeAllItems();
    // Null when there is none.
    Node* getItem(int index) const;
    // -1 when it is none of the items.
    int getIndex(const Node* item) const;
    int getItemCount() const { return int(items_.size()); }
    virtual void forceDoLayout();

    // --- places. An anchor is a point of the view or of an item, in shares of its size.

    // Brings the item's anchor to that of the view.
    void jumpToItem(int index, Vec2 anchor, Vec2 itemAnchor);
    void scrollToItem(int index, float seconds, Vec2 anchor, Vec2 itemAnchor);
    // Where the container would then be. An index beyond the items counts as the nearest one;
    // without items the place is (0, 0).
    virtual Vec2 getDestPositionByIndex(int index, Vec2 anchor, Vec2 itemAnchor);
    // The item whose anchor is nearest to that of the view, now or after a movement; -1 without
    // items.
    int getClosestItem(Vec2 anchor, Vec2 itemAnchor, Vec2 movement = {});

    // --- the item under the finger. It is selected for good when the finger is lifted from it
    // without having moved the list.

    void setSelectionHandler(SelectionHandler handler) { selectionHandler_ = std::move(handler); }
    int getSelectedIndex() const { return selected_; }

protected:
    void endDrag(Touch* touch) override;
    void startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity) override;
    // The item that the magnet pulls when the list is let go and goes on by a movement.
    virtual int getRestingItem(Vec2 anchor, Vec2 movement) {
        return getClosestItem(anchor, anchor, movement);
    }
    void updateContent() override;
    void onContentRemoved(Node* child) override;
    void onPressed(Vec2 worldPoint) override;
    void onTapped(Vec2 worldPoint) override;

private:
    struct Item {
        RefPtr<Node> node;
        Size size;  // when it was laid out
    };

    bool isHorizontal() const { return getDirection() == Direction::Horizontal; }
    bool isLaidOut() const;
    float getShareBefore() const;
    bool isMagnetic() const { return magnetic_ != Magnetic::None && !items_.empty(); }
    // Where the container is when that item has come to rest.
    Vec2 getRestingPlace(Vec2 movement);
    // The point of the list, and of that item.
    Vec2 getMagneticAnchor(Vec2 movement) const;
    int getItemAt(Vec2 worldPoint);

    std::vector<Item> items_;
    Size laidOutSize_;
    bool changed_ = false;
    float margin_ = 0;
    Gravity gravity_ = Gravity::Left;
    Magnetic magnetic_ = Magnetic::None;
    SelectionHandler selectionHandler_;
    int selected_ = -1;
};

}  // namespace engine
