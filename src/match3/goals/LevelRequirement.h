// One goal of a level, or one limit.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/generation/Area.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::match3 {

class StoneEffect;

/// Shared by all who follow the goal: what one adds to its count holds for all.
class LevelRequirement {
public:
    /// Throws std::invalid_argument for settings that can't be read.
    explicit LevelRequirement(const Value& settings);

    /// "moves", "stone", "boss_fight" ...
    const std::string& getType() const { return _type; }
    const std::string& getSubType() const { return _subType; }
    /// The name of a stone's kind.
    const std::string& getStone() const { return _stone; }
    /// The first that is set of subtype, stone and type.
    const std::string& getKey() const;

    int getCount() const { return count + _addCount; }
    void addCountAdd(int value) { _addCount += value; }
    void addCountReset() { _addCount = 0; }

    int count = 0;
    /// Shown at the start instead of the count while above 0.
    int startCount = 0;
    /// Met when nothing of it is left on the board.
    bool allOnTheField = false;
    /// Reaching it loses the level.
    bool goal = false;
    /// The bonuses that it is about; nothing where it names none.
    std::optional<std::vector<const StoneEffect*>> effects;
    int damage = 0;
    /// A boss's goals come in this order.
    int queue = 0;
    int priority = 0;
    std::optional<Area> area;
    /// A map, or null.
    Value bossSettings;

private:
    std::string _type;
    std::string _subType;
    std::string _stone;
    int _addCount = 0;
};

using LevelRequirements = std::vector<Ref<LevelRequirement>>;

/// From a list of settings.
LevelRequirements parseRequirements(const ValueList& list);

}  // namespace game::match3
