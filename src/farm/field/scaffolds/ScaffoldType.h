#pragma once

#include <string_view>

namespace game::farm {

struct BuildingDO;

/// When a decoration of a scaffold is there: all the time, from the start of the work, or from its end.
enum class BuildPhase { All, Start, Finish };

/// One value of a building's parameter "scaffold".
struct ScaffoldType {
    enum class Cover { None, FromStart, WhenFinished };

    /// Null for a building without the parameter. An unknown value is logged, and gives null as well.
    static const ScaffoldType* of(const BuildingDO& info);

    bool isRopes() const { return name == "ropes"; }

    std::string_view name;
    /// How the armatures of its border pieces begin; empty where it has none.
    std::string_view border;
    /// When cloths stand in the place of the building.
    Cover cover;
    bool hasTools;
    /// The configuration of what shows that the work is done.
    std::string_view finishSign;
};

}  // namespace game::farm
