#pragma once

#include <string>

#include "engine/service/Java.h"

// The host application's side of promoting the maker's other games.
class JniQxAdsCpi {
public:
    static bool isInstalledPackage(const std::string& name) {
        return engine::JavaMethod("com/qx/adscpi/QXAdsCpi", "isInstalledPackage").askBool({name});
    }
};
