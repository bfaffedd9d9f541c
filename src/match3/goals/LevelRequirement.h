// One goal of a level, or one limit.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "match3/generation/Area.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::match3 {

class LevelRequirement;
class StoneEffect;
struct BossSettings;
struct RequirementChecker;

using LevelRequirements = std::vector<Ref<LevelRequirement>>;

/// Shared by everything that tracks the goal, so an addition to its count is visible to all.
class LevelRequirement {
public:
    /// Throws std::invalid_argument for settings that can't be read.
    explicit LevelRequirement(const Value& settings);

    /// Unique for every goal, even among goals made from the same settings.
    int uniqueID() const { return _uniqueID; }
    /// How goals of this kind are judged. Never null: a goal of an unknown kind is never reached.
    const RequirementChecker* checker() const { return _checker; }

    /// "moves", "stone", "boss_fight" ...
    const std::string& getType() const { return _type; }
    /// Refines the type, such as "destroySand" or "effect_milk_2".
    const std::optional<std::string>& getSubType() const { return _subType; }
    /// The name of a stone's kind.
    const std::optional<std::string>& getStone() const { return _stone; }
    /// The subtype if there is one, else the stone, else the type.
    const std::string& getKey() const;
    /// The name under which the goal is displayed; nullopt if it can't be displayed.
    const std::optional<std::string>& name() const { return _name; }
    /// Any of the goal's raw settings.
    const Value& getParam(std::string_view key) const { return _settings[key]; }

    /// The required count, including what was added during play.
    int getCount() const { return count + _addCount; }
    int getStartCount() const { return startCount > 0 ? startCount : getCount(); }
    void addCountAdd(int value) { _addCount += value; }
    void addCountReset() { _addCount = 0; }

    /// Reaching it loses the level.
    bool isGoalFail() const { return _goal; }

    /// Whether both goals ask for the same things, regardless of count. A goal that names no bonuses is the same as one
    /// that does.
    bool isSame(const LevelRequirement& other) const;
    /// Whether the goal's target spreads on the board by itself.
    bool isSpreading() const;

    /// The first goal in the list for which isSame() holds; null for none.
    static LevelRequirement* findSameRequirement(const LevelRequirement& requirement, const LevelRequirements& list);
    /// The id of the text that explains these goals at the start of the level.
    static std::string_view getTxtIdByRequirements(const LevelRequirements& list);

    int count = 0;
    /// Shown at the start instead of the count while above 0.
    int startCount = 0;
    /// The goal is met when none of its targets is left on the board.
    bool allOnTheField = false;
    /// The bonuses that the goal asks for; nullopt if it names none.
    std::optional<std::vector<const StoneEffect*>> effects;
    /// The damage that one collected piece does to a boss.
    int damage = 0;
    /// The goal's position in the order of a boss's goals.
    int queue = 0;
    /// The goal's priority when targets are chosen.
    int priority = 0;
    std::optional<Area> area;
    /// Null unless this is a boss's goal.
    Ref<BossSettings> bossSettings;

private:
    std::optional<std::string> createName() const;

    Value _settings;
    int _uniqueID;
    const RequirementChecker* _checker;
    std::string _type;
    std::optional<std::string> _subType;
    std::optional<std::string> _stone;
    std::optional<std::string> _name;
    bool _goal = false;
    int _addCount = 0;
};

/// Parses goals from a list of settings.
LevelRequirements parseRequirements(const ValueList& list);
/// New goals with the same settings and counts.
LevelRequirements copyRequirements(const LevelRequirements& list);

}  // namespace game::match3
