#pragma once

#include "game/uiform/live/ChatMessage.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "chat_room": texts, emojis and challenges among all who are there. "legion" covers it until it
// has joined, and goes with it.
class FormChatRoom : public cc::CreateSimpleT<FormChatRoom, cc::UICustomBase> {
public:
    explicit FormChatRoom(Parameters&& parameters);

    static void joinAutoAddRoom();

    void onEnter() override;
    void onExit() override;

private:
    void initUI();
    void hearJoin(const char* room, int code);
    void getHistories();
    void registerOnTalking();

    void initEditorBox();
    void initEmojiBox();
    void refreshEmojiBox();
    void sendMsg(int emoji);
    void sendChallenge();
    void sendMassage(const std::string& text, bool isCoin, int cost);
    void talkTo(const std::string& message);
    void countSendInterval();

    void createTalk(const ChatData& data);
    void accept(UIBase* card, const std::string& challenger,
                const ChatMessage::Challenge& challenge);

    static constexpr int kSendSeconds = 3;

    std::string roomId_;  // empty until it has joined
    int _sendIntervalTime = kSendSeconds;
};

}  // namespace zok
