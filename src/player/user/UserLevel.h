#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::player {

/// The player's results on one level.
class UserLevel {
public:
    explicit UserLevel(const Value& data) { parse(data); }

    /// Reads the whole record: a count that is missing becomes 0.
    void parse(const Value& data);

    /// The number that the player sees: bonus and event levels count from 1 within their location.
    static std::string idToName(int level);
    std::string name() const { return idToName(level); }

    bool completed() const { return completedCnt != 0; }
    /// Whether the level has just been won for the first time.
    bool completedFirstTime() const { return completedCnt == 1; }

    /// The losses for which the level becomes easier. A win ends that help, also for whoever plays the level again.
    int lossesInARow() const { return completed() ? loseAttempts : loseStreak; }

    /// The step of the level's easing that the use of boosters has led to; -1 for none.
    int indexByBoosters() const { return _indexByBoosters; }
    void setIndexByBoosters(int index);
    /// Boosters may move the easing only once between two parses.
    bool canSimplificationByBoosters() const { return !_isSimplificationAlready; }

    std::string toString() const;

    int level = 0;
    int scores = 0;
    int star = 0;
    /// Number of wins.
    int completedCnt = 0;
    int attempts = 0;
    /// Losses before the first win.
    int loseStreak = 0;
    /// Losses since the last win, without near misses.
    int loseAttempts = 0;
    int freezeAttempts = 0;
    /// Whether a video may still be offered when the moves run out.
    bool availableSeeAdv = true;

private:
    int _indexByBoosters = -1;
    bool _isSimplificationAlready = false;
};

}  // namespace game::player
