/*
 * Shows what boosters send onto the board: a sword, rockets and a paw. The sword sets its own
 * pace, each stage starting when the flight before it ends. Rockets and the paw follow the times
 * of the explosions instead, so that they arrive when their targets go off. Flights are drawn over
 * the panels or between points of the stage, which is why cell positions are converted first.
 */
#include "board_view/effects/boosterEffects.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/BossFlights.h"
#include "board_view/panels/PanelFlights.h"
#include "match3/board/GameField.h"
#include "match3/board/Utils.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

namespace {

/// Pixels that are more than any screen has.
constexpr float FAR = 1000;
// FAR times the cosine of 45 degrees: about 707 pixels in both x and y make a slanted way of 1000.
constexpr float FAR_SLANTED = FAR * 0.70710678F;

// Returns the seconds of the flight, after which the caller can go on.
float flySword(EffectKit& kit, std::string_view animation, Point from, Point to, tween::Ease ease) {
    const auto sword = kit.showExplosionClip(kit.overPanels(), "BoosterExcalibur");
    sword->play(animation);
    return tweenExcalibur(*sword, from, to, ease);
}

/// Shows the sword's strike at a cell; if that has a road's portal, at the portal's opening.
void showStrike(EffectKit& kit, match3::Position position) {
    const auto clip = kit.showExplosion(position, "boosterExcaliburAnimation");
    // Without a cell the clip stays where showExplosion() put it.
    if (const match3::GameCell* const cell = kit.field->getCell(position.x, position.y)) {
        clip->setPosition(CellsLayer::getPoint2(*cell));
    }
}

void startRocket(EffectKit& kit, const match3::GameStone& target, float seconds) {
    // The target's cell is read on landing, whereas the flight's end is fixed at the start. The
    // stone is held by reference and must live until then.
    const auto land = [&kit, &target] { kit.showExplosion(cellOf(target), "rocketExplosion"); };
    kit.flights->createStarTween(eitherSideOfStage(), kit.fieldWrapper->cellToGlobal(target.posX(), target.posY()),
                                 {.effect = AccrualsEffect::getEffect(StoneAssets::color("rocket_fly", anyColor())),
                                  .duration = seconds,
                                  .landed = tween::Callback::closure(&kit, land)});
}

}  // namespace

void effectExcalibur(EffectKit& kit, const match3::Explosion& explosion) {
    const match3::Position cell = cellOf(*explosion.stone());
    const Point target = kit.toOverPanels(pointOf(*explosion.stone()));
    const float seconds =
        flySword(kit, "Start", target + Point{FAR_SLANTED, FAR_SLANTED}, target, tween::Ease::QuadOut);
    kit.playSound("sword_apply");
    // Cell and target are captured by value, so the strike no longer needs the explosion.
    kit.after(seconds, [&kit, cell, target] {
        showStrike(kit, cell);
        flySword(kit, "End", target, target + Point{0, FAR}, tween::Ease::QuadIn);
        kit.playSound("harp_booster");
    });
}

void effectBossAIBonus(EffectKit& kit, const match3::Explosion& explosion) {
    kit.playSound("square_fly_to_target");
    kit.bossFlights->dropBlocker();
    for (const match3::Explosion* child : explosion.explosions) {
        // The rocket flies for as long as its target's explosion is delayed.
        startRocket(kit, *child->stone(), kit.times->getChildExplodeDelay(explosion, *child));
    }
}

void effectPawChild(EffectKit& kit, const match3::Explosion& explosion) {
    constexpr float COMING_DOWN = 0.3F;
    constexpr float MOST_TILT = 22;
    // The paw starts 0.3 seconds before the target's start delay is over: with a delay of 1
    // second, after 0.7. Its tilt is drawn between -22 and 22 degrees and turned into radians.
    kit.after(kit.times->getStoneStartEffectDurration(explosion) - COMING_DOWN, [&kit, &explosion] {
        kit.showExplosion(cellOf(*explosion.stone()), "BoosterPawAnimation")
            ->setRotation(match3::Utils::gradToRad(match3::Utils::randRange(-MOST_TILT, MOST_TILT)));
    });
}

}  // namespace game::board_view
