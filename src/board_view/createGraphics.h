// The picture of a level. It is put over the level from outside, and the level plays the same without it.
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

/// What of a board's look is up to the screen that shows it.
struct BoardLook {
    /// Lies behind the board and fills the stage.
    Ref<display::SceneryTexture> background;
    /// One that text fields know.
    std::string fontName;
    ExplodeForces forces = {};
};

/// Adds all that is seen and heard of a level to the level's context, and returns the root of it. It ends with the
/// level, before the rules do. There must be StoneAssets; the sounds and the panels must outlive the level.
Ref<FieldWrapper> createGraphics(context::Injector& level, BoardLook look, services::SoundManager& sounds,
                                 IGameFieldUI& ui);

}  // namespace game::board_view
