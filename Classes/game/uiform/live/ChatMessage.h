#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/uiform/live/Stake.h"

namespace zok {

// One line of the chat room, as the service hands it over.
struct ChatData {
    std::string clientId;
    bool isMe = false;
    std::string content;  // a `ChatMessage`
    int64_t time = 0;     // milliseconds since 1970

    // The complete lines of a history, oldest first.
    static std::vector<ChatData> readHistory(const char* reply);
    // "14:05:09", where the player is.
    std::string getClockText() const;
};

// What a player says: a text, an emoji or a challenge. Whatever is read comes from strangers.
struct ChatMessage {
    struct Challenge {
        int maxLevel = 0;
        int power = 0;
        Stake shown;
        bool canBeJoined = false;  // its cost is sound
    };

    std::optional<std::string> userName;
    std::string userInfo;  // a social profile, or empty
    // One of these at most.
    std::optional<std::string> text;
    std::optional<Challenge> challenge;

    // Nothing when it is no object.
    static std::optional<ChatMessage> read(const std::string& content);

    // Each in the player's name.
    static std::string writeText(const std::string& text);
    static std::string writeEmoji(int emoji);
    static std::string writeChallenge(const std::string& text, const Stake& stake);
};

// The emoji that a text stands for, if it does; the table need not have it.
std::optional<int> findEmoji(const std::string& text);
// Lines of at most 50 bytes. They end at a space, or else at least between two characters.
std::vector<std::string> breakChatText(const std::string& text);

}  // namespace zok
