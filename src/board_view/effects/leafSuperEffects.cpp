/*
 * Shows a burst and a sound for the super stone itself, and a timed chain for a stone that it
 * takes: a leaf flies in, the view is refreshed, then the cell bursts. getSuperChildDuration and
 * effectSuperChild both measure from leafStartOf, so the reported wait and the steps on screen
 * agree. The delayed steps hold references to the kit and the stone, which must outlive them.
 */
#include "board_view/effects/leafSuperEffects.h"

#include "board_view/effects/effectTweens.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::Explosion;
using match3::ExplosionEffect;

namespace {

// Seconds of waiting before the leaf starts, and around its arrival.
constexpr float LEAF_PAUSE = 1.5F;
constexpr float LEAF_PAUSE_EXTRA = 0.25F;

// Without a parent explosion, the leaf starts at the explosion's own point.
Point leafStartOf(const Explosion& explosion) {
    return getExplosionPoint(explosion.parentExplosion ? *explosion.parentExplosion : explosion);
}

}  // namespace

void effectSuper(EffectKit& kit, const Explosion& explosion) {
    const ExplosionEffect* const kind = explosion.effect;
    const bool isDouble = kind == ExplosionEffect::SUPER_SUPER;
    kit.showEffect(isDouble ? "doubleSuperGemExplosion" : "superGemExplosion", getExplosionPoint(explosion));
    kit.playSound(isDouble || kind == ExplosionEffect::SUPER ? "super_gem"
                  : kind == ExplosionEffect::SUPER_BOMB      ? "bomb_gem"
                                                             : "line_gem");
}

float getSuperChildDuration(const Explosion& explosion) {
    return getFlightDuration(leafStartOf(explosion), pointOf(*explosion.stone())) + LEAF_PAUSE + LEAF_PAUSE_EXTRA;
}

void effectSuperChild(EffectKit& kit, const Explosion& explosion) {
    const match3::GameStone& stone = *explosion.stone();
    const float duration = getSuperChildDuration(explosion);
    kit.after(LEAF_PAUSE, [&kit, &stone, from = leafStartOf(explosion)] {
        // The view is looked up again after the pause, and if it is gone, no leaf is shown.
        if (kit.stones->getStoneWrapper(&stone)) {
            tweenFireball(*kit.showExplosionClip("stoneSuperLeaf"), from, pointOf(stone));
        }
    });
    kit.after(duration - LEAF_PAUSE_EXTRA, [&kit, &stone] { kit.stones->updateStone(&stone); });
    kit.after(duration + LEAF_PAUSE_EXTRA, [&kit, &stone] {
        if (kit.stones->getStoneWrapper(&stone)) {
            kit.showExplosion(cellOf(stone), "superGemExplosion");
        }
    });
}

}  // namespace game::board_view
