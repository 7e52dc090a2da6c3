/*
 * Skips bytes until closed; closing drops the data and freezes the position.
 */
#include "core/DataInputStreamEx.h"

namespace zok {

void DataInputStreamEx::skip(int count) {
    if (!closed_) reader_.move(count);
}

void DataInputStreamEx::close() {
    reader_.drop();
    closed_ = true;
}

}  // namespace zok
