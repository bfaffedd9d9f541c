// Which stones a level deals and drops.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/levels/EaseData.h"
#include "match3/levels/ParsedStoneDataSource.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

struct BalanceStonesDataSource {
    BalanceStonesDataSource() = default;
    /// From a list of stones, or from a map with the list and what goes with it.
    explicit BalanceStonesDataSource(const Value& settings);

    /// The seed for the choice of stones; 0 uses the level's seed.
    int random = 0;
    bool weighted = false;
    /// Percent of stones that are chosen so as to make no match, and whether those that fall in are among them.
    int uniqueStonePercent = 0;
    bool fallingUniqueStones = false;
    /// The level begins with stones falling in.
    bool fallingStart = false;
    /// The entries, the likeliest first.
    std::vector<ParsedStoneDataSource> children;
};

/// Replaces the level's balance while the camera stands at the position.
struct BalanceStonesOnCameraDataSource {
    explicit BalanceStonesOnCameraDataSource(const Value& settings);

    int cameraPosX = 0;
    int cameraPosY = 0;
    BalanceStonesDataSource stones;
};

struct BalanceRunesDataSource {
    BalanceRunesDataSource() = default;
    explicit BalanceRunesDataSource(const Value& settings);

    /// The maximum number of runes on the board at once, of all types together; 0 for no limit.
    int runeOnField = 0;
    /// The entries, the likeliest first.
    std::vector<ParsedStoneDataSource> children;
};

struct DropStoneItem {
    std::string type;
    int order = 0;
    /// Empty for none.
    std::string effect = {};
};

/// The fixed sequence of stones that fall in at one cell.
struct DropStonesDataSource {
    explicit DropStonesDataSource(const Value& settings);

    int posX = 0;
    int posY = 0;
    std::vector<DropStoneItem> list;
};

struct BalanceDataSource {
    BalanceDataSource() = default;
    /// Throws std::invalid_argument for settings that can't be read.
    explicit BalanceDataSource(const Value& settings);

    void deleteAllSpecialArrows() { specialArrows.clear(); }
    void deleteSpecialArrowByKey(std::string_view arrowKey) { specialArrows.remove(arrowKey); }

    bool allowSimplification = false;
    bool easeUnique = false;
    BalanceStonesDataSource stones;
    std::vector<BalanceStonesOnCameraDataSource> stonesOnCameras;
    BalanceRunesDataSource runes;
    std::vector<DropStonesDataSource> dropStones;
    std::vector<EaseData> eases;
    /// What special arrows drop, by "WORD_X_Y".
    OrderedMap<std::string, BalanceDataSource> specialArrows;
};

}  // namespace game::match3
