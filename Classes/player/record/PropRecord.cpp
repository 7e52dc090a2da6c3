/*
 * Reads one prop count and remembers it as the later fallback.
 */
#include "player/record/PropRecord.h"

namespace zok {

int PropRecord::getPropCount(int kind) {
    if (kind >= 0 && kind < 5) lastPropCount_ = counts_(kind);
    return lastPropCount_;
}

}  // namespace zok
