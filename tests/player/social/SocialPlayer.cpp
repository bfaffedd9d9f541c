#include "tests/player/social/SocialPlayer.h"

#include <stdexcept>

#include "player/social/SocialNetworkConnectManager.h"
#include "player/stand_in/answerOnce.h"

namespace game::test {

using player::Outcome;

SocialPlayer::SocialPlayer(const std::string& network, const std::string& user)
    : game(server.serving({.startParameters = Value::map({{"network", network}}).toText(), .user = user})) {
    ShopServer::connect(game);
}

player::StandInScript& SocialPlayer::script() {
    return social().networkCode() == "OK" ? odnoklassniki().script : facebook().script;
}

void SocialPlayer::respond(const std::string& command, const std::string& response) {
    server.script[command].push_back(R"({"response": )" + response + "}");
}

void SocialPlayer::startLogin() {
    if (server.script["user.setSocialId"].empty()) {
        respond("user.setSocialId", R"({"result": "ok"})");
    }
    player::SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(true, false);
}

void SocialPlayer::logIn() {
    startLogin();
    if (!game.player().waitFor([] { return status() == shell::SocNetStatus::SyncComplete; })) {
        throw std::runtime_error("the login has not succeeded");
    }
    game.dialogs.opened.clear();
}

void SocialPlayer::outwaitServices() {
    settle(player::SERVICE_BOX_TIMEOUT + 10);
}

const std::vector<ServiceOutcome>& fiveOutcomes() {
    static const std::vector<ServiceOutcome> outcomes = {{"success", {Outcome::Success}, true},
                                                         {"cancel", {Outcome::Cancel}, false},
                                                         {"error", {Outcome::Error}, false},
                                                         {"late", {Outcome::Success, 20}, true},
                                                         {"never", {Outcome::Never}, false}};
    return outcomes;
}

const std::vector<std::string>& oddShapes() {
    static const std::vector<std::string> shapes = {"null", "7", R"("text")", "[1]", "[[]]", R"({"x": [null]})"};
    return shapes;
}

}  // namespace game::test
