/*
 * Puts a MotionView on the cells whose motion data names a finish or a portal, and turns the
 * timeline's motion actions into stone moves and effects on those views. draw() subscribes the
 * handlers and builds the views; each handler then passes stone moves on to BoardViews, plays an
 * effect through getView(), or changes the stone's wrapper directly. The views change layers as a
 * camera move starts and ends, so lookups have to try both layers. _cells is filled once, in
 * draw(), and decides which cells are visited when the layers are exchanged.
 */
#include "board_view/mechanics/motion/MotionLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/mechanics/motion/MotionGfx.h"
#include "board_view/mechanics/motion/MotionView.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/FieldTable.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/MotionData.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::GameCell;
using match3::GameStone;
using match3::MoveStoneSwapActionView;

namespace {

// Reads the stone's position in the model at the time of the call, which may differ from where its
// view is drawn.
Point cellPointOf(const GameStone* stone) {
    return CellsLayer::getPoint(stone->posX(), stone->posY());
}

/// The middle of all the cells that a portal covers.
Point getCenterView(const GameCell& cell) {
    // A null pivot adds nothing, because the portal is then a single cell and its own point is the
    // middle.
    const match3::Direction* const pivot = cell.motionData->portalPivot;
    return CellsLayer::getPoint(cell.posX(), cell.posY()) +
           (pivot ? match3::Direction::approximatePoint({CellsLayer::CELL / 2, CellsLayer::CELL / 2}, pivot) : Point());
}

}  // namespace

const ClassInfo& MotionLayer::info() {
    // draw() is registered here and not called from a constructor, because the injected pointers
    // it uses are still null at that time.
    static const ClassInfo info = ClassInfo::of<MotionLayer, Object>("board_view.mechanics.MotionLayer")
                                      .inject(&MotionLayer::_table)
                                      .inject(&MotionLayer::_views)
                                      .inject(&MotionLayer::_ed)
                                      .inject(&MotionLayer::_sounds)
                                      .inject(&MotionLayer::_stoneLayer)
                                      .postConstruct(&MotionLayer::draw)
                                      .preDestroy(&MotionLayer::preDestroy);
    return info;
}

void MotionLayer::preDestroy() {
    // Work scheduled on this layer must not outlive it; the lambda in portalIn(), for one,
    // captures this.
    tween::Tweens::killTweensOf(this);
}

void MotionLayer::draw() {
    _views->add(this, &MotionLayer::step);
    _views->add(this, &MotionLayer::portalIn);
    _views->add(this, &MotionLayer::portalOut);
    _views->add(this, &MotionLayer::finish);
    _views->add(this, &MotionLayer::swallow);
    _ed->addEventListener(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START, {this, &MotionLayer::onCameraMoveStart});
    _ed->addEventListener(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE, {this, &MotionLayer::onCameraMoveEnd});

    // The null test has to come first, because exists() takes the data by reference. The choice is
    // made once: a cell that gets motion data later has no view.
    _cells = _table->selectCells(
        [](const GameCell* cell) { return cell->motionData && MotionView::exists(*cell->motionData); });
    for (const GameCell* cell : _cells) {
        // The view keeps references to the cell's motion data and to the sound manager, so both
        // must outlive it.
        const auto view = make<MotionView>(*cell->motionData, *_sounds);
        view->setX(getCenterView(*cell).x);
        view->setY(getCenterView(*cell).y);
        top->addView(*cell, view);
    }
}

void MotionLayer::moveViews(CellBoundLayer& from, CellBoundLayer& to) const {
    for (const GameCell* cell : _cells) {
        // The Ref keeps the view alive while it belongs to neither layer. A cell without a view in
        // the source layer is skipped, so a repeated camera event changes nothing.
        if (const Ref<display::DisplayObject> view = from.removeView(*cell)) {
            to.addView(*cell, view);
        }
    }
}

MotionView* MotionLayer::getView(const GameCell& cell) const {
    display::DisplayObject* const view = top->viewOf(cell);
    // The cast relies on both layers holding nothing but the views made in draw(). The result is
    // null if neither layer has one.
    return static_cast<MotionView*>(view ? view : bottom->viewOf(cell));
}

bool MotionLayer::availableExplode(const GameCell& cell) {
    // Cells without motion data pass, and so do both ends of a portal, although explode() reacts
    // only on an entry.
    return !cell.motionData || cell.motionData->motionType != match3::MotionData::FINISH;
}

void MotionLayer::explode(const GameCell& cell) const {
    // The view is tested first: a cell that has one also has motion data, so the type can then be
    // read.
    if (MotionView* const view = getView(cell); view && cell.motionData->motionType == match3::MotionData::PORTAL_IN) {
        view->explode();
    }
}

// The steps of motion stones.

void MotionLayer::step(const match3::MotionMoveActionView& action) {
    // The model has already exchanged the two stones, so each one's position is its destination.
    // If the motion stone goes from column 3 to column 4, nextStone is now in column 3, which
    // gives "left", and motionStone in column 4, which gives "entered". The views still have to
    // travel: the motion stone from left to entered, the other one the opposite way in the same
    // time.
    const Point left = cellPointOf(action.nextStone);
    const Point entered = cellPointOf(action.motionStone);
    _views->show(
        match3::PlayAnimationAction{action.motionStone, std::string(action.direction->name) + action.typeLine});
    _views->show(MoveStoneSwapActionView{action.nextStone, entered, left, action.getDuration()});
    _views->show(MoveStoneSwapActionView{action.motionStone, left, entered, action.getDuration()});
}

void MotionLayer::portalIn(const match3::MotionPortalInAction& action) {
    _views->show(MoveStoneSwapActionView{action.motionStone, cellPointOf(action.motionStone),
                                         getCenterView(*action.portal), action.duration});
    // The effect waits until the stone has reached the middle of the portal. The action is
    // captured by copy because the reference may be gone by then; the stone and cell it points to
    // must still exist.
    tween::Delayed::call(action.duration, this, [this, action] { portalEffect(action.motionStone, action.portal); });
}

/// The stone appears in the middle of the portal and moves to its cell.
void MotionLayer::portalOut(const match3::MotionPortalOutAction& action) {
    portalEffect(action.motionStone, action.portal);
    if (StoneWrapper* const wrapper = _stoneLayer->getStoneWrapper(action.motionStone)) {
        const Point home = cellPointOf(action.motionStone);
        // An earlier movement is ended before the position is set, so that it can't go on pulling
        // the stone elsewhere.
        wrapper->stopMoving();
        wrapper->setPosition(getCenterView(*action.portal));
        // The delay keeps the stone in the portal's middle for the action's duration before it
        // sets off. Its destination was read above, when the action arrived.
        tween::to(wrapper, match3::M3GameConstants::DURATION_STONE_MOVE, {{display::X, home.x}, {display::Y, home.y}})
            .delay(action.duration);
    }
}

void MotionLayer::portalEffect(const GameStone* stone, const GameCell* portal) const {
    // Expects a cell from _cells, which has a view in one of the two layers.
    getView(*portal)->portalEffect(MotionGfx::typePostfixOf(*stone), isFliped(stone));
}

void MotionLayer::finish(const match3::MotionFinishViewAction& action) {
    const GameStone* const stone = action.motionStone;
    getView(*action.finish)->finishEffect(action.direction, MotionGfx::typePostfixOf(*stone), isFliped(stone));
    if (StoneWrapper* const wrapper = _stoneLayer->getStoneWrapper(stone)) {
        wrapper->stopMoving();
        // The stone is put on its cell at once, without a tween, while the effect plays on the
        // finish.
        wrapper->setPosition(cellPointOf(stone));
    }
}

void MotionLayer::swallow(const match3::MotionSwallowViewAction& action) {
    _stoneLayer->removeWrapper(*action.stone, true);
}

bool MotionLayer::isFliped(const GameStone* stone) const {
    const StoneWrapper* const wrapper = _stoneLayer->getStoneWrapper(stone);
    // A missing wrapper, or a view of another kind, counts as not flipped. Of the directions only
    // RIGHT asks for a mirrored clip.
    const auto* const view = wrapper ? dynamic_cast<const MotionGfx*>(wrapper->view()) : nullptr;
    return view && view->direction() == match3::Direction::RIGHT;
}

}  // namespace game::board_view
