#include "tests/game/online/GameProcess.h"

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <stdexcept>

#include "platform/base/random.h"
#include "platform/util/JsonExtension.h"

namespace game::test {

namespace {

void sendBytes(int socket, const void* bytes, size_t size) {
    if (send(socket, bytes, size, MSG_NOSIGNAL) != static_cast<ssize_t>(size)) {
        throw std::runtime_error("the other process has ended");
    }
}

/// False if the other process has ended.
bool receiveBytes(int socket, void* bytes, size_t size) {
    return recv(socket, bytes, size, MSG_WAITALL) == static_cast<ssize_t>(size);
}

void sendValue(int socket, const Value& value) {
    const std::string text = Value::list({Value(value)}).toText();
    const size_t size = text.size();
    sendBytes(socket, &size, sizeof(size));
    sendBytes(socket, text.data(), size);
}

/// Null if the other process has ended.
Value receiveValue(int socket) {
    size_t size = 0;
    receiveBytes(socket, &size, sizeof(size));
    std::string text(size, ' ');
    receiveBytes(socket, text.data(), size);
    return JsonExtension::jsonToArray(text).edit(0);
}

void playAsTold(int socket, const std::string& server, const OnlineGame::Options& options) {
    GameProcess::Running running{.game{server, options}};
    sendValue(socket, Value::map());
    for (GameProcess::Action action = nullptr; receiveBytes(socket, &action, sizeof(action));) {
        sendValue(socket, Value::map({{"result", action(running, receiveValue(socket))}}));
    }
    running.game.log.takeErrors();
}

}  // namespace

GameProcess::GameProcess(const std::string& server, const OnlineGame::Options& options) {
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, sockets) != 0 || (_id = fork()) < 0) {
        throw std::runtime_error("can't start another process");
    }
    if (_id == 0) {
        close(sockets[0]);
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        static_cast<void>(freopen("/dev/null", "w", stdout));  // expectations count only in the test's own process
        seedRandom(static_cast<uint64_t>(getpid()));           // else the requests of all games would have the same ids
        try {
            playAsTold(sockets[1], server, options);
        } catch (const std::exception& error) {
            sendValue(sockets[1], Value::map({{"error", error.what()}}));
        }
        _exit(0);
    }
    _socket = sockets[0];
    close(sockets[1]);
    receiveAnswer();
}

GameProcess::~GameProcess() {
    shutdown(_socket, SHUT_RDWR);  // other games have inherited the socket, so that closing it isn't enough
    close(_socket);
    waitpid(_id, nullptr, 0);
}

Value GameProcess::run(Action action, const Value& argument) {
    sendBytes(_socket, &action, sizeof(action));  // both processes have the function at the same address
    sendValue(_socket, argument);
    return receiveAnswer();
}

Value GameProcess::receiveAnswer() const {
    const Value answer = receiveValue(_socket);
    if (answer.has("error")) {
        throw std::runtime_error(answer["error"].asString());
    }
    return answer["result"].clone();
}

}  // namespace game::test
