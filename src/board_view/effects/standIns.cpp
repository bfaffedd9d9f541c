/*
 * Replaces the flights and rolls with simpler shows built from other effects. A square's clip
 * moves straight from the parent explosion to the target, and the ice creams borrow a line's
 * effect and a double super burst.
 */
#include "board_view/effects/standIns.h"

#include <fmt/format.h>

#include "board_view/effects/blastEffects.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

// The destination is fixed at the start, so a target that moves meanwhile isn't followed. The clip
// is cleaned up when it arrives.
void standInTweenSquare(EffectAnimation& clip, Point from, Point to, float seconds) {
    clip.setPosition(from);
    tween::to(&clip, seconds, {{display::X, to.x}, {display::Y, to.y}})
        .ease(tween::Ease::QuadInOut)
        .onComplete(&clip, &EffectAnimation::clean);
}

void standInSquareChild(EffectKit& kit, const match3::Explosion& explosion) {
    const match3::Explosion* const square = explosion.parentExplosion;
    if (!square) {
        return;
    }
    const match3::StoneType* const type = square->stone()->countsAs();
    // A type that isn't regular has no clip name of its own to build, so it flies in red.
    const auto clip = kit.showExplosionClip(fmt::format("{}_effect_square_active", type->regular ? type->name : "red"));
    // The flight takes its seconds from kit.times, for the target's own explosion, so that changed
    // timings carry over to it.
    standInTweenSquare(*clip, getExplosionPoint(*square), pointOf(*explosion.stone()),
                       kit.times->getStoneStartEffectDurration(explosion));
    kit.playSound("square_fly_to_target");
}

void standInIceCreamRoll(EffectKit& kit, const match3::Explosion& explosion) {
    effectHorizontal(kit, explosion);
}

void standInIceCreamSuper(EffectKit& kit, const match3::Explosion& explosion) {
    kit.showEffect("doubleSuperGemExplosion", getExplosionPoint(explosion));
    kit.playSound("ice_cream_super");
}

}  // namespace game::board_view
