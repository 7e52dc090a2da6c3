#pragma once

#include <initializer_list>
#include <string>

#include "engine/base/Value.h"

namespace engine {

// A static method of the host application's Java side. Every call looks it up by class, name and
// the signature that arguments and answer give, runs it and leaves nothing behind in the virtual
// machine. On a phone, threads that the game has made do not find it.
//
// A missing method is logged with the place of whoever wanted it. Then, and when it throws, the
// call answers with the neutral value. Arguments are texts in UTF-8 (null for none), whole numbers
// and truths.
class JavaMethod {
public:
    using Arguments = std::initializer_list<Value>;

    static constexpr const char* kComplaint = "%s %d: error to get methodInfo";

    // `complaint` is a format for file and line.
    JavaMethod(const char* classPath, const char* name, const char* file = __builtin_FILE(),
               int line = __builtin_LINE(), const char* complaint = kComplaint)
        : classPath_(classPath), name_(name), file_(file), line_(line), complaint_(complaint) {}

    void call(Arguments arguments = {}) const;
    bool askBool(Arguments arguments = {}) const;
    int askInt(Arguments arguments = {}) const;
    // Null counts as missing.
    std::string askText(const std::string& missing, Arguments arguments = {}) const;

private:
    template <class Call>
    bool run(const char* answerType, Arguments arguments, const Call& call) const;

    const char* classPath_;
    const char* name_;
    const char* file_;
    int line_;
    const char* complaint_;
};

}  // namespace engine
