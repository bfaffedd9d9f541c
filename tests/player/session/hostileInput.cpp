#include "tests/player/session/hostileInput.h"

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/engine/Files.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/commands/replyShapes.h"
#include "player/offline/LocalGameManager.h"

namespace game::test {

using namespace player;
using services::LocalDataUtil;

namespace {

LocalDataUtil& store() {
    return M3Repository::getInstance().localDataUtil();
}

Ref<net::Method> makeFuzzed(std::string_view command) {
    return command == "user.get"      ? Methods::makeUserGet()
           : command == "mail.take"   ? Methods::makeMailTake(1, "", "")
           : command == "user.sync"   ? make<MethodUserSync>(true, true)
           : command == "sync.time"   ? Methods::makeSyncTime(1)
           : command == "config.game" ? Methods::makeGameConfig()
                                      : make<MethodMobileLogin>();
}

/// What the handshake does with the replies that the connector leaves to it.
void takeCustomReply(std::string_view command, const Value& reply) {
    M3Repository& repository = M3Repository::getInstance();
    if (command == "user.get") {
        repository.setUser(reply["response"]);
    } else if (command == "config.game") {
        repository.setGameConfig(reply["response"]);
    } else if (command == "sync.time") {
        repository.syncTimeUtil(reply);
    }
}

Value everythingSaved() {
    return Value::list({ConnectedPlayer::stored(), store().getSavedResponse("config.game"),
                        store().getSavedResponse("config.flashVars")});
}

/// Collects the exceptions that the game reports.
struct Exceptions {
    std::string text;
    Hold listening =
        log::listen([this](const log::Line& line) { text += line.kind == log::Kind::Exception ? line.text : ""; });
};

}  // namespace

std::string goodReply(std::string_view command) {
    Value response = ConnectedPlayer::stored();
    if (command == "user.sync") {
        response = Value::map({{"diff", response}});
    } else if (command == "sync.time") {
        response = json(R"({"clientTime": 1, "serverTime": 1614945600000, "offset": 0})");
    } else if (command == "config.game") {
        response = store().getSavedResponse(command)["response"];
    } else if (command == "mobile.login") {
        response = json(R"({"token": "TOKEN", "apiHost": "http://host/", "appType": "mobile"})");
    }
    return Value::map({{"response", Value::list({Value::map({{"response", response}})})}}).toText();
}

std::string tryReply(ConnectedPlayer& game, std::string_view command, const std::string& text, bool isSigned) {
    const Exceptions exceptions;
    game.connect();
    game.send(makeFuzzed(command));
    const Value before = everythingSaved();
    isSigned ? game.wire().answer(text)
             : game.wire().finish({.content = text, .signature = Md5Extension::encode(text)});

    const bool isRefused = !net::ApiConnector::getInstance().online();
    if (!isRefused && !isSigned) {
        return "a wrong signature was accepted";
    }
    if (isRefused && everythingSaved() != before) {
        return "a refused reply has changed what is saved";
    }
    if (!isRefused && game.heard.has("response")) {
        takeCustomReply(command, game.heard);
    }
    return isWholeUserRecord(ConnectedPlayer::stored()) ? exceptions.text : "the saved player is no longer whole";
}

std::string trySavedFile(HeadlessPlayer& game, std::string_view key, const std::string& content) {
    const Exceptions exceptions;
    LocalGameManager::getInstance().flush(true);
    const Value before = ConnectedPlayer::stored();
    const std::string path = "localData/commands/" + Md5Extension::encode(store().mode + std::string(key));
    game.player().game().files().write(path, content);

    game.restart();
    const bool isIntact = content.size() > 32 && content.starts_with(LocalDataUtil::calcKey(content.substr(32)));
    const Value after = ConnectedPlayer::stored();
    if (!isIntact && (after["currency"] != before["currency"] || after["levels"] != before["levels"])) {
        return "the player has changed";
    }
    if (!isIntact && game.player().game().files().readText(path + ".damaged") != content) {
        return "the damaged file is not kept";
    }
    return exceptions.text;
}

}  // namespace game::test
