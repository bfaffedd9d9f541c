// Log uploads, the player's feedback, and the administrators' commands.
#pragma once

#include <optional>

#include "net/Method.h"

namespace game::player {

/// Uploads this run's log as text.
class MethodSendAppLog : public net::Method {
public:
    explicit MethodSendAppLog(std::string_view type);

private:
    void addParamsIntoDictionary(Value& vars) override;
};

/// Uploads a phone's log bundle; for the type "old", the error bundle that an earlier run has left.
class MethodSendDeviceLog : public net::ImmediatelyMethod {
public:
    MethodSendDeviceLog(std::string_view type, bool withScreenshot);

private:
    void addParamsIntoDictionary(Value& vars) override;
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;

    bool _withScreenshot;
};

/// Uploads the log bundle of a game that runs in a web host.
class MethodSendSocialLog : public net::ImmediatelyMethod {
public:
    MethodSendSocialLog(std::string_view type, bool withScreenshot);

private:
    void addParamsIntoDictionary(Value& vars) override;

    bool _withScreenshot;
};

struct MethodSaveFeedback : net::Method {
    explicit MethodSaveFeedback(std::string_view feedback)
        : Method("user.saveFeedback", {{"feedback", feedback}},
                 {.updateLocalData = false,
                  .versionCheck = false,
                  .wrapInCommand = false,
                  .allowOffline = false,
                  .canCancel = true,
                  .checkSig = false}) {}
};

struct MethodSavePoint : net::Method {
    explicit MethodSavePoint(std::string_view pointName)
        : Method("user.savePoint", {{"pointName", pointName}}, {.isAdmin = true}) {}
};

/// Replaces the player by a copy of another. A phone deletes its saved replies once the server has made the copy, so
/// that the player survives a failure.
class MethodUserCopy : public net::Method {
public:
    explicit MethodUserCopy(std::string_view socialId, const std::optional<std::string>& env = {})
        : Method("user.copy", {{"socialId", socialId}}, {.isAdmin = true}) {
        addParamIf(env.has_value(), "env", env.value_or(""));
    }

private:
    void checkServerResponse(Value& reply) override;
};

/// Deletes the player. A phone deletes its saved replies first, also without a server.
class MethodUserWipe : public net::Method {
public:
    explicit MethodUserWipe(std::string_view currentUserId, int testAB = -1, std::string_view dbShard = {})
        : Method("user.wipe", {{"socialId", currentUserId}}) {
        addParamIf(testAB != -1, "testAB", testAB);
        addParamIf(!dbShard.empty(), "dbShard", dbShard);
    }

private:
    Value emulateServerResponse() override;
};

}  // namespace game::player
