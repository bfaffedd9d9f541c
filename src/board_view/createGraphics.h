// The view of a level. It is attached from outside, and the level plays the same without it.
#pragma once

#include <string>

#include "board_view/effects/ExplodeForces.h"
#include "platform/base/Object.h"

namespace game::context {
class Injector;
}
namespace game::display {
class SceneryTexture;
}
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class FieldWrapper;
class IGameFieldUI;

/// The parts of a board's look that the hosting screen chooses.
struct BoardLook {
    /// Lies behind the board and fills the stage.
    Ref<display::SceneryTexture> background;
    /// The name of a font registered with TextField.
    std::string fontName;
    ExplodeForces forces = {};
};

/// Adds the level's views and sounds to the level's context, and returns the root view. The views are destroyed with
/// the level, before the rules. StoneAssets must exist; the sounds and the panels must outlive the level.
Ref<FieldWrapper> createGraphics(context::Injector& level, BoardLook look, services::SoundManager& sounds,
                                 IGameFieldUI& ui);

}  // namespace game::board_view
