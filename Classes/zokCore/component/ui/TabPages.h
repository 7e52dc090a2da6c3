#pragma once

#include <vector>

#include "zokCore/component/ui/CustomListView.h"

namespace cc {

class UIBase;

// The pages of a tab group, side by side and each as large as the screen. The player swipes from
// one to the next.
class TabPages : public CustomListView {
public:
    static TabPages* create();

    // In the order of the tabs.
    void addPage(UIBase* page, int tab);
    // The page may come again.
    void removePage(int tab);
    bool hasPage(int tab) const { return getItemOf(tab) >= 0; }

    // Nothing happens for a tab that has no page here.
    void jumpToTab(int tab);
    // By the page's place in the row.
    void scrollToPage(int item);
    // -1 when the tab has no page here.
    int getItemOf(int tab) const;

    // The tab whose page is nearest to the middle of the screen; -1 without pages.
    int getTab();
    // The same with what has been swiped of the way to the next one: 1.5 between the tabs 1 and 2.
    float getPlaceAmongTabs();

protected:
    void endDrag(Touch* touch) override;
    int getRestingItem(Vec2 anchor, Vec2 movement) override;

private:
    std::vector<int> tabs_;  // by item
    int goal_ = -1;          // the item that was asked for last; -1 once a finger has dragged
};

}  // namespace cc
