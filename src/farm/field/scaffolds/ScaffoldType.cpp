/*
 * Finds the table entry that a building's "scaffold" parameter names exactly, and hands out a
 * pointer to it.
 */
#include "farm/field/scaffolds/ScaffoldType.h"

#include "farm/model/config/BuildingDO.h"
#include "platform/util/Cc.h"

namespace game::farm {

const ScaffoldType* ScaffoldType::of(const BuildingDO& info) {
    // Static, because the entry must outlive the call: DiderScaffoldController keeps a reference
    // to one.
    static constexpr ScaffoldType TYPES[]{
        {"scaffold", "scaffold", Cover::WhenFinished, true, "scaffold_clothBow"},
        {"fence", "fenceUpgrade", Cover::FromStart, false, "scaffold_clothBow"},
        {"fencewo", "fenceUpgrade", Cover::WhenFinished, false, "scaffold_clothBow"},
        {"ropes", "ropeFence", Cover::None, true, "scaffold_balloon"},
        {"clouds", "", Cover::None, true, "scaffold_bow"},
    };
    const std::string wanted = textOf(info.params.getParam("scaffold"));
    for (const ScaffoldType& type : TYPES) {
        if (type.name == wanted) {
            return &type;
        }
    }
    // An empty value is the normal case of a building without a scaffold, so only other misses are
    // logged.
    if (!wanted.empty()) {
        Cc::error("Unknown scaffold type " + wanted);
    }
    return nullptr;
}

}  // namespace game::farm
