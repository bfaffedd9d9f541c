// What stands on every farm although the server doesn't know it: the fence, the river, the chickens, the heroine, and
// the roads along which those walk.
#pragma once

namespace game::farm {

class BuilderField;

/// Adds the objects, none of which takes taps, and links the road cells. Skips an object without a configuration.
void addFixedScenery(BuilderField& field);

}  // namespace game::farm
