#pragma once

#include <optional>
#include <vector>

#include "platform/context/ModuleContainer.h"
#include "player/analytics/session/ISessionManagerModule.h"

namespace game::player {

struct DailyBonusDayData;

/// The analytics session of one run. It sends "Start Session", lets all of the game write into a record, and sends that
/// with "End Session". At a pause the record is saved, so that a game that is killed in the background is still
/// reported, at the next start.
///
/// The static functions do nothing while there is no manager.
class SessionManager : public context::ModuleContainer<ISessionManagerModule> {
public:
    static SessionManager& getInstance();

    /// Follows the pauses and the end of the application.
    void construct() override;

    /// First reports the session that was paused and never came back, if there is one.
    void startSession();
    void endSession(bool paused);
    /// Clears the record.
    void initSessionEndParams();

    // The record.

    /// The value of "replay" is sent as numbered pieces.
    static void setEndParam(std::string_view name, const Value& value);
    /// Null where there is none.
    static Value getEndParam(std::string_view name);
    /// Adds to one count of a map that the record holds as JSON text.
    static void changeDict(std::string_view dictName, std::string_view paramName, int value);

    static void sendErrorForSessionEnd(std::string_view errorMessage);
    static void sendGameStateForSessionEnd(std::string_view state) { setEndParam("Place", state); }
    /// Called after every move, so it only copies the text.
    static void sendReplayForSessionEnd(std::string_view replay);
    /// True when the load of a state begins, false when it is complete.
    static void sendLoadingStateForSessionEnd(bool loading);
    static void sendLastContext3dSessionEnd(std::string_view value) { setEndParam("LastContext3d", value); }
    static void sendCoinsForSessionEnd();
    static void coinsSpentDetails(std::string_view nameItem, int value);
    /// Does nothing for null.
    static void sendDailyBonusInfo(const DailyBonusDayData* bonus);

    // Counts of this session: videos that were offered, videos that were watched, and openings of the update dialog.

    static void sendVideoAdsMovesGenerated() { increment("VideoAdsGeneratedMoves"); }
    static void sendVideoAdsMovesViewed() { increment("VideoAdsViewedMoves"); }
    static void sendVideoAdsLivesGenerated() { increment("VideoAdsGeneratedLives"); }
    static void sendVideoAdsLivesViewed() { increment("VideoAdsViewedLives"); }
    static void gameUpdateShow() { increment("UpdateShow"); }

private:
    static void increment(std::string_view name) { setEndParam(name, getEndParam(name).asInt64() + 1); }

    Value startParams() const;
    void endLastSessionPaused();
    void resume();
    void onReloadByTimeout();

    std::vector<SessionEndField> savedFields() const;
    void saveSessionEnd() const;
    void restoreSessionEndParams();
    void sendEndSession() const;

    /// Adds the seconds since the last call to the session's length, and notes the screen's orientation.
    void countTime();
    int getPortraitPercent() const;

    Value _sessionEndParams = Value::map();
    std::string _replay;
    bool _sessionStarted = false;
    bool _firstLoad = true;

    /// Seconds of this session, pauses excluded: all of them, and those with the screen upright.
    double _sessionLength = 0;
    double _portraitTotalTime = 0;
    /// The time on the device's clock up to which they are counted; none during a pause.
    std::optional<double> _countedUntil;
    bool _isPortraitNow = false;
};

}  // namespace game::player
