#pragma once

#include <functional>

#include "core/EngineNames.h"
#include "engine/widget/ListView.h"

namespace cc {

// The list in the forms' list views, and the one that holds the pages of a tab group.
//
// A finger drags all lists that lie around each other where it came down, but only the first that
// moves goes on moving: so a page is swiped on the rows of a list that it holds. Of two fingers
// the second one waits in the same way.
class CustomListView : public ListView {
public:
    // From the speed of the finger, in units a second, to the seconds that a fling takes.
    using FlingTime = std::function<float(float speed)>;

    void setAttenuatingAutoScrollTimeFunc(FlingTime time) { flingTime_ = std::move(time); }
    // How many items further the magnet may pull after a fling; 0 for any number.
    void setFlingItemLimit(int items) { flingItemLimit_ = items; }
    // How far the content may go beyond an edge as if it were inside.
    void setBoundaryAllowance(float distance) { boundaryAllowance_ = distance; }
    // Makes items that cannot be seen invisible, which saves their drawing.
    void hideUnseenItems();
    // What can be seen of an item, in its own space.
    Rect getSeenPart(const Node* item);
    // For the list's owner: called when the content has moved or was laid out.
    void setContentFollower(std::function<void()> follower) { follower_ = std::move(follower); }

    // The item whose anchor is nearest to a point of the content; -1 without items.
    int getClosestItemToPositionByTraverse(Vec2 point, Vec2 itemAnchor) {
        return getClosestItem({}, itemAnchor, -point - getInnerContainerPosition());
    }

    void forceDoLayout() override;

protected:
    bool followTouch(engine::TouchKind kind, Touch* touch) override;
    void drag(Touch* touch) override;
    void endDrag(Touch* touch) override;
    void onTapped(Vec2 worldPoint) override;
    Vec2 getHowMuchOutOfBoundary(Vec2 movement) override;
    float getFlingTime(float speed) const override;
    int getRestingItem(Vec2 anchor, Vec2 movement) override;
    void onContentRemoved(Node* cell) override;
    void tell(ScrollEvent event) override;

private:
    void followContent();

    static CustomListView* scrollingListView_;

    FlingTime flingTime_;
    int flingItemLimit_ = 0;
    float boundaryAllowance_ = 0;
    bool hidesUnseenItems_ = false;
    std::function<void()> follower_;
};

}  // namespace cc
