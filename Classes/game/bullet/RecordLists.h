#pragma once

#include <vector>

#include "core/DataInputStreamEx.h"
#include "core/Tools.h"
#include "zokCore/component/Tools.h"

// The kinds of list that the weapon files hold.
namespace zok {

// A count, then as many records; fewer when the data ends.
template <class Record>
std::vector<Record> readRecords(DataInputStreamEx* stream) {
    std::vector<Record> records;
    for (int left = stream->readShort(); left > 0 && !stream->ranOut(); --left) {
        records.emplace_back().initWithBin(stream);
    }
    return records;
}

// A text like "5;12".
inline std::vector<int> readNumberList(DataInputStreamEx* stream) {
    return cc::Tools::toInts(Tools::componentsSeparatedByString(stream->readUTF(), ";"));
}

}  // namespace zok
