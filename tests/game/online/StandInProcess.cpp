#include "tests/game/online/StandInProcess.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

#include "platform/engine/Web.h"
#include "platform/util/JsonExtension.h"

namespace game::test {

StandInProcess::StandInProcess() {
    start();
}

StandInProcess::~StandInProcess() {
    stop();
}

void StandInProcess::restart() {
    stop();
    start();
}

void StandInProcess::losePlayers() {
    // The server has to be gone before its folder is, or it could still write there.
    stop();
    std::filesystem::remove_all(_players.path());
    start();
}

void StandInProcess::start() {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "standInServer";
    int output[2];
    if (pipe2(output, O_CLOEXEC) != 0 || (_id = fork()) < 0) {
        throw std::runtime_error("can't start " + program);
    }
    if (_id == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // also a test that crashes leaves no server behind
        dup2(output[1], STDOUT_FILENO);
        execl(program.c_str(), program.c_str(), "--folder", _players.path().c_str(), nullptr);
        // Reached only if execl has failed. The pipe then closes, and the parent finds an empty
        // URL and throws.
        _exit(1);
    }
    // With this end still open here, read would wait forever for a child that died without naming
    // its URL.
    close(output[1]);
    _url.clear();
    for (char letter = 0; read(output[0], &letter, 1) == 1 && letter != '\n';) {
        _url += letter;
    }
    close(output[0]);
    if (_url.empty()) {
        throw std::runtime_error(program + " has named no URL");
    }
    // Sent at every start, so a test that needs another day has to script it again after a
    // restart.
    script(R"({"today": "2021-03-05"})");  // the day on which games in tests begin
}

void StandInProcess::stop() const {
    kill(_id, SIGKILL);
    waitpid(_id, nullptr, 0);
}

Value StandInProcess::events() const {
    return JsonExtension::jsonToArray(ask("events"));
}

Value StandInProcess::player(const std::string& deviceId) const {
    return JsonExtension::jsonToDictionary(ask("player?deviceId=" + deviceId));
}

Value StandInProcess::response(const std::string& command) const {
    return JsonExtension::jsonToDictionary(ask("response?command=" + command));
}

std::string StandInProcess::ask(const std::string& path, const std::string& body) const {
    engine::Web web;
    engine::WebRequest request{.url = _url + path};
    if (!body.empty()) {
        request.body = body;
    }
    const Ref<engine::WebTransfer> transfer = web.start(request);
    for (web.step(); !transfer->isDone(); web.step()) {
        usleep(200);
    }
    return std::string(asText(transfer->reply().body));
}

}  // namespace game::test
