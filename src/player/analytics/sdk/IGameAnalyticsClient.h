/*
 * Defines how events reach the client: settings first through initGameAnalytics, then one call for
 * each event. The structs group arguments that travel together and give every number a default.
 */
#pragma once

#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"
#include "player/analytics/Area.h"

namespace game::player {

/// The port to the client of the GameAnalytics service. The client makes up its own session id.
class IGameAnalyticsClient {
public:
    struct Settings {
        std::string secretKey;
        std::string gameKey;
        std::string gameBuild;
        std::string userId;
        // The handler gets a view, so it must copy the text if it keeps it.
        Delegate<void(std::string_view text)> onLog;
    };
    // Fields that are not filled in arrive as 0 or an empty text, which the client cannot tell
    // from real values.
    struct User {
        int gender = 0;
        int year = 0;
        int friends = 0;
        std::string facebookId;
        std::string installCampaign;
        std::string referrer;
    };
    struct Place {
        Area area;
        double x = 0;
        double y = 0;
        double z = 0;
    };

    virtual ~IGameAnalyticsClient() = default;

    virtual void initGameAnalytics(const Settings& settings) = 0;
    virtual void newUserEvent(const User& user) = 0;
    virtual void newDesignEvent(std::string_view event, double value, const Place& place) = 0;
    virtual void newBusinessEvent(std::string_view event, int amount, std::string_view currency,
                                  const Place& place) = 0;
    virtual void newErrorEvent(std::string_view message, std::string_view severity, const Place& place) = 0;
    // Takes the bare area, without the coordinates that Place adds for design, business and error
    // events.
    virtual void newResourceEvent(std::string_view flowType, std::string_view currency, const Value& itemType,
                                  const Value& itemId, double amount, const Area& area) = 0;
    virtual void newProgressionEvent(std::string_view status, const Value& progression, double value,
                                     int attemptNum) = 0;
};

}  // namespace game::player
