#pragma once

namespace game::match3 {
class Explosion;
}

namespace game::board_view {

class EffectKit;

/// The stone that a wolf is about to eat trembles in its cell until the wolf is there.
void effectWolfEatChild(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
