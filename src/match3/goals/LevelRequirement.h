// One goal of a level, or one limit.
#pragma once

#include <string>
#include <vector>

#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// Shared by all who follow the goal: what one adds to its count holds for all.
class LevelRequirement {
public:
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

private:
    std::string _type;
    std::string _subType;
    std::string _stone;
    int _addCount = 0;
};

using LevelRequirements = std::vector<Ref<LevelRequirement>>;

}  // namespace game::match3
