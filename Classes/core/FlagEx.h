#pragma once

namespace zok {

// A word of 32 flags, set and asked by masks.
class FlagEx {
public:
    explicit FlagEx(int value) : value_(value) {}

    void setFlag(int mask) { value_ |= mask; }
    void clearFlag(int mask) { value_ = clearFlag(value_, mask); }
    // Whether all flags of the mask are set; true for an empty mask.
    bool checkFlag(int mask) const { return checkFlag(value_, mask); }
    int getFlagValue() const { return value_; }

    // The same for a plain word.
    static int clearFlag(int value, int mask) { return value & ~mask; }
    static bool checkFlag(int value, int mask) { return (~value & mask) == 0; }

private:
    int value_;
};

}  // namespace zok
