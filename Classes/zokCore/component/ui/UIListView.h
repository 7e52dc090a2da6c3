#pragma once

#include <functional>

#include "zokCore/component/ui/CustomListView.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

class ListRows;

// A list that the player scrolls. Its items are the elements that the editor hung below it, in the
// order of their depths, and what the form's code adds. Each stands in a cell of its own size.
//
// A long list works with a pool: then there are only as many rows as can be seen, and they are
// filled anew as the list moves.
class UIListView : public CreateT<UIListView, UIBase> {
public:
    using CreateRow = std::function<Node*()>;
    using FillRow = std::function<void(Node* row, int index)>;

    // Whether lists grow with the screen when their layout leaves it open. The launch sets it.
    static inline bool bListViewContentSizeIsAdapterScreen = false;

    UIListView(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);

    // For everything that the engine's lists can do; its items are the cells.
    CustomListView* getListView() const { return list_; }
    Node* getInnerContainer() const { return list_->getInnerContainer(); }
    // Hears when the player selects an item.
    void addEventListener(ListView::SelectionHandler listener);

    // --- items

    // A control stands in its cell by its anchor, any other node where it is.
    void pushBackCustomItem(Node* item) { insertCustomItem(item, list_->getItemCount()); }
    void insertCustomItem(Node* item, int index);
    void removeItem(int index) { list_->removeItem(index); }
    void forceDoLayout() { list_->forceDoLayout(); }
    // Hides the cells that cannot be seen, from now on.
    void doSetAllChildDetectVisble() { list_->hideUnseenItems(); }

    // --- the pool

    // Empties the list and shows `itemCount` items, with `rowCount` rows from the start. All rows
    // are as large as the first one.
    void setUseItemPoolMode(int rowCount, int itemCount, CreateRow create, FillRow fill);
    // Another number of items; the list stays where it was, in percent.
    void setItemPoolAllShowCount(int count);
    // For items that have changed.
    void forceRefreshInPoolMode();

    // --- places. Anchors are points of the list and of the item, in shares of their sizes;
    // percentages are 0 at the top or left.

    void jumpToItem(int index, Vec2 anchor, Vec2 itemAnchor);
    void scrollToItem(int index, float seconds, Vec2 anchor, Vec2 itemAnchor);
    void jumpToPercent(float percent);
    void scrollToPercent(float percent, float seconds, bool attenuated);
    float getCurrentScrollPercent() const;

    void setContentSize(Size size) override;
    void setAnchorType(int type) override;
    void onChildCreateComplete() override;
    void onEnter() override;

private:
    void growWithScreen();
    bool isHorizontal() const { return list_->getDirection() == ScrollView::Direction::Horizontal; }
    // Until the list is emptied.
    bool usesPool() const;

    CustomListView* list_;
    RefPtr<ListRows> rows_;
};

}  // namespace cc
