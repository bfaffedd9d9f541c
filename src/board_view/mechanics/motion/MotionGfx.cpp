/*
 * Plays a motion stone's animations from a queue, one at a time. playAnimation adds a request and
 * starts the queue if it is at rest; playFromQueue then serves the first entry, which stays in the
 * queue until its animation has ended. Completion callbacks pop it and move on. The busy flag
 * keeps beginCreate from putting the idle animation over a running one, and the MotionLook decides
 * on variants, turning, sounds and the way of eating.
 */
#include "board_view/mechanics/motion/MotionGfx.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameStone.h"
#include "match3/mechanics/motion/MotionViewActions.h"
#include "platform/base/Utf8.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"

namespace game::board_view {

using match3::Direction;
using match3::MOTION_STONE_COLLECT;
using tween::Delayed;

namespace {

/// The direction with whose name an id begins; null for none.
const Direction* directionIn(std::string_view animId) {
    return Direction::getDirectionByName(animId.substr(0, animId.find('_')));
}

/// "motion_stone_left_start" for "LEFT_start".
std::string getAnimId(std::string_view animId, bool mirrorsRight) {
    const Direction* const direction = directionIn(animId);
    if (!direction) {
        return std::string(animId);
    }
    const Direction* const side = mirrorsRight && direction == Direction::RIGHT ? Direction::LEFT : direction;
    // The rest of the id is cut by the length of the original name, not the mirrored one:
    // "RIGHT_start" becomes "motion_stone_left_start" when mirrored.
    return fmt::format("motion_stone_{}{}", utf8::lowerCase(side->name), animId.substr(direction->name.size()));
}

}  // namespace

std::string MotionGfx::typePostfixOf(const match3::GameStone& stone) {
    constexpr std::string_view PREFIX = "effect_motion";
    const std::string_view effect = stone.effect()->name;
    // "effect_motion_3" gives "_3".
    return std::string(effect.starts_with(PREFIX) ? effect.substr(PREFIX.size()) : "_1");
}

void MotionGfx::setStone(const match3::GameStone& stone) {
    _typePostfix = _look.hasVariants ? typePostfixOf(stone) : "";
    if (const match3::MotionStoneInfo* const motion = stone.getInfo().motion(); motion && _look.turns) {
        _direction = motion->direction;
    }
    // The view still has its former level here, so a drop from 3 to 1 is noted as 2.
    // playCollectSound uses it up later.
    if (stone.getLevel() < level()) {
        _levelChange = level() - stone.getLevel();
        _playedEat = false;
    }
}

void MotionGfx::beginCreate() {
    if (!_isBusy) {
        setGfx("motion" + _typePostfix, true);
        ArmatureGfx::beginCreate();
        gotoAndPlay("motion_stone_idle");
    }
}

void MotionGfx::destroy() {
    ArmatureGfx::destroy();
    tween::Tweens::killTweensOf(this);
    _animationQueue.clear();
    // If this stayed set, beginCreate would do nothing when the view is used again.
    _isBusy = false;
}

Ref<BaseStoneGfx> MotionGfx::clone() const {
    const auto copy = make<MotionGfx>(_look);
    copy->_typePostfix = _typePostfix;
    copy->_direction = _direction;
    return applyBaseCloneParams(copy);
}

void MotionGfx::gotoAndPlay(std::string_view name, Next next) {
    if (_look.turns) {
        setScaleX(_direction == Direction::RIGHT ? -1 : 1);
    }
    const std::string animation = std::string(name) + _typePostfix;
    _totalTime = _armatureObj.play(animation);
    // Without a next step the callback is cleared, so one left by an earlier animation can't fire.
    _armatureObj.onComplete(next && _totalTime > 0 ? Delegate<void()>(this, next) : Delegate<void()>());
    if (_totalTime == 0) {
        Cc::error(fmt::format("A motion stone has no animation \"{}\"", animation));
        // No completion would come for a missing animation, so the step runs directly and the
        // queue doesn't stall.
        if (next) {
            (this->*next)();
        }
    }
}

// The queue.

float MotionGfx::playAnimation(std::string_view animId) {
    // The entry being played counts as queued too, so a second request to eat is dropped until the
    // first has been erased or popped.
    if (_armatureObj && (animId != MOTION_STONE_COLLECT || std::ranges::count(_animationQueue, animId) == 0)) {
        _animationQueue.emplace_back(animId);
        if (!_isBusy) {
            playFromQueue();
        }
    }
    return _totalTime;
}

void MotionGfx::playFromQueue() {
    constexpr double IDLE_DELAY = 0.05;
    _isBusy = !_animationQueue.empty();
    if (!_isBusy) {
        // If a new request arrives within this pause, the busy flag is set again and beginCreate
        // leaves its animation alone. The flag is already clear when the event goes out, so a
        // listener can start the next animation straight away.
        Delayed::call(IDLE_DELAY, this, &MotionGfx::beginCreate);
        dispatchEventWith(display::Event::COMPLETE);
        return;
    }
    const std::string animId = _animationQueue.front();
    const Direction* const direction = directionIn(animId);
    // The turn pops nothing. When it ends, playFromQueue meets the same entry again, now with a
    // matching direction, and plays it.
    if (_look.turns && Direction::isHorizontal(direction) && direction != _direction) {
        const Direction* const facing = std::exchange(_direction, direction);
        gotoAndPlay("motion_stone_flip", &MotionGfx::playFromQueue);
        setScaleX(facing == Direction::RIGHT ? -1 : 1);  // the turn begins in the former direction
        return;
    }
    if (animId == MOTION_STONE_COLLECT) {
        playCollectSound();
    } else if (animId.ends_with("_blocker")) {
        playSound("motion_blocker");
    }
    if (animId == MOTION_STONE_COLLECT && _look.collectsInLine) {
        gotoAndPlay("motion_stone_collect_start", &MotionGfx::collectStartComplete);
    } else {
        gotoAndPlay(getAnimId(animId, _look.turns), &MotionGfx::moveComplete);
    }
}

void MotionGfx::moveComplete() {
    _animationQueue.pop_front();
    playFromQueue();
}

/// Goes on with the eating animation as long as more requests for it are queued.
void MotionGfx::collectStartComplete() {
    constexpr double LINE_SECONDS = 0.2;
    // On the first call the request being served is still queued, so the middle part plays for 0.2
    // seconds. completCollectLine then erases it and calls again; the count is now 0 and the end
    // part follows.
    if (std::ranges::count(_animationQueue, MOTION_STONE_COLLECT) > 0) {
        gotoAndPlay("motion_stone_collect_line");
        Delayed::call(LINE_SECONDS, this, &MotionGfx::completCollectLine);
    } else {
        // The request is already erased, so the queue goes on without a pop. Requests made during
        // the end part begin a new round.
        gotoAndPlay("motion_stone_collect_end", &MotionGfx::playFromQueue);
    }
}

void MotionGfx::completCollectLine() {
    std::erase(_animationQueue, MOTION_STONE_COLLECT);
    collectStartComplete();
}

void MotionGfx::playCollectSound() {
    // With graded sounds, the first eating after a drop of 2 or more levels sounds as multi, after
    // a smaller one as single. Further ones use the add sound until setStone notes another drop.
    const bool isMulti = std::exchange(_levelChange, 0) > 1;
    playSound(!_look.gradedSounds               ? "muse_move"
              : std::exchange(_playedEat, true) ? "motion_move_add"
              : isMulti                         ? "motion_move_multi"
                                                : "motion_move_single");
}

void MotionGfx::explode() {
    constexpr float CUT_SHORT = 0.05F;
    if (_look.playsFinish && _armatureObj) {
        // Given no next step, this also replaces the callback that would have carried the queue
        // on.
        gotoAndPlay("motion_stone_finish");
        _explodeDuration = _look.waitsForFinish ? _totalTime - CUT_SHORT : 0;
    }
}

}  // namespace game::board_view
