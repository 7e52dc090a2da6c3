#pragma once

#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/MainThread.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Settings.h"
#include "tests/support/HttpServer.h"

// A remote service that gives prepared answers over real HTTP, each in the frame after its request.
class CannedService {
public:
    // Takes the place of the service that this setting names.
    explicit CannedService(const std::string& setting)
        : server_([this](const HttpServer::Request& request) { return serve(request); }) {
        engine::changeSetting(setting, server_.address());
        engine::HttpClient::get().waitForAnswers();
    }

    // By the last word of the path. Without an answer the connection is dropped.
    void answer(const std::string& operation, const std::string& body,
                const std::string& status = "200 OK") {
        const std::lock_guard<std::mutex> lock(mutex_);
        answers_[operation] = HttpServer::answer(body, status);
    }
    void drop(const std::string& operation) {
        const std::lock_guard<std::mutex> lock(mutex_);
        answers_.erase(operation);
    }

    // The operations that were asked for since the last call, after all that follows from them.
    std::vector<std::string> asked() {
        for (int frame = 0; frame < 10; ++frame) engine::runMainThreadQueue();
        const std::lock_guard<std::mutex> lock(mutex_);
        return std::exchange(asked_, {});
    }
    std::string lastBody(const std::string& operation) {
        const std::lock_guard<std::mutex> lock(mutex_);
        return bodies_[operation];
    }
    const std::string& address() const { return server_.address(); }

private:
    std::string serve(const HttpServer::Request& request) {
        const size_t begin = request.line.find('/');
        const std::string path =
            request.line.substr(begin, request.line.find_first_of("? ", begin) - begin);
        const std::string operation = path.substr(path.rfind('/') + 1);

        const std::lock_guard<std::mutex> lock(mutex_);
        asked_.push_back(operation);
        bodies_[operation] = request.body;
        return answers_[operation];
    }

    std::mutex mutex_;
    std::map<std::string, std::string> answers_, bodies_;
    std::vector<std::string> asked_;
    HttpServer server_;
};
