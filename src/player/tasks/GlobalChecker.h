#pragma once

#include <map>
#include <string>
#include <string_view>

#include "player/tasks/GlobalRequirements.h"

namespace game::player {

/// Says whether requirements hold now. It has a checker for each type: "quest", "event", "dayofweek",
/// "weekNumberMod4" and "m3level" from the start, and those that the farm adds.
class GlobalChecker : public Object {
public:
    using Checker = bool (*)(const GlobalRequirementItem& requirement);

    static GlobalChecker& instance();

    GlobalChecker();

    /// Throws std::logic_error when the type has a checker already.
    void addChecker(std::string_view type, Checker checker);

    /// A requirement of a type without checker is logged and doesn't hold.
    bool check(const GlobalRequirements& requirements) const;
    /// The first requirement that doesn't hold; null when all do.
    const GlobalRequirementItem* reasonLock(const GlobalRequirements& requirements) const;

    /// Whether some requirement has this name or this type. An empty argument is not compared.
    static bool existRequirement(const GlobalRequirements& requirements, std::string_view name, std::string_view type);

private:
    std::map<std::string, Checker, std::less<>> _checkers;
};

}  // namespace game::player
