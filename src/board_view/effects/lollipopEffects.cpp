#include "board_view/effects/lollipopEffects.h"

#include <cmath>

#include "board_view/cells/BonusLollipopLayer.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/effects/iceCreamEffects.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

namespace {

constexpr std::string_view SOUND = "super_gem";

/// A lollipop's head at the moment in which it shoots.
struct Head {
    Point pivot;
    const StoneType* color;
};

/// Shows the lollipop rising from below, and calls `shoot` when it is up and open.
template <std::invocable<Head> Shoot>
void rise(EffectKit& kit, const GameStone& target, Shoot shoot) {
    constexpr float INSIDE = 128;
    const Rectangle field = kit.grid->getFieldRect();
    const bool flip = pointOf(target).x >= field.x + std::ceil(field.width / 2);
    const float x = flip ? field.x + INSIDE : field.x + field.width - INSIDE;
    const auto clip = kit.showExplosionClip(*kit.lollipopLayer, "BoosterLollipopAnimation");
    tweenLollipop(*clip, {x, field.y + field.height}, {x, field.y + std::ceil(field.height / 2)}, flip);

    const StoneType* const color = colorOr(target.countsAs(), StoneType::BLUE);
    const Ref<display::Sprite> head = refTo(clip->slot("30"));
    kit.after(lollipop::DELAY_OPEN + lollipop::DELAY_EXPLODE, [&kit, head, color, shoot] {
        const Point pivot = kit.layers->stoneEffects->globalToLocal(head->localToGlobal({}));
        kit.showEffect(StoneAssets::color("boosterLollipop", color), pivot, EffectKit::BENEATH);
        shoot(Head{pivot, color});
    });
}

/// Shoots a flash at the stone. Returns the seconds until it hits.
float flash(EffectKit& kit, const Head& head, const GameStone& stone) {
    const auto clip = kit.showExplosionClip(StoneAssets::color("stoneSuperFlash", head.color), EffectKit::BENEATH);
    // The clip was drawn for the slower colour bomb, so it is played faster.
    const float seconds = tweenFlash(*clip, head.pivot, pointOf(stone));
    clip->armature()->animation().setTimeScale(seconds / lollipop::TIME_EXPLODE);
    return lollipop::TIME_EXPLODE;
}

void processExplosion(EffectKit& kit, const Head& head, const GameStone& stone) {
    kit.stones->updateStone(&stone);
    kit.after(flash(kit, head, stone), [&kit, &stone] { kit.showExplosion(cellOf(stone), "superGemExplosion"); });
}

}  // namespace

void effectLollipop(EffectKit& kit, const Explosion& explosion) {
    rise(kit, *explosion.stone(), [&kit, &explosion](const Head& head) {
        kit.playSound(SOUND);
        processExplosion(kit, head, *explosion.stone());
        for (const Explosion* child : explosion.explosions) {
            processExplosion(kit, head, *child->stone());
        }
    });
}

void effectLollipopSuper(EffectKit& kit, const Explosion& explosion) {
    rise(kit, *explosion.stone(), [&kit, &explosion](const Head& head) {
        kit.after(flash(kit, head, *explosion.stone()), [&kit, &explosion] {
            kit.showEffect("doubleSuperGemExplosion", getExplosionPoint(explosion));
            kit.playSound(SOUND);
        });
    });
}

void effectLollipopIceCream(EffectKit& kit, const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    // The explosion's own stone only stands in for the ice cream, and by the end another stone may have fallen there.
    const GameStone* const iceCream = kit.field->getStone(stone.posX(), stone.posY());
    rise(kit, stone, [&kit, &stone, iceCream](const Head& head) {
        kit.after(flash(kit, head, stone), [&kit, iceCream] {
            if (StoneWrapper* const view = kit.stones->getStoneWrapper(iceCream)) {
                view->setVisible(false);
            }
            kit.playSound(SOUND);
        });
    });
    showSweep(kit, lollipop::DELAY_OPEN + lollipop::DELAY_EXPLODE + lollipop::TIME_EXPLODE, nullptr);
}

}  // namespace game::board_view
