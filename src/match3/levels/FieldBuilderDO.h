#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/board/LevelSource.h"
#include "match3/levels/DataSources.h"

namespace game::match3 {

/// What a board is built from: the level's file, and what its player brings. Lives as long as the board.
struct FieldBuilderDO {
    FieldBuilderDO() = default;
    /// Takes everything from the level file; the player's fields keep their defaults.
    explicit FieldBuilderDO(const DataSources& data);

    /// The first goal with that type, subtype or, for goals about stones, kind; null for none.
    LevelRequirement* getRequirementByType(std::string_view type) const;
    LevelRequirement* getRequirementBySubtype(std::string_view subtype) const;
    LevelRequirement* getRequirementByStone(std::string_view stoneType) const;

    bool gameModeBossFight() const { return getRequirementByType("boss_fight"); }
    bool gameModeBossAI() const { return getRequirementByType("boss_ai"); }
    bool oldMode() const { return mechanicsMode == "old"; }

    /// Lost attempts in a row, as they count for making the level easier.
    int getLoseStreak() const;
    /// The ease that applies to this attempt; null for none.
    const EaseData* getEase() const;
    int getUniqueStonePercent() const;
    bool getFallingUniqueStones() const;

    // The level.

    int level = 1;
    bool isBonus = false;
    int levelVersion = 0;
    int gameModeDifficulty = 0;
    std::string mechanicsMode = "dynamic";
    LevelSource levelSource;
    bool saveColor = false;
    bool randomizeColor = false;
    /// Energy goes to motion stones whose way is free before those that are held up.
    bool motionPriorityFree = false;
    BalanceDataSource balanceData;
    /// This board's own goals, whose counts may change during play.
    LevelRequirements requirements;
    StarsDataSource starsData;
    CamerasDataSource cameras;
    /// Moves that a climber costs when it gets out, and whether holes stop climbers.
    int climbPenalty = 0;
    bool climbNeighbourOnly = false;
    HornDataSource hornData;
    InkWellDataSource inkwellData;
    GhostDataSource ghostData;
    OrderedMap<std::string, int> postersLimit;
    ShuffleDataSource shuffleData;
    StartBoosterDataSource boosters = StartBoosterDataSource::usual();
    std::optional<SimplificationDataSource> simplification;

    // The attempt.

    /// A hand will put the barriers on the board before the player's eyes, so the board is dealt without them.
    bool hand = true;
    /// The level is being restarted rather than opened.
    bool reload = false;
    /// Set to deal the board of a recorded attempt again.
    std::optional<int32_t> replaySeed;
    /// The board is the clone on which moves are tried: nothing of it is shown, recorded or reported.
    bool isClone = false;

    // The player. The defaults are those of a first attempt.

    /// ALL_HELP makes the level as easy as it gets.
    int loseStreak = 0;
    int loseAttempts = 0;
    int freezeAttempts = 0;
    /// While this is above 0, lost attempts count instead of the streak.
    int easesFreezingCount = 0;
    /// The index among the level's eases that boosters have led to; -1 for none.
    int indexByBoosters = -1;
    int completedCnt = 0;
    /// Names of the boosters that the player takes into the level.
    std::vector<std::string> selectedStartBoosters;
    /// Extra moves, given with ALL_HELP to a player who is about to leave the game; nullopt for all others.
    std::optional<int> churnBonusMoves;

    static constexpr int ALL_HELP = 999;
};

}  // namespace game::match3
