#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/levels/BalanceDataSource.h"
#include "match3/levels/CamerasDataSource.h"
#include "match3/levels/FieldCellDataSource.h"
#include "match3/levels/GhostDataSource.h"
#include "match3/levels/PreviewMechanicsDataSource.h"
#include "match3/levels/SimplificationDataSource.h"
#include "match3/levels/StartBoosterDataSource.h"

namespace game::match3 {

/// In cells.
struct LevelSizeDataSource {
    int width = 0;
    int height = 0;
    /// How much of the board is seen and played at once.
    int activeWidth = 0;
    int activeHeight = 0;
};

/// The scores that earn one, two and three stars.
struct StarsDataSource {
    int bronze = 0;
    int silver = 0;
    int gold = 0;
};

/// For a mechanic that acts periodically: the period in moves, and the number of stones it affects.
struct MoveCountDataSource {
    int move = 1;
    int count = 1;
};
using HornDataSource = MoveCountDataSource;
using InkWellDataSource = MoveCountDataSource;

struct ShuffleDataSource {
    /// The kinds without a colour that a shuffle moves too.
    StoneTypeSet types;
};

/// A level as its file describes it. Playing the level may change it (goal counts, help dialogs seen), so each attempt
/// reads the file afresh.
struct DataSources {
    /// Reads a level's body, which is XML when it begins with "<", else JSON. Throws std::invalid_argument that says
    /// what is wrong with it; sections before the fault are then new, those after it as they were.
    void parseData(std::string_view data);

    bool hasRequirement(std::string_view type) const;

    /// "dynamic", or "old": bonuses then go off at once, and stones fall between explosions.
    std::string mechanicsMode = "dynamic";
    std::vector<FieldCellDataSource> levelData;
    LevelSizeDataSource levelSize;
    BalanceDataSource balanceData;
    LevelRequirements requirements;
    StarsDataSource starsData;
    CamerasDataSource cameras;
    /// The id of the picture behind the board.
    int backgroundId = 0;
    /// If set, the colours given to cells are kept; otherwise they are random.
    bool saveColor = false;
    bool randomizeColor = false;
    bool helpParticles = false;
    /// The keys of the comics before and after the level, "none" for none.
    std::string comixData = "none";
    std::string comixEndData = "none";
    int levelVersion = 0;
    /// 0 normal, 1 hard, 2 super hard.
    int levelDifficulty = 0;

    PreviewMechanicsDataSource mechanicsPreview;
    HornDataSource horn;
    InkWellDataSource inkwell;
    GhostDataSource ghostData;
    /// The most posters of each kind that the level may place.
    OrderedMap<std::string, int> postersLimit;
    /// A hand puts the barriers on the board before the player's eyes.
    bool isEvilHandEnabled = true;
    bool motionPriorityFree = false;
    int climbPenalty = 0;
    bool climbNeighbourOnly = false;
    ShuffleDataSource shuffleData;
    /// Nullopt if the level uses the game's default boosters.
    std::optional<StartBoosterDataSource> boosters;
    std::optional<SimplificationDataSource> simplification;
};

}  // namespace game::match3
