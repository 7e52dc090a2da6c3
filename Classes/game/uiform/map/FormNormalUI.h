#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

class LevelLandscape;
class OfferCarousel;

// "battle": the level map, the middle page of the main menu. Over the landscape of levels lies a
// panel of rewards and offers. When it comes, the stars of a level that was just won fly to their
// counter.
class FormNormalUI : public cc::CreateSimpleT<FormNormalUI, cc::UICustomBase> {
public:
    explicit FormNormalUI(Parameters&& parameters);

    void onEnter() override;
    void update(float) override;

    // Null when its tile maps are missing.
    LevelLandscape* getLandscape() const { return landscape_; }
    // A tutorial finds its targets by name, and all levels have the same one. So the current level
    // is brought into view and becomes the only one that counts as an element of the form.
    void showCurrentLevel();
    // The refresh name with which others ask for that.
    static constexpr const char* kShowCurrentLevel = "showCurrentLevel";

    // Those of a won level, from the moment when the map comes.
    bool areStarsFlying() const;

private:
    // --- the map
    void initInfo();
    void normalAndHeroMode();
    void switchMap(bool toHeroMap);
    void showMapName();
    void buildLandscape();
    void listenToDigitKeys();

    // --- the stars of a won level; FormNormalUIStars.cpp
    void getStar();
    void flyStars();
    void starToMove(Vec2 start, Vec2 target, int star);
    void celebrateStars();
    void countStar(int star);
    void finishStarFlight();

    // --- the panel; FormNormalUIPanel.cpp
    void initUIInfo();
    void showPass();
    void showPassProgress();
    void doStarBtnLogic();
    void showRedPoint();
    void createRedPointAction();
    void initShowView();
    void initUFO();
    void grantUfoJewels();
    void popPlaneGift();
    void showPlaneGift(int plane);
    void showFbInfo();
    void refreshSmallUI();

    LevelLandscape* landscape_ = nullptr;
    OfferCarousel* carousel_ = nullptr;
    bool planeGiftShown_ = false;
    Sprite* planeGiftIcon_ = nullptr;
};

}  // namespace zok
