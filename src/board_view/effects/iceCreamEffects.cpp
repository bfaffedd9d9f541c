/*
 * Shows ice creams that roll across the field as balls, singly or as a sweep of the whole field.
 * The rules supply the path and timing as Roll and Sweep values; the code here turns them into
 * clips that move at an even speed and into delayed calls that change stones as the ball reaches
 * them. The single rolls move or refresh the stones on their way, while the super effect sends the
 * hero away, plays the giant cone and runs the sweep at the same time. Delayed calls keep pointers
 * to explosions and stones, which must therefore outlive the last of them.
 */
#include "board_view/effects/iceCreamEffects.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/ExploderView.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameField.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/iceCreamWays.h"
#include "match3/mechanics/CharacterController.h"

namespace game::board_view {

using display::ALPHA;
using display::X;
using display::Y;
using match3::Direction;
using match3::Explosion;
using match3::ExplosionEffect;
using match3::GameStone;
using match3::Roll;
using match3::StoneEffect;
using match3::Sweep;
using tween::Ease;

namespace {

constexpr std::string_view ROLL_SOUND = "IceCreamUsed";
constexpr std::string_view BIG_CLIP = "iceCreamStoneDouble";
// Serves both for the fade at the end of each roll and for the fade-in of a sweep's balls.
constexpr float FADE_TIME = 0.3F;

/// The places on a large ball to which stones stick, in the order in which they are filled.
constexpr std::string_view SLOTS[] = {"3",  "6",  "8",  "13", "17", "20", "21", "30", "33", "34",
                                      "40", "42", "45", "50", "53", "54", "59", "61", "63"};

Point pointOfCell(match3::Position cell) {
    return CellsLayer::getPoint(cell.x, cell.y);
}

// Plain means unblocked, of a regular kind and without a bonus. Both the pushing of stones and
// isEaten rely on this test.
bool isPlain(const GameStone& stone) {
    return stone.notBlocked() && stone.countsAs()->regular && stone.effect() == StoneEffect::NONE;
}

// A stone without a view is skipped silently.
void hide(const EffectKit& kit, const GameStone* stone) {
    if (StoneWrapper* const view = kit.stones->getStoneWrapper(stone)) {
        view->setVisible(false);
    }
}

EffectKit::Clip showRoll(EffectKit& kit, std::string_view assetId, const Roll& roll, int depth) {
    const auto clip = kit.showExplosionClip(*kit.layers->overStoneEffects, assetId, depth);
    const Point to = pointOfCell(roll.to);
    clip->setPosition(pointOfCell(roll.from));
    clip->setScaleX(roll.direction == Direction::LEFT ? -1 : 1);  // the clip is drawn rolling to the right
    // The speed has to be even, because the stones along the way are timed by a fixed delay per
    // cell.
    tween::to(clip, roll.duration(), {{X, to.x}, {Y, to.y}})
        .ease(Ease::Linear)
        .onComplete(clip.get(), &EffectAnimation::clean);
    // The fade ends with the roll: a roll of 1.2 seconds starts fading at 0.9. For a roll shorter
    // than the fade the delay is held at 0, and the clip is cleaned before it is fully
    // transparent.
    tween::to(clip, FADE_TIME, {{ALPHA, 0}}).ease(Ease::Linear).delay(std::max(roll.duration() - FADE_TIME, 0.0F));
    return clip;
}

/// Starts the roll. The clip of a single ice cream replaces the stone.
EffectKit::Clip startRoll(EffectKit& kit, const Explosion& explosion, std::string_view assetId, const Roll& roll,
                          int depth) {
    kit.playSound(ROLL_SOUND);
    // If the stone doesn't count as an ice cream, it stays visible and the ball rolls as an
    // additional clip.
    if (const GameStone& iceCream = iceCreamOf(explosion); iceCream.countsAs() == match3::StoneType::ICE_CREAM) {
        hide(kit, &iceCream);
    }
    return showRoll(kit, assetId, roll, depth);
}

void loadStones(EffectAnimation& ball, const Explosion& explosion) {
    const ArmaturePool& pool = *StoneAssets::getInstance()->armatures();
    size_t next = 0;
    for (const Explosion* child : explosion.explosions) {
        const std::string_view name = child->stone()->countsAs()->name;
        // A slot is used up only when a stone is really placed, so names without an armature leave
        // no gap. Stones beyond the 19 slots are left out.
        if (next < std::size(SLOTS) && pool.exists(name)) {
            const auto stone = make<EffectAnimation>(name, true);
            stone->stop();
            ball.slot(SLOTS[next++])->addChild(stone);
        }
    }
}

/// The ball pushes a stone ahead and towards its own lane, just before rolling over it.
void moveStone(const EffectKit& kit, const GameStone& stone, const Roll& roll) {
    StoneWrapper* const view = kit.stones->getStoneWrapper(&stone);
    // Stones that stay in place are skipped: those that are blocked, carry a bonus, have a level
    // other than 1 or can't be destroyed. The test runs when the ball is near, so it sees the
    // stone's state at that time.
    if (!view || !isPlain(stone) || stone.getLevel() != 1 || stone.isIndestructible()) {
        return;
    }
    // One cell along the roll and one cell sideways to the lane. For an upward roll in column 4, a
    // stone in column 5 gets the step (-1, -1) and one in column 3 gets (1, -1). A stone in the
    // lane itself also gets 1 sideways.
    const match3::Position step = Direction::isVertical(roll.direction)
                                      ? match3::Position{roll.from.x < stone.posX() ? -1 : 1, roll.direction->y}
                                      : match3::Position{roll.direction->x, roll.from.y < stone.posY() ? -1 : 1};
    // The difference of two cell points turns the step into pixels, so the field's origin cancels
    // out.
    const Point to = view->position() + pointOfCell(step) - pointOfCell({});
    tween::to(view, 0.27, {{X, to.x}, {Y, to.y}}).ease(Ease::Linear);
}

/// Shows what the rules have made of the stone, such as the bonus that it was given.
void updateStone(const EffectKit& kit, const GameStone& stone) {
    kit.fieldWrapper->updateStone(&stone);
    // The stone may lie outside the field's cells, in which case only the stone is refreshed.
    if (const match3::GameCell* const cell = kit.field->getCell(stone.posX(), stone.posY())) {
        kit.fieldWrapper->updateCell(*cell);
    }
}

/// The depth for a roll: on top of everything but the giant cone.
int sweepDepth(const display::DisplayObjectContainer& layer) {
    // Inserting at the index of the giant cone puts the new clip just beneath it. The layer can
    // hold other display objects too, hence the cast.
    for (int index = 0; index < layer.numChildren(); ++index) {
        const auto* const clip = dynamic_cast<const EffectAnimation*>(layer.getChildAt(index));
        if (clip && clip->id() == BIG_CLIP) {
            return index;
        }
    }
    return EffectKit::ON_TOP;
}

void showSweepRoll(EffectKit& kit, const Roll& roll, const Explosion* carried) {
    // The depth is looked up when this roll starts rather than when it was scheduled, because the
    // giant cone may have appeared in between.
    const auto ball = showRoll(kit, "iceCreamStoneRoll", roll, sweepDepth(*kit.layers->overStoneEffects));
    ball->setAlpha(0);
    tween::to(ball, FADE_TIME, {{ALPHA, 1}}).ease(Ease::Linear);
    if (carried) {
        loadStones(*ball, *carried);
    }
}

/// While the hero makes room, the two stones whirl to where the giant cone comes.
void showGathering(EffectKit& kit, Point from, Point to, float seconds) {
    const auto clip = kit.showExplosionClip(*kit.layers->overStoneEffects, "iceCreamStoneGather");
    clip->setPosition(from);
    tween::to(clip, seconds, {{X, to.x}, {Y, to.y}})
        .ease(Ease::QuadInOut)
        .onComplete(clip.get(), &EffectAnimation::clean);
}

void showBigClip(EffectKit& kit, Point point) {
    const auto clip = kit.showExplosionClip(*kit.layers->overStoneEffects, BIG_CLIP);
    clip->setPosition(point);
    clip->destroyAfter(clip->totalTime());
    // The hero returns at the moment when the cone's clip is removed.
    kit.after(clip->totalTime(), [&kit] { kit.character->characterIn(); });
    kit.playSound("ice_cream_super");
}

}  // namespace

void effectIceCreamRoll(EffectKit& kit, const Explosion& explosion) {
    const std::optional<Roll> roll = rollOf(explosion, kit.field->activeArea());
    // Without a roll nothing is shown or played.
    if (!roll) {
        return;
    }
    for (const Explosion* child : explosion.explosions) {
        // Each stone is pushed one cell's delay before its own explosion, so that it is already
        // moving when the ball arrives.
        kit.after(kit.times->getChildExplodeDelay(explosion, *child) - match3::ROLL_CELL_DELAY,
                  [&kit, child, roll] { moveStone(kit, *child->stone(), *roll); });
    }
    loadStones(*startRoll(kit, explosion, "iceCreamStoneRollScale", *roll, EffectKit::BENEATH), explosion);
}

void effectIceCreamRollBonus(EffectKit& kit, const Explosion& explosion) {
    const std::optional<Roll> roll = rollOf(explosion, kit.field->activeArea());
    if (!roll) {
        return;
    }
    for (const Explosion* child : explosion.explosions) {
        const GameStone& stone = *child->stone();
        if (stone.notBlocked() && StoneEffect::isRegularBonus(stone.effect())) {
            // The time at which the ball has passed the middle of the stone's cell: at distance 3
            // it is three cell delays plus the half-cell delay. Stones without a regular bonus
            // need no refresh.
            const float seconds =
                match3::ROLL_CELL_DELAY * explosion.getDistance(*child) + match3::ROLL_HALF_CELL_DELAY;
            kit.after(seconds, [&kit, &stone] { updateStone(kit, stone); });
        }
    }
    startRoll(kit, explosion, "iceCreamStoneRollSmall", *roll, EffectKit::ON_TOP);
}

void effectIceCreamSuper(EffectKit& kit, const Explosion& explosion) {
    const match3::Area& area = kit.field->activeArea();
    const Point middle = CellsLayer::getPoint(area.posX + area.width() / 2, area.posY + area.height() / 2);
    hide(kit, explosion.mergeStone);
    // The time the hero needs to leave sets the pace: the gathering lasts just as long, and the
    // cone appears when it ends. The sweep below doesn't depend on it and starts after its own
    // fixed delay.
    const float seconds = kit.character->characterOut();
    showGathering(kit, getExplosionPoint(explosion), middle, seconds);
    kit.after(seconds, [&kit, middle] { showBigClip(kit, middle); });
    showSweep(kit, Sweep::START_DELAY, &explosion);
    kit.playSound(ROLL_SOUND);
    kit.playSound("ice_cream_match");
}

// Schedules one ball for each strip of both passes. The roll is copied into the call, since the
// Sweep that made it is gone by then. Without `carried` the balls roll empty; otherwise each of
// them is loaded with stones from the same explosion.
void showSweep(EffectKit& kit, float startDelay, const Explosion* carried) {
    for (const Sweep::Pass pass : {Sweep::Upwards, Sweep::Leftwards}) {
        const Sweep sweep(kit.field->activeArea(), pass);
        for (int strip = 0; strip < sweep.strips(); ++strip) {
            const Roll roll = sweep.roll(strip);
            kit.after(startDelay + roll.delay, [&kit, roll, carried] { showSweepRoll(kit, roll, carried); });
        }
    }
}

// True for a plain, destroyed stone whose parent explosion is a rolling ball. The lollipop's ball
// is recognised by its start effect, the others by their effect. ICE_CREAM_ROLL_BONUS is not among
// them, so its stones don't count as eaten. The explosion must have a stone even if it has no
// parent.
bool isEaten(const Explosion& explosion) {
    const Explosion* const parent = explosion.parentExplosion;
    const bool isUnderBall = parent && (parent->effect == ExplosionEffect::ICE_CREAM_ROLL ||
                                        parent->effect == ExplosionEffect::ICE_CREAM_SUPER ||
                                        parent->startEffect == match3::StartEffect::LOLLIPOP_ICE_CREAM);
    const GameStone& stone = *explosion.stone();
    return isUnderBall && ExploderView::checkNoBlockers(explosion) && isPlain(stone) && stone.isDestroyed();
}

}  // namespace game::board_view
