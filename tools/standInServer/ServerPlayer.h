#pragma once

#include <filesystem>

#include "net/Method.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "tools/standInServer/Agreements.h"

namespace game::stand_in {

/// The server's copy of one player: a game without a picture that stays offline, so that the game's own offline rules
/// are the server's rules, and its offline store is the server's database.
class ServerPlayer {
public:
    /// Loading already judges the player's events and lives by the time, which is in milliseconds.
    ServerPlayer(const std::filesystem::path& folder, int64_t now);

    /// Sets the clock and the dice to what they were when the device made the command, and restores the lives due.
    void prepareFor(const Value& params);
    /// Applies a command's offline rule, and returns the "response" of its answer.
    Value apply(const Ref<net::Method>& command);
    /// Merges the upload of "user.sync".
    void merge(const Value& upload);
    void save();
    Agreements& agreements() { return *_agreements; }

    /// The whole record, as "user.get" gives it.
    Value record();
    Value startParameters() const;
    /// Differs from all others, also from that of the same device on another server.
    std::string userId() { return _engine.device().id().substr(0, 8); }
    int lastLevel() const;
    /// Whether the account has anything that a player could miss.
    bool hasPlayed() const;

    /// The map {"network", "socialId"} that the account is bound to; null if it is bound to none.
    Value socialAccount() const;
    void bindTo(const Value& social);
    /// While the device is logged in to a network, the dice depend on the social id, as its own do. A server that
    /// starts again, or serves another device meanwhile, still knows it.
    void setLoggedIn(bool isLoggedIn);

private:
    engine::Engine _engine;
    context::AppContext _context;
    Ref<Agreements> _agreements;
};

/// Removes the "needSync" marks that the offline rules set, at any depth, and returns the same value.
Value withoutSyncMarks(Value value);

}  // namespace game::stand_in
