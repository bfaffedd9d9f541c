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

/// Shared by all who follow the goal: what one adds to its count holds for all.
class LevelRequirement {
public:
    /// Throws std::invalid_argument for settings that can't be read.
    explicit LevelRequirement(const Value& settings);

    /// Its own for every goal, also for one made of the same settings.
    int uniqueID() const { return _uniqueID; }
    /// How goals of this kind are judged. Never null: a goal of an unknown kind is never reached.
    const RequirementChecker* checker() const { return _checker; }

    /// "moves", "stone", "boss_fight" ...
    const std::string& getType() const { return _type; }
    /// What the type leaves open, such as "destroySand" or "effect_milk_2".
    const std::optional<std::string>& getSubType() const { return _subType; }
    /// The name of a stone's kind.
    const std::optional<std::string>& getStone() const { return _stone; }
    /// The first that there is of subtype, stone and type.
    const std::string& getKey() const;
    /// Under which it can be shown; nothing for a goal that can't.
    const std::optional<std::string>& name() const { return _name; }
    /// Any of its settings.
    const Value& getParam(std::string_view key) const { return _settings[key]; }

    /// With what was added during play.
    int getCount() const { return count + _addCount; }
    int getStartCount() const { return startCount > 0 ? startCount : getCount(); }
    void addCountAdd(int value) { _addCount += value; }
    void addCountReset() { _addCount = 0; }

    /// Reaching it loses the level.
    bool isGoalFail() const { return _goal; }

    /// About the same things, in whatever number. A goal that names no bonuses is the same as one that does.
    bool isSame(const LevelRequirement& other) const;
    /// Whether what it is about grows on the board by itself.
    bool isSpreading() const;

    /// The first that is the same; null for none.
    static LevelRequirement* findSameRequirement(const LevelRequirement& requirement, const LevelRequirements& list);
    /// Of the text that says at the start what these goals want.
    static std::string_view getTxtIdByRequirements(const LevelRequirements& list);

    int count = 0;
    /// Shown at the start instead of the count while above 0.
    int startCount = 0;
    /// Met when nothing of it is left on the board.
    bool allOnTheField = false;
    /// The bonuses that it is about; nothing where it names none.
    std::optional<std::vector<const StoneEffect*>> effects;
    /// What one piece does to a boss.
    int damage = 0;
    /// A boss's goals come in this order.
    int queue = 0;
    /// Among targets.
    int priority = 0;
    std::optional<Area> area;
    /// Null where no boss stands behind it.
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

/// From a list of settings.
LevelRequirements parseRequirements(const ValueList& list);

}  // namespace game::match3
