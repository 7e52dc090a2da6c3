#pragma once

#include <deque>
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
    // Whether lists that are made from then on let touches through to what lies below.
    static inline bool bListViewDefaultNotSwallowTouch = false;
    // The refresh names that make all lists stand still and move again.
    static constexpr const char* UIListViewPauseScrollEventSTR = "_UIListViewPauseScrollEvent_";
    static constexpr const char* UIListViewResumeScrollEventSTR = "_UIListViewResumeScrollEvent_";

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

    // Of all items with the room between them.
    float getLengthOfListview() const;
    // Stretches the list along its direction from the design to the screen.
    void adaptScreenSize();

    // --- work that is spread over frames, such as making many items

    // A few are done in each frame, in their order.
    void addTask(Task task) { tasks_.push_back(std::move(task)); }
    bool isLoadingAllItemComplete() const { return tasks_.empty(); }
    // Called in every frame that leaves no task.
    void setLoadCompleteCallback(Task callback) { loadComplete_ = std::move(callback); }

    // --- the pool

    // Empties the list and shows `itemCount` items, with `rowCount` rows from the start and empty
    // cells for `preAddCount` more. All rows are as large as the first one. Without rows from the
    // start the pool must be allowed to `grow`.
    void setUseItemPoolMode(bool usePool, bool grow, int rowCount, int itemCount, CreateRow create,
                            FillRow fill, int preAddCount = 0);
    // Another number of items; the list stays where it was, in percent.
    void setItemPoolAllShowCount(int count);
    // For items that have changed.
    void forceRefreshInPoolMode();
    // Drops the rows; those that can be seen are made anew.
    void clearDataInPoolMode();
    void preAddLayoutItemsCount(int cells);
    // All items are of this type.
    static constexpr int kDefaultItemType = -1;
    int getItemTypeByPosIndex(int) const { return kDefaultItemType; }
    // One more row.
    void itemPoolModeCreatePrototypeItem(int type);
    // The lower or the left edge of an item in the inner container, and the way back; 0 for a place
    // where no item has that edge.
    float getItemContainerPosXorYByIndex(int index) const;
    int getItemIndexByContainerPos(Vec2 place) const;
    // The first and the last item in view.
    std::pair<int, int> getCurMinAndMaxIndex() const;

    // --- places. Anchors are points of the list and of the item, in shares of their sizes;
    // percentages are 0 at the top or left.

    void jumpToItem(int index, Vec2 anchor, Vec2 itemAnchor);
    void scrollToItem(int index, float seconds, Vec2 anchor, Vec2 itemAnchor);
    void jumpToPercent(float percent);
    void jumpToTop() { list_->jumpToTop(); }
    void jumpToBottom() { list_->jumpToBottom(); }
    void jumpToLeft() { list_->jumpToLeft(); }
    void jumpToRight() { list_->jumpToRight(); }
    void scrollToPercent(float percent, float seconds, bool attenuated);
    float getCurrentScrollPercent() const;

    void setContentSize(Size size) override;
    void setAnchorType(int type) override;
    void onChildCreateComplete() override;
    void onFormReadyLogic() override { adaptAboutMiddle(); }
    void update(float) override;
    void onEnter() override;
    void onExit() override;

private:
    void growWithScreen();
    void freeze(bool frozen);
    float along(Vec2 place) const { return isHorizontal() ? place.x : place.y; }
    bool isHorizontal() const { return list_->getDirection() == ScrollView::Direction::Horizontal; }
    // Until the list is emptied.
    bool usesPool() const;

    CustomListView* list_;
    RefPtr<ListRows> rows_;
    bool frozen_ = false;
    std::deque<Task> tasks_;
    Task loadComplete_;
};

}  // namespace cc
