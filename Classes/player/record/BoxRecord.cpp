/*
 * Counts the player's boxes and keeps the four slots as one text such as 0-0|3-1|0-0|0-0, with the
 * state before the type. Text from outside is checked for this shape before it is kept, so the
 * other methods can rely on fixed places in it.
 */
#include "player/record/BoxRecord.h"

#include <algorithm>

#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"

namespace zok {
namespace {

// Each slot has its three characters at a fixed place.
bool isBoxStatus(const std::string& text) {
    const std::string shape = "s-t|s-t|s-t|s-t";
    const auto fits = [](char character, char wanted) {
        if (wanted == 's') return character >= '0' && character <= '3';
        if (wanted == 't') return character >= '0' && character <= '9';
        return character == wanted;
    };
    // Given both ends, equal also refuses a text that is shorter or longer than the shape.
    return std::equal(text.begin(), text.end(), shape.begin(), shape.end(), fits);
}

}  // namespace

void BoxRecord::load() {
    SavedRecord::load();
    // Replaces a misshapen text in memory without storing it.
    if (!isBoxStatus(boxStatus_())) boxStatus_.unsaved() = boxStatus_.first();
}

void BoxRecord::setNormalBoxCount(int count) {
    normalBoxCount += count;
    // A negative count takes boxes away but must not lower the number ever received.
    boxesReceived += std::max(count, 0);
    forms().callUIRefreshFunctions(true);
}

void BoxRecord::setEpicBoxCount(int count) {
    epicBoxCount += count;
    boxesReceived += std::max(count, 0);
    forms().callUIRefreshFunctions(true);
}

std::vector<std::string> BoxRecord::getOpenedBoxIds() const {
    return cc::Tools::split(boxStatus_(), "|");
}

void BoxRecord::setOpenedBoxIds(int slot, int state, int type) {
    if (slot < 0 || slot > 3) return;
    const std::string text = std::to_string(state) + "-" + std::to_string(type);
    std::string slots = boxStatus_();
    // Each slot takes three characters and a bar, so slot 2 starts at 4 * 2 = 8.
    slots.replace(4 * slot, 3, text);
    // A state of 4 or a type of 10 breaks the shape, and the slots then stay as they were.
    if (isBoxStatus(slots)) boxStatus_ = slots;
}

int BoxRecord::getBoxCanOpenNum() const {
    const auto slots = getOpenedBoxIds();
    return static_cast<int>(std::count_if(slots.begin(), slots.end(),
                                          [](const std::string& slot) { return slot[0] == '3'; }));
}

void BoxRecord::setBoxStatus(const std::string& slots) {
    boxStatus_ = isBoxStatus(slots) ? slots : boxStatus_.first();
}

void BoxRecord::setBoxCount(int count) {
    // Adds rather than sets, up to 4: with 3 boxes, a count of 2 gives 4.
    boxCount = std::min(boxCount + count, 4);
}

int BoxRecord::getDailyThreeBoxMinUnget() const {
    int box = 0;
    while (dailyThreeBox(box)) ++box;
    // The first box without a mark: if 0, 1 and 3 are marked, this is 2.
    return box;
}

}  // namespace zok
