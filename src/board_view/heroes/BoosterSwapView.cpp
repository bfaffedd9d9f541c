/*
 * Plays the swap of two stones as a flight of the heroine's clip. An action from the timeline
 * prepares the clip and both carried stones, then books the steps with growing delays. The steps
 * run later and read _clip, _left and _right, so these must describe the same swap until the last
 * step. pickUp hides a stone's view and puts a copy in the hand; release reverses that and sends
 * the view to its new cell.
 */
#include "board_view/heroes/BoosterSwapView.h"

#include <cmath>
#include <numbers>

#include "board_view/effects/EffectKit.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/heroes/CharacterAnimationView.h"
#include "board_view/panels/BezierAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"

namespace game::board_view {

using Swap = match3::PersonageBunusSwapAnimationAction;

namespace {

/// Pixels between the board and the points where the heroine comes from and goes to.
constexpr float OFF_SCREEN = 1000;
constexpr float FLYING_SCALE = 0.7F;
/// The angle at which a stone is thrown.
constexpr float THROW_ANGLE = 0.32F * std::numbers::pi_v<float>;

}  // namespace

const ClassInfo& BoosterSwapView::info() {
    static const ClassInfo info = ClassInfo::of<BoosterSwapView, Object>("board_view.heroes.BoosterSwapView")
                                      .inject(&BoosterSwapView::_views)
                                      .inject(&BoosterSwapView::_kit)
                                      .postConstruct(&BoosterSwapView::initialise);
    return info;
}

void BoosterSwapView::initialise() {
    _views->add(this, &BoosterSwapView::execute);
}

void BoosterSwapView::execute(const Swap& action) {
    _clip = CharacterAnimationView::create("BoosterSwap");
    if (!_clip) {
        _views->show(match3::RegularSwapViewAction{action.one, action.two, action.duration()});
        return;
    }
    // The rules have swapped the stones already, so each one is still seen in the cell where the other one is now.
    const bool isOneRight = action.one->posX() > action.two->posX();
    // If action.one is now in column 4 and action.two in column 3, action.one is nowRight but is
    // still seen in column 3, so the left hand's step takes it. In a vertical swap the columns are
    // equal, and action.two counts as nowRight.
    const match3::GameStone* const nowRight = isOneRight ? action.one : action.two;
    const match3::GameStone* const nowLeft = isOneRight ? action.two : action.one;
    _right = {nowLeft, "2", pointOf(*nowRight), nullptr};
    _left = {nowRight, "1", pointOf(*nowLeft), nullptr};

    _kit->character->characterOut();  // the heroine can't stand beside the board meanwhile
    _kit->after(action.duration(), [this] { _kit->character->characterIn(); });
    _clip->touchable = false;
    _clip->setScale(FLYING_SCALE);
    _kit->layers->overStoneEffects->addChild(_clip);
    _clip->gotoAndPlay("PauseRight");
    const Point right = stationFor(_right);
    const Point left = stationFor(_left);
    const Point centre = (left + right) * 0.5F;
    // She starts 1000 pixels from the right station: an angle of 0 puts her to its right, pi to
    // its left.
    _clip->setX(right.x + std::cos(action.startAngel) * OFF_SCREEN);
    _clip->setY(right.y + std::sin(action.startAngel) * OFF_SCREEN);
    flyTo(right, Swap::ARRIVAL);

    float time = Swap::ARRIVAL;
    // Books a step at the time reached so far, then moves that time on by the step's length.
    // "Left", for example, starts at ARRIVAL + PICKING + across.
    const auto then = [&](const char* animation, float seconds, std::function<void()> step) {
        _kit->after(time, [this, animation, step = std::move(step)] {
            _clip->gotoAndPlay(animation);
            step();
        });
        time += seconds;
    };
    const float across = action.crossing();
    then("Right", Swap::PICKING, [this] { pickUp(_right); });
    then("PauseLeft", across, [=, this] { flyTo(left, across); });
    then("Left", Swap::PICKING, [this] { pickUp(_left); });
    then("PauseCenter", across / 2, [=, this] { flyTo(centre, across / 2); });
    then("Swap", Swap::SWAPPING, [] {});
    // Both releases need the clip's hands and parent, so _clip is emptied only after them. SPEED
    // is in seconds per pixel, as its product with the distance is the tween's duration.
    then("End", 0, [this, centre, flight = action.flight()] {
        release(_right, flight);
        release(_left, flight);
        CharacterAnimationView* const clip = std::exchange(_clip, nullptr).get();  // the layer keeps the clip alive
        tween::to(clip, OFF_SCREEN * Swap::SPEED, {{display::Y, centre.y + OFF_SCREEN}})
            .delay(0.3)
            .onComplete(clip, [clip] { clip->removeFromParent(true); });
    });
}

/// Where the heroine has to be for her hand to touch the stone.
Point BoosterSwapView::stationFor(const Carried& carried) const {
    // The hand's offset is measured in the clip's own space, before scaling, so it doesn't depend
    // on where the clip is. With the hand at (100, -50) and the stone at (300, 200), the station
    // is (230, 235).
    return carried.from - _clip->globalToLocal(_clip->getBoneSlot(carried.hand)->localToGlobal({})) * FLYING_SCALE;
}

void BoosterSwapView::flyTo(Point station, float seconds) {
    tween::to(_clip, seconds, {{display::X, station.x}, {display::Y, station.y}});
}

void BoosterSwapView::pickUp(Carried& carried) {
    StoneWrapper* const wrapper = _kit->stones->getStoneWrapper(carried.stone);
    // A stone without a view leaves the copy null, and then nothing is hidden.
    carried.copy = wrapper ? wrapper->clone() : nullptr;
    if (carried.copy) {
        _clip->getBoneSlot(carried.hand)->addChild(carried.copy);
        wrapper->setVisible(false);
    }
}

/// Lets the stone fly from the heroine's hand into its new cell, along a curve.
void BoosterSwapView::release(Carried& carried, float seconds) {
    if (carried.copy) {
        std::exchange(carried.copy, nullptr)->removeFromParent(true);
    }
    StoneWrapper* const wrapper = _kit->stones->getStoneWrapper(carried.stone);
    if (!wrapper) {
        return;
    }
    const Point from = _clip->parent()->globalToLocal(_clip->getBoneSlot(carried.hand)->localToGlobal({}));
    const Point to = pointOf(*carried.stone);
    // The control point lies halfway across, above the higher of the hand and the old cell. For a
    // throw of 80 pixels sideways it is raised by 40 * tan(0.32 pi), about 63 pixels.
    const Point control{(from.x + to.x) / 2,
                        std::min(from.y, carried.from.y) - std::abs(from.x - to.x) / 2 * std::tan(THROW_ANGLE)};
    wrapper->stopMoving();
    wrapper->setPosition(from);
    wrapper->setVisible(true);
    _kit->stones->wrapperToTop(*wrapper);
    const auto curve = make<BezierAnimator>(refTo(wrapper), std::array{from, control, to});
    // The tween keeps the curve alive, since the local reference ends with this call.
    tween::to(curve, seconds, {{PROGRESS, 1}})
        .ease(tween::Ease::Linear)
        .keep(curve)
        .onComplete(wrapper, [this, wrapper] { _kit->stones->wrapperToDefault(*wrapper); });
}

}  // namespace game::board_view
