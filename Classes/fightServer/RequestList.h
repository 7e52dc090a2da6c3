#pragma once

#include <memory>
#include <string>

#include "core/EngineNames.h"

namespace zok {

// Shows the rank client's requests as red lines while they run, and their outcome for 2 s more.
// The lines belong to the node that shows them and go with it; from then on nothing is shown.
class RequestList {
public:
    // Lines that are there move along. Null changes nothing.
    void showIn(Node* node, int localZ);

    // The line's id, from 1; -1 while nothing is shown.
    int add(const std::string& text);
    // Both ignore a line that has ended.
    void setText(int id, const std::string& text);
    void end(int id);

private:
    class Holder;

    Holder* holder_ = nullptr;
    std::weak_ptr<void> holderLives_;
    int lastLabelId_ = 0;
};

}  // namespace zok
