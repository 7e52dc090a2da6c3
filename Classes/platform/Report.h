#pragma once

#include <string>

#include "engine/base/MainThread.h"
#include "engine/service/JavaMachine.h"

// How reports of the host application travel: they come on its threads, where their values are
// copied, and reach their slot on the main thread in the order in which they were sent.

namespace report {

inline int copyOf(JNIEnv*, jint value) {
    return value;
}
inline bool copyOf(JNIEnv*, jboolean value) {
    return value != JNI_FALSE;
}
inline std::string copyOf(JNIEnv* environment, jstring text) {
    return engine::fromJava(environment, text);
}

// As a slot takes it.
template <class Value>
Value given(Value value) {
    return value;
}
inline const char* given(const std::string& text) {
    return text.c_str();
}

// A slot that is empty drops what came for it.
template <class Slot, class... Values>
void call(const Slot& slot, const Values&... values) {
    // A copy, because callbacks put others into their own slot while they run.
    if (const Slot callback = slot) callback(given(values)...);
}

// Slots live as long as the process.
template <class Slot, class... Values>
void post(const Slot& slot, Values... values) {
    engine::postToMainThread([&slot, values...] { call(slot, values...); });
}

}  // namespace report
