#pragma once

#include <deque>
#include <map>

#include "zokCore/component/ui/UIScrollView.h"

namespace zok {

class LevelItem;

// The tall landscape of the level map, with five levels on each of its pages. Only four pages
// exist: one that has left the screen is put on at the other end, and its levels and paths get new
// numbers. It shows the progress of the moment at which it was made.
class LevelLandscape : public cc::CreateT<LevelLandscape, cc::UIScrollView> {
public:
    // As large as the screen, and centred on the current level.
    LevelLandscape();
    // Fails when a tile map is missing.
    bool init() override;

    void centreOnProgress();
    // Null while the level's page is not one of the four.
    LevelItem* findLevel(int level) const;

private:
    bool initTileMap();
    void initLevelPos();
    // Makes the page's levels and paths, or gives them the numbers of its new place.
    void updateTmxMapInfo(TileMap* page, int index);
    void placeLevel(TileMap* page, const Value& object, int level, int tag);
    void placeLine(TileMap* page, const Value& object, int line, int tag);
    void markCurrentLevel(Vec2 place);
    void showComing();
    float getLevelMiddle(int level) const;

    void hear(ScrollView::ScrollEvent event);
    void scrollViewDidScroll();
    void bottomToTopTmxMap();
    void topTobottomTmxMap();
    void stackPages();

    Node* container_ = nullptr;
    std::deque<TileMap*> pages_;      // from the lowest; the tag of each is its index
    std::map<int, Rect> levelRects_;  // in the container, of every level that has been there
    Sprite* comingSoon_ = nullptr;
};

}  // namespace zok
