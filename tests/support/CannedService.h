#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/MainThread.h"
#include "engine/service/Settings.h"
#include "tests/support/CannedServer.h"

// A canned server in the place of one of the game's services, for tests of whole conversations. Its
// operations go by the last word of their paths.
class CannedService {
public:
    // The setting that names the service, and how the paths of its operations begin.
    CannedService(const std::string& setting, std::vector<std::string> folders)
        : folders_(std::move(folders)) {
        engine::changeSetting(setting, server_.address());
    }

    void answer(const std::string& operation, const std::string& body,
                const std::string& status = "200 OK") {
        for (const std::string& folder : folders_) server_.answer(folder + operation, body, status);
    }
    void fail(const std::string& operation) { answer(operation, "", "500 Broken"); }

    // The operations that were asked for since the last call, after all that follows from them.
    std::vector<std::string> asked() {
        for (int frame = 0; frame < 10; ++frame) engine::runMainThreadQueue();
        readRequests();
        return std::exchange(asked_, {});
    }
    std::string lastBody(const std::string& operation) {
        readRequests();
        return bodies_[operation];
    }

private:
    void readRequests() {
        for (const std::string& request : server_.take()) {
            const size_t begin = request.find('/');
            const size_t end = std::min(request.find(' ', begin), request.size() - 1);
            const std::string path = request.substr(0, request.find_first_of("? ", begin));
            asked_.push_back(path.substr(path.rfind('/') + 1));
            bodies_[asked_.back()] = request.substr(end + 1);
        }
    }

    CannedServer server_;
    std::vector<std::string> folders_, asked_;
    std::map<std::string, std::string> bodies_;
};
