/*
 * Joins a chat room, shows what is said there and sends the player's texts, emojis and challenges.
 * Entering the form asks for a room; only a good answer brings the history, the listener for new
 * lines, the text box and the emojis. Old and new lines alike pass through createTalk, and
 * whatever is sent passes through talkTo, which keeps one pause for all of it. The ChatSDK
 * callbacks are static slots that hold one function at a time, and those for joining and for the
 * history are filled before the request goes out, so that no answer is missed.
 */
#include "game/uiform/live/FormChatRoom.h"

#include "data/RDEmojiData.h"
#include "data/RDMessageBoxData.h"
#include "engine/base/Log.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/widget/EditBox.h"
#include "fightServer/FBRole.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/live/ChatLine.h"
#include "game/uiform/live/Joining.h"
#include "platform/abManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIEditBox.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

namespace {

constexpr const char* kForm = "chat_room";
constexpr const char* kSendTimer = "send interval";
constexpr int kHistoryLines = 10;
constexpr int kKeptLines = 50;        // beside the newest
// Bytes, not characters: of characters that take three bytes each, 33 fit.
constexpr size_t kLongestText = 100;  // bytes
constexpr int kEmojisInRow = 8;

}  // namespace

FormChatRoom::FormChatRoom(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormChatRoom::onEnter() {
    UICustomBase::onEnter();
    if (player().livePvp) initUI();
}

void FormChatRoom::onExit() {
    // Captures nothing, since the answer may come when the form has gone.
    ChatSDK::_onLeaveRoomResult = [](const char* room, int code) {
        if (code == ChatSDK::kSuccess && room)
            engine::log("registerLeaveRoomResult => success, roomId = %s", room);
    };
    forms().removePopUpFormByName("legion");
    UICustomBase::onExit();
}

void FormChatRoom::initUI() {
    // Stays in place after a failure, so it also hears the answer when "legion" calls
    // joinAutoAddRoom for another try.
    ChatSDK::_onJoinAutoAddRoomResult =
        whileAlive([this](const char* room, int code) { hearJoin(room, code); });
    joinAutoAddRoom();

    onTap("or6", [this] { close(); });
    // Opens the emoji box or closes it again; before the room is known it stays shut.
    onTap("bt2", [this] { show("or18", !roomId_.empty() && !isShown("or18")); });
    onTap("bt1", [this] {
        if (roomId_.empty()) return;
        liveRoom().entryKind = PVPManager::kByChallenge;
        popUp("pvp_yz");
    });
    onEvent(this, "PVP_EVENT", [this] { sendChallenge(); });
}

// --- joining and listening

void FormChatRoom::joinAutoAddRoom() {
    ChatSDK::joinAutoAddRoom(kForm, remoteSwitches().chat_maxNum);
}

void FormChatRoom::hearJoin(const char* room, int code) {
    // Success without a room name counts as a failure, because nothing could be sent or fetched
    // without it.
    bool hasJoined = code == ChatSDK::kSuccess && room;
    if (hasJoined) {
        roomId_ = room;
        getHistories();
        registerOnTalking();
        initEditorBox();
        initEmojiBox();
        refreshEmojiBox();
    }
    // Goes out after a failure too, so that "legion" can offer another try. It carries the address
    // of a local variable, which listeners must read during the call and not keep.
    getEventDispatcher()->sendCustomEvent("CHAT_ROOM_INIT", &hasJoined);
}

void FormChatRoom::getHistories() {
    ChatSDK::_onGetTalkHistoriesResult = whileAlive([this](const char* reply, int code) {
        if (code != ChatSDK::kSuccess || !reply) return;
        // The lines come oldest first and each is appended, so the newest ends up at the bottom.
        for (const ChatData& line : ChatData::readHistory(reply)) createTalk(line);
    });
    ChatSDK::getTalkHistories(roomId_, kHistoryLines);
}

void FormChatRoom::registerOnTalking() {
    ChatSDK::_onTalkingResult = whileAlive([this](const char*, const char* client, bool isMe,
                                                  const char* content, uint64_t time, int code) {
        if (code != ChatSDK::kSuccess || !client || !content) return;
        engine::log("registerTalkingResult => %s", FBRole::withoutAddresses(content).c_str());
        createTalk({client, isMe, content, static_cast<int64_t>(time)});
    });
}

// --- saying something

void FormChatRoom::initEditorBox() {
    const auto* field = findChildByName<cc::UIEditBox*>("or4");
    engine::EditBox* box = field ? field->getEditBox() : nullptr;
    if (!box) return;
    onTap("bt3", [this, box] {
        const std::string text = box->getText();
        // A text of exactly 100 bytes still goes out; one of 101 brings up the message box and
        // stays in the field.
        if (text.empty() || text.size() > kLongestText) {
            return the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::BadChatLength);
        }
        talkTo(ChatMessage::writeText(text));
        box->setText("");
    });
}

void FormChatRoom::initEmojiBox() {
    auto* list = findChildByName<cc::UIListView*>("or21");
    if (!list) return;
    // The refresh function runs this method again, and without the clearing each run would add a
    // second set of rows.
    list->getListView()->removeAllItems();

    cc::UIFlowLayoutPanel* row = nullptr;
    const RDEmojiData& emojis = the<RDEmojiData>();
    for (int emoji = 0, shown = 0; emoji < emojis.count(); ++emoji) {
        if (emojis.getEmojiData(emoji).isOpen != 1) continue;
        // Counts only the open emojis, so closed ones leave no gaps. A new row starts at 0, 8, 16
        // and so on: ten open emojis give a row of eight and a row of two.
        if (shown++ % kEmojisInRow == 0) {
            row = forms().createUIControlByName<cc::UIFlowLayoutPanel*>(kForm, "or27", true);
            list->pushBackCustomItem(row);
        }
        auto* cell = forms().createUIControlByName<UIBase*>(kForm, "bt5", true);
        if (!row || !cell) return;
        if (Node* picture = createEmoji(cell, emoji)) picture->setScale(0.5f);
        cell->onTap("bt5", [this, emoji] {
            // The first pick hides the box, so a second tap sends nothing until it is opened
            // again.
            if (!isShown("or18")) return;
            sendMsg(emoji);
            hide("or18");
        });
        row->pushBack(cell);
    }
}

void FormChatRoom::refreshEmojiBox() {
    UIBase* list = findChildByName("or21");
    if (list)
        forms().registerSpecialUIRefreshFunction(list, whileAlive([this] { initEmojiBox(); }));
}

void FormChatRoom::sendMsg(int emoji) {
    talkTo(ChatMessage::writeEmoji(emoji));
}

void FormChatRoom::sendMassage(const std::string& text, bool isCoin, int cost) {
    talkTo(ChatMessage::writeChallenge(text, {isCoin, cost}));
}

// The player is already in the room, to which nobody would come. So this waits for its turn.
void FormChatRoom::sendChallenge() {
    // Tries again every second until the pause is over, but only while "newpvp1" is open: once the
    // player has left it, nobody should be called to that room.
    if (_sendIntervalTime < kSendSeconds) {
        return after(1, [this] {
            if (forms().isPopUpFormExit("newpvp1")) sendChallenge();
        });
    }
    // Read only when the challenge really goes out, not when the wait begins.
    const Stake stake = Stake::current();
    sendMassage("You PVP Event!", stake.isCoin, stake.cost);
}

// Sends a message unless the last one is too recent. The counter starts at 3, so the first message
// goes at once; sending sets it to 0, and ticks to 1, 2 and 3 open the way again. Texts, emojis
// and challenges share this counter.
void FormChatRoom::talkTo(const std::string& message) {
    engine::log("_sendIntervalTime => %d", _sendIntervalTime);
    if (_sendIntervalTime < kSendSeconds) return void(popUp("chat_tips"));
    _sendIntervalTime = 0;
    schedule(
        kSendTimer, [this](float) { countSendInterval(); }, 1);
    ChatSDK::talkTo(roomId_, message);
}

void FormChatRoom::countSendInterval() {
    // The timer stops itself at 3, and the next message starts it anew.
    if (++_sendIntervalTime >= kSendSeconds) unschedule(kSendTimer);
}

// --- what was said

void FormChatRoom::createTalk(const ChatData& data) {
    // A line is dropped silently when the list is missing, its content cannot be read or no
    // control could be made for it.
    auto* list = findChildByName<cc::UIListView*>("or2");
    const std::optional<ChatMessage> message = ChatMessage::read(data.content);
    UIBase* line = list && message ? createChatLine(data, *message) : nullptr;
    if (!line) return;

    if (message->challenge) {
        // The handler keeps its own copies, because both the data and the message are gone by the
        // time of a tap.
        line->onTap("bt4",
                    [this, line, challenger = data.clientId, challenge = *message->challenge] {
                        // The emoji box lets touches through to what it covers.
                        if (!isShown("or18")) accept(line, challenger, challenge);
                    });
    }
    // Makes room before adding: with 51 lines the oldest goes, leaving 50, and the new one makes
    // 51 again.
    if (list->getListView()->getItemCount() > kKeptLines) list->removeItem(0);
    list->pushBackCustomItem(line);
    list->jumpToBottom();
}

// Takes up a challenge in steps: the challenger's client id gives the short id of his room, the
// room gives its present stake, and only a stake equal to the one on the card lets the player in.
void FormChatRoom::accept(UIBase* card, const std::string& challenger,
                          const ChatMessage::Challenge& challenge) {
    // Hidden while the questions are under way, so that a second tap cannot ask again.
    card->hide("bt4");
    if (!challenge.canBeJoined) return tellRoomIsClosed();

    // Newer lines may have pushed the card out of the list by then.
    const auto offerAgain = card->whileAlive([card] { card->show("bt4"); });
    // The lambdas copy the challenge, as the answers may come after this method has returned.
    askForShortId(this, challenger, [=](const std::string& room) {
        askForStake(this, room, [=](const Stake& stake) {
            // The challenger has thought better of it.
            if (stake != challenge.shown) return tellRoomIsClosed();
            // A refusal here means that the stake cannot be paid or that "newpvp1" is already
            // open; the challenge itself still stands, so its button returns.
            if (!enterRoom(room, challenge.shown, PVPManager::kOwnRoom)) offerAgain();
        });
    });
}

}  // namespace zok
