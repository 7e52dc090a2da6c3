#include "tests/support/MissingControls.h"

#include <set>

#include "zokCore/component/UIManager.h"

namespace {

const std::set<std::string> kOptional{
    // Their forms only hide them.
    "endleswin1/or11",
    "endleswin1/tb4",
    "endleswin1/tb7",
    "level_t_1/or16",
    "level_t_1/tb12",
    "win1/or18",
    // A cargo that never comes.
    "feidie/or3",
    "feidie/or8",
    // Dodging can be upgraded from the first level on.
    "level_t_2/tb18",
    // Nothing pays for this video.
    "lose/or8",
    // Free coins, which would come at every opening, and their signs.
    "zhulijinbi/or5",
    "zhulijinbi/or10",
    "zhulijinbi/or11",
    "zhulijinbi/or12",
    // Buttons in other layouts, and bars here.
    "battle/or44",
    "battle/or54",
    // The map forgets the former level until it finds none.
    "battle/or12",
    // Of a line in the chat, each kind has some.
    "chat_room/bt4",
    "chat_room/or14",
    "chat_room/tb13",
    "chat_room/tb15",
    // Only a locked box tells how long it takes, and an empty slot is no button.
    "events/tb20",
    "endless1/tb20",
    "events/or31",
    "endless1/or31",
};

}  // namespace

std::string listMissingControls() {
    std::string missing;
    for (const std::string& control : forms().getMissing()) {
        if (kOptional.count(control) == 0) missing += (missing.empty() ? "" : " ") + control;
    }
    return missing;
}
