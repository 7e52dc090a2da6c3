#pragma once

#include <array>
#include <ctime>

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

class BattlePassItem;

// "battlepass": the month's ladder, which the player climbs by shooting enemies down. A pane that
// sells the next level floats above its row.
class FormBattlePassUI : public cc::CreateSimpleT<FormBattlePassUI, cc::UICustomBase> {
public:
    static constexpr int kLevels = 20;
    // The refresh names that complete the current level, and that make the rows look again.
    static constexpr const char* kSkipLevel = "battlePassRefreshListview";
    static constexpr const char* kRefreshRows = "battlePassRefreshUi";

    // The levels that so many kills complete.
    static int getLevelFor(int kills);
    // August 2023 was the first.
    static int getSeason(const std::tm& day);

    explicit FormBattlePassUI(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;
    void update(float) override;

private:
    void initData();
    void initUI();
    void intListener();

    void showSeason();
    void showProgress();
    void buildList();
    void addSkipPane();
    void refreshRows();
    void skipLevel();

    std::array<BattlePassItem*, kLevels> rows_{};
    std::array<Node*, kLevels> spacers_{};  // above the rows
    UIBase* skipPane_ = nullptr;
};

}  // namespace zok
