#pragma once

#include <jni.h>

#include <string>

namespace engine {

// What the virtual machine's own interface needs on top of `JavaMethod`: for functions that Java
// calls.

// Texts in UTF-8; null is empty.
std::string fromJava(JNIEnv* environment, jstring text);

// The calling thread's, which becomes one of the virtual machine's until it ends. Null when no
// virtual machine has loaded this library.
JNIEnv* javaEnvironment();

}  // namespace engine
