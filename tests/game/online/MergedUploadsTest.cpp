// Two devices play with one account. What is left of the one's player when the other uploads its own?
#include <gtest/gtest.h>

#include <cstring>

#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::player {
namespace {

using test::OnlineGame;

/// Speaks with the server as a device does.
class Device {
public:
    Device(OnlineGame& game, const std::string& id, const std::string& token = {}) : _game(game), _token(token) {
        const Value login = ask("mobile.login", {{"deviceId", id}});
        _token = login["token"].asString();
        account = login["userId"].asString();
        user = ask("user.get");
    }

    Value ask(const char* command, net::Method::Params params = {}) {
        net::ApiConnector::getInstance().updateToken(_token);
        const net::MethodFlags flags{.customResponse = true, .updateLocalData = false};
        return _game.call(make<net::Method>(command, params, flags)).edit("response");
    }
    /// Returns the server's changes.
    Value upload(int coins) {
        user.edit("currency").set("coins", coins);
        return ask("user.sync", {{"data", user}}).edit("diff");
    }

    const std::string& token() const { return _token; }
    std::string account;
    Value user;

private:
    OnlineGame& _game;
    std::string _token;
};

TEST(MergedUploads, keepWhatTheOtherDeviceHasDoneIfTheyTellWhatTheyGoOnFrom) {
    struct Case {
        const char* name;
        bool hasPlayed;  // the account's player
        const char* agreed;
        const char* account;
        int coins;
    };
    constexpr Case CASES[] = {
        {"a known state", true, R"({"ACCOUNT": NUMBER})", "ACCOUNT", 120},
        {"a known state, from another account", false, R"({"other": 9, "ACCOUNT": NUMBER})", "other", 120},
        {"an unknown state", true, R"({"ACCOUNT": 12345})", "ACCOUNT", 70},
        {"made anew after a loss", true, R"({"madeHere": "1"})", "", 150},
        {"from another account", true, R"({"other": 9})", "other", 150},
        {"the same, to a new player", false, R"({"other": 9})", "other", 70},
        {"made on a new device", false, R"({"madeHere": "1"})", "", 70},
        {"an older game, which keeps a number without following it", true, R"({"ACCOUNT": NUMBER})", "", 70},
        {"a save of an older version", true, "null", "", 70},
    };
    const test::StandInProcess server;
    OnlineGame game(server.url(), {});
    game.settle();
    for (const Case& each : CASES) {
        SCOPED_TRACE(each.name);
        Device first(game, each.name);
        first.user.set("purchases", each.hasPlayed ? Value::list({"p"}) : Value::list());
        first.upload(100);
        first.user = first.ask("user.get");
        const Value number(first.user["agreed"][first.account]);

        Device second(game, "second", first.token());
        second.user.set("account", second.account);
        EXPECT_TRUE(second.upload(150).isNull());

        const auto filledIn = [&](std::string text) {
            for (const auto& [name, value] : {std::pair("ACCOUNT", first.account), {"NUMBER", number.toText()}}) {
                if (const size_t place = text.find(name); place != std::string::npos) {
                    text.replace(place, std::strlen(name), value);
                }
            }
            return text;
        };
        first.user.set("agreed", *readJson(filledIn(each.agreed)));
        if (*each.account) {
            first.user.set("account", filledIn(each.account));
        }
        const Value diff = first.upload(70);
        EXPECT_EQ(diff["currency"]["coins"].asInt(70), each.coins);
        EXPECT_EQ(second.ask("user.get")["currency"]["coins"], each.coins);
        first.upload(70);  // again, because the reply was lost
        EXPECT_EQ(second.ask("user.get")["currency"]["coins"], each.coins);
    }
}

}  // namespace
}  // namespace game::player
