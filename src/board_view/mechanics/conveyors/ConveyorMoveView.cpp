/*
 * Carries the contents of belt cells along while a belt moves. move() makes one container for each
 * moved belt, with an animator for each of its cells, and a single tween takes them all from 0 to
 * 1. complete() answers the end of the action: it brings every container to its final state, hands
 * the mirrors over and refreshes the field. Between the two, _containers holds the moves under
 * way.
 */
#include "board_view/mechanics/conveyors/ConveyorMoveView.h"

#include "board_view/cells/Cell.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/mechanics/conveyors/ConveyorLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameCell.h"
#include "match3/board/Poster.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::Conveyor;

const ClassInfo& ConveyorMoveView::info() {
    static const ClassInfo info = ClassInfo::of<ConveyorMoveView, Object>("board_view.mechanics.ConveyorMoveView")
                                      .inject(&ConveyorMoveView::_views)
                                      .inject(&ConveyorMoveView::_fieldWrapper)
                                      .inject(&ConveyorMoveView::_cells)
                                      .inject(&ConveyorMoveView::_conveyorLayer)
                                      .inject(&ConveyorMoveView::_stoneLayer)
                                      .inject(&ConveyorMoveView::_specialDropLayer)
                                      .inject(&ConveyorMoveView::_posters)
                                      .postConstruct(&ConveyorMoveView::initialise)
                                      .preDestroy(&ConveyorMoveView::preDestroy);
    return info;
}

void ConveyorMoveView::preDestroy() {
    // The tweens run on the containers and not on this object, so they have to be stopped one by
    // one.
    for (const Ref<ContainerConveyorAnimator>& animator : _containers) {
        tween::Tweens::killTweensOf(animator.get());
    }
}

void ConveyorMoveView::initialise() {
    // The type of the action selects the handler: the move itself goes to move(), its End to
    // complete().
    _views->add(this, &ConveyorMoveView::move);
    _views->add(this, &ConveyorMoveView::complete);
}

void ConveyorMoveView::ContainerConveyorAnimator::setProgress(float value) {
    _progress = value;
    for (ConveyorAnimator& animator : animators) {
        animator.updateProgress(value);
    }
}

void ConveyorMoveView::move(const match3::ConveyorMoveViewAction& action) {
    for (const Conveyor* conveyor : action.moved) {
        moveConveyor(*conveyor);
    }
    _fieldWrapper->syncBlockersTables();
}

void ConveyorMoveView::moveConveyor(const Conveyor& conveyor) {
    constexpr auto CARRY =
        tween::property<&ContainerConveyorAnimator::progress, &ContainerConveyorAnimator::setProgress>;
    const auto container = _containers.emplace_back(make<ContainerConveyorAnimator>());
    container->conveyor = &conveyor;
    std::vector<SpecialDropLayer::CellMove> cellsToSwap;
    for (size_t index = 0; index < conveyor.unionCells.size(); ++index) {
        container->animators.emplace_back(conveyor, index, *_stoneLayer, movedLayers(conveyor, index));
        // Pairs of source and target are only collected here, so that the layer gets all swaps of
        // the belt in one call after the loop.
        cellsToSwap.push_back({conveyor.unionCells[index], conveyor.getTarget(index)});
    }
    if (conveyor.data.moveDrop) {
        _specialDropLayer->swapCells(cellsToSwap);
    }
    _conveyorLayer->play(conveyor);
    // One tween serves the whole belt, so its cells can't drift apart. Linear keeps the speed even
    // from start to end.
    tween::to(container, conveyor.getTotalTime(), {{CARRY, 1}}).ease(tween::Ease::Linear);
}

/// The layers whose items move with this cell. A poster covers several cells and only moves with its top left one.
std::vector<BaseCellLayer*> ConveyorMoveView::movedLayers(const Conveyor& conveyor, size_t index) const {
    const match3::GameCell* const target = conveyor.getTarget(index);
    const std::span all = _fieldWrapper->conveyorLayers();
    // A copy, so that striking out layers for one cell leaves the field's own list as it is.
    std::vector<BaseCellLayer*> layers(all.begin(), all.end());
    if (!conveyor.data.moveDrop) {
        std::erase(layers, _specialDropLayer);
    }
    // The poster is looked up at the target, where the move ends, and not at the cell the animator
    // starts from. A poster over 2 by 2 cells thus keeps its layer for one index and loses it for
    // the other three.
    if (!target->poster || target->poster->cellTopLeft() != target) {
        std::erase(layers, _posters);
    }
    return layers;
}

void ConveyorMoveView::complete(const match3::ConveyorMoveViewAction::End& /*end*/) {
    // The member is emptied first, while the loop keeps the old containers alive until they are
    // finished.
    for (const Ref<ContainerConveyorAnimator>& container : std::exchange(_containers, {})) {
        // The tween must go before the jump to 1, or it could still write a smaller progress
        // afterwards. The jump also covers a move that is ended early, and onComplete() then finds
        // each animator at its final place.
        tween::Tweens::killTweensOf(container.get());
        container->setProgress(1);
        for (ConveyorAnimator& animator : container->animators) {
            animator.onComplete();
        }
        copyMirrors(*container->conveyor);
    }
    _fieldWrapper->udateFieldView();
}

/// A mirror's glint continues in the cell to which the belt has carried the mirror.
void ConveyorMoveView::copyMirrors(const Conveyor& conveyor) {
    const auto viewOf = [this](const match3::GameCell* cell) { return _cells->getCell(cell->posX(), cell->posY()); };
    for (size_t index = 0; index < conveyor.unionCells.size(); ++index) {
        if (const match3::GameCell* const target = conveyor.getTarget(index); target->mirror) {
            viewOf(target)->copyMirror(viewOf(conveyor.unionCells[index])->getMirror());
        }
    }
}

}  // namespace game::board_view
