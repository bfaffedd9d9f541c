// The commands that open and keep a session. Offline they answer from the store, so the game starts without a network.
#pragma once

#include "net/Method.h"

namespace game::player {

/// The key under which a server's reply is saved together with what the game was packed with at that time: here the
/// start parameters, for MethodConfigGame a digest. So offline games notice that an update has brought newer ones.
inline constexpr const char* PACKED = "packed";

/// Its reply holds the start parameters, and is saved as "config.flashVars".
class MethodMobileLogin : public net::Method {
public:
    MethodMobileLogin();

    /// The stored language; at the first login the device's, which is then stored.
    static std::string getDefaultLanguage();

private:
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& reply) override;
};

/// Uploads the offline player if it has unsent changes, or if forced. Without `waitForServer` the caller's callback
/// gets an empty local reply at once, and `onServerReply` gets the server's.
class MethodUserSync : public net::Method {
public:
    MethodUserSync(bool forceSync, bool waitForServer, net::ReplyCallback onServerReply = {});

private:
    void addParamsIntoDictionary(Value& vars) override;
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& reply) override;
    void prepareData();
    void putLaterChangesOnTop(Value diff) const;

    bool _forceSync;
    bool _waitForServer;
    net::ReplyCallback _onServerReply;
    Value _dataToSync;
    int _localChangeCount = 0;  // the connector's, when the upload was prepared
    int _diffCount = 0;         // the sync processor's, likewise
};

class MethodSyncTime : public net::Method {
public:
    explicit MethodSyncTime(double time);

private:
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
};

/// Offline it answers with the last reply, or with the packed one if the game was updated since.
class MethodConfigGame : public net::Method {
public:
    MethodConfigGame()
        : Method("config.game", {},
                 {.maxTries = 5, .delayed = true, .customResponse = true, .updateLocalData = false}) {}

private:
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& reply) override;
};

/// Offline, a device without a stored player gets a new one from "user.template".
class MethodUserGet : public net::Method {
public:
    MethodUserGet() : Method("user.get", {}, {.maxTries = 5, .customResponse = true, .updateLocalData = false}) {}

private:
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& reply) override;
};

class MethodSetNotifToken : public net::Method {
public:
    explicit MethodSetNotifToken(std::string token)
        : Method("user.setNotifToken", {{"data", NOT_SHOWN}}, {.delayed = true}),
          _notificationToken(std::move(token)) {}

private:
    void addParamsIntoDictionary(Value& vars) override { vars.set("data", _notificationToken); }
    Value emulateServerResponse() override { return skipWhenOffline(); }

    std::string _notificationToken;
};

}  // namespace game::player
