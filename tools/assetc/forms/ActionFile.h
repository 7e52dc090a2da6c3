#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/DataOutputStreamEx.h"

namespace assetc {

// A value that an action is told: "duration", "by".
struct ActionParameter {
    // The number is the code under which the file declares it.
    enum Kind { kLong = 1, kShort = 2, kDecimal = 3, kPoint = 4, kVector = 6, kText = 7 };

    const char* name;
    Kind kind;
    const char* usual;  // null when it must be given
};

struct ActionType {
    const char* name;
    std::vector<ActionParameter> parameters;
};

// A type's place in the list is its number in the game.
const std::vector<ActionType>& actionTypes();

// One action with those inside it.
class ActionStep {
public:
    // `type` is a name from the list above; an unknown one makes an action that does nothing.
    explicit ActionStep(const std::string& type, std::vector<ActionStep> inner = {});

    // Points are two numbers with a blank between, vectors three. False when the action has no such
    // parameter, or the text is no value of its kind.
    bool set(const std::string& parameter, const std::string& value);
    // The first parameter that must be given and was not, or null.
    const char* missing() const;

    int type;
    std::vector<ActionStep> inner;

private:
    friend struct ActionFile;
    // As the file holds it: decimals in hundredths.
    struct Value {
        bool given = false;
        std::string text;
        std::vector<int> numbers;
    };
    std::vector<Value> values_;
};

// What the game runs on a node under one number.
struct ActionRecord {
    // How the node looks before the action begins. Without it, the node stays as it is.
    struct Start {
        std::array<int, 2> offset{};         // added to the place that the node has
        std::array<int, 2> scale{100, 100};  // in percent
        std::array<int, 3> rotation{};       // about the three axes
        uint32_t colour = 0xFFFFFFFF;        // alpha first
    };

    bool hasStart = false;
    Start start;
    std::vector<ActionStep> steps;  // none or one
};

// "gameaction.bin".
struct ActionFile {
    void write(zok::DataOutputStreamEx& out) const;

    std::vector<ActionRecord> records;  // by their number

private:
    static void write(zok::DataOutputStreamEx& out, const ActionStep& step);
};

}  // namespace assetc
