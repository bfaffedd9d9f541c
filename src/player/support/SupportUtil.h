#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

/// Sends the game's logs to the server: when something has gone wrong, and with the player's letter to the support.
class SupportUtil : public Object {
public:
    static SupportUtil& getInstance();

    /// Sends a log bundle now. The type says why, such as "err".
    static void sendLog(std::string_view type, bool withScreenshot = false);
    /// Sends the bundles that were asked for before there was a connector.
    void sendPostponedLogs();
    /// Queues the error bundle that an earlier run has left, if there is one.
    static void checkOldLog();

    /// Uploads the logs, calls back, and opens the mail program with a letter that names where the server keeps them.
    void sendLetter(Delegate<void()> onCompleted);
    /// Outside phones: sends the logs and opens the help page.
    static void gotoSupport();

    static std::string createSubject();
    static std::string createBody(std::string_view logUrl, std::string_view socialId, std::string_view deviceId);

    bool forbidSendLogs = false;

private:
    void onAppLogSent(const Value& response);

    Delegate<void()> _onCompleted;
    std::vector<std::string> _postponedTypes;
};

}  // namespace game::player
