/*
 * Builds the flight of a square to its target out of a start point, a winged clip and, for some, a
 * carried bonus. The child effects get the target's explosion and reach the square through
 * squareOf, which also filters out duplicates; effectPerkSquareBonus gets the parent and walks its
 * children itself. All of them end in flyPlain or flyWithBonus, and some then schedule burstLater
 * or wobbleLater for the arrival. These delayed steps keep references to the kit and the target,
 * so both must outlive the flight.
 */
#include "board_view/effects/squareEffects.h"

#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/followingTweens.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/BonusEffects.h"
#include "match3/explosions/Explosion.h"
#include "platform/tween/Tween.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneEffect;
using match3::StoneType;

namespace {

constexpr std::string_view FLY_SOUND = "square_fly_to_target";

/// The colour of the wings. Stones that aren't fruits have no wings of their own, so they get any colour.
const StoneType* squareColorOf(const GameStone& stone) {
    return colorOr(stone.countsAs(), anyColor());
}

// The same kind of name serves for a winged clip and for the bonus that tweenSquareBonus is told
// to carry.
std::string clipName(const StoneType* color, const StoneEffect* effect) {
    return StoneAssets::getName(color, effect, 1);
}

/// The explosion of the square that flies to this one. Null for a duplicate, which stands for something that is dropped
/// on a target to which a square flies already.
const Explosion* squareOf(const Explosion& explosion) {
    return explosion.stone()->duplicate ? nullptr : explosion.parentExplosion;
}

/// The bonus that was swapped with the square; the square itself if there was none.
const GameStone& partnerOf(const Explosion& square) {
    return square.mergeStone ? *square.mergeStone : *square.stone();
}

// Only a "lineSquare" looks at the stone's own effect, to tell a horizontal line from a vertical
// one. An empty or other subType, apart from "bombSquare", gives the plain SQUARE.
const StoneEffect* toStoneEffect(const Explosion& square) {
    if (square.subType == "lineSquare") {
        return StoneEffect::isHorizontal(square.stone()->effect()) ? StoneEffect::SQUARE_HORIZONTAL
                                                                   : StoneEffect::SQUARE_VERTICAL;
    }
    return square.subType == "bombSquare" ? StoneEffect::SQUARE_BOMB : StoneEffect::SQUARE;
}

/// Where the square flies: to the stone's view, or only to its place if the stone merely stands for a cell.
FlightTarget targetOf(const EffectKit& kit, const GameStone& stone) {
    return {pointOf(stone), stone.countsAs() != StoneType::RANDOM ? kit.stones->getStoneWrapper(&stone) : nullptr};
}

// Here the wings' look itself shows the effect, so nothing is hung into the clip.
void flyPlain(EffectKit& kit, const Explosion& square, const StoneEffect* effect, Point from, const GameStone& target) {
    const auto clip = kit.showExplosionClip(clipName(squareColorOf(*square.stone()), effect));
    tweenSquareNone(*clip, from, targetOf(kit, target));
    kit.playSound(FLY_SOUND);
}

// The wings come from the "_container" variant of the plain square's clip, and `bonus` names what
// is carried. The two colours are chosen separately by the caller.
void flyWithBonus(EffectKit& kit, const StoneType* color, std::string_view bonus, Point from, const GameStone& target) {
    const auto clip = kit.showExplosionClip(clipName(color, StoneEffect::SQUARE) + "_container");
    tweenSquareBonus(*clip, from, targetOf(kit, target), bonus);
    kit.playSound(FLY_SOUND);
}

/// Shows a burst at the target just before the rules remove the stone.
void burstLater(EffectKit& kit, const GameStone& target) {
    // The point is asked for when the burst starts, not when the square takes off, so the burst
    // appears where the target is by then.
    kit.after(square::BONUS_DURATION - 0.01F,
              [&kit, &target] { kit.showEffect("superstonesEffect", kit.stones->getPoint(target)); });
}

void wobbleLater(EffectKit& kit, const GameStone& target) {
    // The view is looked up after the flight, because the target may have lost it by then; in that
    // case nothing wobbles.
    kit.after(square::ANIMATION_DURATION, [&kit, &target] {
        StoneWrapper* const view = kit.stones->getStoneWrapper(&target);
        if (!view) {
            return;
        }
        constexpr double STEP = 0.2;
        int steps = 0;
        // The tweens are chained by their delays: they start at 0, 0.2, 0.4 and 0.6 seconds, each
        // as the one before ends. The last returns to a scale of 1, so the view isn't left
        // distorted after 0.8 seconds.
        for (const Point scale : {Point{1.14F, 0.86F}, {0.9F, 1.1F}, {1.05F, 0.95F}, {1, 1}}) {
            tween::to(view, STEP, {{display::SCALE_X, scale.x}, {display::SCALE_Y, scale.y}})
                .delay(STEP * steps++)
                .ease(tween::Ease::Linear);
        }
    });
}

}  // namespace

void effectSquareChild(EffectKit& kit, const Explosion& explosion) {
    if (const Explosion* const square = squareOf(explosion)) {
        // A subType marks a square that was swapped with something, which starts from the
        // explosion's point; a lone square starts from its own stone.
        const bool isPair = !square->subType.empty();
        const Point from = isPair ? getExplosionPoint(*square) : pointOf(*square->stone());
        flyPlain(kit, *square, toStoneEffect(*square), from, *explosion.stone());
    }
}

void effectSquareBonusChild(EffectKit& kit, const Explosion& explosion) {
    if (const Explosion* const square = squareOf(explosion)) {
        // The table entry for the square's effect tells which bonus it carries. Without an entry
        // the name is built with no effect at all, in the partner's colour.
        const match3::BonusEffect* const pair = match3::findBonusEffect(square->stone()->effect());
        const std::string bonus = clipName(squareColorOf(partnerOf(*square)), pair ? pair->carried : nullptr);
        // The wings take the colour of the square and the bonus that of its partner, so the two
        // may differ.
        flyWithBonus(kit, squareColorOf(*square->stone()), bonus, getExplosionPoint(*square), *explosion.stone());
        burstLater(kit, *explosion.stone());
    }
}

void effectSquareSquareChild(EffectKit& kit, const Explosion& explosion) {
    if (const Explosion* const square = squareOf(explosion)) {
        flyPlain(kit, *square, StoneEffect::SQUARE, getExplosionPoint(*square), *explosion.stone());
        // Both squares of a pair launch plain ones, so there is no burst here; the wobble shows
        // the hit if the target still has a view.
        wobbleLater(kit, *explosion.stone());
    }
}

void effectSquareBonusPerkChild(EffectKit& kit, const Explosion& explosion) {
    if (const Explosion* const square = squareOf(explosion)) {
        // The colour is fetched once and used twice, so that wings and bomb match even where
        // squareColorOf falls back to any colour.
        const StoneType* const color = squareColorOf(*square->stone());
        flyWithBonus(kit, color, clipName(color, StoneEffect::BOMB), pointOf(*square->stone()), *explosion.stone());
        burstLater(kit, *explosion.stone());
    }
}

void effectSquareSquareChildPerk(EffectKit& kit, const Explosion& explosion) {
    if (const Explosion* const square = squareOf(explosion)) {
        // As in effectSquareBonusChild, the bonus has the partner's colour, but it is a bomb
        // whatever the partner was.
        const std::string bonus = clipName(squareColorOf(partnerOf(*square)), StoneEffect::BOMB);
        flyWithBonus(kit, squareColorOf(*square->stone()), bonus, getExplosionPoint(*square), *explosion.stone());
        wobbleLater(kit, *explosion.stone());
    }
}

void effectPerkSquareBonus(EffectKit& kit, const Explosion& explosion) {
    kit.layers->removeIdleForBonusSpawn();
    kit.playSound(FLY_SOUND);
    for (const Explosion* child : explosion.explosions) {
        const GameStone& target = *child->stone();
        // squareOf isn't used on this path, so duplicates have to be skipped here.
        if (target.duplicate) {
            continue;
        }
        // The start is given for the stage and must be converted to the layer in which the clips
        // fly.
        const Point from = kit.layers->stoneEffects->globalToLocal(eitherSideOfStage());
        // Picked once for each child, so that the wings and the bomb share it.
        const StoneType* const color = anyColor();
        flyWithBonus(kit, color, clipName(color, StoneEffect::BOMB), from, target);
        burstLater(kit, target);
    }
}

}  // namespace game::board_view
