/*
 * Loads the lives and notices when unlimited ones have run out. While a record has them, parse()
 * sets a stored flag; a later parse that finds the flag but no end time clears both and asks for
 * the dialog, so one expiry is announced once.
 */
#include "player/user/UserLives.h"

#include "services/storage/LocalData.h"

namespace game::player {

using services::LocalData;

namespace {

constexpr const char* UNLIMITED_IN_LAST_SESSION = "UNLIMITED_LIFE_IN_LAST_SESSION";

}  // namespace

void UserLives::parse(const Value& data) {
    if (data.isMap()) {
        _lives = data["lives"].asInt();
        _maxLives = data["maxLives"].asInt();
        _livesRestored = data["livesRestored"].asDouble();
        _unlimitedLifeTimeMs = data["unlimitedLifeExpirationTime"].asDouble();
        if (hasUnlimitedLife()) {
            LocalData::getInstance().setInt(UNLIMITED_IN_LAST_SESSION, 1);
        }
    }
    // Stands outside the map check, so data without a record can also reveal an expiry, from the
    // values already held.
    if (hasUnlimitedInLastSession() && !hasUnlimitedLife()) {
        removeUnlimitedLife();
        showUnlimitedExpired = true;
    }
}

void UserLives::addLives(int count, double lastRestorationMs) {
    // A count of 0 or less changes neither the lives nor the restoration time.
    if (count >= 1) {
        _livesRestored = lastRestorationMs;
        _lives += count;
    }
}

void UserLives::removeUnlimitedLife() {
    _unlimitedLifeTimeMs = 0;
    removeUnlimitedLifeLastSession();
}

bool UserLives::hasUnlimitedInLastSession() {
    return LocalData::getInstance().getInt(UNLIMITED_IN_LAST_SESSION) == 1;
}

void UserLives::removeUnlimitedLifeLastSession() {
    LocalData::getInstance().setInt(UNLIMITED_IN_LAST_SESSION, 0);
}

}  // namespace game::player
