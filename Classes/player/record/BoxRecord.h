#pragma once

#include "player/record/Saved.h"

namespace zok {

// The player's boxes: normal and epic ones, the four slots of the endless mode and the three boxes
// of the day.
class BoxRecord : SavedRecord {
public:
    SavedMasked normalBoxCount{this, "normalboxcount", 0};
    SavedMasked epicBoxCount{this, "epicboxcount", 1};
    void setNormalBoxCount(int count);  // adds
    void setEpicBoxCount(int count);    // adds
    int boxesReceived = 0;              // of both, in this run
    void resetNormalBoxCount() { setNormalBoxCount(-normalBoxCount()); }
    void resetEpicBoxCount() { setEpicBoxCount(-epicBoxCount()); }

    SAVED_ONCE(firstOpenBox, setFirstOpenBox, "firstopenbox", true);
    SAVED_TIME(normalBoxTime, setNormalBoxTime, "normalboxtime");
    SAVED_TIME(epicBoxTime, setEpicBoxTime, "epicboxtime");
    // Seconds that have passed since then.
    int getNormalBoxRemianTime() { return normalBoxTime.passed(); }
    int getEpicBoxRemianTime() { return epicBoxTime.passed(); }

    // An endless slot has a state, 0 empty, 1 waiting, 2 being unlocked or 3 ready, and the type of
    // its box. As a text it is "state-type".
    std::vector<std::string> getOpenedBoxIds() const;
    void setOpenedBoxIds(int slot, int state, int type);
    int getBoxCanOpenNum() const;
    // All four slots, as "0-0|0-0|0-0|0-0". A text of another shape empties them.
    const std::string& getBoxStatus() const { return boxStatus_(); }
    void setBoxStatus(const std::string& slots);

    SavedMoment<double> openBoxTime{this, "openBoxTime"};  // when the unlocking began
    void setOpenBoxTime(double seconds) { openBoxTime = seconds; }
    SAVED_SET(int, inLineBoxId, setInLineBoxId, "boxInLineId", -1);  // the slot that comes next
    SAVED_SET(bool, isFirstEndLessBox, setIsFirstEndLessBox, "IsFirstEndlessBox", true);
    SAVED_SET(bool, isFreeOpenEndlessBox, setIsFreeOpenEndlessBox, "Is_Free_Open_Endless_Box",
              true);

    // The endless slots with a box, at most 4, as the events page has counted them; not saved.
    int boxCount = 0;
    void setBoxCount(int count);  // adds
    void resetBoxCount() { boxCount = 0; }

    SAVED_BITS(3, dailyThreeBox, setDailyThreeBox, "dailyThreeBoxBitset");  // taken
    void resetDailyThreeBox() { dailyThreeBox.clear(); }
    int getDailyThreeBoxMinUnget() const;  // the first that is not taken, or 3
    SavedMoment<double> dailyThreeBoxLastTime{this, "dailyThreeBoxLastTime"};
    void setDailyThreeBoxLastTime(double seconds) { dailyThreeBoxLastTime = seconds; }

protected:
    void load();

private:
    Saved<std::string> boxStatus_{this, "boxStatus", "0-0|0-0|0-0|0-0"};
};

}  // namespace zok
