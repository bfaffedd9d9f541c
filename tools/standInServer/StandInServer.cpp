#include "tools/standInServer/StandInServer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <map>
#include <span>
#include <thread>

#include "net/ApiConnector.h"
#include "net/SignatureUtil.h"
#include "platform/base/Json.h"
#include "platform/base/random.h"
#include "platform/engine/Files.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/Md5Extension.h"
#include "tools/standInServer/answers.h"
#include "tools/standInServer/farmAnswers.h"

namespace game::stand_in {

using net::SignatureUtil;

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr const char* JSON = "application/json";
constexpr int BAD_REQUEST = 400;

/// Runs each request on the listening thread, where the game's engine lives.
struct SameThread : httplib::TaskQueue {
    void enqueue(std::function<void()> task) override { task(); }
    void shutdown() override {}
};

/// The library's own reader refuses forms above 8 KB, such as the upload of a player.
Value readForm(const httplib::Request& request, const httplib::ContentReader& reader) {
    httplib::Params fields;
    std::string body;
    std::string* target = &body;
    const auto append = [&](const char* data, size_t size) { return target->append(data, size), true; };
    if (request.is_multipart_form_data()) {
        reader(
            [&](const httplib::MultipartFormData& part) {
                return target = &fields.emplace(part.name, "")->second, true;
            },
            append);
    } else {
        reader(append);
        httplib::detail::parse_query_text(body, fields);
    }
    Value form = Value::map();
    for (const auto& [name, value] : fields) {
        form.set(name, value);
    }
    return form;
}

/// An empty token field stands for none.
Value tokenOf(const Value& form) {
    return form["token"].asString().empty() ? Value() : Value(form["token"]);
}

/// The token that a device gets is its account's with a mark of the device, so that each command tells whose it is.
/// Versions before this one have given it without.
constexpr size_t ACCOUNT_LENGTH = 32;

std::string accountIn(const Value& token) {
    return token.asString().substr(0, ACCOUNT_LENGTH);
}

std::string markIn(const Value& token) {
    return token.asString().size() > ACCOUNT_LENGTH ? token.asString().substr(ACCOUNT_LENGTH) : "";
}

std::string tokenOfDevice(const std::string& deviceId) {
    return SignatureUtil::make({"token", deviceId});
}

void checkSignature(const std::string& name, const Value& form) {
    static const std::map<std::string, std::vector<const char*>> SIGNED = {
        {"commands", {"token", "commands"}},
        {"level.end", {"lv", "scores", "star", "completed"}},
        {"billing.buyItem", {"item", "place", "goal", "level", "attempt", "time"}},
        {"googlePlay.verifyPurchase", {"token", "item", "receipt"}},
        {"amazonAppStore.verifyPurchase", {"token", "item", "receipt"}},
        {"appStore.verifyPurchase", {"token", "item", "receipt"}},
        {"mail.sendGift", {"gift", "count", "time", "network", "friend"}},
        {"mail.sendRequest", {"gift", "time", "network", "friend"}},
        {"friends.createInvite", {"booster", "time", "network", "friend"}},
        {"user.setOffer", {}}};  // all of them
    if (!SIGNED.contains(name)) {
        return;
    }
    Value params = form.clone();
    const Value signature = params.edit("sig");
    params.remove("sig");
    ValueList values;
    for (const std::string_view key : SIGNED.at(name)) {
        values.push_back(key == "token" ? tokenOf(params) : Value(params[key]));
    }
    if (signature != (values.empty() ? SignatureUtil::makeOfAll(params) : SignatureUtil::make(values))) {
        throw std::runtime_error("wrong signature of " + name);
    }
}

/// Replaces the value at the end of the path, or removes it where there is no new one.
void spoil(Value tree, std::span<const Value> path, const Value& script) {
    const Value& key = path.front();
    if (path.size() > 1) {
        spoil(tree.isList() ? tree.edit(static_cast<size_t>(key.asInt())) : tree.edit(key.asString()), path.subspan(1),
              script);
    } else if (tree.isList() && key.asInt() < std::ssize(tree.items())) {
        tree.editItems()[static_cast<size_t>(key.asInt())] = script["value"];
    } else if (tree.isMap() && script.has("value")) {
        tree.set(key.asString(), script["value"]);
    } else if (tree.isMap()) {
        tree.remove(key.asString());
    }
}

std::chrono::milliseconds systemTime() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch());
}

/// The date is written like "2027-02-12".
std::chrono::milliseconds noonOf(const std::string& date) {
    int year = 0;
    unsigned month = 0;
    unsigned day = 0;
    if (std::sscanf(date.c_str(), "%d-%u-%u", &year, &month, &day) != 3) {
        throw std::runtime_error("not a date: " + date);
    }
    const std::chrono::sys_days start =
        std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day));
    return start.time_since_epoch() + std::chrono::hours(12);
}

void dropConnection(httplib::Response& response) {
    response.set_content_provider(1, JSON, [](size_t, size_t, httplib::DataSink&) { return false; });
}

}  // namespace

StandInServer::StandInServer(std::filesystem::path folder, int port) : _folder(std::move(folder)) {
    using httplib::Request;
    using httplib::Response;
    _http.new_task_queue = [] { return new SameThread; };
    _http.set_keep_alive_max_count(1);
    _http.set_tcp_nodelay(true);
    _http.set_mount_point("/resources", std::filesystem::read_symlink("/proc/self/exe").parent_path() / "libraries");
    _http.Get("/ping", [](const Request&, Response& response) { response.set_content(R"({"status": "ok"})", JSON); });
    _http.Get("/(privacy|terms)", [](const Request&, Response& response) {
        response.set_content(
            "This stand-in for a server runs on this machine only, and sends nothing anywhere.\n"
            "Этот сервер работает только на этом компьютере и никуда ничего не отправляет.\n",
            "text/plain; charset=utf-8");
    });
    _http.Post("/(?:api|billing)/([\\w.]+)",
               [this](const Request& request, Response& response, const httplib::ContentReader& reader) {
                   onCommand(request, response, readForm(request, reader));
               });
    _http.Post("/httpapi", [this](const Request& request, Response& response, const httplib::ContentReader& reader) {
        onEvents("httpapi", readForm(request, reader)["event"], true, response);
    });
    _http.Post("/collector/(\\w+)",
               [this](const Request& request, Response& response, const httplib::ContentReader& reader) {
                   const Value form = readForm(request, reader);
                   const std::string token = accountIn(form["userToken"]);
                   const bool isAuthorised = hasPlayer(token) && request.matches[1] == playerOf(token).userId();
                   onEvents("collector", form["events"], isAuthorised, response);
               });
    _http.Get("/events", [this](const Request&, Response& response) {
        response.set_content(Value::list(ValueList(_events.begin(), _events.end())).toText(), JSON);
    });
    _http.Post("/script", [this](const Request& request, Response&) {
        const Value script = JsonExtension::jsonToDictionary(request.body);
        if (script.has("daysAhead")) {
            _clockAhead = std::chrono::days(script["daysAhead"].asInt());
        } else if (script.has("today")) {
            _clockAhead = noonOf(script["today"].asString()) - systemTime();
        } else if (script.has("seed")) {
            seedRandom(static_cast<uint64_t>(script["seed"].asInt64()));
            _isRepeatable = true;
        } else if (script.has("policyVersion")) {
            _policyVersion = script["policyVersion"].asInt();
        } else if (script.has("clear")) {
            _scripts.clear();
        } else {
            _scripts.push_back(script);
        }
    });
    _http.Get("/response", [this](const Request& request, Response& response) {
        response.set_content(_lastResponses[request.get_param_value("command")].toText(), JSON);
    });
    _http.Get("/player", [this](const Request& request, Response& response) {
        response.set_content(playerOf(accountOf(request.get_param_value("deviceId"))).record().toText(), JSON);
    });

    port = port == 0 ? _http.bind_to_any_port(LOOPBACK) : _http.bind_to_port(LOOPBACK, port) ? port : -1;
    if (port < 0) {
        throw std::runtime_error("the stand-in server can't open its port");
    }
    _url = fmt::format("http://{}:{}/", LOOPBACK, port);
}

void StandInServer::onCommand(const httplib::Request& request, httplib::Response& response, const Value& form) {
    const std::string name = request.matches[1];
    const Value script = takeScript(name + "," + request.get_param_value("commands"));
    std::this_thread::sleep_for(std::chrono::milliseconds(script["delay"].asInt()));
    if (script["drop"] == "request") {
        return dropConnection(response);
    }
    const std::string id = request.get_header_value("X-M3RequestId");
    std::string reply = _lastReply;
    if (script.has("error")) {
        reply = Value::map({{"error", script["error"]}}).toText();
    } else if (id.empty() || id != _lastRequestId) {
        reply = _lastReply = answerRequest(name, form, script).toText();
        _lastRequestId = id;
    }
    if (script["drop"] == "reply") {
        return dropConnection(response);
    }
    response.set_header("x-m3signature",
                        SignatureUtil::make({tokenOf(form), script.has("wrongSignature") ? "" : reply}));
    response.set_content(reply, JSON);
}

void StandInServer::onEvents(const char* collector, const Value& list, bool isAuthorised, httplib::Response& response) {
    constexpr size_t mostEvents = 1000;
    const std::optional<Value> events = readJson(list.asString());
    if (!events || !isAuthorised) {
        response.status = BAD_REQUEST;
        return;
    }
    for (const Value& event : events->items()) {
        _events.push_back(Value::map({{collector, event}}));
        if (_events.size() > mostEvents) {
            _events.pop_front();
        }
    }
}

Value StandInServer::takeScript(const std::string& commandNames) {
    if (_scripts.empty() || commandNames.find(_scripts.front()["command"].asString()) == std::string::npos) {
        return {};
    }
    Value script = _scripts.front();
    _scripts.pop_front();
    return script;
}

Value StandInServer::answerRequest(const std::string& name, const Value& form, const Value& script) {
    std::string token = accountIn(form["token"]);
    _deviceMark = markIn(form["token"]);
    Value reply;
    try {
        if (name != "commands") {
            reply = answerCommand(name, form, token, script);
        } else {
            checkSignature(name, form);
            const Value commands = JsonExtension::jsonToArray(form["commands"].asString());
            Value replies = Value::list();
            for (const Value& command : commands.items()) {
                replies.append(answerCommand(command["command"].asString(), command, token, script));
            }
            reply = Value::map({{"response", replies}});
        }
    } catch (const std::exception& error) {
        reply = net::ApiConnector::makeErrorResponse(BAD_REQUEST, error.what());
    }
    if (_player) {
        _player->save();
    }
    return reply;
}

Value StandInServer::answerCommand(const std::string& name, const Value& params, std::string& token,
                                   const Value& script) {
    checkSignature(name, params);
    _now = _clockAhead + (_isRepeatable ? std::chrono::milliseconds(params["time"].asInt64()) : systemTime());
    Value response;
    if (name == "mobile.login") {
        token = hasPlayer(token) ? token : accountOf(params["deviceId"].asString());
        response = logIn(params, token);
    } else if (name == "sync.time") {
        response = Value::map({{"clientTime", params["time"]}, {"serverTime", _now.count()}, {"offset", 0}});
    } else if (name == "user.setSocialId") {
        response = setSocialId(params, token);
    } else if (name.ends_with(".log")) {  // logs come before any login, too
        response = Value::map({{"complete", true}, {"log", "(the stand-in server keeps no logs)"}});
    } else {
        ServerPlayer& player = playerOf(token);
        setDeviceOfSession(_deviceMark);
        response = answer(player, name, params);
    }
    _lastResponses.set(name, response);
    if (script["command"] == name && script.has("response")) {
        response = script["response"];
    } else if (script["command"] == name && script["path"].size() > 0) {
        response = response.clone();
        spoil(response, script["path"].items(), script);
    }
    return Value::map({{"command", name}, {"response", response}});
}

Value StandInServer::logIn(const Value& params, const std::string& token) {
    engine::Files(_folder).makeFolder(token);
    std::ofstream(accountFile(params["deviceId"].asString())) << token;
    _player.reset();  // a login begins a new run of the player's game
    Value parameters = playerOf(token).startParameters();
    setCurrentDevice(params["deviceId"].asString());
    _deviceMark = markOfDevice(params["deviceId"].asString());
    _player->setLoggedIn(!params["userToken"].asString().empty());
    parameters.set("token", token + _deviceMark);
    parameters.set("userId", _player->userId());
    parameters.set("apiHost", _url);
    parameters.set("resources", _url + "resources/");
    parameters.set("lang", params["lang"]);
    parameters.set("showPolicyDialog", true);
    parameters.set("policyVersion", _policyVersion);
    parameters.set("privacyUrl", _url + "privacy");
    parameters.set("termsUrl", _url + "terms");
    parameters.set("advideoBanner", true);
    parameters.set("adPreFailVideoBanner", true);
    parameters.set("cbBoosterAdLimitCount", 5);
    parameters.set("disableWinShare", 30);  // until then, a won level goes on with "Continue"
    parameters.set("amplitudeUserId", _player->userId());
    parameters.set("analyticsAmplitudeHost", _url);
    parameters.set("allowSendingKelvoraAnalyticsEvents", true);
    parameters.set("analyticsKelvoraApiUrl", _url + "collector");
    parameters.set("analyticsKelvoraEvents", "identify,Start Session,End Session,LevelStart,LevelEnd,ActorSpeech");
    return parameters;
}

/// Several social accounts may lead to one game account. The device is only sent to another one that was played.
Value StandInServer::setSocialId(const Value& params, const std::string& token) {
    const Value social = Value::map({{"network", params["network"]}, {"socialId", params["socialId"]}});
    const std::vector<std::string> bound = accountsOf(social);
    if (const std::string played = findFurthest(bound, token); played != token) {
        return Value::map({{"result", "relogin"},
                           {"token", played + _deviceMark},
                           {"level", playerOf(played).lastLevel()},
                           {"builderSync", farmRecord()}});
    }
    if (playerOf(token).socialAccount().isNull()) {
        promiseLoginBonus();
    }
    _player->bindTo(social);
    _player->setLoggedIn(true);
    if (std::ranges::count(bound, token) == 0) {
        std::ofstream(bindingFile(social), std::ios::app) << '\n' << token;
    }
    return Value::map({{"result", "ok"}});
}

/// Several devices may log in before anything was played, each with a game account of its own.
std::vector<std::string> StandInServer::accountsOf(const Value& social) const {
    std::ifstream file(bindingFile(social));
    return {std::istream_iterator<std::string>(file), {}};
}

/// The account whose player has come furthest; this one where no other that was played is ahead.
std::string StandInServer::findFurthest(const std::vector<std::string>& accounts, const std::string& token) {
    std::string furthest = token;
    int lastLevel = std::ranges::count(accounts, token) > 0 ? playerOf(token).lastLevel() : 0;
    for (const std::string& account : accounts) {
        if (hasPlayer(account) && playerOf(account).hasPlayed() && _player->lastLevel() > lastLevel) {
            furthest = account;
            lastLevel = _player->lastLevel();
        }
    }
    return furthest;
}

/// It holds the tokens of the game accounts that the social account leads to.
std::filesystem::path StandInServer::bindingFile(const Value& social) const {
    return _folder / (Md5Extension::encode(social.toText()) + ".social");
}

/// It holds the token of the last login. A player may have changed from the device's first account to another one.
std::filesystem::path StandInServer::accountFile(const std::string& deviceId) const {
    return _folder / (tokenOfDevice(deviceId) + ".device");
}

/// For a device that has lost its token, or has got it from another address.
std::string StandInServer::accountOf(const std::string& deviceId) const {
    std::string token;
    std::ifstream(accountFile(deviceId)) >> token;
    return hasPlayer(token) ? token : tokenOfDevice(deviceId);
}

bool StandInServer::hasPlayer(const std::string& token) const {
    const bool isDigest = token.size() == 32 && token.find_first_not_of("0123456789abcdef") == std::string::npos;
    return isDigest && std::filesystem::exists(_folder / token);
}

ServerPlayer& StandInServer::playerOf(const std::string& token) {
    if (!hasPlayer(token)) {
        throw std::runtime_error("not logged in");
    }
    if (!_player || token != _playerToken) {
        _player.reset();
        _player = std::make_unique<ServerPlayer>(_folder / token, _now.count());
        _playerToken = token;
    }
    return *_player;
}

}  // namespace game::stand_in
