#pragma once

#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/service/Files.h"
#include "engine/service/HttpClient.h"
#include "tests/support/HttpServer.h"
#include "tests/support/TempFolder.h"

// A server that answers what the test has laid out, and remembers what it was asked. While it
// lives, every reply comes in the very next frame.
class CannedServer {
public:
    CannedServer() { engine::HttpClient::get().waitForAnswers(); }

    const std::string& address() const { return server_.address(); }

    // For a path without its "/" and its parameters; the empty one stands for all others.
    void answer(const std::string& path, const std::string& body,
                const std::string& status = "200 OK") {
        answerRaw(path, HttpServer::answer(body, status));
    }
    void answerRaw(const std::string& path, const std::string& bytes) {
        const std::lock_guard<std::mutex> lock(mutex_);
        answers_[path] = bytes;
    }
    void answerPicture(const std::string& path, const engine::Image& picture) {
        const TempFolder folder;
        picture.savePng(folder.file("picture.png"));
        answer(path, engine::Files::get().readText(folder.file("picture.png")));
    }

    // Since the last call, each as "POST /path?parameters body".
    std::vector<std::string> take() {
        const std::lock_guard<std::mutex> lock(mutex_);
        return std::exchange(requests_, {});
    }

private:
    std::string serve(const HttpServer::Request& request) {
        const std::lock_guard<std::mutex> lock(mutex_);
        const std::string asked = request.line.substr(0, request.line.rfind(' '));
        requests_.push_back(request.body.empty() ? asked : asked + ' ' + request.body);
        const std::string path = asked.substr(0, asked.find('?')).substr(asked.find('/') + 1);
        return answers_[answers_.count(path) ? path : ""];
    }

    std::mutex mutex_;
    std::map<std::string, std::string> answers_{{"", HttpServer::answer("", "404 Not Found")}};
    std::vector<std::string> requests_;
    HttpServer server_{[this](const HttpServer::Request& request) { return serve(request); }};
};
