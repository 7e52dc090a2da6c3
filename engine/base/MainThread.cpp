#include "engine/base/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

namespace engine {

namespace {

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> tasks;
    bool closed = false;
};

// Never destroyed: threads of the host may post until the process has gone.
Queue& queue() {
    static auto* instance = new Queue;
    return *instance;
}

std::vector<std::function<void()>> takeAll() {
    Queue& q = queue();
    std::lock_guard<std::mutex> lock(q.mutex);
    return std::exchange(q.tasks, {});
}

}  // namespace

void postToMainThread(std::function<void()> task) {
    Queue& q = queue();
    std::lock_guard<std::mutex> lock(q.mutex);
    if (!q.closed) q.tasks.push_back(std::move(task));
}

void runMainThreadQueue() {
    for (auto& task : takeAll()) {
        // Each task goes as soon as it has run, with what it holds.
        std::exchange(task, nullptr)();
    }
}

void closeMainThreadQueue() {
    {
        Queue& q = queue();
        std::lock_guard<std::mutex> lock(q.mutex);
        q.closed = true;
    }
    takeAll();
}

}  // namespace engine
