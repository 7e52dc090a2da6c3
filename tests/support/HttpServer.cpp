/*
 * Serves HTTP over plain sockets, so that a client under test talks to a real connection. One
 * thread accepts, and each connection gets a thread of its own that reads a request, asks the
 * handler and sends its reply unchanged. The static helpers build such replies. The destructor
 * ends the threads in a fixed order before it closes the sockets.
 */
#include "tests/support/HttpServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <cstdlib>

HttpServer::HttpServer(Handler handler)
    : handler_(std::move(handler)), listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is still 0 here, so the system picks a free one, and getsockname then tells which.
    bind(listener_, reinterpret_cast<sockaddr*>(&place), sizeof place);
    listen(listener_, 100);
    socklen_t size = sizeof place;
    getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &size);
    address_ = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
    accepting_ = std::thread([this] { accept(); });
}

HttpServer::~HttpServer() {
    // The shutdown wakes the blocked accept, which fails and ends its thread. Only after that join
    // do the two lists stop growing and can be walked. Shutting down the connections wakes their
    // reads in the same way, and they are closed last, so no thread still uses a descriptor whose
    // number could be given out again.
    shutdown(listener_, SHUT_RDWR);
    accepting_.join();
    for (int connection : connections_) shutdown(connection, SHUT_RDWR);
    for (std::thread& serving : serving_) serving.join();
    for (int connection : connections_) close(connection);
    close(listener_);
}

std::string HttpServer::answer(const std::string& body, const std::string& status,
                               const std::string& headers) {
    return "HTTP/1.1 " + status +
           "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
           headers + "\r\n" + body;
}

std::string HttpServer::moved(const std::string& address, const std::string& status) {
    return answer("", status, "Location: " + address + "\r\n");
}

std::string HttpServer::packed(const std::string& body) {
    // The buffer has the largest size the result can need; compress then sets the real size, to
    // which it is cut.
    uLongf size = compressBound(body.size());
    std::string bytes(size, 0);
    compress(reinterpret_cast<Bytef*>(bytes.data()), &size,
             reinterpret_cast<const Bytef*>(body.data()), body.size());
    bytes.resize(size);
    return answer(bytes, "200 OK", "Content-Encoding: deflate\r\n");
}

void HttpServer::accept() {
    while (true) {
        const int connection = ::accept(listener_, nullptr, nullptr);
        if (connection < 0) return;
        connections_.push_back(connection);
        serving_.emplace_back([this, connection] { serve(connection); });
    }
}

void HttpServer::serve(int connection) {
    std::string text;
    const auto readUntil = [&](auto complete) {
        char bytes[65536];
        while (!complete()) {
            const ssize_t count = recv(connection, bytes, sizeof bytes, 0);
            if (count <= 0) return false;
            text.append(bytes, static_cast<size_t>(count));
        }
        return true;
    };
    if (!readUntil([&] { return text.find("\r\n\r\n") != std::string::npos; })) return;

    // For "GET / HTTP/1.1", "Host: a" and the blank line, lineEnd is 16 and bodyStart is 27. The
    // headers are the 11 bytes between, with the blank line included.
    const size_t lineEnd = text.find("\r\n") + 2, bodyStart = text.find("\r\n\r\n") + 4;
    Request request{text.substr(0, lineEnd - 2), text.substr(lineEnd, bodyStart - lineEnd), ""};
    const size_t length = request.headers.find("Content-Length: ");
    // The 16 skips the name, colon and space. Without this header the body counts as empty.
    const size_t size =
        length == std::string::npos ? 0 : std::strtoul(&request.headers[length + 16], nullptr, 10);
    if (!readUntil([&] { return text.size() >= bodyStart + size; })) return;
    request.body = text.substr(bodyStart);

    const std::string reply = handler_(request);
    // One send may take only part of the reply, so it goes on from there.
    for (size_t sent = 0; sent < reply.size();) {
        const ssize_t count =
            send(connection, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return;
        sent += static_cast<size_t>(count);
    }
    shutdown(connection, SHUT_WR);
}
