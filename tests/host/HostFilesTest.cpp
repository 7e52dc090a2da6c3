/*
 * Checks what the host makes of saved files that are damaged, missing, without a checksum or
 * replaced by folders. The fixture lets a running host log a player in and use up a code, then
 * stops it and keeps two files and their copies as text. A test lays out a changed set while the
 * host is stopped, starts it, and mostly compares a one-line description of the player with an
 * earlier one.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>

#include "engine/base/MainThread.h"
#include "engine/service/Files.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Settings.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace fs = std::filesystem;
using engine::HttpClient;
using engine::HttpRequest;
using engine::HttpResponse;
using testing::HasSubstr;

namespace {

// A player who has an account and has redeemed a code, and then what becomes of the host's files.
class HostFilesTest : public JavaHost {
protected:
    // The code is redeemed before the player is described, so player_ already holds the refusal
    // that later runs must repeat. The files are read after stop(), when the run is over.
    HostFilesTest() {
        HttpClient::get().waitForAnswers();
        ZokSDK::login();
        pass(1);
        redeem("WELCOME");
        player_ = describePlayer();
        stop();
        for (const char* name : {"host-state.json", "host-services.json"}) {
            for (const std::string& file : {std::string(name), name + std::string(".copy")})
                files_[file] = engine::Files::get().readText(folder.file(file));
        }
    }
    ~HostFilesTest() override { start(); }

    // Between two runs.
    void layOut(const std::map<std::string, std::string>& files) const {
        // Everything goes, also what the last run has added, so that no healed file helps the next
        // case. The host must be stopped here.
        for (const auto& entry : fs::directory_iterator(folder.file(""))) fs::remove_all(entry);
        for (const auto& [name, content] : files) folder.write(name, content);
    }
    // What the next run of the host knows.
    std::string startOnce() {
        start();
        const std::string player = describePlayer();
        stop();
        return player;
    }

    // The callback writes to a local variable, so it has to run before this returns; the queue is
    // run for that.
    static std::string redeem(const std::string& code) {
        std::string answer;
        HttpClient::get().send({engine::setting("gameServices") + "api/Redcode/authRedCode",
                                HttpRequest::Method::Post, "redcode=" + code, "",
                                [&](auto*, HttpResponse* response) { answer = response->body; }});
        engine::runMainThreadQueue();
        return answer;
    }
    // Joins installation, client, login and the reply to a used code, as in "abc def, logged in,
    // {...}". A host that has forgotten one of them gives another text.
    static std::string describePlayer() {
        return ZokSDK::getConfig(11) + " " + ChatSDK::getClientId() +
               (ZokSDK::isLogin() ? ", logged in, " : ", ") + redeem("WELCOME");
    }

    std::string player_;
    std::map<std::string, std::string> files_;
};

TEST_F(HostFilesTest, ThePlayerStaysTheSameWhicheverFileIsDamaged) {
    EXPECT_THAT(player_, HasSubstr("logged in, {\"status\":0,\"error\":\"the code was used\""));
    for (const auto& [name, content] : files_) {
        auto damaged = files_;
        // Each round starts from the whole content, so one bit at a time is wrong. Steps of 5 with
        // bit i % 8 flip bits 0, 5, 2, 7, 4, 1, 6, 3 in turn, all eight within 40 bytes.
        for (size_t i = 0; i < content.size(); i += 5) {
            damaged[name] = content;
            damaged[name][i] ^= char(1 << i % 8);
            layOut(damaged);
            ASSERT_EQ(startOnce(), player_) << "byte " << i << " of " << name;
        }
        // Empty, valid JSON that is no object, zeros of the old length, and a file cut off
        // halfway.
        for (const std::string& instead :
             {std::string(), std::string("null"), std::string(content.size(), '\0'),
              content.substr(0, content.size() / 2)}) {
            damaged[name] = instead;
            layOut(damaged);
            EXPECT_EQ(startOnce(), player_) << name << " is " << instead.substr(0, 20);
        }
        damaged.erase(name);
        layOut(damaged);
        EXPECT_EQ(startOnce(), player_) << "without " << name;
        // The other one of the two may be hit next.
        const bool isCopy = name.find(".copy") != std::string::npos;
        // The start above must have written the missing file anew, since its partner goes now. For
        // "host-state.json.copy" the last 5 characters are cut off and "host-state.json" is
        // removed.
        fs::remove(folder.file(isCopy ? name.substr(0, name.size() - 5) : name + ".copy"));
        EXPECT_EQ(startOnce(), player_) << name << " was not healed";
    }
}

TEST_F(HostFilesTest, FilesWithoutAChecksumAreTakenAsTheyAre) {
    // The copy belongs to the fixture's player, so another id than "abc" would show that it was
    // preferred to the plain file.
    layOut({{"host-state.json", R"({"installation":"abc","loggedIn":true,"unreportedBills":[]})"},
            {"host-services.json", R"({"users":{},"usedCodes":["WELCOME"]})"},
            {"host-state.json.copy", files_["host-state.json.copy"]}});
    const std::string player = startOnce();
    EXPECT_EQ(player.rfind("abc ", 0), 0u) << player;
    EXPECT_THAT(player, HasSubstr("logged in"));
    EXPECT_THAT(player, HasSubstr("the code was used"));
    // Index 4 comes right after "abc ", so a comma there means an empty client id. The second
    // start must give the same text, which needs the new id to be saved.
    EXPECT_NE(player[4], ',') << "the missing id was not made";
    EXPECT_EQ(startOnce(), player);
}

TEST_F(HostFilesTest, NoneKeepsTheServicesFromStarting) {
    const std::string lists = R"({"lists":{"a":{"5001":2:50.0}},"texts":{"a":{"1":"\u0 26"}}})";
    const std::map<std::string, std::string> cases[] = {
        {{"host-settings.properties", "folder = C:\\users\\me\ncode.MINE = 0:7\n"}},
        {{"host-settings.properties/folder", ""}},
        {{"host-calls.txt/folder", ""}},
        {{"host-state.json/folder", ""}, {"host-state.json.new/folder", ""}},
        {{"host-services.json", lists}, {"host-services.json.copy", lists}},
    };
    for (const auto& files : cases) {
        SCOPED_TRACE(files.begin()->first);
        layOut(files);
        start();
        ZokSDK::login();
        pass(1);
        EXPECT_TRUE(ZokSDK::isLogin());
        EXPECT_THAT(redeem("CARGO"), HasSubstr("\"status\":200"));
        // Comparing addresses works because the loop takes references. The first case alone
        // defines MINE, as "0:7", hence the 7 goods.
        if (&files == &cases[0]) {
            EXPECT_THAT(redeem("MINE"), HasSubstr("\"goods_num\":\"7\""));
        }
        stop();
    }
}

}  // namespace
