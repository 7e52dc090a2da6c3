#pragma once

#include <array>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "engine/widget/ScrollView.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/DynamicControlNode.h"
#include "zokCore/component/ui/UITouchable.h"

namespace cc {

class TabPages;
class UIControlValues;

// A bar of tabs with a page for each, such as that of the main menu. The selected tab is wider than
// the others; when another one is selected, all tabs glide to their new places.
//
// The pages are forms of their own, which all exist from the start. They lie side by side, and the
// player swipes between them or touches a tab. A locked tab has no page in the row, and a touch
// only tells that it is locked.
class UIDynamicCheckBoxGroup : public CreateT<UIDynamicCheckBoxGroup, UITouchable> {
public:
    // Called with a tab, counted from 0.
    using TabCallback = std::function<void(int)>;

    // Without it the pages of groups that are made from then on lie one above the other.
    static inline bool bTouchScroll = true;
    // How much further to the right the selected tab has its tip icons. The launch sets it.
    static inline float tipNodeOffsetXInSelect = 0;

    UIDynamicCheckBoxGroup(const std::string& formName, const std::string& elementName,
                           const UISourceControlData& record);

    // --- tabs. What changes is seen with the next frame.

    void setCurLayerIndex(int tab);
    int getCurLayerIndex() const { return current_; }
    void setControlUnOpen(int tab);
    void removeControlUnOpen(int tab);
    // Called after each of these changes, with the selected tab.
    void setPageChangedCallback(TabCallback callback) { pageChanged_ = std::move(callback); }
    // Called when the player touches a locked tab.
    void setLockedTabCallback(TabCallback callback) { lockedTabTouched_ = std::move(callback); }

    // --- pages

    template <class Form>
    Form getFormById(int tab) const {
        return UIManager::as<Form>(getPage(tab));
    }
    template <class Form>
    Form getFormByName(const std::string& name) const {
        return getFormById<Form>(getTabOfPage(name));
    }
    // Shows a page; in the row, its tab follows when it has arrived.
    void setCurrentLayerByIndex(int tab, bool instant);
    // The same by the page's place in the row, where locked tabs have none.
    void setCurrentListViewIndex(int item);
    // Only the row of pages moves, at once.
    void jumpToIndex(int tab);
    // After pages have come or gone.
    void refreshFormLvMapInfo() { jumpToIndex(current_); }
    // Puts the pages into their row, once.
    void initScrollBase();

    // --- tip icons, such as red points

    // Hidden at first. The type counts from the left (0 to 2) over the middle to the right (6 to
    // 8), and in each of these from the middle over the upper to the lower edge.
    void setNodeTipIcon(UIBase* icon, int tab, int tag, int positionType);
    void setNodeTipIconPosOffset(int tab, int tag, Vec2 offset);
    void showNodeTipIcon(int tab, int tag, bool visible);
    // Null when there is none.
    UIBase* getTipIcon(int tab, int tag) const;

    void update(float seconds) override;
    void onFormReadyLogic() override;
    void onExit() override;

protected:
    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    // What a page that comes or goes does besides its own action, in the editor's order.
    enum PageAction { kBackEnter, kBackOut, kForwardEnter, kForwardOut, kPageActionCount };

    void readLook(const UIControlValues& values);
    void createTabs(const UIControlValues& values);
    void createPages(const UIControlValues& values);

    bool isLocked(int tab) const { return locked_.count(tab) > 0; }
    bool hasTab(int tab) const { return engine::hasIndex(tabs_, tab); }
    float getWidth(bool selected) const;
    float getMiddleWhenSelected(float tab) const;
    void showTabs(bool gliding);

    UIBase* getPage(int tab) const;
    int getTabOfPage(const std::string& name) const;
    void followPages(ScrollView::ScrollEvent event);
    void changePage(int tab, bool instant);
    void skipEnterActionsExcept(const UIBase* shown);

    Node* bar_;  // begins at the group's left edge
    Size barSize_;
    float selectedShare_;  // of the bar's width
    DynamicControlNode::Look look_;
    std::vector<DynamicControlNode*> tabs_;
    std::vector<Node*> tips_;  // by tab
    Sprite* mark_ = nullptr;   // behind the selected tab
    int markEase_;
    int changeAction_;
    bool touchDuringChange_;

    int current_;
    std::set<int> locked_;
    bool changed_ = false;
    TabCallback pageChanged_, lockedTabTouched_;

    std::vector<std::string> pageNames_;
    std::vector<RefPtr<UIBase>> pages_;  // by tab
    TabPages* pageRow_ = nullptr;
    bool pagesFollowTab_ = false;  // and not the player's finger
    int shownPage_ = -1;
    int pageDepth_;
    bool hiddenPagesBehind_;
    std::array<int, kPageActionCount> pageActions_;
};

}  // namespace cc
