// The two commands that load and upload the whole farm.
#pragma once

#include <optional>

#include "player/commands/MethodFarm.h"

namespace game::farm {

/// Loads the farm: from the server, or from the device while offline. While local changes wait for their upload, the
/// callback gets the error ApiErrorCodes::SYNC_NEEDED instead, unless `forceServer` gives those changes up.
class MethodBuilderGet : public player::MethodFarm {
public:
    /// `apply` is "mobile" or "social" after the player has chosen one of two farms that the server holds.
    explicit MethodBuilderGet(const std::optional<std::string>& apply = {}, bool forceServer = false);

private:
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& /*reply*/) override {}

    bool _forceServer;
};

/// Uploads the changes that no command has carried to the server, or with `forceSync` the whole farm. Where there is
/// nothing to upload, the callback runs only with `waitForServer`. A reply with "progressMobile" says that the server
/// holds a different farm: nothing counts as uploaded then, and the player has to choose.
class MethodBuilderSync : public net::Method {
public:
    /// Without `waitForServer` the callback gets an empty local answer at once, and `onServerReply` the server's reply.
    MethodBuilderSync(bool waitForServer, bool forceSync, net::ReplyCallback onServerReply = {});

private:
    void addParamsIntoDictionary(Value& vars) override;
    Value emulateServerResponse() override;
    bool isValidReply(const Value& reply) const override;
    void checkServerResponse(Value& reply) override;
    void prepareData();

    bool _waitForServer;
    bool _forceSync;
    net::ReplyCallback _onServerReply;
    Value _dataToSync;
};

}  // namespace game::farm
