#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// Limits that hold while a camera stands at a position.
struct ParsedMinMaxOnCameraDataSource {
    explicit ParsedMinMaxOnCameraDataSource(const Value& settings);

    int minimum = 0;
    int onField = 0;
    int cameraPosX = 0;
    int cameraPosY = 0;
};

/// One sort of stones that a level's generators may make.
struct ParsedStoneDataSource {
    explicit ParsedStoneDataSource(const Value& settings);

    const StoneType* type;
    /// Null for none.
    const StoneEffect* effect = nullptr;
    /// The entry's weight among the others.
    double percent;
    int level;

    /// The minimum and maximum number to keep on the board.
    int minimum;
    int onField;
    /// Both limits count the whole board, not only what the camera shows.
    bool minMaxAllField;
    /// Nullopt if the limits are the same for all cameras.
    std::optional<std::vector<ParsedMinMaxOnCameraDataSource>> minMaxOnCameras;

    /// May be dealt at the start.
    bool onStart;
    /// The move from which it may fall in.
    int startFall;
    /// Drops only during the end-of-level bonus, while leftover moves turn into bonuses.
    bool bonusStateOnly;

    /// Drops once in each period of moves, as soon as it is due, and never by weight. The moves may count from when one
    /// was collected, and together with those of all entries for the same stones.
    bool isPeriod;
    int period;
    bool isCollectPeriod;
    bool isGlobalPeriod;
    /// The maximum for one attempt, including stones on the initial board; 0 for no limit.
    int count;

    /// Whether a special arrow shows this stone.
    bool displayArt;
    /// The colours of an entry of the random kind: "red;blue,0".
    std::string rndColors;
    /// May fall more than five times in a row, although there are others.
    bool notCheckRecursion;
};

}  // namespace game::match3
