#pragma once

#include "game/uiform/live/ChatMessage.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

// A row for the chat room's list, the player's own or another's; null without its template. The
// accept button of a challenge is left to the caller.
cc::UIBase* createChatLine(const ChatData& data, const ChatMessage& message);

// Adds the emoji's picture to the holder. Null for one that the table does not have.
Node* createEmoji(Node* holder, int emoji);

}  // namespace zok
