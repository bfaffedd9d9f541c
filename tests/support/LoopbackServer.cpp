/*
 * Serves HTTP on the loopback interface, one connection after another, on a thread of its own. The
 * constructor listens before it starts the thread, so a client may connect as soon as it returns.
 * serve() reads a request, calls the answer function and sends the result, until the destructor
 * shuts the socket down.
 */
#include "tests/support/LoopbackServer.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <strings.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>
#include <vector>

namespace game::test {

namespace {

size_t lengthOfBody(const std::string& head) {
    const char* field = strcasestr(head.c_str(), "content-length:");
    return field ? std::strtoul(field + 15, nullptr, 10) : 0;
}

std::string readRequest(int connection) {
    std::string request;
    char part[65536];
    while (true) {
        const size_t end = request.find("\r\n\r\n");
        // A request is whole when it has its head, the blank line's 4 bytes and the body that the
        // head announces: 100 bytes of head with a Content-Length of 20 make 124. Without that
        // field the body counts as empty.
        if (end != std::string::npos && request.size() >= end + 4 + lengthOfBody(request.substr(0, end))) {
            return request;
        }
        const ssize_t count = recv(connection, part, sizeof(part), 0);
        if (count <= 0) {
            return request;
        }
        request.append(part, static_cast<size_t>(count));
    }
}

}  // namespace

LoopbackServer::LoopbackServer(Answer answer) : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    // The port stays 0, so the system picks a free one, which getsockname() reads back.
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    if (_socket < 0 || bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 16) != 0 ||
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
        throw std::runtime_error("can't open a server on the loopback interface");
    }
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] { serve(); });
}

LoopbackServer::~LoopbackServer() {
    // This makes the blocked accept() fail, which ends the loop in serve(); otherwise join() would
    // wait forever. The descriptor is closed only when the thread no longer uses it.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
}

std::string LoopbackServer::url(const std::string& path) const {
    return fmt::format("http://127.0.0.1:{}/{}", _port, path);
}

std::string LoopbackServer::reply(const std::string& body, const std::string& headers, const std::string& status) {
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n{}\r\n{}", status, body.size(),
                       headers, body);
}

void LoopbackServer::serve() {
    std::vector<int> waiting;
    for (int connection; (connection = accept(_socket, nullptr, nullptr)) >= 0;) {
        const std::string answer = _answer(readRequest(connection));
        if (answer.empty()) {
            // Kept open until the server ends, since closing it would tell the client that no
            // answer will come.
            waiting.push_back(connection);
            continue;
        }
        for (size_t sent = 0; sent < answer.size();) {
            std::this_thread::sleep_for(std::chrono::milliseconds(millisecondsPerByte));
            // With MSG_NOSIGNAL a client that has hung up causes an error here, not a SIGPIPE that
            // would end the test program.
            const ssize_t count = send(connection, answer.data() + sent,
                                       millisecondsPerByte > 0 ? 1 : answer.size() - sent, MSG_NOSIGNAL);
            if (count < 0) {
                break;
            }
            sent += static_cast<size_t>(count);
            bytesSent += static_cast<size_t>(count);
        }
        close(connection);
    }
    for (const int connection : waiting) {
        close(connection);
    }
}

}  // namespace game::test
