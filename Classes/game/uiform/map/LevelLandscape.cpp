/*
 * Draws the level map as one tall scroll view in which four tile maps take turns. Init loads the
 * start map and four pages around the player's progress, then jumps to the current level and marks
 * it. Container movements lead to scrollViewDidScroll, which shifts pages from one end of the
 * deque to the other. The page tags must stay consecutive from front to back, because numbering,
 * lookup and reuse all count from them.
 */
#include "game/uiform/map/LevelLandscape.h"

#include <algorithm>

#include "core/Constants.h"
#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/tilemap/TileMap.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/LineItem.h"
#include "game/uiform/map/MapProgress.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/teach/TeachManager.h"

namespace zok {

namespace {

constexpr int kLevelsPerPage = 5;
constexpr int kPageCount = (kLastLevel - 1) / kLevelsPerPage + 1;
constexpr int kLivePages = 4;  // and so many tile maps take turns
constexpr float kStartPageHeight = 230;
constexpr float kPageHeight = kDesignSize.height;

// Levels and paths stand this much above their objects.
constexpr float kObjectLift = 80;
// Level items have the tags from 1 up and paths those from 101 up, so both can be found among the
// children of one page.
constexpr int kLineTags = 100;
// Where the middle of the current level's rectangle comes to lie, from the foot of the screen.
constexpr float kCentre = 440;

constexpr int kLevelDepth = 10, kMarkerDepth = 100, kArrowDepth = 999, kComingDepth = 5000;

bool hasAll(const Value& object, std::initializer_list<const char*> properties) {
    return std::none_of(properties.begin(), properties.end(),
                        [&](const char* name) { return object[name].isNull(); });
}

Vec2 placeOf(const Value& object) {
    return {object["x"].toFloat(), object["y"].toFloat() + kObjectLift};
}

}  // namespace

LevelLandscape::LevelLandscape() : CreateT(Director::get().getVisibleSize(), Direction::Vertical) {}

bool LevelLandscape::init() {
    if (!CreateT::init() || !initTileMap()) return false;

    ScrollView* view = getScrollView();
    view->setInnerContainerSize({kDesignSize.width, kStartPageHeight + kPageHeight * kPageCount});
    // Beyond its ends the landscape has nothing to show.
    view->setBounceEnabled(false);
    view->setScrollBarEnabled(false);
    view->jumpToBottom();
    view->setScrollHandler([this](ScrollView*, ScrollView::ScrollEvent event) { hear(event); });
    initLevelPos();
    return true;
}

// --- pages

bool LevelLandscape::initTileMap() {
    setAutoLayout(false);
    container_ = Node::create();
    addChild(container_);

    TileMap* start = TileMap::create("background/map0.tmx");
    if (!start) return false;
    container_->addChild(start);

    const int progress = std::min(progressLevel(), kLastLevel);
    // Starts at most one page below the current level: progress 23 gives 23 / 5 - 1 = 3, so pages
    // 3 to 6, with level 23 on page 4. Progress 25 gives 4, the page of level 25 itself.
    const int first = std::max(progress / kLevelsPerPage - 1, 0);
    for (int index = first; index < first + kLivePages; ++index) {
        // Four neighbouring indexes use four different maps, and a reused page moves by four
        // indexes, so its map stays right: 3 and 7 both use map4.
        TileMap* page =
            TileMap::create(engine::formatText("background/map%d.tmx", index % kLivePages + 1));
        if (!page) return false;
        container_->addChild(page);
        pages_.push_back(page);
        updateTmxMapInfo(page, index);
    }
    stackPages();
    return true;
}

void LevelLandscape::updateTmxMapInfo(TileMap* page, int index) {
    page->setTag(index);
    page->setPosition(0, kStartPageHeight + kPageHeight * float(index));

    const int before = index * kLevelsPerPage;
    int levels = 0, lines = 0;
    // Numbers follow the order of the objects: on page 4 the third level object becomes level 23
    // with tag 3, and the third path object becomes path 23 with tag 103.
    for (const Value& object : page->getObjects("obj")) {
        if (hasAll(object, {"wintype", "x", "y", "width", "height"})) {
            ++levels;
            placeLevel(page, object, before + levels, levels);
        }
        if (hasAll(object, {"sp", "id", "x", "y"})) {
            ++lines;
            placeLine(page, object, before + lines, kLineTags + lines);
        }
    }
}

void LevelLandscape::placeLevel(TileMap* page, const Value& object, int level, int tag) {
    const float width = object["width"].toFloat(), height = object["height"].toFloat();
    // The object's x becomes the horizontal middle, and y plus height the vertical one. For y 50
    // and height 40 on page 0, which stands at 230, midY is 320.
    levelRects_[level] = {object["x"].toFloat() - width,
                          page->getPosition().y + object["y"].toFloat(), 2 * width, 2 * height};

    // A reused page has its items in place already, because its map is the same; only the number
    // changes.
    auto* item = static_cast<LevelItem*>(page->getChildByTag(tag));
    if (!item) {
        item = LevelItem::create();
        if (!item) return;
        item->setPosition(placeOf(object));
        page->addChild(item, kLevelDepth, tag);
    }
    item->setLevelId(level);
}

void LevelLandscape::placeLine(TileMap* page, const Value& object, int line, int tag) {
    if (Node* item = page->getChildByTag(tag)) {
        return static_cast<LineItem*>(item)->setLineIndex(line);
    }
    LineItem* item = LineItem::create(line, object["sp"].toString(), object["id"].toInt());
    item->setPosition(placeOf(object));
    page->addChild(item, 0, tag);
}

LevelItem* LevelLandscape::findLevel(int level) const {
    if (level < 1 || level > kLastLevel) return nullptr;
    // With page 3 in front, level 23 is at 22 / 5 - 3 = 1, the second page, and has the tag 22 % 5
    // + 1 = 3.
    const int place = (level - 1) / kLevelsPerPage - pages_.front()->getTag();
    if (place < 0 || place >= kLivePages) return nullptr;
    return static_cast<LevelItem*>(pages_[place]->getChildByTag((level - 1) % kLevelsPerPage + 1));
}

float LevelLandscape::getLevelMiddle(int level) const {
    const auto found = levelRects_.find(level);
    return found == levelRects_.end() ? 0 : found->second.midY();
}

// --- the current level

void LevelLandscape::initLevelPos() {
    centreOnProgress();
    // Progress past the last level finds no item, so no marker appears.
    if (const LevelItem* current = findLevel(progressLevel())) {
        markCurrentLevel(current->getParent()->getPosition() + current->getPosition());
    }
    showComing();
}

void LevelLandscape::centreOnProgress() {
    ScrollView* view = getScrollView();
    const float range = view->getInnerContainerSize().height - view->getContentSize().height;
    // The height at which the foot of the screen should lie. Percent counts from the top: a level
    // middle of 1440 gives 1000, and with a range of 10000 the jump goes to 90.
    const float height = getLevelMiddle(std::min(progressLevel(), kLastLevel)) - kCentre;
    // As a jump, which also ends a fling.
    view->jumpToPercentVertical(100 * (1 - height / range));
}

void LevelLandscape::markCurrentLevel(Vec2 place) {
    if (cc::Spine* marker = cc::Spine::create("dibiao")) {
        marker->setAnimation(
            0, isSpecialLevel(progressLevel()) ? "kulouxuanzhuan" : "quedingxhuanzhuan", true);
        marker->setPosition(place);
        // In the container rather than on the page, so that it stays at the level when the page is
        // reused.
        container_->addChild(marker, kMarkerDepth);
    }

    Node* arrow = Node::create();
    arrow->setPosition(place + Vec2(7, 0));
    container_->addChild(arrow, kArrowDepth);
    if (Sprite* picture = Sprite::createWithSpriteFrameName("img/dibiao.png")) {
        picture->setPosition(-8, 70);
        arrow->addChild(picture, 10);
    }
    arrow->runAction(RepeatForever::create(
        Sequence::create({MoveBy::create(0.7f, Vec2(0, 10)), MoveBy::create(0.7f, Vec2(0, -10))})));
}

void LevelLandscape::showComing() {
    // Tried again on each scroll, since the picture has no place until the last level's page has
    // been set up once.
    if (comingSoon_ || levelRects_.count(kLastLevel) == 0) return;
    comingSoon_ = Sprite::createWithSpriteFrameName(
        player().language() == "cn" ? "img/coming_cn.png" : "img/coming.png");
    if (!comingSoon_) return;
    comingSoon_->setAnchorPoint({0.5f, 0});
    comingSoon_->setPosition(kDesignSize.width / 2, getLevelMiddle(kLastLevel) + 100);
    container_->addChild(comingSoon_, kComingDepth);
}

// --- scrolling

void LevelLandscape::hear(ScrollView::ScrollEvent event) {
    if (event == ScrollView::ScrollEvent::ContainerMoved) scrollViewDidScroll();
    if (event == ScrollView::ScrollEvent::ScrollingBegan && tutorials().isRunning()) {
        setTouchEnable(false);
    }
}

// The lowest page is always the one at the foot of the screen, however far the view has jumped.
void LevelLandscape::scrollViewDidScroll() {
    // The container's y falls as the view goes up, so its negative is the height of the screen's
    // foot. The loops can't undo each other: a page goes to the top only if the next one still
    // starts below the foot, and index 0 ends the way down.
    const float foot = -getScrollView()->getInnerContainerPosition().y;
    const auto lowest = [this] { return pages_.front()->getPosition().y; };
    while (lowest() + kPageHeight < foot) bottomToTopTmxMap();
    while (lowest() > foot && pages_.front()->getTag() > 0) topTobottomTmxMap();
    showComing();
}

void LevelLandscape::bottomToTopTmxMap() {
    TileMap* page = pages_.front();
    // Pages 3 to 6 become 4 to 7. The new index comes from the last page's tag, so it is read
    // before the deque changes.
    updateTmxMapInfo(page, pages_.back()->getTag() + 1);
    pages_.pop_front();
    pages_.push_back(page);
    stackPages();
}

void LevelLandscape::topTobottomTmxMap() {
    TileMap* page = pages_.back();
    updateTmxMapInfo(page, pages_.front()->getTag() - 1);
    pages_.pop_back();
    pages_.push_front(page);
    stackPages();
}

// What hangs over the lower edge of a page lies above the page below.
void LevelLandscape::stackPages() {
    int depth = 0;
    for (TileMap* page : pages_) page->setLocalZOrder(++depth);
}

}  // namespace zok
