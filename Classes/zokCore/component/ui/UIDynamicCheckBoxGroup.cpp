#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

#include <algorithm>

#include "core/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/ui/TabPages.h"
#include "zokCore/component/ui/UIControlTypes.h"
#include "zokCore/component/ui/UILabelTTF.h"

namespace cc {

namespace {

using Tab = DynamicControlNode;

constexpr int kTipDepth = 10;
// How far the pages that are not shown go behind or before the one that is.
constexpr int kHiddenPageDepth = 1000;

// The editor writes "empty" for a list without entries.
std::vector<std::string> readList(const std::string& text) {
    if (text.empty() || text == "empty") return {};
    return Tools::split(text, "|");
}

int countTabs(const UIControlValues& values) {
    constexpr int kMostTabs = 64;
    const int count = values.getInt("tabs");
    if (count >= 0 && count <= kMostTabs) return count;
    engine::log("a tab group cannot have %d tabs", count);
    return 0;
}

SpriteFrame* findPicture(const std::string& file) {
    return engine::findPicture(file, engine::TextureKind::File);
}

// A label that looks like one of a form; `style` names the form and the label. Null when there is
// none.
engine::Label* createLabel(const std::vector<std::string>& style) {
    if (style.size() != 2) return nullptr;
    const UISourceControlData& record = forms().getUISourceControlData(style[0], style[1]);
    if (record.typeIndex < 0) return nullptr;
    return UILabelTTF::CreateLabelTTFWithUISourceControlData(record);
}

void playAction(UIBase* control, int action, int tag) {
    KodoActionDataManager::getInstance().runActionByNode(control, action, tag);
}

}  // namespace

UIDynamicCheckBoxGroup::UIDynamicCheckBoxGroup(const std::string& formName,
                                               const std::string& elementName,
                                               const UISourceControlData& record)
    : bar_(Node::create()) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    barSize_ = getContentSize();
    selectedShare_ = static_cast<float>(values.getInt("selectedWidth")) / 100;
    current_ = values.getInt("selected");
    changeAction_ = values.getInt("changeAction");
    touchDuringChange_ = values.getInt("touchDuringChange") == 1;
    for (const std::string& tab : readList(values.getString("locked"))) {
        locked_.insert(Tools::toInt(tab));
    }

    createPages(values);
    bar_->setCascadeColorEnabled(true);
    bar_->setCascadeOpacityEnabled(true);
    addChild(bar_, layoutValue(UIManager::kDepth));
    readLook(values);
    createTabs(values);
    showTabs(false);

    // The pages lie between the group and its bar.
    listenToTouches(kTouchOneByOne, true, bar_);
    scheduleUpdate();
}

void UIDynamicCheckBoxGroup::readLook(const UIControlValues& values) {
    const auto place = [&](const char* x, const char* y) {
        return Vec2(values.getFloat(x), values.getFloat(y));
    };
    look_.pictures[Tab::kNormal] = findPicture(values.getString("picture"));
    look_.pictures[Tab::kSelected] = findPicture(values.getString("selectedPicture"));
    look_.pictures[Tab::kLocked] = findPicture(values.getString("lockedPicture"));
    look_.iconPlaces[Tab::kNormal] = place("iconX", "iconY");
    look_.iconPlaces[Tab::kSelected] = place("selectedIconX", "selectedIconY");
    look_.iconPlaces[Tab::kLocked] = place("lockedIconX", "lockedIconY");
    look_.seconds = values.getFloat("duration");
    look_.ease = values.getInt("ease");
    look_.iconSeconds = values.getFloat("iconDuration");
    look_.iconEase = values.getInt("iconEase");
    look_.labelVisibility = values.getInt("labelVisibility");
}

// --- tabs

void UIDynamicCheckBoxGroup::createTabs(const UIControlValues& values) {
    const std::string& icons = forms().getAniFileNameByUIAniID(layoutValue(UIManager::kAnimation));
    const std::vector<std::string> actions = readList(values.getString("icons"));
    const std::vector<std::string> labelStyle = readList(values.getString("labelStyle"));
    std::vector<std::string> texts = readList(MultiLanguageManager::getInstance().getString(
        values.getString("texts"), MultiLanguageManager::kUI, true));
    const int count = countTabs(values);
    texts.resize(static_cast<size_t>(count));

    for (int i = 0; i < count; ++i) {
        Tab::IconActions iconActions{};
        for (size_t state = 0; state < iconActions.size(); ++state) {
            const size_t place = static_cast<size_t>(i) * iconActions.size() + state;
            const int action = place < actions.size() ? Tools::toInt(actions[place]) : 0;
            iconActions[state] = action + layoutValue(UIManager::kAnimationAction);
        }
        engine::Label* label = createLabel(labelStyle);
        if (label) {
            label->setString(texts[static_cast<size_t>(i)]);
            label->setPosition(values.getFloat("labelX"), values.getFloat("labelY"));
        }
        tabs_.push_back(Tab::create(look_, AniPlayer::create(icons, iconActions[Tab::kNormal]),
                                    iconActions, label));
        bar_->addChild(tabs_.back());
        tips_.push_back(Node::create());
        bar_->addChild(tips_.back(), kTipDepth);
    }

    markEase_ = values.getInt("backgroundEase");
    const std::string& mark = values.getString("background");
    if (mark.empty() || mark == "empty") return;
    mark_ = Sprite::create(mark);
    if (mark_) bar_->addChild(mark_, -1);
}

float UIDynamicCheckBoxGroup::getWidth(bool selected) const {
    const float wide = barSize_.width * selectedShare_;
    const float others = std::max(static_cast<float>(tabs_.size()) - 1, 1.0f);
    return selected ? wide : (barSize_.width - wide) / others;
}

float UIDynamicCheckBoxGroup::getMiddleWhenSelected(float tab) const {
    return tab * getWidth(false) + getWidth(true) / 2;
}

void UIDynamicCheckBoxGroup::showTabs(bool gliding) {
    bar_->setPositionX(-barSize_.width / 2);
    const float seconds = gliding ? look_.seconds : 0;
    float left = 0;
    for (int i = 0; hasTab(i); ++i) {
        const auto place = static_cast<size_t>(i);
        const bool selected = i == current_;
        const Rect room(left, -barSize_.height / 2, getWidth(selected), barSize_.height);
        left += room.size.width;
        tabs_[place]->show(isLocked(i) ? Tab::kLocked
                           : selected  ? Tab::kSelected
                                       : Tab::kNormal,
                           room, gliding);
        const float aside = selected ? tipNodeOffsetXInSelect : 0;
        Tab::glideTo(tips_[place], {room.midX() + aside, 0}, seconds, look_.ease);
    }
    if (!mark_) return;
    mark_->setScaleX(getWidth(true) / mark_->getContentSize().width);
    const Vec2 place(getMiddleWhenSelected(static_cast<float>(current_)), 0);
    Tab::glideTo(mark_, place, seconds, markEase_);
}

void UIDynamicCheckBoxGroup::setCurLayerIndex(int tab) {
    if (!hasTab(tab) || tab == current_) return;
    current_ = tab;
    changed_ = true;
}

void UIDynamicCheckBoxGroup::update(float) {
    if (!std::exchange(changed_, false)) return;
    showTabs(true);
    setCurrentLayerByIndex(current_, false);
    playAction(this, changeAction_, kInvalidTag);
    engine::callHandler(pageChanged_, current_);
}

bool UIDynamicCheckBoxGroup::onTouchBegan(Touch* touch) {
    if (!canBeTouched() || !isTouchedBy(touch)) return false;
    if (arePressesBlocked() || !isMeantBy(touch)) return false;
    press(touch);
    return true;
}

void UIDynamicCheckBoxGroup::onTouchEnded(Touch* touch) {
    if (!getEnableUserTouch() || isCovered()) return;
    const Vec2 point = bar_->convertToNodeSpace(touch->getLocation());
    const auto touched = std::find_if(
        tabs_.begin(), tabs_.end(), [=](const Tab* tab) { return tab->getRoom().contains(point); });
    const int tab = static_cast<int>(touched - tabs_.begin());
    if (!hasTab(tab)) return;
    blockPresses();
    if (isLocked(tab)) return engine::callHandler(lockedTabTouched_, tab);
    if (tab == current_) return;

    setCurLayerIndex(tab);
    ::SoundManager::playSound(::SoundManager::kClick);
    if (touchDuringChange_) return;
    setEnableUserTouch(false);
    scheduleOnce(
        "touch", [this](float) { setEnableUserTouch(true); }, look_.seconds);
}

void UIDynamicCheckBoxGroup::setControlUnOpen(int tab) {
    if (!hasTab(tab)) return;
    locked_.insert(tab);
    changed_ = true;
    if (!pageRow_) return;
    pageRow_->removePage(tab);
    refreshFormLvMapInfo();
}

void UIDynamicCheckBoxGroup::removeControlUnOpen(int tab) {
    if (!hasTab(tab)) return;
    locked_.erase(tab);
    changed_ = true;
    if (!pageRow_ || !getPage(tab) || pageRow_->hasPage(tab)) return;
    pageRow_->addPage(getPage(tab), tab);
    refreshFormLvMapInfo();
}

// --- pages

void UIDynamicCheckBoxGroup::createPages(const UIControlValues& values) {
    pageNames_ = readList(values.getString("pages"));
    pageDepth_ = values.getInt("pageDepth");
    hiddenPagesBehind_ = values.getInt("hiddenPagesBehind") == 1;
    const std::vector<std::string> actions = readList(values.getString("pageActions"));
    for (size_t i = 0; i < pageActions_.size(); ++i) {
        pageActions_[i] = i < actions.size() ? Tools::toInt(actions[i]) : -1;
    }
    for (const std::string& name : pageNames_) {
        pages_.emplace_back(forms().createFormByName(name, false));
    }
    initScrollBase();
}

void UIDynamicCheckBoxGroup::initScrollBase() {
    if (pageRow_ || pages_.empty() || !bTouchScroll) return;

    pageRow_ = TabPages::create();
    for (size_t i = 0; i < pages_.size(); ++i) {
        const int tab = static_cast<int>(i);
        if (pages_[i] && !isLocked(tab)) pageRow_->addPage(pages_[i].get(), tab);
    }
    addChild(pageRow_, pageDepth_);
    pageRow_->setScrollHandler(
        [this](ScrollView*, ScrollView::ScrollEvent event) { followPages(event); });
}

UIBase* UIDynamicCheckBoxGroup::getPage(int tab) const {
    const auto place = static_cast<size_t>(tab);
    return place < pages_.size() ? pages_[place].get() : nullptr;
}

int UIDynamicCheckBoxGroup::getTabOfPage(const std::string& name) const {
    const auto found = std::find(pageNames_.begin(), pageNames_.end(), name);
    return static_cast<int>(found - pageNames_.begin());
}

void UIDynamicCheckBoxGroup::onFormReadyLogic() {
    const int adapt = layoutValue(UIManager::kAdapt);
    if (adapt != 0) placeAtCenterOf(getStretchedBlockRect());
    if (adapt == 2 || adapt == 3) setContentSize(designRect_.size);
    if (adapt == 2) {
        barSize_ = designRect_.size;
        showTabs(false);
    }
    // The pages cover the screen, wherever the bar is.
    if (pageRow_) pageRow_->setPosition(convertToNodeSpace({}));
    setCurrentLayerByIndex(current_, true);
}

void UIDynamicCheckBoxGroup::setCurrentLayerByIndex(int tab, bool instant) {
    if (!getPage(tab) || (tab == shownPage_ && !instant)) return;
    if (!pageRow_) return changePage(tab, instant);
    if (!pageRow_->hasPage(tab)) return;

    shownPage_ = tab;
    if (instant) {
        setCurLayerIndex(tab);
        return jumpToIndex(tab);
    }
    setCurrentListViewIndex(pageRow_->getItemOf(tab));
    pagesFollowTab_ = true;
}

void UIDynamicCheckBoxGroup::jumpToIndex(int tab) {
    if (pageRow_) pageRow_->jumpToTab(tab);
}

void UIDynamicCheckBoxGroup::setCurrentListViewIndex(int item) {
    if (!pageRow_) return;
    pagesFollowTab_ = false;
    pageRow_->scrollToPage(item);
}

// While the pages move by themselves or under a finger, the mark goes with them; what they come to
// rest at is selected.
void UIDynamicCheckBoxGroup::followPages(ScrollView::ScrollEvent event) {
    using Event = ScrollView::ScrollEvent;
    if (event == Event::ScrollingBegan || event == Event::AutoScrollEnded) pagesFollowTab_ = false;
    // A tab that was chosen meanwhile is not shown yet.
    if (event == Event::AutoScrollEnded && !changed_) setCurLayerIndex(pageRow_->getTab());
    if (event == Event::ContainerMoved && mark_ && !pagesFollowTab_) {
        Tab::stopGliding(mark_);
        mark_->setPositionX(getMiddleWhenSelected(pageRow_->getPlaceAmongTabs()));
    }
}

// For pages that lie one above the other.
void UIDynamicCheckBoxGroup::changePage(int tab, bool instant) {
    UIBase* page = getPage(tab);
    UIBase* old = getPage(shownPage_);
    const bool back = tab < std::exchange(shownPage_, tab);
    if (old && old != page) {
        old->setLocalZOrder(pageDepth_ + (hiddenPagesBehind_ ? -1 : 1) * kHiddenPageDepth);
        old->runOutAction();
        playAction(old, pageActions_[back ? kBackOut : kForwardOut], kOutActionTag);
    }
    skipEnterActionsExcept(page);
    if (!page->getParent()) {
        addElement(page);
        // It goes along when the group, which may be on its way in, comes to its place.
        page->setDesignPosition(page->getPosition() + getPosition() - getDesignPosition());
    }
    page->setLocalZOrder(pageDepth_);
    page->runEnterAction();
    if (!instant)
        playAction(page, pageActions_[back ? kBackEnter : kForwardEnter], kEnterActionTag);
}

// Else all pages that have been shown would come in when the form does.
void UIDynamicCheckBoxGroup::skipEnterActionsExcept(const UIBase* shown) {
    UIManager& manager = forms();
    for (size_t i = 0; i < pages_.size(); ++i) {
        const std::string& name = pageNames_[i];
        if (pages_[i] == shown) {
            manager.unRegisterSkipEnterActionElement(name, name);
        } else {
            manager.registerSkipEnterActionElement(name, name);
        }
    }
}

void UIDynamicCheckBoxGroup::onExit() {
    CreateT::onExit();
    for (const std::string& name : pageNames_) {
        forms().unRegisterSkipEnterActionElement(name, name);
    }
}

// --- tip icons

void UIDynamicCheckBoxGroup::setNodeTipIcon(UIBase* icon, int tab, int tag, int positionType) {
    if (!icon || !hasTab(tab)) return;
    static constexpr float kRows[] = {0, 0.5f, -0.5f};
    const float column = static_cast<float>(positionType / 3 - 1);
    const float quarter = barSize_.width / static_cast<float>(tabs_.size()) / 4;
    icon->setVisible(false);
    tips_[static_cast<size_t>(tab)]->addChild(icon, kTipDepth, tag);
    icon->setDesignPosition({column * quarter, kRows[positionType % 3] * barSize_.height});
}

void UIDynamicCheckBoxGroup::setNodeTipIconPosOffset(int tab, int tag, Vec2 offset) {
    if (UIBase* icon = getTipIcon(tab, tag)) icon->setDesignPosition(icon->getPosition() + offset);
}

void UIDynamicCheckBoxGroup::showNodeTipIcon(int tab, int tag, bool visible) {
    if (UIBase* icon = getTipIcon(tab, tag)) icon->setVisible(visible);
}

UIBase* UIDynamicCheckBoxGroup::getTipIcon(int tab, int tag) const {
    if (!hasTab(tab)) return nullptr;
    return dynamic_cast<UIBase*>(tips_[static_cast<size_t>(tab)]->getChildByTag(tag));
}

}  // namespace cc
