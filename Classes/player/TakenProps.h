#pragma once

#include <array>

namespace zok {

class PropRecord;

// The props that the last start of a battle took out of the stock or bought. They go back into the
// stock once: when the start comes to nothing, or when the battle begins, which charges each prop
// only as it is used.
class TakenProps {
public:
    void beginStart() { started_ = true; }
    // Not for one that is free today.
    void add(int kind);

    // Tells whether there had been a start.
    bool giveBack(PropRecord& stock);

private:
    std::array<int, 5> counts_{};  // by kind
    bool started_ = false;
};

}  // namespace zok
