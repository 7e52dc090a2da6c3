#include "engine/service/HttpClient.h"

#include <utility>

#include "engine/base/MainThread.h"
#include "engine/service/HttpWorker.h"

namespace engine {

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
    worker_->start(
        std::move(request), connectTimeout_,
        [this, id, alive = std::weak_ptr<Handlers>(handlers_)](HttpResponse response) {
            postToMainThread([this, id, alive, response = std::move(response)]() mutable {
                if (!alive.expired()) deliver(id, response);
            });
        });
}

void HttpClient::deliver(int id, HttpResponse& response) {
    const auto handler = std::move(handlers_->extract(id).mapped());
    if (handler) handler(this, &response);
}

void HttpClient::shutDown() {
    worker_.reset();
    handlers_.reset();
}

}  // namespace engine
