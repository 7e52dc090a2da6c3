#pragma once

#include <string>

#include "data/RDTable.h"

namespace zok {

struct MessageBox {
    MessageBox() = default;
    explicit MessageBox(const SheetRow& row)
        : boxTitle(row.text(0)), boxText(row.text(1)), boxKind(row.number(2)) {}

    std::string boxTitle;
    std::string boxText;
    int boxKind = 0;  // 0 a notice with one button, 1 a question with two
};

// The short notices and questions that forms show, by their numbers.
class RDMessageBoxData : public RDTable<MessageBox, 51> {
public:
    using MessageBoxData = MessageBox;

    const MessageBoxData& getMessageBoxDataById(int message) const { return at(message); }
};

}  // namespace zok
