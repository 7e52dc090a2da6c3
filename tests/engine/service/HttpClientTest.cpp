/*
 * Sends requests to a small local server whose function turns each one into the raw text of an
 * answer. ask() sends a request and steps the engine until its handler has run, so most tests read
 * like plain calls. Handlers are expected during those steps and not inside send(). Server
 * functions can run side by side on other threads, which is why the tests that count arrivals use
 * a mutex or an atomic.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <future>
#include <mutex>

#include "engine/service/HttpClient.h"
#include "tests/support/HttpServer.h"
#include "tests/support/StepUntil.h"

using engine::HttpClient;
using engine::HttpRequest;
using engine::HttpResponse;
using Request = HttpServer::Request;

namespace {

constexpr auto kGet = HttpRequest::Method::Get;
constexpr auto kPost = HttpRequest::Method::Post;

HttpResponse ask(HttpClient& client, HttpRequest request) {
    HttpResponse answer;
    bool answered = false;
    request.handler = [&](HttpClient* from, HttpResponse* response) {
        EXPECT_EQ(from, &client);
        // The response is copied, so nothing needs the pointer once the handler has returned.
        answer = *response;
        answered = true;
    };
    client.send(std::move(request));
    EXPECT_FALSE(answered) << "the handler ran inside the call";
    EXPECT_TRUE(stepUntil([&] { return answered; }));
    return answer;
}

}  // namespace

TEST(HttpClient, takesNoBarePathForAnAddress) {
    HttpServer server([](const Request&) { return HttpServer::answer("ok"); });
    HttpClient client;
    // Only the scheme is cut off: the server is there and would answer, yet the request must fail.
    const std::string bare = server.address().substr(std::string("http://").size());
    EXPECT_FALSE(ask(client, {bare, kGet, "", "", {}}).succeeded);
}

TEST(HttpClient, sendsBodiesAsTheyAre) {
    Request seen;
    HttpServer server([&](const Request& request) {
        seen = request;
        return HttpServer::answer("ok");
    });
    HttpClient client;
    const std::string large(2000000, '&');
    // The first body needs its length because of the zero byte inside: 16 plain characters, the
    // zero, two bytes for the é and the closing zero of the literal make 20. An empty body and one
    // of two million bytes follow.
    for (const std::string& body :
         {std::string("a=b c%&d={\"x\":1}\0é", 20), std::string(), large}) {
        const HttpResponse response =
            ask(client, {server.address() + "x?y=1", kPost, body, "tag", {}});
        EXPECT_TRUE(response.succeeded);
        EXPECT_EQ(response.statusCode, 200);
        EXPECT_EQ(response.body, "ok");
        EXPECT_EQ(response.errorText, "");
        EXPECT_EQ(response.tag, "tag");

        EXPECT_EQ(seen.line, "POST /x?y=1 HTTP/1.1");
        // Compared with EXPECT_TRUE so that a failure does not print two million characters.
        EXPECT_TRUE(seen.body == body);
        // The line end belongs to the search, or a length of 2 would also be found in 20.
        const std::string length = "Content-Length: " + std::to_string(body.size()) + "\r\n";
        EXPECT_NE(seen.headers.find(length), std::string::npos);
        EXPECT_NE(seen.headers.find("application/x-www-form-urlencoded"), std::string::npos);
        EXPECT_NE(seen.headers.find("User-Agent: Quorva/"), std::string::npos);
        // With an Expect header the client would hold back a large body until the server agrees to
        // take it.
        EXPECT_EQ(seen.headers.find("Expect"), std::string::npos);
    }
}

TEST(HttpClient, tellsHowARequestEnded) {
    HttpServer server([&](const Request& request) -> std::string {
        // The path starts after the four characters of "GET " and ends at the next space: in "GET
        // /cut HTTP/1.1" that space is at 8, so 8 - 4 = 4 characters are taken.
        const std::string path = request.line.substr(4, request.line.find(' ', 4) - 4);
        if (path == "/bytes") return HttpServer::answer(std::string("\x89PNG\0\n", 6));
        if (path == "/missing") return HttpServer::answer("no such page", "404 Not Found");
        if (path == "/moved") return HttpServer::moved("/bytes");
        if (path == "/file") return HttpServer::moved("file:///etc/hostname");
        // One byte more than 16 MiB, which is too long even though the request names no limit of
        // its own.
        if (path == "/large") return HttpServer::answer(std::string((16 << 20) + 1, 'x'));
        if (path == "/cut") return HttpServer::answer("17000").substr(0, 60);
        // An empty string leaves the client without any answer.
        return "";
    });
    const std::string base = server.address();
    struct Case {
        std::string address;
        int statusCode;
        std::string body;
    };
    // Status 0 with an empty body stands for every request without a complete, permitted answer,
    // such as a move to a file address. A 404 is a complete answer: it keeps its status and body
    // but does not count as succeeded.
    const Case cases[] = {
        {base + "bytes", 200, std::string("\x89PNG\0\n", 6)},
        {base + "missing", 404, "no such page"},
        {base + "moved", 200, std::string("\x89PNG\0\n", 6)},
        {base + "file", 0, ""},
        {base + "large", 0, ""},
        {base + "cut", 0, ""},
        {base + "nothing", 0, ""},
        {"http://127.0.0.1:1/", 0, ""},
        {"file:///etc/hostname", 0, ""},
        {"", 0, ""},
    };
    HttpClient client;
    for (const Case& c : cases) {
        const HttpResponse response = ask(client, {c.address, kGet, "", "", {}});
        EXPECT_EQ(response.statusCode, c.statusCode) << c.address;
        EXPECT_EQ(response.body, c.body) << c.address;
        EXPECT_EQ(response.succeeded, c.statusCode == 200) << c.address;
        EXPECT_EQ(response.errorText.empty(), response.succeeded) << c.address;
    }
}

TEST(HttpClient, takesAPostToWhereItWasMoved) {
    // Only 303 turns the request into a GET without a body. 301 and 302 keep the POST, although
    // many clients change the method there.
    const std::pair<const char*, const char*> cases[] = {
        {"301 Moved Permanently", "POST /new HTTP/1.1 a=1"},
        {"302 Found", "POST /new HTTP/1.1 a=1"},
        {"303 See Other", "GET /new HTTP/1.1 "},
        {"307 Temporary Redirect", "POST /new HTTP/1.1 a=1"},
        {"308 Permanent Redirect", "POST /new HTTP/1.1 a=1"},
    };
    HttpClient client;
    for (const auto& [status, arrived] : cases) {
        // The name is captured with a value of its own because C++17 lambdas cannot capture
        // structured bindings directly.
        HttpServer server([status = status](const Request& request) {
            if (request.line == "POST / HTTP/1.1") return HttpServer::moved("/new", status);
            // The second request is echoed, so the answer shows which method and body arrived
            // after the move.
            return HttpServer::answer(request.line + ' ' + request.body);
        });
        EXPECT_EQ(ask(client, {server.address(), kPost, "a=1", "", {}}).body, arrived) << status;
    }
}

TEST(HttpClient, asksAHostForSixteenAnswersSideBySide) {
    constexpr int kCount = 50;
    std::mutex mutex;
    std::condition_variable changed;
    int arrived = 0, served = 0, most = 0;
    // Nobody is answered before the first sixteen have come.
    HttpServer server([&](const Request&) {
        std::unique_lock<std::mutex> lock(mutex);
        // Arrivals less those served are the requests held right now: the sixteenth gives 16 - 0,
        // and a seventeenth that comes after one was served gives 17 - 1, again 16.
        most = std::max(most, ++arrived - served);
        changed.notify_all();
        // Waiting gives the mutex back, so that further requests can be counted. The limit of 20 s
        // keeps the test from hanging if fewer than sixteen come.
        changed.wait_for(lock, std::chrono::seconds(20), [&] { return arrived >= 16; });
        ++served;
        return HttpServer::answer("");
    });
    HttpClient client;
    int answered = 0;
    for (int i = 0; i < kCount; ++i) {
        client.send({server.address(), kGet, "", "", [&](HttpClient*, HttpResponse* response) {
                         answered += response->succeeded;
                     }});
    }
    // A request without a handler is allowed; it adds nothing to the count of answers.
    client.send({server.address() + "nobody waits", kGet, "", "", {}});
    EXPECT_TRUE(stepUntil([&] { return answered == kCount; }));
    EXPECT_EQ(most, 16);
}

TEST(HttpClient, breaksOffAnswersThatAreLongerThanAskedFor) {
    HttpServer server([](const Request&) { return HttpServer::answer(std::string(5000, '[')); });
    HttpClient client;
    // The limit itself is still allowed: 5000 bytes fit into 5000, while 4999 fails and leaves no
    // part of the body.
    for (const size_t longest : {5000, 4999}) {
        HttpRequest request{server.address(), kGet, "", "", {}};
        request.longestAnswer = longest;
        const HttpResponse response = ask(client, std::move(request));
        EXPECT_EQ(response.succeeded, longest == 5000);
        EXPECT_EQ(response.body.size(), longest == 5000 ? 5000u : 0u);
    }
}

TEST(HttpClient, unpacksWhatIsPacked) {
    const std::string text(5000, '[');
    // Only the first answer is really packed. The second claims gzip over plain text and the third
    // names an encoding that is none, and both must still arrive as they are.
    const std::string answers[] = {
        HttpServer::packed(text),
        HttpServer::answer(text, "200 OK", "Content-Encoding: gzip\r\n"),
        HttpServer::answer(text, "200 OK", "Content-Encoding: UTF-8\r\n"),
    };
    HttpClient client;
    for (const std::string& answer : answers) {
        HttpServer server([&](const Request&) { return answer; });
        HttpRequest request{server.address(), kGet, "", "", {}};
        request.longestAnswer = 5000;
        EXPECT_EQ(ask(client, request).body, text) << answer.substr(0, 100);
    }
    HttpServer server([&](const Request&) { return answers[0]; });
    HttpRequest request{server.address(), kGet, "", "", {}};
    // The limit applies to the unpacked size: 5000 equal characters pack into far less than 4999
    // bytes, yet the text must not come through.
    request.longestAnswer = 4999;
    EXPECT_LT(ask(client, request).body.size(), 100u);
}

TEST(HttpClient, abortsAtTheEndWithoutCallingHandlers) {
    std::atomic<int> arrived{0};
    std::promise<void> end;
    HttpServer server([&](const Request& request) {
        ++arrived;
        // A future can be taken from a promise only once, so just one request of this test may be
        // slow.
        if (request.line.find("slow") != std::string::npos) end.get_future().wait();
        return HttpServer::answer("");
    });
    HttpClient client;
    // Copies of the handler share this pointer, so its use count tells whether the client still
    // keeps one.
    auto held = std::make_shared<int>();
    const auto handler = [held](HttpClient*, HttpResponse*) { ADD_FAILURE(); };
    client.send({server.address() + "slow", kGet, "", "", handler});
    client.send({server.address(), kGet, "", "", handler});
    while (arrived < 2) std::this_thread::yield();

    // Both requests have reached the server by now, and at least the slow one is still unanswered.
    client.shutDown();
    client.send({server.address(), kGet, "", "", {}});
    // Gives a handler that was wrongly queued the chance to run and fail the test.
    engine::Director::get().step(1 / 60.0f);
    // The two owners left are held itself and the copy inside the local handler.
    EXPECT_EQ(held.use_count(), 2) << "handlers go with the client";
    EXPECT_EQ(arrived, 2);
    // Releases the waiting server function before the server is destroyed at the end of the scope.
    end.set_value();
}
