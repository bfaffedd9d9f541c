/*
 * Animates stones changing places, bouncing back and merging, in answer to view actions that
 * arrive through the handlers registered in initialise. The handlers turn the stones' cells into
 * points, and moveStone ends a wrapper's current movement before it starts a tween. A stone's
 * place is read from the board when its action is shown, so the order of from and to tells whether
 * the board has already changed. Stones without a wrapper yield empty tweens, which are chained
 * like real ones.
 */
#include "board_view/stones/SwapViews.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::GameStone;
using match3::M3GameConstants;
using tween::Ease;
using tween::Tween;

namespace {

/// Pixels by which a stone moves towards a wall before it bounces back.
constexpr float BUMP = 10;

// The point of the cell that the stone holds on the board now, which can differ from where its
// view is drawn. The stone must not be null.
Point placeOf(const GameStone* stone) {
    return CellsLayer::getPoint(stone->posX(), stone->posY());
}

// Starts from wherever the wrapper is when the tween begins, and leaves other tweens on it alone.
// mergeSwap relies on this to queue a second movement.
Tween slide(StoneWrapper* wrapper, Point to, float seconds) {
    return wrapper ? tween::to(wrapper, seconds, {{display::X, to.x}, {display::Y, to.y}}).ease(Ease::Linear) : Tween();
}

// One repeat in yoyo mode is the way back, so the whole movement takes twice the tween's duration.
void andBack(Tween there) {
    there.yoyo().repeat(1);
}

}  // namespace

const ClassInfo& SwapViews::info() {
    static const ClassInfo info = ClassInfo::of<SwapViews, Object>("board_view.stones.SwapViews")
                                      .inject(&SwapViews::_views)
                                      .inject(&SwapViews::_stones)
                                      .inject(&SwapViews::_sounds)
                                      .postConstruct(&SwapViews::initialise);
    return info;
}

// Needs _views, so it is declared in info() as the step that follows injection.
void SwapViews::initialise() {
    _views->add(this, &SwapViews::playerSwap);
    _views->add(this, &SwapViews::dummySwap);
    _views->add(this, &SwapViews::oneDummySwap);
    _views->add(this, &SwapViews::mergeSwap);
    _views->add(this, &SwapViews::blockedSwap);
    _views->add(this, &SwapViews::regularSwap);
    _views->add(this, &SwapViews::move);
    _views->add(this, &SwapViews::removeBoosterMarks);
}

// The old movement is finished before the position is set, because an animator or tween that still
// ran would move the wrapper away from fromPoint.
Tween SwapViews::moveStone(const GameStone* stone, Point fromPoint, Point toPoint, float duration) {
    StoneWrapper* const wrapper = _stones->getStoneWrapper(stone);
    if (wrapper) {
        wrapper->stopMoving();
        wrapper->setPosition(fromPoint);
    }
    return slide(wrapper, toPoint, duration);
}

Tween SwapViews::swapStone(const GameStone* stone, Point fromPoint, Point toPoint, bool up) {
    // Replaces the linear ease that slide has set.
    Tween swap = moveStone(stone, fromPoint, toPoint, M3GameConstants::SWAP_DURATION).ease(Ease::QuadInOut);
    // Raised only after moveStone has finished the previous movement. The completion callback
    // returns the wrapper to its default layer, so that it doesn't stay above the others.
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(stone); wrapper && up) {
        _stones->wrapperToTop(*wrapper);
        swap.onComplete(this, [this, wrapper] { _stones->wrapperToDefault(*wrapper); });
    }
    return swap;
}

// The board has already swapped the stones: each one starts on the other's cell and ends on its
// own.
void SwapViews::playerSwap(const match3::PlayerSwapViewAction& swap) {
    swapStone(swap.one, placeOf(swap.two), placeOf(swap.one), true);
    swapStone(swap.two, placeOf(swap.one), placeOf(swap.two));
}

// The board is unchanged here, so each stone starts on its own cell, visits the other's and
// returns.
void SwapViews::dummySwap(const match3::DummySwapViewAction& swap) {
    andBack(swapStone(swap.one, placeOf(swap.one), placeOf(swap.two), true));
    andBack(swapStone(swap.two, placeOf(swap.two), placeOf(swap.one)));
    // After one SWAP_DURATION both stones have reached the far cell and turn round, which is when
    // the sound belongs.
    tween::Delayed::call(M3GameConstants::SWAP_DURATION, this, [this] { _sounds->playSound("13_swap_back"); });
}

void SwapViews::oneDummySwap(const match3::OneDummySwapViewAction& swap) {
    andBack(swapStone(swap.one, placeOf(swap.one), placeOf(swap.two), true));
}

/// The two stones change places, and then merge in the middle.
void SwapViews::mergeSwap(const match3::MergeSwapViewAction& swap) {
    constexpr float SWAP = M3GameConstants::DURATION_STONE_MOVE;
    regularSwap({swap.one, swap.two, SWAP});
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(swap.one)) {
        _stones->wrapperToTop(*wrapper);
    }
    const Point middle = (placeOf(swap.one) + placeOf(swap.two)) * 0.5F;
    // Uses slide and not moveStone, which would finish the swap that has just begun. The delay
    // equals the swap's duration, so the merge follows it directly. With places at (0, 0) and (60,
    // 0), both stones end at (30, 0).
    for (const GameStone* stone : {swap.one, swap.two}) {
        slide(_stones->getStoneWrapper(stone), middle, M3GameConstants::DURATION_SUPER_MOVE).delay(SWAP);
    }
}

void SwapViews::blockedSwap(const match3::BlockedSwapViewAction& swap) {
    // Unlike the other handlers, this one reports a stone without a wrapper, with its cell and
    // direction.
    if (!_stones->getStoneWrapper(swap.stone)) {
        Cc::error(fmt::format("BlockedSwapViewAction stoneWrapper == null x:{}, y: {}, dir: {}", swap.stone->posX(),
                              swap.stone->posY(), swap.direction->name));
        return;
    }
    const Point home = placeOf(swap.stone);
    const Point wall = home + match3::Direction::approximatePoint({BUMP, BUMP}, swap.direction);
    // Half the duration for each way makes the whole bump last DURATION_STONE_MOVE.
    andBack(moveStone(swap.stone, home, wall, M3GameConstants::DURATION_STONE_MOVE / 2));
}

// Like playerSwap it expects the board to be swapped already, but it runs at constant speed,
// raises neither stone and takes its duration from the action.
void SwapViews::regularSwap(const match3::RegularSwapViewAction& swap) {
    moveStone(swap.one, placeOf(swap.two), placeOf(swap.one), swap.duration);
    moveStone(swap.two, placeOf(swap.one), placeOf(swap.two), swap.duration);
}

void SwapViews::move(const match3::MoveStoneSwapActionView& move) {
    moveStone(move.stone, move.fromPoint, move.toPoint, move.duration);
}

void SwapViews::removeBoosterMarks(const match3::RemoveBoosterMarksAction& action) {
    for (const GameStone* stone : action.stones) {
        StoneWrapper* const wrapper = _stones->getStoneWrapper(stone);
        // Only a wrapper that carries a mark goes back to its default layer; the others stay where
        // they are.
        if (auto* const mark = wrapper ? wrapper->getChildByName(action.BOOSTER_MARK_NAME) : nullptr) {
            mark->removeFromParent(true);
            _stones->wrapperToDefault(*wrapper);
        }
    }
}

}  // namespace game::board_view
