#pragma once

#include <functional>
#include <string>

#include "data/RDTable.h"

namespace zok {

// The rows of the messages.
enum class MessageBoxId {
    BossNotOpen,
    Received,
    RightWingmanLocked,
    LoggedIn,
    LeftWingmanLocked,
    NeedWingmanFragments,
    Free,
    BadChatLength,
    CannotJoinRoom,
    CloudSaveFound,
    ReachLevel10,
    NeedPlaneFragments,
    MergeGameOpen,
    PropsAtLevel5,
    NeedDebris,
    SecondWingOpen,
    PageOpensSoon,
    Uploaded,
    UploadFailed,
};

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

    // Shows it. A question's "go" button runs `secondCallback`, its other one `firstCallback`.
    void popUpMessageBox(const MessageBoxId& id, const std::function<void()>& firstCallback = {},
                         const std::function<void()>& secondCallback = {}) const;
};

}  // namespace zok
