/*
 * Hands requests to a worker thread and brings their answers back to the main thread. `send` keeps
 * the handler here under a number and gives the worker the rest; the finished answer is posted to
 * the main thread, where `deliver` finds the handler by that number. After `shutDown` the handlers
 * are gone and `send` does nothing.
 */
#include "engine/service/HttpClient.h"

#include <future>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/MainThread.h"
#include "engine/service/HttpWorker.h"

namespace engine {

static std::string encodeFormValue(const std::string& text) {
    std::string encoded;
    for (const char byte : text) {
        // Left as it is, the "&" in "a&b" would end the field early; it becomes "a%26b".
        if (byte == '&' || byte == '+' || byte == '%') {
            encoded += formatText("%%%02X", byte);
        } else {
            encoded += byte;
        }
    }
    return encoded;
}

std::string encodeForm(const std::vector<std::pair<const char*, std::string>>& fields) {
    std::string body;
    for (const auto& [name, value] : fields) {
        if (!body.empty()) body += '&';
        body += name + ('=' + encodeFormValue(value));
    }
    return body;
}

HttpClient& HttpClient::get() {
    static auto* instance = new HttpClient;
    return *instance;
}

HttpClient::HttpClient() : handlers_(std::make_shared<Handlers>()) {}

HttpClient::~HttpClient() {
    shutDown();
}

void HttpClient::send(HttpRequest request) {
    if (!handlers_) return;
    if (!worker_) worker_ = std::make_unique<HttpWorker>();
    const int id = ++lastId_;
    handlers_->emplace(id, std::exchange(request.handler, nullptr));
    const auto posted = std::make_shared<std::promise<void>>();
    const std::future<void> answer = posted->get_future();
    worker_->start(
        std::move(request), connectTimeout_,
        [this, id, posted, alive = std::weak_ptr<Handlers>(handlers_)](HttpResponse response) {
            postToMainThread([this, id, alive, response = std::move(response)]() mutable {
                if (!alive.expired()) deliver(id, response);
            });
            // Comes after the posting, so that a waiting `send` returns only once the answer is
            // queued.
            posted->set_value();
        });
    if (waitsForAnswers_) answer.wait();
}

void HttpClient::deliver(int id, HttpResponse& response) {
    // Taken out of the map before it runs, because a handler may itself call `send` or `shutDown`,
    // which change the map.
    const auto handler = std::move(handlers_->extract(id).mapped());
    if (handler) handler(this, &response);
}

void HttpClient::shutDown() {
    // Ends the worker's thread first; answers that it has already posted then find `alive` expired
    // and are dropped.
    worker_.reset();
    handlers_.reset();
}

}  // namespace engine
