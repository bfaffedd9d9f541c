/*
 * Flies collected pieces and posters from the board to the panels, and stars from the moves panel
 * to the board, and changes the panels' counters on arrival. View actions start most flights. They
 * all run on _targetLayer, so stage points are converted to its coordinates first. Curved flights
 * go through launch(), which lists their animator until completeStarTween() hands the effect back
 * and drops the entry. _underWay counts what still travels to a goal; updateIfSettled() corrects
 * that goal's counter only at a count of 0 and outside the timeline's cycle, so each increment
 * needs its decrement.
 */
#include "board_view/panels/PanelFlights.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/flyObjects.h"
#include "display/tree/tweenProperties.h"
#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/Poster.h"
#include "match3/explosions/Explosion.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "services/sound/SoundManager.h"
#include "services/sound/Sounds.h"

namespace game::board_view {

using display::ALPHA;
using display::SCALE;
using display::X;
using display::Y;
using match3::FlyToPanelData;
using match3::LevelRequirement;
using tween::Ease;

namespace {

constexpr float PI = std::numbers::pi_v<float>;
// Divides the duration from getDuration(), so flights to a goal take 1 / 0.9 = 1.11 to 1.6 / 0.9 =
// 1.78 seconds.
constexpr float GOAL_SPEED = 0.9F;
constexpr float GOAL_FADE = 0.25F;
constexpr float POSTER_SCALE = 0.2F;
// Counted from the start of showPosterFly(). The flight there ends after 1 + 1 = 2 seconds, so the
// poster begins to vanish 0.05 seconds before it arrives.
constexpr double DELAY_HIDE_FLYING_POSTER = 1.95;

float randomBetween(float low, float high) {
    return low + (high - low) * static_cast<float>(randomDouble());
}

/// A point beside the straight line between start and target. `share` is its distance from the start, relative to the
/// line's length.
Point aside(Point start, Point target, float turn, float share) {
    // The arguments of atan2 are x and y, not y and x, so a turn of 0 points at right angles to
    // the line and PI / 2 straight at the target. With start (0, 0) and target (0, -100) the angle
    // before the turn is 0; a turn of PI / 4 then gives the direction (0.71, -0.71).
    const Point back = start - target;
    const float angle = std::atan2(back.x, back.y) + turn;
    return start + Point{std::cos(angle), -std::sin(angle)} * (back.length() * share);
}

/// The middle point of a flight's curve. It lies near the start, so that the flight swings out before it heads for the
/// target.
Point getCeterPoint(Point start, Point target) {
    // Leaves at 45 degrees to the line, at 0.175 to 0.3 of its length. The random share keeps
    // flights between the same points from following one path.
    return aside(start, target, PI / 4, 0.25F * randomBetween(0.7F, 1.2F));
}

Point getBossCeterPoint(Point start, Point target) {
    // 2 * PI / 5 is 72 degrees, which is 18 degrees off the line. For a flight of 100 straight up,
    // the point lies about 21 to the side and 63 up.
    return aside(start, target, 2 * PI / 5, 2.0F / 3);
}

void place(display::DisplayObject& object, Point point) {
    object.setX(point.x);
    object.setY(point.y);
}

}  // namespace

const ClassInfo& PanelFlights::info() {
    static const ClassInfo info = ClassInfo::of<PanelFlights, Object>("board_view.panels.PanelFlights")
                                      .inject(&PanelFlights::_views)
                                      .inject(&PanelFlights::_field)
                                      .inject(&PanelFlights::_timeline)
                                      .inject(&PanelFlights::_builderDO)
                                      .inject(&PanelFlights::_ed)
                                      .inject(&PanelFlights::_sounds)
                                      .inject(&PanelFlights::_wrapper)
                                      .inject(&PanelFlights::_ui)
                                      .inject(&PanelFlights::_bossFightController)
                                      .inject(&PanelFlights::_bossAIController)
                                      .inject(&PanelFlights::_lCController)
                                      .postConstruct(&PanelFlights::initialise)
                                      .preDestroy(&PanelFlights::preDestroy);
    return info;
}

void PanelFlights::initialise() {
    // The layer lies over other parts of the screen and must not take their touches.
    _targetLayer->touchable = false;
    // If there is no such layer, _targetLayer stays without a parent, but the actions are still
    // handled.
    if (display::DisplayObjectContainer* const layer = _ui->accrualEffectsLayer()) {
        layer->addChild(_targetLayer);
    }
    _views->add(this, &PanelFlights::showFlyToPanel);
    _views->add(this, &PanelFlights::showPosterFly);
    _ed->addEventListener(match3::M3GameEvent::CASCADE_COMPLETE, {this, &PanelFlights::onCascadeComplete});
}

// Cancels the flights before the layer is removed, so that effects that belong to the pool are no
// longer its children by then.
void PanelFlights::preDestroy() {
    _ed->removeEventListener(match3::M3GameEvent::CASCADE_COMPLETE, {this, &PanelFlights::onCascadeComplete});
    killAllEffects();
    _targetLayer->removeFromParent(true);
}

void PanelFlights::killAllEffects() {
    tween::Tweens::killTweensOf(this);
    // The list is emptied first, while the temporary keeps the animators alive until their tweens
    // are gone.
    for (const Ref<BezierAnimator>& animator : std::exchange(_currentAnimations, {})) {
        tween::Tweens::killTweensOf(animator.get());
    }
    // Relies on putEffect() taking the child off the layer; otherwise the loop would not end.
    while (_targetLayer->numChildren() > 0) {
        AccrualsEffect::putEffect(*_targetLayer->getChildAt(0));
    }
    // Cancelled pieces never land to be counted down. Left in place, their counts would keep
    // updateIfSettled() from correcting the counters.
    _underWay.clear();
}

// Flights along a curve

float PanelFlights::getDuration(float distance, float speed) {
    // Distances up to 250 count as 1 second and those from 400 on as 1.6, before the speed divides
    // them. A distance of 300 at speed 2 takes 1.2 / 2 = 0.6 seconds. The speed must not be 0.
    return std::clamp(distance / 250, 1.0F, 1.6F) / speed;
}

float PanelFlights::boardScale() const {
    // Dividing by the layer's own scale cancels it: with the board at 0.6 and the layer at 1.2, an
    // object needs 0.5. Only the horizontal scales are compared.
    return _wrapper->globalScaleX() / _targetLayer->globalScaleX();
}

/// Starts a flight along a curve. The points are in the coordinates of _targetLayer.
Ref<BezierAnimator> PanelFlights::launch(const Ref<display::DisplayObject>& effect, Point start, Point middle,
                                         Point target) {
    place(*effect, start);
    _targetLayer->addChild(effect);
    return _currentAnimations.emplace_back(make<BezierAnimator>(effect, std::array{start, middle, target}));
}

// Ends a curved flight: hands its effect back, then drops the animator.
void PanelFlights::completeStarTween(const BezierAnimator& animator) {
    if (const Ref<display::DisplayObject> effect = animator.displayObject()) {
        AccrualsEffect::putEffect(*effect);
    }
    // This may release the last reference to the animator, so the caller must not use it
    // afterwards.
    std::erase_if(_currentAnimations, [&](const Ref<BezierAnimator>& each) { return each.get() == &animator; });
}

float PanelFlights::createStarTween(Point startPoint, Point targetPoint, StarFlight flight) {
    const Ref<display::DisplayObject> effect =
        flight.effect ? flight.effect : AccrualsEffect::getEffect(AccrualsEffect::STAR);
    const Point start = _targetLayer->globalToLocal(startPoint);
    const Point target = _targetLayer->globalToLocal(targetPoint);
    const Point bow = flight.bossAngle ? getBossCeterPoint(start, target) : getCeterPoint(start, target);
    // Up to 4 units of scatter each way, so that stars launched together spread out a little.
    const Point middle = bow + Point{randomBetween(-4, 4), randomBetween(-4, 4)};
    const Ref<BezierAnimator> animator = launch(effect, start, middle, target);
    animator->alignRotation(flight.autoRotate);

    // A given duration wins over the speed. Since 0 means "not given", a caller can't ask for an
    // instant flight.
    const float duration = flight.duration > 0 ? flight.duration : getDuration(animator->totalLength(), flight.speed);
    tween::to(effect, duration, {{SCALE, flight.scale}, {ALPHA, std::min(flight.alpha, 1.0F)}}).ease(Ease::SineIn);
    // The callback holds a bare pointer to the animator, which _currentAnimations keeps alive
    // until completeStarTween(). The landing callback runs last, when this flight is already off
    // the list, so it may start or cancel flights.
    tween::to(animator, duration, {{PROGRESS, 1}})
        .ease(Ease::SineIn)
        .onComplete(this, [this, animator = animator.get(), landed = std::move(flight.landed)] {
            completeStarTween(*animator);
            landed();
        });
    return duration;
}

void PanelFlights::showStarFromPanel(const match3::GameStone& stone, float seconds) {
    // Without a start point on the moves panel no star flies, and the caller isn't told.
    if (const std::optional<Point> start = _ui->movesPanel().getStarTargetPoint()) {
        createStarTween(*start, _wrapper->cellToGlobal(stone.posX(), stone.posY()),
                        {.duration = seconds, .scale = boardScale()});
    }
}

void PanelFlights::createEffectTweenToPanel(const Ref<display::DisplayObject>& effect, Point targetPoint,
                                            tween::Callback onComplete) {
    // The position is in the coordinates of the old parent, so it has to be converted before
    // addChild() changes the parent. An effect without a parent is taken to be placed in stage
    // coordinates.
    const Point position{effect->x(), effect->y()};
    place(*effect,
          _targetLayer->globalToLocal(effect->parent() ? effect->parent()->localToGlobal(position) : position));
    _targetLayer->addChild(effect);
    const Point target = _targetLayer->globalToLocal(targetPoint);
    tween::to(effect, 0.5, {{X, target.x}, {Y, target.y}})
        .ease(Ease::SineOut)
        .onComplete(this, [weak = Weak<display::DisplayObject>(effect), onComplete = std::move(onComplete)] {
            const Ref<display::DisplayObject> arrived = weak.lock();  // kept, because the callback may end all flights
            onComplete();
            AccrualsEffect::putEffect(*arrived);
        });
}

// What was collected

/// The first effect starts at once, the others after short random delays.
void PanelFlights::showFlyToPanel(const match3::ShowFlyToPanelAction& action) {
    int index = 0;
    for (const FlyToPanelData& data : action.explosion->flyEffects) {
        // The index also advances for entries without a goal. An entry at index 5 that draws 10
        // waits 0.01 * 5 * 10 = 0.5 seconds; one that draws 0 starts at once.
        const double delay = 0.01 * index++ * randomInt(0, 24);
        if (!data.requirement) {
            continue;
        }
        // Counted before the delay, so that a goal doesn't pass for settled while its pieces are
        // still waiting to start.
        ++_underWay[data.requirement];
        if (delay > 0) {
            tween::Delayed::call(delay, this, &PanelFlights::delayFlying, data);
        } else {
            delayFlying(data);
        }
    }
}

void PanelFlights::delayFlying(const FlyToPanelData& data) {
    // Ends the count for the waiting time. showEffectToPanel() counts the piece again for its
    // flight within this same call, so no check of the counter comes between. The two boss routes
    // don't count their flights.
    --_underWay[data.requirement];
    if (_bossFightController->isBossLevel()) {
        showEffectToBossPanel(data);
        return;
    }
    _sounds->playSound("target_fly");
    if (_bossAIController->isBossLevel()) {
        showEffectToBossAIPanel(data);
        return;
    }
    showEffectToPanel(data);
}

/// The hit is shown at the boss's hand, unless its task is still waiting for its turn. The rules have counted the
/// damage already, but the boss's health bar only changes with the hit.
void PanelFlights::showEffectToBossPanel(const FlyToPanelData& data) {
    const display::DisplayObjectContainer* const hand = _ui->heroContainer().stonesContainer();
    const auto isWaiting = [&](const match3::BossFightData& task) {
        return task.requirement.get() == data.requirement && !task.availableDamage();
    };
    // Without a hand there is nothing to aim at. In both cases the piece is dropped without a
    // flight or a sound.
    if (!hand || std::ranges::any_of(_bossFightController->active(), isWaiting)) {
        return;
    }
    const Point target = hand->localToGlobal({});
    // Holds the goal by reference, so the goal must outlive the flight. The target is kept in
    // stage coordinates, as showDamageEffect() expects.
    const auto hit = [this, &goal = *data.requirement, target] {
        _ui->bossPanel().decreaseCounter(goal);
        _ui->bossPanel().addDamage(goal.damage);
        showDamageEffect(target);
    };
    flyFromStone(data, target, {.speed = 2, .scale = boardScale(), .landed = tween::Callback::closure(this, hit)});
}

void PanelFlights::showEffectToBossAIPanel(const FlyToPanelData& data) {
    const LevelRequirement& goal = *data.requirement;
    if (const std::optional<Point> target = _ui->bossAIPanel().getTargetPoint(goal)) {
        const auto count = [this, &goal] { _ui->bossAIPanel().decreaseCounter(goal); };
        flyFromStone(data, *target,
                     {.scale = getScaleForRequirements(goal) * 0.7F, .landed = tween::Callback::closure(this, count)});
    }
}

// Replaces any effect the caller put into the flight. The stone's cell is read here, after the
// random delay, and not when the action came in. The effect starts at board size; the flight's own
// scale is the one it ends with.
void PanelFlights::flyFromStone(const FlyToPanelData& data, Point targetPoint, StarFlight flight) {
    flight.effect = AccrualsEffect::getEffectOrStar(getFlyName(data));
    flight.effect->setScale(boardScale());
    createStarTween(_wrapper->cellToGlobal(data.stone->posX(), data.stone->posY()), targetPoint, std::move(flight));
}

void PanelFlights::showEffectToPanel(const FlyToPanelData& data) {
    const LevelRequirement& goal = *data.requirement;
    const std::optional<Point> targetPoint = _ui->requirements().getPointForRequirement(goal);
    // A goal without a place on the panel gets no flight, and returning here leaves _underWay
    // untouched.
    if (!targetPoint) {
        return;
    }
    const Ref<AccrualsEffect> effect = getFlyForRequirements(data);
    effect->setScale(boardScale());
    const Point start = _targetLayer->globalToLocal(_wrapper->cellToGlobal(data.stone->posX(), data.stone->posY()));
    const Point target = _targetLayer->globalToLocal(*targetPoint);
    const Ref<BezierAnimator> animator = launch(effect, start, getCeterPoint(start, target), target);
    ++_underWay[&goal];
    if (_lCController->isRequirementComplete(goal)) {
        playHero(match3::HeroState::COLLECT_ITEM);  // she catches what completes a goal
    }

    const float duration = getDuration(animator->totalLength(), GOAL_SPEED);
    const float scale = getScaleForRequirements(goal);
    // Three tweens share the flight: one scales the effect, one moves it, and a last one waits for
    // both and then fades it. At a length of 250 the blink comes after 1.11 seconds and the
    // counter changes after 1.11 + 0.25 = 1.36.
    tween::to(effect, duration, {{SCALE, scale}}).ease(Ease::SineInOut);
    tween::to(animator, duration, {{PROGRESS, 1}}).ease(Ease::SineInOut).onComplete(this, [this, targetPoint] {
        playBlinkEffect(*targetPoint);
    });
    tween::to(effect, GOAL_FADE, {{SCALE, scale * 0.1F}, {ALPHA, 0}})
        .delay(duration)
        .ease(Ease::SineIn)
        .onComplete(this, [this, animator = animator.get(), &goal] {
            completeStarTween(*animator);
            // Counts down before decreaseCounter(), whose check for a settled goal needs this
            // piece to be gone from the count.
            if (--_underWay[&goal] == 0) {
                playHero(match3::HeroState::COLLECT_ITEM_FINISH);
            }
            decreaseCounter(goal);
        });
}

/// The poster is shown in its place for a second and then flies to its panel.
void PanelFlights::showPosterFly(const match3::PosterFlyAction& action) {
    _sounds->playSound("poster_collect");
    const std::optional<Point> targetPoint = _ui->getTargetPointForPoster();
    if (!targetPoint) {
        return;
    }
    const match3::Size size = action.poster->size();
    const match3::GameCell& corner = *action.poster->cellTopLeft();
    // A square poster takes the rotated picture too.
    const Ref<AccrualsEffect> effect =
        AccrualsEffect::getEffectOrStar(size.height > size.width ? "posterCollect" : "posterCollectRotated");
    // The centre is halfway between the first and the last cell, hence the - 1. A poster 2 wide
    // and 3 high at (1, 1) ends at cell (2, 3), so its centre is at (1.5, 2).
    const Point first = _wrapper->cellToGlobal(corner.posX(), corner.posY());
    const Point last = _wrapper->cellToGlobal(corner.posX() + size.width - 1, corner.posY() + size.height - 1);
    place(*effect, _targetLayer->globalToLocal((first + last) * 0.5F));
    effect->setScale(static_cast<float>(match3::Poster::getScaleBySize(size)) * boardScale());
    _targetLayer->addChild(effect);
    // Without a poster goal the key is null. That is harmless, because the landing looks up the
    // same key and counts it down again.
    ++_underWay[_builderDO->getRequirementByType("poster")];

    const Point target = _targetLayer->globalToLocal(*targetPoint);
    tween::to(effect, 1, {{X, target.x}, {Y, target.y}, {SCALE, POSTER_SCALE}})
        .delay(1)
        .ease(Ease::Linear)
        .onStart(this, [this] { playHero(match3::HeroState::COLLECT_POSTER); });
    // Runs from 1.95 to 2.15 seconds and aims at the same target, so the poster finishes its way
    // while it shrinks. Whose poster it is gets read at the start, because the turn may have
    // passed on by the landing.
    tween::to(effect, 0.2, {{X, target.x}, {Y, target.y}, {SCALE, 0.01}, {ALPHA, 0}})
        .delay(DELAY_HIDE_FLYING_POSTER)
        .ease(Ease::Linear)
        .onComplete(this, [this, effect = effect.get(), targetPoint, isPlayers = _field->player] {
            AccrualsEffect::putEffect(*effect);
            playHero(match3::HeroState::COLLECT_POSTER_FINISH);
            posterToPanelCompleteAndBlink(*targetPoint, isPlayers);
        });
}

void PanelFlights::posterToPanelCompleteAndBlink(Point targetPoint, bool isPlayers) {
    const LevelRequirement* const goal = _builderDO->getRequirementByType("poster");
    // Must come before decreaseCounter(), which only corrects the counter at a count of 0.
    --_underWay[goal];
    const bool isFight = _bossFightController->isBossLevel();
    if (_bossAIController->isBossLevel()) {
        // Against a boss with moves of its own, the poster counts for the side that collected it,
        // through the first of that side's goals. A side without goals gets no change.
        const match3::LevelRequirements goals = isPlayers ? _bossAIController->userReq() : _bossAIController->bossReq();
        if (!goals.empty()) {
            _ui->bossAIPanel().decreaseCounter(*goals.front());
        }
    } else if (isFight) {
        if (goal) {
            _ui->bossPanel().decreaseCounter(*goal);
        }
        _ui->updateCounters();
    } else if (goal) {
        decreaseCounter(*goal);
    }
    if (isFight) {
        showDamageEffect(targetPoint);
    } else {
        playBlinkEffect(targetPoint);
    }
}

/// The character ignores what it can't do at the moment.
void PanelFlights::playHero(const Ref<Object>& state) {
    _ed->dispatchEvent(match3::HeroEvent(match3::HeroEvent::PLAY, state));
}

void PanelFlights::showDamageEffect(Point point) {
    playHero(match3::HeroState::DAMAGE);
    playBlinkEffect(point);
    _sounds->playSound("bossfight_damage");
}

void PanelFlights::playBossClapSound() {
    if (!_sounds->hasPlayingOneOfSoundsNow(services::Sounds::NO_BOSS_CLAP_SOUNDS)) {
        _sounds->playSound("task_clap");
    }
}

void PanelFlights::playBlinkEffect(Point point) {
    const auto blink = make<EffectAnimation>("superstonesEffect");
    blink->setPosition(_targetLayer->globalToLocal(point));
    _targetLayer->addChild(blink);
}

void PanelFlights::decreaseCounter(const LevelRequirement& goal) {
    _ui->requirements().decreaseCounter(goal);
    updateIfSettled(goal);
}

void PanelFlights::onCascadeComplete(events::Event& /*event*/) {
    for (const Ref<LevelRequirement>& goal : _lCController->requirements()) {
        updateIfSettled(*goal);
    }
}

void PanelFlights::updateIfSettled(const LevelRequirement& goal) {
    // Both the last landing and the end of a cascade lead here, and they can come in either order.
    // With 3 pieces in the air the cascade's check does nothing, and the landing that brings the
    // count to 0 updates the counter. A goal without an entry gets one with 0, which counts as
    // settled.
    if (_underWay[&goal] == 0 && !_timeline->cycleStarted()) {
        _ui->requirements().updateByRequirement(goal);
    }
}

}  // namespace game::board_view
