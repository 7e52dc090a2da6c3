#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class HttpClient;
class HttpWorker;

struct HttpResponse {
    bool succeeded = false;  // the answer is complete and its status is 200 to 299
    int statusCode = 0;      // 0 without a complete answer
    std::string body;
    std::string errorText;  // why it did not succeed
    std::string tag;        // the request's

    // As much of the body as a log line should have.
    std::string textForLog() const { return body.substr(0, 1000); }
};

struct HttpRequest {
    enum class Method { Get, Post };

    // Bytes. To parse a text takes many times its size, and more time than a frame has.
    static constexpr size_t kLongestPicture = 16 << 20;
    static constexpr size_t kLongestJson = 2 << 20;

    std::string address;  // http or https
    Method method = Method::Get;
    std::string body;  // sent as it is, under the type of an encoded form; only with Post
    std::string tag;
    // Called once, in a later frame; the response is never null. What asked may be gone by then.
    std::function<void(HttpClient* client, HttpResponse* response)> handler;
    // A longer answer is broken off, and the request has failed. One that was packed, and would be
    // longer without that, stays packed.
    size_t longestAnswer = kLongestPicture;
    // For an address that a stranger has named: it may lead to the internet, but only to these
    // hosts of the local network (see `hostOf`), also where a name or a redirect leads there.
    std::optional<std::vector<std::string>> localHosts = {};
};

// Names and values as the body of a form. In the values "&", "+" and "%" are percent-encoded; every
// other byte stays.
std::string encodeForm(const std::vector<std::pair<const char*, std::string>>& fields);

// Sends requests side by side, without retries. Those beyond a host's 16 connections wait for one.
// Main thread only.
class HttpClient {
public:
    static HttpClient& get();

    HttpClient();
    ~HttpClient();
    HttpClient(const HttpClient&) = delete;
    HttpClient& operator=(const HttpClient&) = delete;

    void send(HttpRequest request);

    // How long a connection may take, for every request that is sent from now on.
    void setConnectTimeout(int seconds) { connectTimeout_ = seconds; }

    // From now on `send` waits for the answer, whose handler then runs in the very next frame. For
    // scripts, whose frames are faster than any server: so each of their runs is the same.
    void waitForAnswers() { waitsForAnswers_ = true; }
    void stopWaitingForAnswers() { waitsForAnswers_ = false; }

    // Aborts what is under way without calling its handlers, and sends nothing any more.
    void shutDown();

private:
    // The handlers stay on this thread, because what they hold is counted without locks.
    using Handlers = std::unordered_map<int, decltype(HttpRequest::handler)>;

    void deliver(int id, HttpResponse& response);

    std::shared_ptr<Handlers> handlers_;  // null after the end
    std::unique_ptr<HttpWorker> worker_;  // made for the first request
    int lastId_ = 0;
    int connectTimeout_ = 30;
    bool waitsForAnswers_ = false;
};

}  // namespace engine
