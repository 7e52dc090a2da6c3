#pragma once

#include <string>
#include <vector>

namespace engine {

enum class LogPriority { Debug, Info, Warning, Error };

// The engine log: one line a call, from any thread. A format that ends in a line break gives no
// empty line. Text from outside is always an argument, never the format.
void log(const char* format, ...) __attribute__((format(printf, 1, 2)));

// The device log, with a priority and a tag. On the desktop it is the standard error stream.
void deviceLog(LogPriority priority, const char* tag, const char* format, ...)
    __attribute__((format(printf, 3, 4)));

// Reports a broken expectation in both logs; the program goes on with a neutral value.
// Source path, function and line are those that the caller wants to be known under.
void reportAssertion(const char* message, const char* sourcePath, const char* function, int line);

#define ENGINE_ASSERT(condition, message) \
    ((condition) ? (void)0 : ::engine::reportAssertion(message, __FILE__, __func__, __LINE__))

// Keeps what both logs receive while it lives, for tests. Captures may be nested.
class LogCapture {
public:
    struct Line {
        bool device;  // device log or engine log
        LogPriority priority;
        std::string tag;
        std::string text;
    };

    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<Line> lines() const;
    // How many lines of either log contain `text`.
    int count(const std::string& text) const;
};

}  // namespace engine
