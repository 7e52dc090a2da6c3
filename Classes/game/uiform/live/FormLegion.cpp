/*
 * Shows whether the chat room is still joining, has joined or has failed. The outcome arrives as
 * the event "CHAT_ROOM_INIT", and a retry goes through the chat room's own request.
 */
#include "game/uiform/live/FormLegion.h"

#include "engine/input/EventDispatcher.h"
#include "game/uiform/live/FormChatRoom.h"

namespace zok {

FormLegion::FormLegion(Parameters&& parameters) {
    initWith(std::move(parameters));
    onInit();
}

void FormLegion::onInit() {
    show("or26");
    showFailure(false);
    // The chat room hears the answer, and passes it on again.
    onTap("bt1", [this] {
        showFailure(false);
        FormChatRoom::joinAutoAddRoom();
    });

    const auto hear = [this](engine::CustomEvent* event) {
        // The sender passes a pointer to its local bool, so the value is copied here at once.
        const bool hasJoined = *static_cast<const bool*>(event->getUserData());
        show("or26", !hasJoined);
        showFailure(!hasJoined);
    };
    getEventDispatcher()->addListener(engine::CustomListener::create("CHAT_ROOM_INIT", hear), this);
}

void FormLegion::showFailure(bool hasFailed) {
    show("bt1", hasFailed);
    show("failed", hasFailed);
    show("joining", !hasFailed);
}

}  // namespace zok
