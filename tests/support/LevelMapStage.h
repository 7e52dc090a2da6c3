/*
 * Puts a player in front of the level map, at a chosen top level or just back from a won battle,
 * and reads from the map what a test asks about. The player's state is set before the main menu
 * scene is created, and the helpers that look at the map need that scene to be running. Requests
 * for pop-ups are read from the log instead, with the place kept between calls.
 */
#pragma once

#include <string>
#include <vector>

#include "core/gameStateM.h"
#include "core/startup/scene/MainMenuScene.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/map/LevelItem.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Finger.h"
#include "tests/support/LevelMap.h"
#include "zokCore/component/teach/TeachManager.h"

// On a tall phone, 480 x 1040, and on a day whose sign-in and offers have been seen.
class LevelMap : public Battle {
protected:
    using Names = std::vector<std::string>;
    // Frames until the last star has come to its counter.
    static constexpr int kStarFlight = 260;

    LevelMap() : Battle(true, {480, 1040}) {
        forms().setScreenScale({1, 1040 / 854.0f});
        the<DailyTaskManager>().initDailyTask();
        player().dailyRewardPending = false;
        player().setFirstHasShowToday(true);
        player().setIsOldUserShowPvp(false);
        player().newbieOfferPending = false;
    }

    static void enter(int topLevel) {
        player().setTopLevel(topLevel);
        Director::get().replaceScene(zok::MainMenuScene::create());
        frames(2);
        draw(false);
    }
    // With the flight of its stars.
    static void comeBackFromWinning(int level) {
        // Three stars for each level before this one: level 5 wants 12, so with 10 in hand this
        // passes 2, and a negative number when there are more.
        money().plusStars(3 * (level - 1) - money().stars());
        the<zok::DungeonManager>().normalLevelIndex = level;
        // The result and the pending star are set before enter(), which creates the scene.
        zok::lastResult() = {level + 1, zok::gameStateM::kFromBattle};
        player().setNewStarPending(level);
        enter(level + 1);
        frames(kStarFlight);
    }

    static zok::LevelLandscape& landscape() { return *findLevelMap()->getLandscape(); }
    static std::string lookOf(int level) {
        // The names come in the order of this list, each with a space after it, so a look ends in
        // a space: "bt6 or13 ".
        std::string look;
        for (const char* name : {"bt6", "or13", "or14", "or15", "or16", "or17", "or18", "or21"}) {
            if (landscape().findLevel(level)->getVisual()->isShown(name))
                look += name + std::string(" ");
        }
        return look;
    }

    static cc::UIBase& popped(const std::string& form) { return *forms().findPopUp(form); }
    static void tap(cc::UIBase& form, const std::string& control) {
        Finger().tap(form.findChildByName(control)->convertToWorldSpace({}));
    }
    // Those that have been asked for since the last call.
    Names newPopUps() {
        const std::string mark = "popUpFormByName:";
        Names names;
        const auto lines = log.lines();
        // Lines of other kinds move the mark on too, so no line is looked at twice.
        for (; linesRead_ < lines.size(); ++linesRead_) {
            const std::string& line = lines[linesRead_].text;
            if (line.rfind(mark, 0) == 0) names.push_back(line.substr(mark.size()));
        }
        return names;
    }

private:
    size_t linesRead_ = 0;
};
