/*
 * Shows a message by its number: the row's kind picks a one-button notice or a two-button
 * question, and only the question is handed the callbacks.
 */
#include "data/RDMessageBoxData.h"

#include "core/SoundManager.h"
#include "game/uiform/common/FormMessageBox.h"
#include "game/uiform/common/FormMessageBox1.h"

namespace zok {

void RDMessageBoxData::popUpMessageBox(const MessageBoxId& id,
                                       const std::function<void()>& firstCallback,
                                       const std::function<void()>& secondCallback) const {
    // A number without a row gives the empty record, whose kind 0 leads to a notice with an empty
    // text.
    const MessageBoxData& message = getMessageBoxDataById(int(id));
    if (id == MessageBoxId::Received) SoundManager::playSound("sounds/reward.mp3", false);
    if (message.boxKind == 0) {
        if (auto* notice = popUp<FormMessageBox>("tan_tips1")) notice->onInit(message.boxText);
    } else if (message.boxKind == 1) {
        if (auto* question = popUp<FormMessageBox1>("tan_tips2")) {
            question->onInit(message.boxTitle, message.boxText, firstCallback, secondCallback);
        }
    }
}

}  // namespace zok
