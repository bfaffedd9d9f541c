#pragma once

#include <httplib.h>

#include <chrono>
#include <deque>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// Speaks the game's wire format over HTTP on the loopback interface, and checks both kinds of request signature. It
/// serves one request at a time, and keeps each player in a folder of its own.
///
/// It also stands in for the two analytics collectors, POST /httpapi and POST /collector/USER, and keeps their latest
/// events in memory only.
///
/// Tests have four more addresses. GET /events gives those events. GET /player?deviceId=ID gives a player's record, and
/// GET /response?command=NAME the last good "response" to a command. POST /script takes a JSON map that spoils the next
/// request, or the next one that carries the "command" it names:
///
///     "error": {"code": 7, "message": "no"}   answers with this error and does nothing
///     "response": {...}                       replaces that command's "response"
///     "path": ["levels", 0], "value": 5       replaces one value in it; without "value" it is missing
///     "wrongSignature": true                  does the work, and signs the reply wrongly
///     "drop": "request" or "reply"            closes the connection before or after doing the work
///     "delay": 200                            waits so many milliseconds first
///
/// {"clear": true} drops those that no request has taken yet.
///
/// Four scripts work for good instead: {"daysAhead": 3} moves the server's clock, {"today": "2027-02-12"} sets it to
/// the noon of that day, from which it goes on, {"seed": 7} makes its answers repeatable, by setting its clock to the
/// device's at each request and its random numbers to this seed once, and {"policyVersion": 2} changes the privacy
/// policy, which the next login asks each player to accept.
class StandInServer {
public:
    /// Port 0 takes a free one. Throws std::runtime_error when the port is in use.
    StandInServer(std::filesystem::path folder, int port);

    const std::string& url() const { return _url; }
    void run() { _http.listen_after_bind(); }

private:
    void onCommand(const httplib::Request& request, httplib::Response& response, const Value& form);
    void onEvents(const char* collector, const Value& list, bool isAuthorised, httplib::Response& response);
    Value takeScript(const std::string& commandNames);
    Value answerRequest(const std::string& name, const Value& form, const Value& script);
    Value answerCommand(const std::string& name, const Value& params, std::string& token, const Value& script);
    Value logIn(const Value& params, const std::string& token);
    Value setSocialId(const Value& params, const std::string& token);
    std::vector<std::string> accountsOf(const Value& social) const;
    std::string findFurthest(const std::vector<std::string>& accounts, const std::string& token);
    std::filesystem::path bindingFile(const Value& social) const;
    std::filesystem::path accountFile(const std::string& deviceId) const;
    std::string accountOf(const std::string& deviceId) const;
    bool hasPlayer(const std::string& token) const;
    ServerPlayer& playerOf(const std::string& token);

    std::filesystem::path _folder;
    httplib::Server _http;
    std::string _url;
    std::deque<Value> _scripts;
    std::deque<Value> _events;
    Value _lastResponses = Value::map();  // by the commands' names
    std::chrono::milliseconds _clockAhead{0};
    std::chrono::milliseconds _now{0};  // when the latest command came
    bool _isRepeatable = false;
    int _policyVersion = 1;  // a new player has accepted this one

    std::unique_ptr<ServerPlayer> _player;  // the game's engine exists once in a process
    std::string _playerToken;
    std::string _deviceMark;  // of the device that has sent the running request
    // A request that is sent again gets the same reply, and is not carried out twice.
    std::string _lastRequestId;
    std::string _lastReply;
};

}  // namespace game::stand_in
