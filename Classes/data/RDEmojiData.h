#pragma once

#include <vector>

#include "data/RDTable.h"

namespace zok {

struct Emoji {
    Emoji() = default;
    explicit Emoji(const SheetRow& row)
        : emojiId(row.position()), emojiPicture(row.pair(0)), isOpen(row.number(1)) {}

    int emojiId = 0;
    std::vector<int> emojiPicture;
    int isOpen = 0;  // 1 when the player may use it
};

// So many can be remembered as open.
constexpr int kMostEmojis = 21;

// The emojis of the chat room, and which of them the player has opened.
class RDEmojiData : public RDTable<Emoji, 40> {
public:
    using Data = Emoji;

    // Which are open is the design's choice until the player opens the first one.
    bool init() override;

    const Data& getEmojiData(int emoji) const { return at(emoji); }
    // The first that is still locked, or -1.
    int getUnlcokEmojiId() const;
    // Stores it. An emoji that is not there changes nothing.
    void setEmojiIsOpen(int emoji);
};

}  // namespace zok
