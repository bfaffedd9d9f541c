#pragma once

#include <algorithm>
#include <optional>

namespace game::match3 {

/// The statistics of levels that outlive a single attempt: they add up for as long as the game runs.
struct SessionProgress {
    /// An attempt has ended. isReplay: the player had stars on the level before.
    void setProgressSession(bool isCompleted, bool isReplay) {
        int& wins = isReplay ? completeReplay : completeMaxLevel;
        wins = std::max(wins, 0) + isCompleted;
        ++(isReplay ? replayAttempts : progressAttempts);
    }

    /// A level begins, or with 0 has been left. earlierAttempts is missing where the player has no record of the level.
    void setCurrentAttemptByLevel(int level, std::optional<int> earlierAttempts = {}) {
        ++attemptsBySession;
        if (level == 0) {
            currentAttempt = 0;
        } else if (earlierAttempts) {
            currentAttempt = *earlierAttempts + 1;
        }
    }

    /// Levels that were newly opened on the map.
    int levelsOpened = 0;
    /// Wins of new levels and of replayed ones; -1 until the first attempt of that kind has ended.
    int completeMaxLevel = -1;
    int completeReplay = -1;
    int progressAttempts = 0;
    int replayAttempts = 0;
    /// Calls of setCurrentAttemptByLevel().
    int attemptsBySession = 0;
    /// The number of the running attempt at its level; 0 between levels.
    int currentAttempt = 0;
};

}  // namespace game::match3
