#pragma once

#include <string>

#include "game/uiform/common/TapRun.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class UIListView;
}

namespace zok {

// "shop1": the shop, one long list of sections that are copied from its layout. It is a page of the
// main menu, and other forms open it as a pop-up, so there may be two at a time.
//
// The list and what costs real money stand in FormShop.cpp, the boxes in FormShopBoxes.cpp, and the
// daily boxes and the gift for videos in FormShopGifts.cpp.
class FormShop : public cc::CreateSimpleT<FormShop, cc::UICustomBase> {
public:
    // Opens the shop above all else, with its back button.
    static void popUpWithBackButton();
    // Whether the player looks at one.
    static bool isSeen();

    explicit FormShop(Parameters&& parameters);

    // For the pop-up, which then also keeps touches off what lies below.
    void showBackBtn();

    // Draws so many different prizes, grants them and shows them.
    static void popShowGoodsForm(int count);
    // "3:05:09"
    static std::string getHMS(int hours, int minutes, int seconds);

    void onEnter() override;
    void onExit() override;

private:
    enum BoxState { kFreeForVideo, kOwned, kForJewels };

    // --- the list
    void buildList();
    UIBase* createSection(const char* element) const;
    UIBase* appendSection(const char* element);
    void insertSpacer(int index, float height);
    void appendSpacer(float height);
    void offerPacks();
    void offerNewcomerPack();
    void removeNewcomerPack();
    void scrollToJewels();
    // Every shop hears of a video's reward. Only the one in front grants it.
    bool isInFront() const;

    // --- the boxes
    void insertBox(int index);
    void showNormalBox();
    void showEpicBox();
    void takeNormalBox();
    void takeEpicBox();
    void grantFreeBox();
    void updateFreeBoxTime();

    // --- the free gifts
    void initGiftAD();
    void initGiftTypeUI();
    void showCurWatchAdCount();
    void tapVideoGift();
    void showTime();
    void refreshTime();
    void showDailyContents(bool isSunday);
    void showDailyBoxes();

    cc::UIListView* list_ = nullptr;
    // The sections belong to the list. Each is null when it is not there.
    UIBase* newcomerPack_ = nullptr;
    UIBase* dailyBoxes_ = nullptr;
    UIBase* boxes_ = nullptr;
    UIBase* packs_ = nullptr;
    UIBase* jewelPacks_ = nullptr;
    UIBase* videoGift_ = nullptr;

    BoxState normalBoxState_ = kForJewels;
    BoxState epicBoxState_ = kForJewels;
    TapRun taps_{this};  // on the boxes
    bool isDailyBoxReady_ = false;
};

}  // namespace zok
