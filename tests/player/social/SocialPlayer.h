// The fixture of the tests of social networks, gifts, mail and tops.
#pragma once

#include <gmock/gmock.h>

#include "player/social/SocialApi.h"
#include "player/social/facebook/StandInFacebook.h"
#include "player/social/odnoklassniki/StandInOdnoklassniki.h"
#include "shell/Repository.h"
#include "tests/player/ShopServer.h"

namespace game::test {

/// A player who is connected to a server in memory, and not logged in to the chosen network yet.
struct SocialPlayer {
    explicit SocialPlayer(const std::string& network = "FB", const std::string& user = "{}");

    static player::SocialApi& social() { return player::SocialApi::getInstance(); }
    static player::StandInFacebook& facebook() { return context::AppContext::get<player::StandInFacebook>(); }
    static player::StandInOdnoklassniki& odnoklassniki() {
        return context::AppContext::get<player::StandInOdnoklassniki>();
    }
    /// The script of the chosen network.
    static player::StandInScript& script();
    static shell::SocNetStatus status() { return shell::Repository::getInstance()->socNetStatus; }

    /// Begins a login, to which the server will say "ok".
    void startLogin();
    /// Throws std::runtime_error unless the login and the binding succeed.
    void logIn();
    void settle(double seconds = 1) { game.player().seconds(seconds); }
    /// Lets every timeout of an outside service pass.
    void outwaitServices();
    /// Queues the "response" of the server's next reply to the command.
    void respond(const std::string& command, const std::string& response);

    ShopServer server;
    HeadlessPlayer game;
};

/// Each way in which an outside service can answer, and whether the player's action has then succeeded.
struct ServiceOutcome {
    const char* name;
    player::StandInAnswer answer;
    bool succeeds;
};
const std::vector<ServiceOutcome>& fiveOutcomes();

/// JSON values that no reader expects.
const std::vector<std::string>& oddShapes();

}  // namespace game::test
