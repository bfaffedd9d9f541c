/*
 * Draws the rails of swap blocks, and posts where rails meet. Each view remembers the cell in
 * which it is shown, which during a move is still the old one. A move slides the rails and takes
 * away the posts at the old cells; when it is over, the cells are renewed and the posts worked out
 * again. Moves of platforms use the same two steps from outside, hideMovedCorners() and then
 * updateCells().
 */
#include "board_view/mechanics/swapblocks/SwapblockLayer.h"

#include <algorithm>

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/mechanics/swapblocks/SwapblockAnimator.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameCell.h"
#include "match3/mechanics/swapblocks/SwapblockController.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::Direction;
using match3::GameCell;
using match3::Swapblock;

namespace {

constexpr float CORNER_SCALE = 0.5F;
constexpr float HIDDEN_CORNER_SCALE = 0.05F;

// Each rail sits half a cell from the sprite's origin, towards its side, so moving the sprite
// moves all rails of the block.
Ref<display::Sprite> createRails(const match3::SwapblockData& data) {
    const auto rails = make<display::Sprite>();
    for (const Direction* side : data.conformation) {
        const auto rail = make<EffectAnimation>(data.movable ? "SwapblockDynamic" : "SwapblockStatic", true);
        rail->setRotation(CellsLayer::getFallRotation(side));
        rail->setPosition(Direction::approximatePoint({CellsLayer::CELL / 2, CellsLayer::CELL / 2}, side));
        rails->addChild(rail);
    }
    return rails;
}

}  // namespace

const ClassInfo& SwapblockLayer::info() {
    static const ClassInfo info = ClassInfo::of<SwapblockLayer, BaseCellLayer>("board_view.mechanics.SwapblockLayer")
                                      .inject(&SwapblockLayer::_swapblockController)
                                      .inject(&SwapblockLayer::_views)
                                      .inject(&SwapblockLayer::_visibilityController)
                                      .postConstruct(&SwapblockLayer::initialise)
                                      .preDestroy(&SwapblockLayer::preDestroy);
    return info;
}

void SwapblockLayer::preDestroy() {
    tween::Tweens::killTweensOf(this);
    for (const Ref<SwapblockAnimator>& animator : _animators) {
        tween::Tweens::killTweensOf(animator.get());
    }
}

void SwapblockLayer::initialise() {
    _views->add(this, &SwapblockLayer::move);
    for (const Swapblock* block : _swapblockController->getSwapblocks()) {
        const Ref<display::Sprite> view = createRails(*block->data);
        CellsLayer::place(*view, block->currentCell->posX(), block->currentCell->posY());
        addChild(view);
        // The cell is stored apart from block->currentCell, because the block may already be
        // elsewhere while its view is still on the way.
        _swapViews.push_back({block, block->currentCell, view});
    }
    // The first posts appear at full size, without growing.
    updateCorners(false);
}

// Null if the block has no view here.
display::Sprite* SwapblockLayer::getSwapblockView(const Swapblock* swapblock) const {
    const auto found = std::ranges::find(_swapViews, swapblock, &SwapblockView::swapblock);
    return found != _swapViews.end() ? found->view.get() : nullptr;
}

// Goes by the cell in which a block is shown, so during a move it is still found at its old cell.
std::vector<EffectData> SwapblockLayer::getListView(const GameCell& cell) const {
    std::vector<EffectData> found;
    for (const SwapblockView& each : _swapViews) {
        if (each.cell == &cell) {
            found.push_back({&cell, each.view, false});
        }
    }
    return found;
}

// Moving.

void SwapblockLayer::move(const match3::SwapblockMoveViewAction& action) {
    constexpr auto SLIDE = tween::property<&SwapblockAnimator::progress, &SwapblockAnimator::setProgress>;
    std::vector<GameCell*> movedCells;
    for (const auto& [block, cell, view] : _swapViews) {
        if (std::ranges::count(action.swapblocks, block) > 0) {
            // SwapblockAnimator takes the view's present place as its start, so the view is put at
            // the head of the path first.
            CellsLayer::place(*view, block->path.front().x, block->path.front().y);
            const auto animator = _animators.emplace_back(make<SwapblockAnimator>(*block, view, false));
            tween::to(animator, animator->getTime(), {{SLIDE, 1}}).ease(tween::Ease::Linear);
            // Still the old cell, which is the one that the corners list.
            movedCells.push_back(cell);
        }
    }
    hideMovedCorners(movedCells);
    // A completion that is pending from an earlier move would end this one too soon. The new call
    // finishes the animators of both, as they share one list.
    tween::Delayed::killCallsTo(this, &SwapblockLayer::completeMove);
    tween::Delayed::call(action.getDuration(), this, &SwapblockLayer::completeMove);
}

void SwapblockLayer::completeMove() {
    for (const Ref<SwapblockAnimator>& animator : std::exchange(_animators, {})) {
        animator->setProgress(1);
    }
    // The cells are renewed before the visibility is checked, since updateAlphaClipping() matches
    // views and posts by them.
    updateCells();
    _visibilityController->globalValidate();
}

void SwapblockLayer::updateCells() {
    for (SwapblockView& each : _swapViews) {
        each.cell = each.swapblock->currentCell;
    }
    updateCorners(true);
}

// Corners.

SwapblockLayer::Corners SwapblockLayer::findCorners() const {
    // Corners are points of the grid, where the cell (x, y) reaches from (x, y) to (x + 1, y + 1).
    // Every side adds its two ends: for the cell (3, 4) a side with x = 1 and y = 0 gives (4, 4)
    // and (4, 5).
    Corners corners;
    for (const auto& [block, cell, view] : _swapViews) {
        for (const Direction* side : block->data->conformation) {
            for (const int end : {0, 1}) {
                const int x = cell->posX() + (side->x == 0 ? end : side->x > 0);
                const int y = cell->posY() + (side->y == 0 ? end : side->y > 0);
                SwapblockCorner& corner = corners[{x, y}];
                corner.cells.push_back(cell);
                // One movable block is enough to make the whole corner movable.
                corner.movable = corner.movable || block->data->movable;
            }
        }
    }
    // A post needs two rail ends. They may belong to the same cell, which is then listed twice, as
    // where two sides of one block meet; a lone end gets no post.
    std::erase_if(corners, [](const auto& entry) { return entry.second.cells.size() < 2; });
    return corners;
}

void SwapblockLayer::updateCorners(bool animate) {
    // Keeps the posts that still fit, so that they don't flicker or grow again. A post is kept if
    // its place and kind are the same, and extract() takes it out of the former corners. What is
    // left there is out of date, including posts whose kind has changed, and is removed below.
    Corners former = std::exchange(_corners, findCorners());
    for (auto& [place, corner] : _corners) {
        const auto standing = former.find(place);
        corner.view = standing != former.end() && standing->second.movable == corner.movable
                          ? former.extract(standing).mapped().view
                          : createCornerGraphic(place, corner.movable, animate);
    }
    for (const auto& [place, corner] : former) {
        corner.view->removeFromParent(true);
    }
}

Ref<display::DisplayObject> SwapblockLayer::createCornerGraphic(std::pair<int, int> corner, bool movable,
                                                                bool animate) {
    const auto post = make<EffectAnimation>(movable ? "SwapblockCover1" : "SwapblockCover2", true);
    // The corner (4, 5) lies four cells along x and five along y from the layer's origin.
    post->setPosition(Point{static_cast<float>(corner.first), static_cast<float>(corner.second)} * CellsLayer::CELL);
    post->setScale(animate ? HIDDEN_CORNER_SCALE : CORNER_SCALE);
    if (animate) {
        tween::to(post, 0.15, {{display::SCALE, CORNER_SCALE}});
    }
    return addChild(post);
}

// Takes away each post that touches at least one of the moved cells; with no cells nothing
// changes. The entry leaves _corners at once, while the post stays a child of the layer until it
// has shrunk. So the next updateCorners() makes a new post there and doesn't take over one that is
// vanishing.
void SwapblockLayer::hideMovedCorners(std::span<GameCell* const> movedCells) {
    std::erase_if(_corners, [&](const auto& entry) {
        const SwapblockCorner& corner = entry.second;
        if (std::ranges::find_first_of(corner.cells, movedCells) == corner.cells.end()) {
            return false;
        }
        DisplayObject* const post = corner.view.get();
        // A post that is still growing would otherwise have two tweens setting its scale.
        tween::Tweens::killTweensOf(post);
        tween::to(post, 0.1, {{display::SCALE, HIDDEN_CORNER_SCALE}}).onComplete(post, [post] {
            post->removeFromParent(true);
        });
        return true;
    });
}

/// A post stays visible as long as one of its rails is.
void SwapblockLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    const auto isHere = [&](const GameCell* cell) { return cell->position() == match3::Position{posX, posY}; };
    const auto isSeen = [this](const GameCell* cell) {
        return _visibilityController->visiblePosition(cell->posX(), cell->posY());
    };
    for (const SwapblockView& each : _swapViews) {
        if (isHere(each.cell)) {
            fadeAtEdge(*each.view, visible, alpha);
        }
    }
    for (const auto& [place, corner] : _corners) {
        // To show a post, one of its cells is enough; to hide it, none may be visible any more. A
        // post between (3, 4) and (4, 4) stays when (3, 4) is hidden and goes with (4, 4). This
        // needs the controller to report the cell as hidden by the time of the call.
        if (std::ranges::any_of(corner.cells, isHere) && (visible || std::ranges::none_of(corner.cells, isSeen))) {
            fadeAtEdge(*corner.view, visible, alpha);
        }
    }
}

}  // namespace game::board_view
