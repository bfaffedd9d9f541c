#include "board_view/stones/SwapViews.h"

#include "board_view/cells/CellsLayer.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::GameStone;
using match3::M3GameConstants;
using tween::Ease;

namespace {

constexpr float MERGE_SECONDS = 0.25F;
constexpr float BUMP = 10;

Point placeOf(const GameStone* stone) {
    return CellsLayer::getPoint(stone->posX(), stone->posY());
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

void SwapViews::initialise() {
    _views->add(this, &SwapViews::playerSwap);
    _views->add(this, &SwapViews::dummySwap);
    _views->add(this, &SwapViews::oneDummySwap);
    _views->add(this, &SwapViews::mergeSwap);
    _views->add(this, &SwapViews::blockedSwap);
}

void SwapViews::move(const GameStone* stone, Point from, Point to, float seconds, Ease ease) {
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(stone)) {
        wrapper->setCurrentAnimator(nullptr);
        wrapper->setPosition(from);
        tween::to(wrapper, seconds, {{display::X, to.x}, {display::Y, to.y}}).ease(ease);
    }
}

void SwapViews::moveOnTop(const GameStone* stone, Point from, Point to) {
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(stone)) {
        _stones->wrapperToTop(*wrapper);
        move(stone, from, to, M3GameConstants::SWAP_DURATION, Ease::QuadInOut);
        tween::Delayed::call(M3GameConstants::SWAP_DURATION, wrapper,
                             [this, wrapper] { _stones->wrapperToDefault(*wrapper); });
    }
}

void SwapViews::playerSwap(const match3::PlayerSwapViewAction& swap) {
    moveOnTop(swap.one, placeOf(swap.two), placeOf(swap.one));
    move(swap.two, placeOf(swap.one), placeOf(swap.two), M3GameConstants::SWAP_DURATION, Ease::QuadInOut);
}

void SwapViews::dummySwap(const match3::DummySwapViewAction& swap) {
    const Point one = placeOf(swap.one);
    const Point two = placeOf(swap.two);
    moveOnTop(swap.one, one, two);
    move(swap.two, two, one, M3GameConstants::SWAP_DURATION, Ease::QuadInOut);
    tween::Delayed::call(M3GameConstants::SWAP_DURATION, this, [this, swap, one, two] {
        _sounds->playSound("13_swap_back");
        moveOnTop(swap.one, two, one);
        move(swap.two, one, two, M3GameConstants::SWAP_DURATION, Ease::QuadInOut);
    });
}

void SwapViews::oneDummySwap(const match3::OneDummySwapViewAction& swap) {
    const Point one = placeOf(swap.one);
    const Point two = placeOf(swap.two);
    moveOnTop(swap.one, one, two);
    tween::Delayed::call(M3GameConstants::SWAP_DURATION, this,
                         [this, swap, one, two] { moveOnTop(swap.one, two, one); });
}

void SwapViews::mergeSwap(const match3::MergeSwapViewAction& swap) {
    const Point one = placeOf(swap.one);
    const Point two = placeOf(swap.two);
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(swap.one)) {
        _stones->wrapperToTop(*wrapper);
    }
    move(swap.one, two, one, M3GameConstants::DURATION_STONE_MOVE, Ease::Linear);
    move(swap.two, one, two, M3GameConstants::DURATION_STONE_MOVE, Ease::Linear);
    tween::Delayed::call(M3GameConstants::DURATION_STONE_MOVE, this, [this, swap, one, two] {
        const Point middle = (one + two) * 0.5F;
        move(swap.one, one, middle, MERGE_SECONDS, Ease::Linear);
        move(swap.two, two, middle, MERGE_SECONDS, Ease::Linear);
    });
}

void SwapViews::blockedSwap(const match3::BlockedSwapViewAction& swap) {
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(swap.stone)) {
        const Point home = placeOf(swap.stone);
        const Point way{static_cast<float>(swap.direction->x), static_cast<float>(swap.direction->y)};
        const Point wall = home + way * BUMP;
        wrapper->setPosition(home);
        tween::to(wrapper, M3GameConstants::DURATION_STONE_MOVE / 2, {{display::X, wall.x}, {display::Y, wall.y}})
            .ease(Ease::Linear)
            .yoyo()
            .repeat(1);
    }
}

}  // namespace game::board_view
