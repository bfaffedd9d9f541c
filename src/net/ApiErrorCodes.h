#pragma once

namespace game::net {

/// Codes of the error replies that are made on the device. The server's own codes pass through unchanged.
struct ApiErrorCodes {
    static constexpr int NO_REPLY = 1502;     ///< the reply is missing, empty or malformed
    static constexpr int OFFLINE = 1503;      ///< there is no connection and no local answer
    static constexpr int CANCELED = 1504;     ///< the player pressed Cancel in the connect dialog
    static constexpr int SYNC_NEEDED = 1505;  ///< the farm has to be synced first
    static constexpr int REFUSED = 1506;      ///< the rules on the device refuse the command, so it is not sent
};

}  // namespace game::net
