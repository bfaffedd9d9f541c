/*
 * Reads a level's goals from settings, compares them with each other and picks the text that
 * introduces them. The constructor stores the type, subtype and stone first, because the name, the
 * checker and the comparisons are derived from these three. A goal with boss settings builds a
 * BossSettings, which in turn reads its own list of goals through parseRequirements. Lists hold
 * their goals through shared pointers, so copying a list alone would share the goals, and
 * copyRequirements exists for separate ones.
 */
#include "match3/goals/LevelRequirement.h"

#include <algorithm>
#include <atomic>
#include <map>

#include "match3/board/SettingsReader.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "match3/goals/BossSettings.h"
#include "match3/goals/RequirementChecker.h"
#include "match3/goals/RequirementTypes.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

/// The largest count of a goal. It is so far below the largest int that additions during a level can't overflow.
constexpr int LARGEST_COUNT = 1'000'000'000;

int nextID() {
    // Counts across all goals of the process, starting with 1. The atomic increment returns the
    // new value in one step, so two threads can't get the same number.
    static std::atomic<int> made = 0;
    return ++made;
}

std::optional<std::string> textOrNothing(const Value& value) {
    return value.isNull() ? std::nullopt : std::optional(value.toText());
}

const StoneEffect* parseEffect(const Value& settings) {
    const SettingsReader reader(settings);
    // An effect may be given by "id" or by "name"; if both are present, "id" wins.
    return StoneEffect::getEffect(reader.text(reader.has("id") ? "id" : "name"));
}

}  // namespace

LevelRequirement::LevelRequirement(const Value& settings) : _settings(settings), _uniqueID(nextID()) {
    const SettingsReader reader(settings);
    _type = reader.text("type");
    _subType = textOrNothing(settings["subType"]);
    _stone = textOrNothing(settings["stone"]);
    // createName reads the three texts above, so it can't move before them.
    _name = createName();
    // The checker is chosen from a goal that is only partly built: the count, flags, area, effects
    // and boss settings are not read yet, so the choice can't depend on them.
    _checker = &RequirementChecker::of(*this);
    // Limits both directions: 2000000000 becomes 1000000000, and -2000000000 becomes -1000000000.
    count = std::clamp(reader.integer("count"), -LARGEST_COUNT, LARGEST_COUNT);
    startCount = reader.integer("startCount");
    allOnTheField = reader.flag("allOnTheField");
    _goal = reader.text("goal") == "fail";
    damage = reader.integer("damage");
    queue = reader.integer("queue");
    priority = toInt(reader.number("priority"));
    if (const Value& rectangle = reader.map("area"); !rectangle.isNull()) {
        area = Area::fromObj(rectangle);
    }
    if (!settings["effects"].isNull()) {
        // Creates the list even if the settings hold an empty one. That differs from no list at
        // all, which isSame treats as fitting any effects.
        effects.emplace();
        std::ranges::transform(reader.list("effects"), std::back_inserter(*effects), parseEffect);
    }
    if (const Value& ofBoss = settings["bossSettings"]; !ofBoss.isNull()) {
        bossSettings = std::make_shared<BossSettings>(ofBoss);
    }
}

const std::string& LevelRequirement::getKey() const {
    // The most specific text wins: the subtype, then the stone, then the type, which is the only
    // one that is not optional.
    return _subType ? *_subType : _stone ? *_stone : _type;
}

std::optional<std::string> LevelRequirement::createName() const {
    for (const std::optional<std::string>& name : {std::optional(_type), _subType, _stone}) {
        // Takes the first of type, subtype and stone that is a known requirement type. If none is
        // known, the goal has no name.
        if (name && std::ranges::find(RequirementTypes::ALL, *name) != std::end(RequirementTypes::ALL)) {
            return name;
        }
    }
    return {};
}

bool LevelRequirement::isSame(const LevelRequirement& other) const {
    // Missing effects on either side match anything, so sameness does not carry over: a goal
    // without effects can equal two goals whose effects differ from each other.
    return (!effects || !other.effects || *effects == *other.effects) && _type == other._type &&
           _subType == other._subType && _stone == other._stone;
}

bool LevelRequirement::isSpreading() const {
    // The first two are recognised by type, but destroySand by subtype, whatever its type is.
    return _type == "water" || _type == "ink_element" || _subType == "destroySand";
}

LevelRequirement* LevelRequirement::findSameRequirement(const LevelRequirement& requirement,
                                                        const LevelRequirements& list) {
    // Returns the first match in list order. The pointer doesn't share ownership, so it is valid
    // only while something still holds that goal.
    const auto found = std::ranges::find_if(list, [&](const auto& other) { return requirement.isSame(*other); });
    return found != list.end() ? found->get() : nullptr;
}

std::string_view LevelRequirement::getTxtIdByRequirements(const LevelRequirements& list) {
    static const std::map<std::string_view, std::string_view> texts = {
        {"cell_color", "colorcells_start"}, {"rune", "tickets_start"},
        {"water", "cleanup_start"},         {"ink_element", "cleanup_start"},
        {"puddle", "cleanup_start"},        {"blocker", "cleanup_start"},
        {"column", "cleanup_start"},        {"ice", "ice_start"},
        {"milk", "friends_start"},          {"poster", "posters_start"},
        {"boss_ai", "bossfight_ai_start"},  {"bonus_bonus", "mix_start"},
        {"fish", "crowns_start"},           {"boss_fight", "bossfight_start"},
    };
    // The first goal with a text decides: "milk" before "ice" gives "friends_start", the other
    // order "ice_start". Goals without a text are passed over, and an empty list ends at
    // "collect_start".
    for (const Ref<LevelRequirement>& requirement : list) {
        // Comes before the lookup by type, so a goal for motion stones gets its own text even if
        // its type is in the table.
        if (requirement->getStone() == StoneType::MOTION->name) {
            return "motion_start";
        }
        if (const auto text = texts.find(requirement->getType()); text != texts.end()) {
            return text->second;
        }
    }
    return "collect_start";
}

LevelRequirements parseRequirements(const ValueList& list) {
    LevelRequirements result;
    std::ranges::transform(list, std::back_inserter(result),
                           [](const Value& settings) { return std::make_shared<LevelRequirement>(settings); });
    return result;
}

LevelRequirements copyRequirements(const LevelRequirements& list) {
    LevelRequirements result;
    std::ranges::transform(list, std::back_inserter(result),
                           [](const auto& goal) { return std::make_shared<LevelRequirement>(*goal); });
    return result;
}

}  // namespace game::match3
