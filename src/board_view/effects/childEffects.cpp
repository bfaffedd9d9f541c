/*
 * Shows what flies from an exploded stone to the one that it sets off: a key, a horn's wave or a
 * charge of energy. Each effect first checks that there is a source and, for keys and energy, that
 * the target is of a fitting kind; otherwise nothing is shown. Then a clip is sent from the source
 * to the target, and a delayed call shows the arrival. These calls look at the target's state at
 * that later moment, so the stone must still exist.
 */
#include "board_view/effects/childEffects.h"

#include "board_view/effects/effectTweens.h"
#include "board_view/effects/followingTweens.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"
#include "match3/board/MotionSwap.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

namespace {

bool needsKey(const match3::GameField& field, const GameStone& stone) {
    const match3::GameCell* const cell = field.getCell(stone.posX(), stone.posY());
    // Besides locks and ghosts, any stone on a motion cell qualifies.
    return stone.ownKind() == StoneType::LOCK || stone.ownKind() == StoneType::GHOST || (cell && cell->isMotion());
}

/// Whether the motion stone's last step was a real one, not just eating.
bool hasMovedOn(const GameStone& stone) {
    const match3::MotionStoneInfo* const motion = stone.getInfo().motion();
    // swapIndex counts from 1, so it has to lie between 1 and the number of swaps. With 3 swaps,
    // an index of 3 reads swaps[2], while 0 and 4 mean that there is no last step.
    if (!motion || !motion->created || motion->swapIndex < 1 || motion->swapIndex > std::ssize(motion->swaps)) {
        return false;
    }
    const match3::MotionSwap* const swap = motion->swaps[static_cast<size_t>(motion->swapIndex - 1)];
    return swap && swap->getMotionType() != "eat";
}

}  // namespace

void effectKeyChild(EffectKit& kit, const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    const Explosion* const key = explosion.parentExplosion;
    if (!key || explosion.effect == match3::ExplosionEffect::BARRIER || !needsKey(*kit.field, stone)) {
        return;
    }
    // A bonus created by the key's explosion decides the colour; without one it is what the key
    // stone counts as. If that gives no colour, any will do.
    const StoneType* const color =
        colorOr(key->createdBonus ? key->createdBonus->ownKind() : key->stone()->countsAs(), anyColor());
    // The flight takes the target's own start delay, so the key arrives as the explosion begins.
    const float seconds = kit.times->getStoneStartEffectDurration(explosion);
    const auto clip =
        kit.showExplosionClip(StoneAssets::getName(color, match3::StoneEffect::KEY, key->stone()->getLevel()));
    tweenSquare(*clip, pointOf(*key->stone()), {pointOf(stone)}, seconds);
    kit.after(seconds, [&kit, &stone] {
        // Only a lock bursts visibly on arrival; for ghosts and motion cells the key just ends its
        // flight.
        if (stone.ownKind() == StoneType::LOCK) {
            kit.showExplosion(cellOf(stone), "superGemExplosion");
        }
    });
    kit.playSound("key_fly");
}

void effectHornChild(EffectKit& kit, const Explosion& explosion) {
    const GameStone* const horn = explosion.parentStone;
    if (!horn) {
        return;
    }
    // The horn may have no view any more; the wave flies all the same.
    if (const StoneWrapper* const wrapper = kit.stones->getStoneWrapper(horn); wrapper && wrapper->view()) {
        wrapper->view()->playAnimation("Wave");
    }
    const GameStone& stone = *explosion.stone();
    const float seconds = tweenFireball(*kit.showExplosionClip("ruporWave"), pointOf(*horn), pointOf(stone));
    kit.after(seconds, [&kit, &stone] { kit.showExplosion(cellOf(stone), "superGemExplosion"); });
}

void effectEnergyChild(EffectKit& kit, const Explosion& explosion) {
    constexpr Point ADD_POINT{-18, -25};
    const GameStone& stone = *explosion.stone();
    StoneWrapper* const view = kit.stones->getStoneWrapper(&stone);
    // Energy goes only to a motion stone that can be seen, since the tween is given its wrapper
    // along with the point.
    if (!explosion.parentExplosion || stone.countsAs() != StoneType::MOTION || !view || !view->visible()) {
        return;
    }
    const GameStone& energy = *explosion.parentExplosion->stone();
    const StoneType* const color = colorOr(energy.ownKind(), anyColor());
    const auto clip = kit.showExplosionClip(StoneAssets::getName(color, match3::StoneEffect::ENERGY, 1));
    const float seconds = tweenEnergy(*clip, pointOf(energy), {pointOf(stone), view}, ADD_POINT);
    kit.playSound("key_fly");
    kit.after(seconds, [&kit, &stone] {
        // Asked on arrival and not at the start, so that a step made during the flight counts. The
        // effect is then shown where the stone is by that time.
        if (hasMovedOn(stone)) {
            kit.showEffect("superstonesEffect", kit.stones->getPoint(stone));
        }
    });
}

}  // namespace game::board_view
