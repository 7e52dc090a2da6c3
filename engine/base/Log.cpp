/*
 * Turns each log call into one line and sends it to a single shared journal. The text is formatted
 * before the lock is taken; write then prints it and, while a capture lives, also stores it.
 * Captures own no lines: each remembers where it began in the common list.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <map>
#include <mutex>

#include "engine/base/Format.h"
#include "engine/base/LogFile.h"

namespace engine {

namespace {

struct Journal {
    std::mutex mutex;
    std::vector<LogCapture::Line> lines;
    // The index in `lines` at which each living capture began.
    std::map<const LogCapture*, size_t> captureStarts;
    FILE* file = stderr;
};

// Never destroyed: other threads log until the process has gone.
Journal& journal() {
    static auto* instance = new Journal;
    return *instance;
}

std::string lineOf(const char* format, va_list arguments) {
    std::string text = formatTextList(format, arguments);
    if (!text.empty() && text.back() == '\n') text.pop_back();
    return text;
}

// The letters stand in the order of LogPriority, which serves as the index; a change to one needs
// the other.
void write(LogCapture::Line line) {
    static const char* const kLetters = "DIWE";
    Journal& j = journal();
    std::lock_guard<std::mutex> lock(j.mutex);
    if (line.device) {
        fprintf(j.file, "%c/%s: %s\n", kLetters[static_cast<int>(line.priority)], line.tag.c_str(),
                line.text.c_str());
    } else {
        fprintf(j.file, "%s\n", line.text.c_str());
    }
    // Without the check for stderr, the player's lines would appear there twice.
    if (j.file != stderr && line.tag == kPlayerTag) fprintf(stderr, "%s\n", line.text.c_str());
    // The line is moved away here, so this has to stay the last use of it. With no capture alive
    // nothing is stored, and the list does not grow.
    if (!j.captureStarts.empty()) j.lines.push_back(std::move(line));
}

}  // namespace

void logIntoFile(const std::string& path) {
    FILE* file = fopen(path.c_str(), "we");
    if (!file) return;
    // With line buffering a finished line leaves the program at once, and is not lost if it
    // crashes soon after.
    setvbuf(file, nullptr, _IOLBF, 0);
    std::lock_guard<std::mutex> lock(journal().mutex);
    journal().file = file;
}

void log(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string text = lineOf(format, arguments);
    va_end(arguments);
    write({false, LogPriority::Info, "", std::move(text)});
}

void deviceLog(LogPriority priority, const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string text = lineOf(format, arguments);
    va_end(arguments);
    write({true, priority, tag, std::move(text)});
}

void reportAssertion(const char* message, const char* sourcePath, const char* function, int line) {
    log("Assert failed: %s", message);
    deviceLog(LogPriority::Error, "assert", "%s function:%s line:%d", sourcePath, function, line);
}

LogCapture::LogCapture() {
    Journal& j = journal();
    std::lock_guard<std::mutex> lock(j.mutex);
    // A capture made after three stored lines starts at 3 and sees only later ones, while an outer
    // one still sees them all.
    j.captureStarts[this] = j.lines.size();
}

LogCapture::~LogCapture() {
    Journal& j = journal();
    std::lock_guard<std::mutex> lock(j.mutex);
    j.captureStarts.erase(this);
    // The starts of other captures are indices into this list, so it may be emptied only when the
    // last one goes.
    if (j.captureStarts.empty()) j.lines.clear();
}

std::vector<LogCapture::Line> LogCapture::lines() const {
    Journal& j = journal();
    std::lock_guard<std::mutex> lock(j.mutex);
    // A copy made under the lock, so the caller can read it while other threads log.
    return {j.lines.begin() + static_cast<long>(j.captureStarts.at(this)), j.lines.end()};
}

int LogCapture::count(const std::string& text) const {
    int found = 0;
    // A line counts once however often it holds the text. lines() takes the lock itself, so it
    // must not be held here.
    for (const Line& line : lines()) found += line.text.find(text) != std::string::npos;
    return found;
}

}  // namespace engine
