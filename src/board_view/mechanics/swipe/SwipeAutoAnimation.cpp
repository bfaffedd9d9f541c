/*
 * Plays a swipe as a chain of delayed calls: play() sets the hand on the swipe stone, startSwipe()
 * begins the slide, addStone() calls itself again until the list is used up, and finish() clears
 * the path and then repeats or completes. The next step waits in _nextStep, so killing that tween
 * halts the chain. The rope and the fading are left to the swipe view, which is given a longer
 * piece of _list at each step.
 */
#include "board_view/mechanics/swipe/SwipeAutoAnimation.h"

#include "board_view/hints/HelpersHand.h"
#include "board_view/mechanics/swipe/SwipeViewController.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/FieldTable.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/matching/Combination.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::SelectType;
using tween::Delayed;

namespace {

constexpr float START_DELAY = 1.45F;
constexpr float SWIPE_DELAY = 0.45F;
constexpr float PAUSE_BEFORE_REPEAT = 1.75F;

}  // namespace

const ClassInfo& SwipeAutoAnimation::info() {
    static const ClassInfo info = ClassInfo::of<SwipeAutoAnimation, Object>("board_view.mechanics.SwipeAutoAnimation")
                                      .inject(&SwipeAutoAnimation::_table)
                                      .inject(&SwipeAutoAnimation::_stoneLayer)
                                      .inject(&SwipeAutoAnimation::_swipeView)
                                      .preDestroy(&SwipeAutoAnimation::preDestroy);
    return info;
}

void SwipeAutoAnimation::startAnimation(const match3::Combination& combination,
                                        const Delegate<void()>& completeCallback, bool repeat, int lenght) {
    Stones list = combination.stones();
    // The allowed stones are gathered before the list is cut, so the stones of the combination
    // beyond `lenght` stay unfaded although the hand doesn't visit them.
    Stones allowed = _table->selectStones(match3::selectors::BARRIERS, SelectType::ACTIVE_FIELD);
    allowed.insert(allowed.end(), list.begin(), list.end());
    allowed.push_back(combination.stone());
    // Of 5 stones, a `lenght` of 3 keeps the first 3, while 0 or 5 keeps them all.
    if (lenght > 0 && lenght < std::ssize(list)) {
        list.resize(static_cast<size_t>(lenght));
    }
    animate(*combination.stone(), std::move(list), std::move(allowed), completeCallback, repeat);
}

void SwipeAutoAnimation::animate(const match3::GameStone& stone, Stones list, Stones allowed,
                                 const Delegate<void()>& completeCallback, bool repeat) {
    // Ends an earlier run first, so that its pending step can't go on with the new stones.
    stop();
    _stone = &stone;
    _list = std::move(list);
    _allowed = std::move(allowed);
    _completeCallback = completeCallback;
    _repeat = repeat;
    play();
}

// The completion callback isn't called here. It stays stored until the next animate() replaces it.
void SwipeAutoAnimation::stop() {
    _nextStep.kill();
    if (_helpersHand) {
        _helpersHand->stop();
    }
    if (_swipeStarted) {
        // With everything allowed and no stone held, the view undoes the fading as well as the
        // rope.
        clearPath(nullptr, match3::selectors::ALL);
    }
}

// The hand goes by cells, not by the stones' views: a boss's stones may explode before it has reached them.

void SwipeAutoAnimation::play() {
    // The stone looks released while the hand rests on it. The first addStone() shows it as held.
    if (StoneWrapper* const wrapper = _stoneLayer->getStoneWrapper(_stone)) {
        wrapper->setCapture(false);
    }
    _helpersHand->setState("swipe_start", *_stoneLayer->bottomLayer, _stoneLayer->getPoint(*_stone));
    _nextStep = Delayed::call(paced(START_DELAY), this, &SwipeAutoAnimation::startSwipe);
}

void SwipeAutoAnimation::startSwipe() {
    _swipeStarted = true;
    _count = 0;
    _helpersHand->setState("swipe_slide", *_stoneLayer->bottomLayer, _stoneLayer->getPoint(*_stone));
    _nextStep = Delayed::call(paced(SWIPE_DELAY), this, &SwipeAutoAnimation::addStone);
}

/// Adds the stone that the hand has reached to the path, and moves the hand on.
void SwipeAutoAnimation::addStone() {
    // For a list of two stones, the first call shows the swipe stone alone and sends the hand to
    // stone 0, the second draws stone 0 and the third stone 1. _count goes up when the hand sets
    // off, so the stone is drawn when the hand arrives.
    _swipeView->updateShowed(_stone, std::span(_list).first(_count), _allowed, true);
    const float seconds = paced(SWIPE_DELAY);
    if (_count == _list.size()) {
        _nextStep = Delayed::call(seconds, this, &SwipeAutoAnimation::finish);
        return;
    }
    _helpersHand->slideTo(seconds, *_stoneLayer->bottomLayer, _stoneLayer->getPoint(*_list[_count++]));
    _nextStep = Delayed::call(seconds, this, &SwipeAutoAnimation::addStone);
}

void SwipeAutoAnimation::finish() {
    _helpersHand->stop();
    // A single run leaves the swipe stone held, while a repeating one lets go of it until the next
    // round.
    clearPath(_repeat ? nullptr : _stone, match3::selectors::ALLOWED_MOVE);
    if (_repeat) {
        _nextStep = Delayed::call(PAUSE_BEFORE_REPEAT, this, &SwipeAutoAnimation::play);
    } else {
        // The member is emptied before the call, so the callback may start another animation
        // without losing the new callback.
        std::exchange(_completeCallback, {})();
    }
}

float SwipeAutoAnimation::paced(float seconds) const {
    return _speedUp ? 0.1F : seconds;
}

void SwipeAutoAnimation::clearPath(const match3::GameStone* held, const match3::StoneSelector& allowed) {
    _swipeStarted = false;
    _swipeView->updateShowed(held, {}, _table->selectStones(allowed, SelectType::ACTIVE_FIELD), true);
}

}  // namespace game::board_view
