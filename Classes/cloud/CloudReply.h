#pragma once

#include <string>

#include "cloud/StorageDataKit.h"

namespace zok {

// What the service has said when it was asked for the copy. Each has a way of its own to say it.
struct CloudReply {
    enum Kind {
        kRefused,   // or nothing at all: there may well be a copy
        kNoCopy,    // yet
        kNoRecord,  // another text, or a record with a value that cannot be read
        kRecord,
    };

    // The data are JSON; empty without any.
    static CloudReply judge(bool ok, const std::string& data);

    Kind kind = kRefused;
    StorageDataKit record;
};

}  // namespace zok
