#pragma once

#include <sys/types.h>

#include <string>

#include "platform/base/Value.h"
#include "tests/support/FreshFolder.h"

namespace game::test {

/// The stand-in server (tools/standInServer) as a process of its own, with no players yet.
class StandInProcess {
public:
    StandInProcess();
    ~StandInProcess();
    StandInProcess(const StandInProcess&) = delete;
    StandInProcess& operator=(const StandInProcess&) = delete;

    const std::string& url() const { return _url; }
    /// Starts it again with the players that it has, at another URL.
    void restart();
    /// The same, without them.
    void losePlayers();

    /// Spoils a coming request; StandInServer.h lists the ways.
    void script(const std::string& json) const { ask("script", json); }
    /// Scripts for requests that fail in every way that a game must survive without a loss.
    static constexpr const char* FAULTS[] = {R"({"drop": "request"})", R"({"drop": "reply"})",
                                             R"({"wrongSignature": true})",
                                             R"({"error": {"code": 7, "message": "scripted"}})", R"({"delay": 20})"};
    /// Drops the scripts that no request has taken yet.
    void endFaults() const { script(R"({"clear": true})"); }
    /// The server's record of the player of this device.
    Value player(const std::string& deviceId) const;
    /// The last good "response" to this command.
    Value response(const std::string& command) const;
    /// What the analytics collectors have got: maps of one entry, the collector's name and the event.
    Value events() const;

private:
    void start();
    void stop() const;
    std::string ask(const std::string& path, const std::string& body = {}) const;

    FreshFolder _players;
    pid_t _id = 0;
    std::string _url;
};

}  // namespace game::test
