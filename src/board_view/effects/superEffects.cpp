/*
 * Shows the colour bomb's burst and the flashes that leave it. effectSuperFlash belongs to the
 * bomb's explosion and effectSuperChildFlash to that of a target, which finds its starting point
 * through parentExplosion. The target's view is refreshed only when its flash arrives.
 */
#include "board_view/effects/superEffects.h"

#include "board_view/effects/effectTweens.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

void effectSuperFlash(EffectKit& kit, const Explosion& explosion) {
    // Red is the last resort. The first child's colour goes before the stone's own, and if that
    // child has none, the colour found here stays.
    const StoneType* color = colorOr(explosion.stone()->ownKind(), StoneType::RED);
    if (!explosion.explosions.empty()) {
        color = colorOr(explosion.explosions.front()->stone()->ownKind(), color);
    }
    const Point point = getExplosionPoint(explosion);
    kit.showEffect(StoneAssets::color("SuperGemDestroy", color), point);
    kit.showEffect("superGemExplosion", point);
    kit.playSound("super_gem");
}

void effectSuperChildFlash(EffectKit& kit, const Explosion& explosion) {
    // Without a parent there is no point from which a flash could start, so nothing is shown.
    if (!explosion.parentExplosion) {
        return;
    }
    const GameStone& stone = *explosion.stone();
    const auto flash = kit.showExplosionClip(
        StoneAssets::color("stoneSuperFlash", colorOr(stone.ownKind(), StoneType::RED)), EffectKit::BENEATH);
    // tweenFlash returns the seconds of the flight, so the refresh and the burst wait for the hit,
    // however far the stone is.
    const float seconds = tweenFlash(*flash, getExplosionPoint(*explosion.parentExplosion), pointOf(stone));
    kit.after(seconds, [&kit, &stone] {
        kit.stones->updateStone(&stone);  // the rules may have given it a bonus
        kit.showExplosion(cellOf(stone), "superGemExplosion");
    });
}

void effectSuperSuper(EffectKit& kit, const Explosion& explosion) {
    kit.showEffect("doubleSuperGemExplosion", getExplosionPoint(explosion));
    kit.playSound("2xSuper");
}

}  // namespace game::board_view
