#include "board_view/effects/boosterEffects.h"

#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/effectTweens.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

namespace {

/// Further than any screen reaches.
constexpr float FAR = 1000;
constexpr float FAR_SLANTED = FAR * 0.70710678F;

float flySword(EffectKit& kit, std::string_view animation, Point from, Point to, tween::Ease ease) {
    const auto sword = kit.showExplosionClip(*kit.layers->overStoneEffects, "BoosterExcalibur");
    sword->play(animation);
    return tweenExcalibur(*sword, from, to, ease);
}

}  // namespace

void effectExcalibur(EffectKit& kit, const match3::Explosion& explosion) {
    const match3::Position cell = cellOf(*explosion.stone());
    const Point target = pointOf(*explosion.stone());
    const float seconds =
        flySword(kit, "Start", target + Point{FAR_SLANTED, FAR_SLANTED}, target, tween::Ease::QuadOut);
    kit.playSound("sword_apply");
    kit.after(seconds, [&kit, cell, target] {
        kit.showExplosion(cell, "boosterExcaliburAnimation");
        flySword(kit, "End", target, target + Point{0, FAR}, tween::Ease::QuadIn);
        kit.playSound("harp_booster");
    });
}

}  // namespace game::board_view
