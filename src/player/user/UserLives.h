#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// The player's lives. Times are server times in milliseconds. LivesRestorer advances them.
class UserLives {
public:
    /// Reads the whole record from a map. With or without one, it then checks whether unlimited lives that the player
    /// had earlier are gone.
    void parse(const Value& data);

    int lives() const { return _lives; }
    /// Lives are restored up to this number.
    int maxLives() const { return _maxLives; }
    /// The time from which the restoration of the next life counts.
    double livesRestored() const { return _livesRestored; }
    void setLivesRestored(double timeMs) { _livesRestored = timeMs; }
    /// The caller keeps the count within maxLives().
    void addLives(int count, double lastRestorationMs);

    bool hasUnlimitedLife() const { return _unlimitedLifeTimeMs > 0; }
    /// The time at which unlimited lives end.
    double unlimitedLifeTimeMs() const { return _unlimitedLifeTimeMs; }
    void setUnlimitedLifeTimeMs(double timeMs) { _unlimitedLifeTimeMs = timeMs; }
    void removeUnlimitedLife();
    /// Whether the player can begin a level.
    bool canPlay() const { return _lives > 0 || hasUnlimitedLife(); }

    /// A preference remembers unlimited lives over restarts, to notice that they ran out while the game was closed.
    static bool hasUnlimitedInLastSession();
    static void removeUnlimitedLifeLastSession();

    /// The player has yet to be told that unlimited lives ran out. Whoever opens that dialog clears it.
    bool showUnlimitedExpired = false;

private:
    int _lives = 0;
    int _maxLives = 0;
    double _livesRestored = 0;
    double _unlimitedLifeTimeMs = 0;
};

}  // namespace game::player
