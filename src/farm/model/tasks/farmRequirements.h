#pragma once

namespace game::player {
class GlobalChecker;
}  // namespace game::player

namespace game::farm {

/// Adds the requirement types "building" (so many buildings of a name, or of a tag and at least a level) and
/// "collection" (that one is completed).
void addFarmRequirements(player::GlobalChecker& checker);

}  // namespace game::farm
