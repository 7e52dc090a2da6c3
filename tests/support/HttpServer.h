#pragma once

#include <functional>
#include <string>
#include <thread>
#include <vector>

// A small real HTTP server on the loopback address. Each connection carries one request.
class HttpServer {
public:
    struct Request {
        std::string line;     // "POST /path HTTP/1.1"
        std::string headers;  // the lines after it
        std::string body;
    };
    // Returns everything that goes over the wire, see `answer`. Runs on the server's threads.
    using Handler = std::function<std::string(const Request& request)>;

    explicit HttpServer(Handler handler);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    // "http://127.0.0.1:PORT/"
    const std::string& address() const { return address_; }

    static std::string answer(const std::string& body, const std::string& status = "200 OK",
                              const std::string& headers = "");
    static std::string moved(const std::string& address, const std::string& status = "302 Found");
    static std::string packed(const std::string& body);

private:
    void accept();
    void serve(int connection);

    Handler handler_;
    std::string address_;
    int listener_;
    std::vector<int> connections_;
    std::vector<std::thread> serving_;
    std::thread accepting_;
};
