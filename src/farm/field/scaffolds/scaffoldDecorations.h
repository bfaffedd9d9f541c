// Which cloths, dust clouds, tools and bows a scaffold has, and where. `w` and `l` are the building's size in tiles. A
// decoration whose configuration is missing is left out.
#pragma once

#include <vector>

#include "farm/field/scaffolds/ScaffoldType.h"

namespace game::farm {

struct ExtraItem {
    const BuildingDO* info = nullptr;
    /// The place in tiles, from the building's origin.
    float x = 0;
    float y = 0;
    int sortPriority = 0;
    BuildPhase phase = BuildPhase::All;
};

/// The decorations for the building's parameters "scaffold", "instr1" and "instr2".
std::vector<ExtraItem> createExtraItems(const BuildingDO& building, float w, float l);
/// Tools and dust, spread over the land behind the building.
std::vector<ExtraItem> createExtraItemsForCropClear(const BuildingDO& building, float w, float l);
/// A tool on the place of each tree.
std::vector<ExtraItem> createExtraItemsForGTreeClear(const BuildingDO& building);

const char* getScaffoldSound(const BuildingDO& building);

}  // namespace game::farm
