#pragma once

#include <cstdint>
#include <vector>

namespace zok {

class DataInputStreamEx;

// A property script: while its conditions hold, it changes a numbered property of its node.
struct BulletScriptM {
    enum Operator : int8_t { kGreater, kEqual, kLess };
    enum Kind : int8_t { kAbsolute, kAdd, kSubtract };
    enum Ease : int8_t { kLinear, kAtOnce, kInAndOut };
    struct Condition {
        int16_t prop = 0;
        int8_t op = 0;
        float value = 0;
    };

    bool initWithBin(DataInputStreamEx* stream);

    std::vector<Condition> conditions;  // at most two
    int frames = 0;
    int16_t prop = 0;
    int8_t kind = kAbsolute;
    int8_t ease = kLinear;
    float value = 0;
};

// Scripts that share a frame counter and a script variable.
struct BulletScriptGroupM {
    bool initWithBin(DataInputStreamEx* stream);

    int reservedA = 0;
    int reservedB = 0;
    std::vector<BulletScriptM> scripts;
};

}  // namespace zok
