/*
 * Supplies the match-3 part of the session reports. The overrides serve the session manager: one
 * writes into the start parameters, the other names the keys to save at a pause. The values of
 * those keys come from the static function, which writes straight into the manager's record.
 */
#include "player/analytics/session/M3SessionManagerModule.h"

#include "player/analytics/Analytics.h"
#include "player/analytics/eventValues.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryProgression.h"
#include "player/user/M3User.h"

namespace game::player {

void M3SessionManagerModule::fillStartParamsDictionary(Value& startParams) const {
    M3User& user = M3User::instance();
    startParams.set("Wands", user.boosters().wand());
    startParams.set("Paws", user.boosters().paw());
    startParams.set("Move", user.boosters().move());
    startParams.set("Lives", livesText());
    startParams.set("Location", std::to_string(user.findLastOpenedLocation()));
}

std::span<const SessionEndField> M3SessionManagerModule::getSessionEndFields() const {
    using enum SessionEndField::Type;
    // The keys must match those set in sendParamsForSessionEnd(), or a value is lost when a paused
    // game is killed. The array is static because the returned span only points to it.
    static constexpr SessionEndField M3_SESSION_END_FIELDS[] = {
        {"Level", Int},           {"LifeCount", Int},        {"CompletedMaxLevel", Int},
        {"CompletedReplay", Int}, {"ProgressAttempts", Int}, {"ReplayAttempts", Int},
        {"Location", Int}};
    return M3_SESSION_END_FIELDS;
}

void M3SessionManagerModule::sendParamsForSessionEnd(bool isLevelWin, int level) {
    const match3::SessionProgress& progress = Analytics::getInstance().sessionProgress;
    SessionManager::setEndParam("Level", level);
    // With 5 lives, a level that is under way or lost reports 4, and a won one 5.
    SessionManager::setEndParam("LifeCount", M3User::instance().lives().lives() - (isLevelWin ? 0 : 1));
    SessionManager::setEndParam("CompletedMaxLevel", progress.completeMaxLevel);
    SessionManager::setEndParam("CompletedReplay", progress.completeReplay);
    SessionManager::setEndParam("ProgressAttempts", progress.progressAttempts);
    SessionManager::setEndParam("ReplayAttempts", progress.replayAttempts);
    SessionManager::setEndParam("Location", CategoryProgression::locationOf(level));
}

}  // namespace game::player
