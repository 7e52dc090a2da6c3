/*
 * Keeps a table of 16-bit values whose size and kinds come from a file, and lets one listener per
 * number hear of a set. Table and listeners are independent: loading again replaces the table and
 * keeps the listeners. In a set, the listener's mode decides whether storing or telling comes
 * first; adding, clearing and resetting write straight to the table.
 */
#include "zokCore/component/editorData/SystemVariates.h"

#include <algorithm>

#include "engine/base/MainThread.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

void SystemVariates::initSystemVariatesAndQuestVarWithFile(const std::string& path) {
    variates_.clear();
    readEditorFile(path, [this](InputStream& in) {
        // A negative count gives an empty table. Every entry starts with value 0 and kind 0, and
        // keeps that kind if the file has no record for it.
        variates_.resize(size_t(std::max<int>(0, in.ReadJInt16())));
        for (size_t left = variates_.size(); left > 0; --left) {
            const int8_t variable = in.ReadInt8();
            const int8_t kind = in.ReadInt8();
            if (in.ranOut()) break;
            if (has(variable)) variates_[size_t(variable)].kind = kind;
        }
        return !in.ranOut();
    });
}

void SystemVariates::setSystemVariateListener(int variable, int mode, Listener listener) {
    if (listener) {
        listeners_[variable] = {mode, std::move(listener)};
    } else {
        listeners_.erase(variable);
    }
}

int SystemVariates::getSystemVariateValue(int variable) const {
    return has(variable) ? variates_[size_t(variable)].value : -1;
}

void SystemVariates::setSystemVariateValue(int variable, int value) {
    if (!has(variable)) return;
    const int before = getSystemVariateValue(variable);
    // Larger numbers wrap: 40000 is stored, and told to the listener, as -25536.
    const auto after = static_cast<int16_t>(value);
    const auto store = [&] {
        // Asked again because a listener that runs before storing may have loaded another, shorter
        // table.
        if (has(variable)) variates_[size_t(variable)].value = after;
    };
    const auto found = listeners_.find(variable);
    if (found == listeners_.end()) return store();

    // A copy: the listener may replace itself.
    const Listening listening = found->second;
    switch (listening.mode) {
        case kBeforeStoring:
            listening.listener(before, after);
            store();
            break;
        case kAfterStoring:
            store();
            listening.listener(before, after);
            break;
        case kInNextFrame:
            store();
            engine::postToMainThread([=] { listening.listener(before, after); });
            break;
    }
}

void SystemVariates::changeSystemVariateValue(int variable, int delta) {
    if (!has(variable)) return;
    int16_t& value = variates_[size_t(variable)].value;
    // The sum is made in 64 bits so that it cannot overflow before it is narrowed; 32767 plus 1
    // becomes -32768.
    value = static_cast<int16_t>(int64_t{value} + delta);
}

void SystemVariates::clearAllSystemVariates() {
    for (Variate& variate : variates_) variate.value = 0;
}

void SystemVariates::resetLocalLSystemVariates() {
    for (Variate& variate : variates_) {
        if (variate.kind > 1) variate.value = 0;
    }
}

}  // namespace cc
