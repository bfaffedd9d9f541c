/*
 * Shows climbers stepping and leaving. move() swaps a climber with the stone that it passes. fly()
 * may first wait for the exit to burst, and then chooses between flyAway(), off the screen, and
 * flyToCounter(), which continues with starEffect() and takePenalty(). Both ways dispatch
 * UPDATE_MOVES_COUNT, but at different moments. The tweens around the counter are kept in _pulse
 * and _curves, so that preDestroy() can end them.
 */
#include "board_view/mechanics/climb/ClimbViews.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectKit.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/BezierAnimator.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/panels/PanelViews.h"
#include "board_view/stones/StoneLayer.h"
#include "display/text/TextField.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/ClimbData.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/M3GameEvent.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

namespace {

// Red stands in when the stone's own kind gives no colour. The level in the name is fixed at 1.
std::string flyClipOf(const match3::GameStone& stone) {
    const match3::StoneType* const color = colorOr(stone.ownKind(), match3::StoneType::RED);
    return StoneAssets::getName(color, match3::StoneEffect::CLIMB, 1) + "_fly";
}

}  // namespace

const ClassInfo& ClimbViews::info() {
    static const ClassInfo info = ClassInfo::of<ClimbViews, Object>("board_view.mechanics.ClimbViews")
                                      .inject(&ClimbViews::_views)
                                      .inject(&ClimbViews::_ed)
                                      .inject(&ClimbViews::_kit)
                                      .inject(&ClimbViews::_ui)
                                      .postConstruct(&ClimbViews::initialise)
                                      .preDestroy(&ClimbViews::preDestroy);
    return info;
}

void ClimbViews::initialise() {
    _views->add(this, &ClimbViews::move);
    _views->add(this, &ClimbViews::fly);
}

/// Ends the tweens of the panels' counter, because the panels may outlive the level.
void ClimbViews::preDestroy() {
    _pulse.finish();
    // The list is emptied before the loop, because the completion of a curve's tween erases from
    // _curves, and that must not touch the vector being walked.
    for (const Ref<BezierAnimator>& curve : std::exchange(_curves, {})) {
        tween::Tweens::finishTweensOf(curve.get());
    }
}

void ClimbViews::move(const match3::ClimbMoveViewAction& action) {
    for (const auto& [climber, passed, start] : action.climsToMove) {
        // The climber's own position is already the one after the step, so its path runs from the
        // noted start to there. The passed stone starts from that same place and goes to its own
        // position, which makes the two cross.
        const Point from = CellsLayer::getPoint(start.x, start.y);
        _views->show(match3::PlayAnimationAction{climber, "_move"});
        _views->show(match3::MoveStoneSwapActionView{climber, from, pointOf(*climber), action.DURATION});
        _views->show(match3::MoveStoneSwapActionView{passed, pointOf(*climber), pointOf(*passed), action.DURATION});
    }
}

// Leaving the board.

/// Lets a climber fly off the board. If it breaks its exit open, it waits in its cell until that has been shown.
void ClimbViews::fly(const match3::ClimbFlyViewAction& action) {
    const match3::GameStone& stone = *action.stone;
    float wait = 0;
    if (action.exit->climb->showExplosion) {
        const EffectKit::Clip burst = _kit->showExplosion(cellOf(stone), "climb_out_destroy");
        burst->setRotation(CellsLayer::getFallRotation(action.exit->getDirection()));
        // The burst's length sets both the life of the waiting clip and the start of the flight,
        // so the climber stays in sight until it leaves.
        wait = burst->totalTime();
        const EffectKit::Clip waiting = _kit->showExplosionClip(flyClipOf(stone), EffectKit::BENEATH);
        waiting->setPosition(pointOf(stone));
        waiting->destroyAfter(wait);
    }
    // Without a burst the wait is 0. The callback holds the stone by reference and the exit by
    // pointer, so both must outlive the wait.
    _kit->after(wait, [this, &stone, exit = action.exit] {
        // The counter's place is asked for after the wait, not before. Without a target point, or
        // without a penalty to take, the climber simply leaves the screen.
        if (const std::optional<Point> counter = _ui->movesPanel().getStarTargetPoint(); counter && stone.penalti > 0) {
            flyToCounter(stone, *counter);
        } else {
            flyAway(stone, *exit);
        }
    });
}

void ClimbViews::flyAway(const match3::GameStone& stone, const match3::GameCell& exit) {
    constexpr float BEYOND_THE_EDGE = 60;
    const match3::Direction* const way = match3::Direction::invert(exit.getDirection());
    const EffectKit::Clip clip = _kit->showExplosionClip(flyClipOf(stone));
    const Point from = pointOf(stone);
    // Picks the corner of the stage on the side that the climber heads for, and brings it into the
    // coordinates of the clip's parent, in which the tween runs.
    const Point corner = clip->parent()->globalToLocal(onStage(way->x > 0 ? 1 : 0, way->y > 0 ? 1 : 0));
    // These are lengths without a sign: from x = 200 to a corner at 500 gives 360, and to a corner
    // at 0 gives 260. The sign is left to the direction.
    const Point distance{std::abs(corner.x - from.x) + BEYOND_THE_EDGE, std::abs(corner.y - from.y) + BEYOND_THE_EDGE};
    tweenClimb(*clip, from, from + match3::Direction::approximatePoint(distance, way));
    // Sent as the flight begins; on the way to the counter, takePenalty() sends it only after the
    // arrival.
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::UPDATE_MOVES_COUNT));
}

void ClimbViews::flyToCounter(const match3::GameStone& stone, Point counter) {
    constexpr float AROUND_ARRIVAL = 0.2F;
    const Ref<AccrualsEffect> balloon = AccrualsEffect::getEffectOrStar(flyClipOf(stone));
    balloon->setScale(_kit->flights->boardScale());
    const float arrival = _kit->flights->createStarTween(_kit->fieldWrapper->cellToGlobal(stone.posX(), stone.posY()),
                                                         counter, {.effect = balloon});
    // For an arrival after 1 second, the star bursts at 0.8 and the penalty is taken at 1.2.
    _kit->after(arrival - AROUND_ARRIVAL, [this, counter] { starEffect(counter); });
    _kit->after(arrival + AROUND_ARRIVAL, [this, &stone, counter] { takePenalty(stone, counter); });
}

void ClimbViews::starEffect(Point counter) {
    display::DisplayObjectContainer& layer = _kit->overPanels();
    const EffectKit::Clip burst = make<EffectAnimation>("superGemExplosion");
    burst->setPosition(layer.globalToLocal(counter));
    layer.addChild(burst);
}

void ClimbViews::takePenalty(const match3::GameStone& stone, Point counter) {
    constexpr float ABOVE_THE_SCREEN = -60;
    display::DisplayObjectContainer& layer = _kit->overPanels();
    const Point point = layer.globalToLocal(counter);

    // With the counter at (300, 100) in the layer and the top of the stage at 0, the three points
    // are (300, 100), (381, 47) and (381, -60), so the climber ends above the screen.
    const Point end{point.x + 81, layer.globalToLocal({0, 0}).y + ABOVE_THE_SCREEN};
    driftAway(_kit->showExplosionClip(layer, flyClipOf(stone)), {point, point + Point{81, -53}, end}, 1.4F,
              tween::Ease::QuadOut);
    // fly() lets only stones with a positive penalty come here, so a penalty of 3 is shown as -3.
    _views->show(match3::ShowMovesChangeAction{-stone.penalti});
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::UPDATE_MOVES_COUNT));
    pulseCounter();
}

void ClimbViews::driftAway(const Ref<display::DisplayObject>& object, std::array<Point, 3> points, float seconds,
                           tween::Ease ease) {
    const Ref<BezierAnimator> curve = _curves.emplace_back(make<BezierAnimator>(object, points));
    // Puts the object at the start of the curve at once, before the tween takes its first step.
    curve->setProgress(0);
    // The callback holds the object weakly, as it may be gone by then, and uses the curve's bare
    // pointer only to find its entry in _curves.
    tween::to(curve, seconds, {{PROGRESS, 1}})
        .ease(ease)
        .onComplete(this, [this, ended = curve.get(), drifted = Weak<display::DisplayObject>(object)] {
            if (const Ref<display::DisplayObject> gone = drifted.lock()) {
                gone->removeFromParent(true);
            }
            std::erase_if(_curves, [ended](const Ref<BezierAnimator>& each) { return each.get() == ended; });
        });
}

void ClimbViews::pulseCounter() {
    constexpr float SECONDS = 0.3F;
    display::TextField* const text = _ui->movesPanel().movesText();
    if (!text) {
        return;
    }
    _pulse.finish();  // so that the colour and size noted below are the counter's own
    const uint32_t ownColor = text->color();
    text->setColor(LOST_MOVES_RED);
    // The text grows by a fifth in 0.3 seconds and shrinks back in another 0.3; only then does its
    // own colour return.
    _pulse = tween::to(text, SECONDS, {{display::SCALE, text->scaleX() * 1.2F}})
                 .ease(tween::Ease::Linear)
                 .yoyo()
                 .repeat(1)
                 .onComplete(text, [text, ownColor] { text->setColor(ownColor); });
}

}  // namespace game::board_view
