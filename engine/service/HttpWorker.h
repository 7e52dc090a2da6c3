#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/service/HttpClient.h"

namespace engine {

// The thread that carries out the transfers of an HTTP client.
class HttpWorker {
public:
    HttpWorker();
    // Aborts what is under way.
    ~HttpWorker();
    HttpWorker(const HttpWorker&) = delete;
    HttpWorker& operator=(const HttpWorker&) = delete;

    // `whenDone` is called on the worker's thread; the request's own handler is not used.
    void start(HttpRequest request, int connectTimeout,
               std::function<void(HttpResponse response)> whenDone);

private:
    class Transfer;

    void run();
    void finishTransfers();

    void* multi_;  // the library's handle of all transfers
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> waiting_;
    bool ending_ = false;
    std::vector<std::unique_ptr<Transfer>> running_;  // the thread's own
    std::thread thread_;
};

}  // namespace engine
