/*
 * Turns a move of platforms into tweens. The move action quiets the board, starts an animator for
 * each cell of the platforms, tells the layers which marks change cells and hides the swap block
 * corners at the moved cells. The End action then forces the animators to their last position and
 * has the field drawn anew. _animators and _glowed carry the state from the first action to the
 * second, so each End has to follow its move.
 */
#include "board_view/mechanics/platforms/PlatformsMoveView.h"

#include "board_view/cells/ClinchLayer.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "board_view/mechanics/swapblocks/SwapblockLayer.h"
#include "board_view/mechanics/teleports/TeleportBaseLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/FieldTable.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameCell;
using match3::Platform;
using match3::PlatformData;

const ClassInfo& PlatformsMoveView::info() {
    static const ClassInfo info = ClassInfo::of<PlatformsMoveView, Object>("board_view.mechanics.PlatformsMoveView")
                                      .inject(&PlatformsMoveView::_injector)
                                      .inject(&PlatformsMoveView::_views)
                                      .inject(&PlatformsMoveView::_table)
                                      .inject(&PlatformsMoveView::_fieldWrapper)
                                      .postConstruct(&PlatformsMoveView::initialise)
                                      .preDestroy(&PlatformsMoveView::preDestroy);
    return info;
}

// A move may still be running when the view is destroyed; its tweens are stopped so that they
// don't go on sliding cells.
void PlatformsMoveView::preDestroy() {
    for (const Ref<CellAnimator>& animator : _animators) {
        tween::Tweens::killTweensOf(animator.get());
    }
}

void PlatformsMoveView::initialise() {
    _views->add(this, &PlatformsMoveView::move);
    _views->add(this, &PlatformsMoveView::completeTimeLine);
    // Layers that aren't listed here travel with every platform. The two teleport layers share one
    // flag, so they travel or stay together.
    _fixtures = {
        {&layer<SpecialDropLayer>(), &PlatformData::moveDrop},
        {&layer<ClimbOutLayer>(), &PlatformData::moveClimbEnd},
        {&layer<ClinchLayer>(), &PlatformData::moveClinch},
        {&layer<TeleportBottomLayer>(), &PlatformData::moveTeleport},
        {&layer<TeleportTopLayer>(), &PlatformData::moveTeleport},
        {&layer<RuneEscapeLayer>(), &PlatformData::moveRuneOut},
    };
}

void PlatformsMoveView::move(const match3::PlatformsMoveViewAction& action) {
    prepareBoard();
    for (const Platform* platform : action.moved) {
        moveTween(*platform);
        updateUnionView(*platform);
        layer<SwapblockLayer>().hideMovedCorners(platform->unionCells);
    }
    // Runs once, after the swaps of all platforms. The cast passes over layers that keep no such
    // table.
    for (const Fixture& fixture : _fixtures) {
        if (auto* const marks = dynamic_cast<PlatformMovedCellLayer*>(fixture.layer)) {
            marks->updateTable();
        }
    }
    _fieldWrapper->syncBlockersTables();
}

/// Hides what only fits a board at rest, such as the glow.
void PlatformsMoveView::prepareBoard() {
    // Has to be read before hideGlow(); completeTimeLine() brings the glow back only if it was
    // showing here.
    _glowed = _fieldWrapper->glowShowed();
    _fieldWrapper->toogleVisibilityOfHelpersLayers(false);
    _fieldWrapper->hideGlow();
    layer<PlatformGlowLayer>().stop();
    layer<SpecialDropLayer>().duplicateCells();
}

/// Tells the layers which of their marks belong to other cells or positions now. Special drops are known by their
/// cell, so they are handed over when they stay; the others are known by their position, and are when they travel.
/// Layers whose marks go back and are drawn anew needn't know.
void PlatformsMoveView::updateUnionView(const Platform& platform) {
    // unionCells and previousPositions run in parallel: one index stands for the same cell in
    // both.
    for (size_t index = 0; index < platform.unionCells.size(); ++index) {
        const GameCell& moved = *platform.unionCells[index];
        // The cell that the table now gives for the place which the moved cell held before.
        const GameCell& left =
            *_table->getCell(platform.previousPositions[index].x, platform.previousPositions[index].y);
        for (const auto& [fixture, isCarried] : _fixtures) {
            auto* const marks = dynamic_cast<PlatformMovedCellLayer*>(fixture);
            // The last comparison turns the flag round for special drops. With moveDrop false,
            // false != true holds and the drops are swapped; with moveTeleport true, true != false
            // holds and the teleports are swapped. A cell that is back at its old place has
            // nothing to hand over.
            if (marks && !marks->getRevert() && &moved != &left &&
                platform.data.*isCarried != (marks == &layer<SpecialDropLayer>())) {
                marks->swap(moved, left);
            }
        }
    }
}

// Each cell gets its own animator and its own duration, so cells of one platform may arrive at
// different times. The animators are kept for completeTimeLine() and preDestroy().
void PlatformsMoveView::moveTween(const Platform& platform) {
    constexpr auto SLIDE = tween::property<&CellAnimator::progress, &CellAnimator::setProgress>;
    const std::vector<BaseCellLayer*> layers = movedLayers(platform.data);
    for (size_t index = 0; index < platform.unionCells.size(); ++index) {
        const auto animator =
            make<CellAnimator>(*platform.unionCells[index], platform.getMoveList(index), platform.inTheta(),
                               layer<StoneLayer>(), layers, layer<FieldItemsVisibilityController>());
        tween::to(animator, platform.getMoveTime(index), {{SLIDE, 1}}).ease(tween::Ease::Linear);
        _animators.push_back(animator);
    }
}

// Starts from all cell layers and strikes out the fixtures whose flag is off. With moveDrop on and
// moveTeleport off, the special drops stay in the list and both teleport layers leave it.
std::vector<BaseCellLayer*> PlatformsMoveView::movedLayers(const PlatformData& data) const {
    const std::span all = _fieldWrapper->cellLayers();
    std::vector<BaseCellLayer*> layers(all.begin(), all.end());
    for (const auto& [fixture, isCarried] : _fixtures) {
        if (!(data.*isCarried)) {
            std::erase(layers, fixture);
        }
    }
    return layers;
}

void PlatformsMoveView::completeTimeLine(const match3::PlatformsMoveViewAction::End& /*end*/) {
    // The list is emptied first, ready for the next move. Each tween is killed before the progress
    // is set to 1, so that it can't set an earlier value afterwards; a cell whose tween was cut
    // short still ends at its goal.
    for (const Ref<CellAnimator>& animator : std::exchange(_animators, {})) {
        tween::Tweens::killTweensOf(animator.get());
        animator->setProgress(1);
        animator->onComplete();
    }
    // Makes the posts anew that hideMovedCorners() took away in move(), at the places where the
    // blocks are now.
    layer<SwapblockLayer>().updateCells();
    _fieldWrapper->udateFieldView();
    _fieldWrapper->toogleVisibilityOfHelpersLayers(true);
    layer<FieldItemsVisibilityController>().globalValidate();
    if (_glowed) {
        _fieldWrapper->showGlow();
    }
}

}  // namespace game::board_view
