#pragma once

#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::player {

/// What follows when the connection is back: a login if the session has no token, the upload of what was played
/// offline, the merge of the server's diff, and the upload of an error log that waits. After a login to an unknown
/// account, "user.get" comes first.
class ConnectionAppearController : public Object {
public:
    /// On the repository's shared dispatcher.
    static constexpr const char* CONNECTION_APPEAR = "connection_appear";
    /// Seconds between attempts while the game is still starting.
    static constexpr double SYNC_DELAY = 2;

    void onConnectionAppear();

private:
    void syncUser();
    void queueSync();
    void onMobileLogin(const Value& reply);
};

}  // namespace game::player
