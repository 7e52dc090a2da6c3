/*
 * Drives the game's own network clients against the server that the fixture's base class runs on
 * this machine, and checks what comes back. A helper sends a request and then runs the main-thread
 * queue, because the callbacks report there; only after that can a test look at the outcome. What
 * the server knows lies in files of the fixture's folder, so a restart shows what was really
 * stored, and copying the files carries a player to another device. Most tests get the fixture
 * from the framework, while the last one builds it by hand, once for each simulated device.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "cloud/DataServerManager.h"
#include "engine/base/Clock.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Image.h"
#include "engine/service/Files.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/fakePvpManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/GameRun.h"
#include "tests/support/JavaHost.h"
#include "tests/support/LoadedPlayer.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The game's own clients against the host's server.
class WebServerTest : public JavaHost {
public:
    // The reference to the opponents' manager is bound before this body runs, so the callback can
    // be replaced here. From then on the fetched records go straight into the ranked match, and a
    // test can count the opponents there.
    WebServerTest() {
        HttpClient::get().waitForAnswers();
        loadPlayerWithTables();
        opponents.opponentsCallback = [](auto&& records) {
            rankedPvp().paraData(std::move(records));
        };
    }
    // The framework's base class leaves this pure virtual. With an empty body the fixture can also
    // be created as a plain object, as the device test does.
    void TestBody() override {}

    // Runs the queue ten times and not once, since a callback may start something whose own answer
    // is queued only afterwards.
    static void hearAll() {
        for (int frame = 0; frame < 10; ++frame) engine::runMainThreadQueue();
    }
    // Gives the first report. If none has come by the end of hearAll, at(0) throws and the test
    // fails, instead of taking silence for an answer.
    bool reload() {
        std::vector<bool> reports;
        opponents.reloadUserData([&](bool ok) { reports.push_back(ok); });
        hearAll();
        return reports.at(0);
    }
    // Whatever the server held only in memory is gone afterwards; what a test still finds has been
    // read from the files.
    void restart() {
        stop();
        start();
    }
    // The order matters: cloud save can only follow a login that has been made, and the stored
    // data is asked for after that. The final hearAll delivers the answers.
    void logInToCloud() {
        ZokSDK::login();
        pass(1);
        cloudSave().followLogin();
        cloudSave().loadingServeData();
        hearAll();
    }
    void copyFilesTo(const TempFolder& other) const { copy(folder, other); }
    void restartWithFilesOf(const TempFolder& other) {
        // The files are exchanged while the server is down, so that it starts with them and cannot
        // write its old state over them.
        stop();
        copy(other, folder);
        start();
    }
    // Puts the outcome into one string: the rewards as type, x, count and a space, or the message
    // of a refusal. Type 0 with 5000 and type 1 with 50 give "0x5000 1x50 ", with the space at the
    // end. The client is local, so its answer has to arrive before the return.
    static std::string redeem(const std::string& code) {
        std::string outcome;
        cc::ServerFunction client;
        client.sumbitCDkey(code, [&](bool ok, const std::string& message, const auto& rewards) {
            outcome = ok ? "" : message;
            for (const auto& [type, count] : rewards) {
                outcome += std::to_string(type) + "x" + std::to_string(count) + " ";
            }
        });
        hearAll();
        return outcome;
    }
    // A body makes the request a POST and an empty one makes it a GET, so a POST without content
    // cannot be sent this way. The response is copied within the callback and stays at its
    // defaults if no answer comes.
    static HttpResponse ask(const std::string& address, const std::string& body = "") {
        HttpResponse answer;
        const auto method = body.empty() ? HttpRequest::Method::Get : HttpRequest::Method::Post;
        HttpClient::get().send(
            {address, method, body, "", [&](auto*, auto* got) { answer = *got; }});
        hearAll();
        return answer;
    }

    FakePvpManager& opponents = the<FakePvpManager>();

private:
    // Files of the same name are replaced, where the copy would otherwise throw. Files that only
    // the target has stay there.
    static void copy(const TempFolder& from, const TempFolder& to) {
        std::filesystem::copy(from.file(""), to.file(""),
                              std::filesystem::copy_options::overwrite_existing |
                                  std::filesystem::copy_options::recursive);
    }
};

TEST_F(WebServerTest, KnowsPilotsAndKeepsThePlayersRecordForWhoHasTheKey) {
    opponents.init(2250, 0, 0);
    hearAll();
    EXPECT_EQ(rankedPvp().opponents.size(), 11u) << "a fair match for a new player";

    // In a form body an unescaped & would end the field, a + would turn into a space and a % would
    // begin an escape, so this record comes back whole only if the client encodes it and the
    // server decodes it.
    const std::string record = R"({"id":"R&D + 100% 星"})";
    opponents.commitUserData(record);
    hearAll();
    restart();
    opponents.loadSelfData();
    hearAll();
    EXPECT_THAT(*opponents.getPreLoadData(), ElementsAre(record));

    EXPECT_TRUE(reload());
    // The same request with another key has to be refused, although the record is there.
    engine::changeSetting("rankKey", "wrongg");
    EXPECT_FALSE(reload());
}

TEST_F(WebServerTest, FindsMoreThanFiveFairPilotsForEveryPowerAlsoInAnOldList) {
    stop();
    // Written while the server is stopped, so that it starts with a list of just three pilots. The
    // expectations below can hold only if it adds the others itself.
    folder.write("host-services.json",
                 R"({"lists":{"ltest201906/allrak/201907":{"1001":0.0,"1013":1.0,"5001":2.0}}})");
    start();
    opponents.init(2250, 0, 2);
    hearAll();
    std::vector<int> powers;
    for (const std::string& record : *opponents.getPreLoadData())
        powers.push_back(engine::parseJson(record)["power"].asInt());
    // Steps of five percent make about 90 powers. For 2000 a fair pilot lies strictly between 1600
    // and 2400, and more than five of them are needed at each step.
    for (double power = 2000; power <= 160000; power *= 1.05) {
        const auto isFair = [&](int other) { return other > power * 0.8 && other < power * 1.2; };
        EXPECT_GT(std::count_if(powers.begin(), powers.end(), isFair), 5) << power;
    }
    // Who is stronger than all gets those at the end of the list.
    EXPECT_GT(powers.back(), 150000);
}

// The last score is the one before it, times 1 to 1.5 for few hits, as much for who has finished,
// and times the power's factor.
TEST_F(WebServerTest, PilotsAndRobotsHaveTheScoresThatTheirFlightsAreWorth) {
    opponents.init(2250, 0, 0);
    hearAll();
    // The first round looks at the 11 pilots from the server. The call at its end then fills in
    // the 27 local robots for the second round.
    for (const size_t count : {11, 27}) {
        ASSERT_EQ(rankedPvp().opponents.size(), count);
        for (const auto& pilot : rankedPvp().opponents) {
            const std::vector<int>& scores = pilot->score;
            // With 1000 as the last score but one and a power of 15000, this is 1500. The last
            // score may then go up to 2250, or to 3375 if die is set, because 1.5 counts twice.
            // The 1 added or taken off below leaves room for rounding to whole points.
            const double powered = scores.at(scores.size() - 2) * (1 + pilot->power / 30000.0);
            EXPECT_THAT(pilot->die, testing::AnyOf(0, 1));
            EXPECT_GE(scores.back() + 1, powered) << pilot->id;
            EXPECT_LE(scores.back() - 1, powered * (pilot->die ? 2.25 : 1.5)) << pilot->id;
        }
        rankedPvp().paraDataLocal();
    }
}

TEST_F(WebServerTest, NothingIsLostWhileTheServicesAreOutOfOrder) {
    engine::Clock::set(1700000000);
    money().plusCoin(4321);
    player().setGameEndCount(true, 3);
    logInToCloud();
    // The player's state before the first disturbance. Each round has to leave it as it is, even
    // when it asks for the cloud's data in the middle of the failure.
    const std::string before = cloudSave().buildUserDefaultInfoJson();

    // Each row has the setting, the value that breaks it, the value that repairs it and the
    // message that a code then gets.
    const char* const cases[][4] = {{"network", "off", "on", "network error"},
                                    {"services", "failing", "ok", "network error"},
                                    {"services", "garbage", "ok", "parse error"}};
    for (const auto& [setting, broken, sound, complaint] : cases) {
        SCOPED_TRACE(broken);
        set(setting, broken);
        opponents.init(2250, 0, 0);
        logInToCloud();
        EXPECT_FALSE(reload());
        // Without the server a match is still possible, with robots made locally.
        rankedPvp().paraDataLocal();
        EXPECT_EQ(rankedPvp().opponents.size(), 27u);
        EXPECT_EQ(redeem("WELCOME"), complaint);
        cloudSave().syncCloudToLocal();
        EXPECT_EQ(cloudSave().buildUserDefaultInfoJson(), before);
        set(setting, sound);
    }
    EXPECT_TRUE(reload());
    // The three failed attempts have not used up the code.
    EXPECT_EQ(redeem("WELCOME"), "0x5000 1x50 ");
}

TEST_F(WebServerTest, ACodeIsGoodOnce) {
    // Sent unescaped, this would arrive as two fields and could redeem the second code. It has to
    // count as one unknown code, and CARGO is still unused in the next line.
    EXPECT_EQ(redeem("CARGO&redcode=WELCOME"), "no such code");
    EXPECT_EQ(redeem("CARGO"), "7x2 8x1 ");
    restart();
    EXPECT_EQ(redeem("CARGO"), "the code was used");
}

TEST_F(WebServerTest, SaysSoWhenItCannotSaveAndChangesNothing) {
    logInToCloud();
    money().plusCoin(50);
    // Both names are barred, the file and its copy, so that neither can take the new state.
    for (const char* file : {"host-services.json", "host-services.json.copy"}) letSave(file, false);
    std::vector<bool> uploads;
    const auto upload = [&] {
        cloudSave().syncLocalToCloud([&](bool ok, const std::string&) { uploads.push_back(ok); });
        hearAll();
    };
    upload();
    EXPECT_EQ(redeem("CARGO"), "network error");
    for (const char* file : {"host-services.json", "host-services.json.copy"}) letSave(file, true);
    upload();
    EXPECT_THAT(uploads, ElementsAre(false, true));
    // The refused attempt must not have marked the code as used, or the player would have lost the
    // rewards.
    EXPECT_EQ(redeem("CARGO"), "7x2 8x1 ");
}

TEST_F(WebServerTest, TellsCountryAndPictureAndTakesStatistics) {
    cc::ServerFunction client;
    std::vector<bool> inRange;
    // Asked before the login, but answered within logInToCloud, whose hearAll runs the callback.
    // The client and the list have to live until then.
    client.getServerTimeRange([&](bool on) { inRange.push_back(on); });
    logInToCloud();
    EXPECT_EQ(client.countryCode, "DE");
    EXPECT_THAT(inRange, ElementsAre(false));

    const std::string picture = ask(FBRole(ZokSDK::me().c_str()).pictureUrl).body;
    EXPECT_EQ(engine::Image::decode(picture.data(), picture.size()).width, 128);

    for (const char* setting : {"newsPage", "privacyPage", "socialPage", "termsPage"}) {
        const std::string page = engine::setting(setting);
        // Takes what follows the #, so an address ending in "#terms" gives "terms". Without a #
        // the position wraps round to 0 and the whole address is searched for, which fails the
        // test.
        const std::string section = page.substr(page.find('#') + 1);
        EXPECT_THAT(ask(page).body, HasSubstr("<section id=\"" + section + "\">")) << setting;
    }

    ask(engine::setting("statisticsService") + "api/Dot/LevelCountUseLevelInfo",
        R"(&appid=1&sub_version=&levelInfo=[{"levelId":12}])");
    EXPECT_THAT(engine::Files::get().readText(folder.file("host-statistics.txt")),
                HasSubstr(R"([{"levelId":12}])"));

    engine::changeSetting("rankService", "http://rank.example/");
    // At its start the server must not replace an address that the game has set itself.
    restart();
    EXPECT_EQ(engine::setting("rankService"), "http://rank.example/") << "the game's own holds";
}

// Any web page and any program of the machine can reach the server.
TEST_F(WebServerTest, TheServicesAnswerOnlyToTheGameAndThePagesOnlyToReaders) {
    logInToCloud();
    const std::string services = engine::setting("gameServices");
    const std::string root = services.substr(0, services.find('/', 7) + 1);
    const std::string portrait = FBRole(ZokSDK::me().c_str()).pictureUrl;
    // The ten characters of the name put this just above 1048576 bytes, which is refused. Without
    // them it has exactly that size and is accepted.
    const std::string report = "levelInfo=" + std::string(1 << 20, 'x');
    const std::string count = "api/Dot/LevelCountUseLevelInfo";
    const std::tuple<std::string, std::string, int> cases[] = {
        {services + "json/", "", 200},
        {root + "json/", "", 404},
        {root + "api/Redcode/authRedCode", "redcode=WELCOME", 405},
        {root + "x" + services.substr(root.size()) + "json/", "", 404},
        {services + count, report, 413},
        {services + count, report.substr(10), 200},
        {portrait, "", 200},
        {portrait, "redcode=WELCOME", 405},
    };
    for (const auto& [address, body, status] : cases) {
        EXPECT_EQ(ask(address, body).statusCode, status) << address << " " << body.size();
    }
    // Two of the refused requests above carried this code, and neither may have redeemed it.
    EXPECT_EQ(redeem("WELCOME"), "0x5000 1x50 ");
}

TEST_F(WebServerTest, HalfARequestHoldsNobodyUp) {
    const std::string services = engine::setting("gameServices");
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The last colon stands before the port, and stoi stops at the slash behind the digits.
    place.sin_port = htons(uint16_t(std::stoi(services.substr(services.rfind(':') + 1))));
    std::vector<int> connections;
    // One half breaks off within the request line. The other has complete headers that promise 9
    // bytes, but only 4 follow, so the server waits for a body that never ends.
    for (const std::string& half :
         {std::string("GET /"), "POST " + services.substr(services.find('/', 7)) +
                                    " HTTP/1.1\r\nContent-Length: 9\r\n\r\nhalf"}) {
        for (int i = 0; i < 20; ++i) {
            connections.push_back(socket(AF_INET, SOCK_STREAM, 0));
            connect(connections.back(), reinterpret_cast<sockaddr*>(&place), sizeof place);
            EXPECT_EQ(send(connections.back(), half.data(), half.size(), 0), ssize_t(half.size()));
        }
    }
    const auto begin = std::chrono::steady_clock::now();
    EXPECT_EQ(ask(services + "json/").statusCode, 200);
    // One after the other, they would take a second each.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10));
    // Closed only after the measurement, as a closed connection would no longer keep the server
    // waiting.
    for (const int connection : connections) close(connection);
}

TEST(CloudSaveOverHttpTest, ProgressMovesToAFreshDevice) {
    const TempFolder firstDevice, secondDevice, hostFiles;
    const std::string recordFile = hostFiles.file("record.json");
    engine::Clock::set(1700000000);
    runGame([&] {
        // Set before the fixture loads the player, so that each run keeps its files in the folder
        // of its own device.
        engine::Files::get().setWritablePath(firstDevice.file(""));
        WebServerTest game;
        game.logInToCloud();
        money().plusCoin(98765);
        player().setTopLevel(41);
        player().setPassMaxLevelMode(40, 0);
        player().setPlaneUnclock(6);
        player().setPowerLevel(6, 7);
        // A fraction of a second and, in the next line, a number of 21 digits that no 64-bit
        // integer can hold: both have to survive the way through the record.
        player().setOpenBoxTime(1699999999.25);
        wingmen().addWingmanCoin(bign("123456789012345678901"));
        rankedPvp().plusPvpStar(14);
        player().setGameEndCount(false, 1);
        // Comes before the copy, since an upload still on its way would be missing from the files.
        game.hearAll();
        game.copyFilesTo(hostFiles);
        const std::string record = cloudSave().buildUserDefaultInfoJson();
        engine::Files::get().writeSafely(recordFile, record.data(), record.size());
    });
    runGame([&] {
        engine::Files::get().setWritablePath(secondDevice.file(""));
        WebServerTest game;
        game.restartWithFilesOf(hostFiles);
        game.logInToCloud();
        // The login alone does not change a fresh device; the progress arrives with the explicit
        // sync.
        EXPECT_EQ(player().topLevel(), 1);
        cloudSave().syncCloudToLocal();
        EXPECT_EQ(player().topLevel(), 41);
        EXPECT_EQ(cloudSave().buildUserDefaultInfoJson(),
                  engine::Files::get().readText(recordFile));
    });
}

}  // namespace
}  // namespace zok
