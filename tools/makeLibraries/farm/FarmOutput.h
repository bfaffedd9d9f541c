#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::tools {

/// The farm's share of "config.game" while it is being made. It remembers which names the sources define and which
/// they use, so that a source may use a name before another one defines it.
class FarmOutput {
public:
    /// The kinds of names, as error messages call them.
    static constexpr const char* ENTITY = "entity";
    static constexpr const char* ITEM = "item";
    static constexpr const char* CONTRACT = "contract";
    static constexpr const char* TAG = "tag";
    static constexpr const char* UPGRADE = "upgrade";
    static constexpr const char* EFFECT = "effect";
    static constexpr const char* TASK = "task";
    static constexpr const char* TEXT = "text";
    static constexpr const char* ID = "id";

    Value response = Value::map({{"builder", Value::map()}});
    /// The file and the record that are being read; errors begin with it.
    std::string place;

    /// Throws std::runtime_error with the place and the message.
    [[noreturn]] void fail(std::string_view message) const;

    /// Fails for a name that is defined already.
    void define(const char* kind, const std::string& name);
    /// Defines a name that several records may share.
    void defineShared(const char* kind, const std::string& name);
    /// Notes that the name has to exist, and returns it.
    std::string use(const char* kind, const std::string& name);
    /// Throws std::runtime_error with a line for each use of a name that nothing defines.
    void checkNames() const;

    /// Appends a record to a list of "builder", or of the response itself.
    void add(std::string_view list, Value record);
    void addToResponse(std::string_view list, Value record);
    void addEntity(Value record);

    // Short forms that the sections share.

    /// The reward for {"ACTION": {"ITEM": quantity}}. The quantity of "ITEM*" grows with the action's multiplier.
    Value reward(const Value& actions);
    /// The conditions of a record's "after" (tasks) and "needs" ({"TAG": level}).
    Value requirements(const Value& record);
    /// The "effects" of a record.
    Value effects(const Value& record);
    /// Gives `target` the title `id` and, under `descriptionKey`, the description "ID_description".
    void setTexts(Value target, const std::string& id, std::string_view descriptionKey = "descr");

private:
    struct Use {
        std::string kindAndName;
        std::string place;
    };

    std::set<std::string> _defined;
    std::vector<Use> _uses;
};

/// How a level of a building is named among the UPGRADE names.
std::string upgradeName(const std::string& tag, int level);

/// A new map with the entries of both; where both have a key, the second one's value holds.
Value overlaid(const Value& base, const Value& changes);

/// The items of a "create" or "start" action: the record's "farmLevel" and the given amounts, all as costs.
Value costs(const Value& record, const Value& amounts);

}  // namespace game::tools
