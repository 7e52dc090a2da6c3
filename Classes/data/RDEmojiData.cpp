/*
 * Keeps the open emojis as a saved bit set, which init() lays over the design's table.
 */
#include "data/RDEmojiData.h"

#include "player/record/Saved.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

using OpenEmojis = std::bitset<kMostEmojis>;
const char* const kOpenKey = "emojiOpen";

}  // namespace

bool RDEmojiData::init() {
    RDTable::init();
    OpenEmojis open;
    readSaved(kOpenKey, open);
    if (open.any()) {
        for (Emoji& emoji : records_) emoji.isOpen = hasBit(open, emoji.emojiId);
    }
    return true;
}

int RDEmojiData::getUnlcokEmojiId() const {
    for (const Emoji& emoji : records_) {
        if (emoji.isOpen == 0) return emoji.emojiId;
    }
    return -1;
}

void RDEmojiData::setEmojiIsOpen(int emoji) {
    // Also stops the -1 that getUnlcokEmojiId() returns when none is locked.
    if (!find(emoji)) return;
    records_[emoji].isOpen = 1;

    OpenEmojis open;
    // Rebuilt from all records, so those open by design are saved too.
    for (const Emoji& each : records_) {
        if (each.isOpen == 1 && isBit(open, each.emojiId)) open.set(each.emojiId);
    }
    writeSaved(kOpenKey, open);
    forms().callSpecialUIRefreshFunctions("chat_room", "or21");
}

}  // namespace zok
