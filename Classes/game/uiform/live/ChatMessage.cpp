/*
 * Translates between the chat's JSON and the structures that the rows are built from. A history
 * entry holds its content as a string that is JSON again: readHistory() leaves it closed, and
 * ChatMessage::read() opens it. The three writers share write(), so its field names and those in
 * read() must change together. findEmoji() and breakChatText() work on the text that read() has
 * taken out.
 */
#include "game/uiform/live/ChatMessage.h"

#include <ctime>

#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PlayerNames.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"

using engine::Value;

namespace zok {

namespace {

// Stands before the emoji's number, so emoji 12 travels as the ordinary text "emoji_12".
const std::string kEmojiMark = "emoji_";

// The content is a string for texts and emojis and an object for challenges; read() tells them
// apart by that type alone.
std::string write(Value content) {
    return engine::toJson(Value::Object{{"userName", rankedPvp().userName()},
                                        {"userInfo", FBRole::ownPublicJson()},
                                        {"content", std::move(content)}});
}

}  // namespace

std::vector<ChatData> ChatData::readHistory(const char* reply) {
    engine::log("getHistories => %s", FBRole::withoutAddresses(reply).c_str());
    const Value history = engine::parseJson(reply);
    if (history.isNull()) engine::log("registerGetTalkHistoriesResult => parse content failed");

    std::vector<ChatData> lines;
    for (const Value& line : history.items()) {
        // A line that lacks one of these is dropped by itself, and the rest of the history is
        // still shown.
        const bool isComplete = line["roomId"].isString() && line["clientId"].isString() &&
                                line["content"].isString() && line["time"].isInt64();
        if (!isComplete) continue;
        lines.push_back({line["clientId"].asString(), line["isMe"].asBool(),
                         line["content"].asString(), line["time"].asInt64()});
    }
    return lines;
}

std::string ChatData::getClockText() const {
    // The time is in milliseconds, and the division drops the fraction: 1999 becomes second 1.
    const std::time_t seconds = time / 1000;
    std::tm local{};
    char text[16] = "";
    // If the conversion to local time fails, the text keeps its initial value and is returned
    // empty.
    if (localtime_r(&seconds, &local)) std::strftime(text, sizeof text, "%H:%M:%S", &local);
    return text;
}

std::optional<ChatMessage> ChatMessage::read(const std::string& content) {
    const Value record = engine::parseJson(content);
    // Two failures are kept apart: content that is not an object gives no message at all, while an
    // object without a user name gives an empty message, which createChatLine() shows as a row
    // with just the time.
    if (!record.isObject()) return std::nullopt;

    ChatMessage message;
    if (record["userName"].isNull()) return message;
    message.userName = record["userName"].asString();
    message.userInfo = record["userInfo"].asString();

    const Value& said = record["content"];
    if (said.isString()) message.text = said.asString();
    if (said.isObject()) {
        // The stake is kept as it was sent, for showing, even when Stake::read() does not accept
        // it; the last value records whether it did.
        message.challenge = {said["maxLevel"].asInt(),
                             said["power"].asInt(),
                             {said["isCoin"].asBool(), said["cost"].asInt()},
                             Stake::read(said).has_value()};
    }
    return message;
}

std::string ChatMessage::writeText(const std::string& text) {
    return write(text);
}

std::string ChatMessage::writeEmoji(int emoji) {
    return write(kEmojiMark + std::to_string(emoji));
}

std::string ChatMessage::writeChallenge(const std::string& text, const Stake& stake) {
    // The keys for level, power and stake are the ones that read() looks up.
    return write(Value::Object{{"maxLevel", player().topLevel()},
                               {"power", player().planeTotalPower()},
                               {"isCoin", stake.isCoin},
                               {"cost", stake.cost},
                               {"content", text}});
}

std::optional<int> findEmoji(const std::string& text) {
    if (text.find(kEmojiMark) == std::string::npos) return std::nullopt;
    return cc::Tools::toInt(text.substr(kEmojiMark.size()));
}

std::vector<std::string> breakChatText(const std::string& text) {
    constexpr size_t kLineBytes = 50;
    // The game sends four at most. An endless text would bury all that was said before.
    constexpr size_t kMostLines = 6;
    std::vector<std::string> lines;
    for (size_t done = 0; done < text.size() && lines.size() < kMostLines;) {
        std::string line = cutAfterWholeCharacter(text.substr(done, kLineBytes + 1), kLineBytes);
        // What is no text at all is cut anywhere.
        if (line.empty()) line = text.substr(done, kLineBytes);
        size_t next = done + line.size();
        // The space may be the one behind a full line. It is shown on neither.
        const size_t space = next < text.size() ? text.rfind(' ', next) : std::string::npos;
        // With the last space at byte 45, the first line takes bytes 0 to 44 and the next begins
        // at 46. A space at the line's start or before it would leave an empty line, so a long
        // word is cut at the limit instead.
        if (space != std::string::npos && space > done) {
            line.resize(space - done);
            next = space + 1;
        }
        lines.push_back(std::move(line));
        done = next;
    }
    return lines;
}

}  // namespace zok
