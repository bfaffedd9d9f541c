/*
 * Makes one sprite follow the state of its stone. update() compares the stone with what was last
 * shown, replaces or refreshes the view, and then brings covers and sub-layer into line. explode()
 * shows a hit at once and leaves the rest to onExplodeComplete(), which removes the wrapper of a
 * destroyed stone or updates a surviving one. The covers lie in layers of StoneLayer, so
 * visibility and disposal have to be passed on to them. One animator at a time may move the
 * wrapper, and setCurrentAnimator() finishes the former one first.
 */
#include "board_view/stones/StoneWrapper.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/gfx/StoneViewFactory.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameStone.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::Direction;
using tween::Delayed;

namespace {

/// The part of a cell that is left when the share `gone` of it has passed one of its sides.
Rectangle leftOfCell(float gone, const Direction& side) {
    Rectangle part{-CELL / 2, -CELL / 2, CELL, CELL};
    // With gone 0.25 and side.x -1, the width falls to 0.75 cells and x goes from -0.5 to -0.25,
    // so the left quarter is cut. With side.x 1, x stays and the right quarter is cut.
    if (side.x != 0) {
        part.width *= 1 - gone;
        part.x += side.x < 0 ? gone * CELL : 0;
    }
    if (side.y != 0) {
        part.height *= 1 - gone;
        part.y += side.y < 0 ? gone * CELL : 0;
    }
    return part;
}

}  // namespace

void StoneWrapper::construct() {
    setName("StoneWrapper");
    touchGroup = true;
    setPosition(CellsLayer::getPoint(_stone.posX(), _stone.posY()));
    update();
}

void StoneWrapper::dispose() {
    setCurrentAnimator(nullptr);
    tween::Tweens::killTweensOf(this);
    completeTeleportEffect();
    // The covers aren't children of this sprite, so they wouldn't go with it.
    for (const Blocker kind : BLOCKERS) {
        removeBlocker(kind);
    }
    _view = nullptr;
    Sprite::dispose();
}

// Keeping up with the stone.

/// Stones of some kinds aren't updated here, but by those who change them.
void StoneWrapper::update() {
    if (disposed() || _stone.countsAs()->skipViewUpdate || _stone.effect()->skipViewUpdate) {
        return;
    }
    // A missing view counts as outdated, so from here on _view is set, as the steps below require.
    if (isViewOutdated()) {
        updateView();
    }
    if (_mark != _stone.mark) {
        _mark = _stone.mark;
        _view->updateMark(_mark);
    }
    updateComponents();
    updateLayer();
}

bool StoneWrapper::isViewOutdated() const {
    // The test for a missing view has to stay first, since later ones dereference it. Levels count
    // only for views that ask for them.
    return !_view || _shown.type != _stone.countsAs() || _shown.effect != _stone.effect() ||
           _shown.mirrored != _stone.mirrored || _stone.destroyBlockers ||
           (_view->updateByBlockersLevel() && _shown.blockersLevel != _stone.getBlockersLevel()) ||
           (_view->updateByLevel() && _shown.level != _stone.getLevel());
}

void StoneWrapper::updateView() {
    _shown = {_stone.countsAs(), _stone.effect(), _stone.getLevel(), _stone.getBlockersLevel(), _stone.mirrored};
    // Makes the next updateMirrored() pass true once; the exchange there resets it.
    _updateMirror = true;
    // A compatible view is kept and merely updated. Any other is dropped, so that the next block
    // creates its successor.
    if (_view && !StoneViewFactory::isCompatible(*_view, _shown.type)) {
        std::exchange(_view, nullptr)->removeFromParent(true);
    }
    if (!_view) {
        _view = StoneViewFactory::getView(_shown.type);
        _view->init(_sounds);
        addChild(_view);
        _view->setDefaulLayer(StoneViewFactory::getDeafaultLayer(_stone));
        _layer.wrapperToDefault(*this);
    }
    StoneViewFactory::update(*_view, _stone);
    _view->beginCreate();
}

void StoneWrapper::updateComponents() {
    _view->setDefaulLayer(StoneViewFactory::getDeafaultLayer(_stone));
    updateMirrored();
    for (const Blocker kind : BLOCKERS) {
        updateBlocker(kind, board_view::getBlockerLevel(_stone, kind));
    }
    updateGfxVisible();
}

void StoneWrapper::updateMirrored() {
    if (_view) {
        _view->updateMirrored(_stone.mirrored || _stone.mirrorSpawn, std::exchange(_updateMirror, false));
    }
}

void StoneWrapper::updateGfxVisible() {
    // The picture is hidden by any sand, by ink from level 2 and by amber from level 3; amber 2
    // still shows it.
    setGfxVisible(getBlockerLevel(Blocker::Amber) <= 2 && getBlockerLevel(Blocker::Sand) == 0 &&
                  getBlockerLevel(Blocker::Ink) < 2);
}

void StoneWrapper::updateLayer() {
    // The parent is compared first, because adding the wrapper to the same layer again would raise
    // it above its neighbours.
    if (!_view->isConstantLayer() && parent() != &_layer.getDefaultLayer(defaultLayer())) {
        _layer.wrapperToDefault(*this);
    }
}

// Explosions.

float StoneWrapper::explode(bool byStep, std::span<const match3::FlyToPanelData> flyEffects) {
    // In these cases onExplodeComplete() runs within this call, so a destroyed stone's wrapper has
    // already left the board on return.
    if (!_view || _stone.silentExplode || _shown.effect == match3::StoneEffect::CLIMB) {
        toView(&BaseStoneGfx::destroy);
        onExplodeComplete();
        return 0;
    }
    _view->explodeUpdate(_stone);
    _view->setFlyEffects(flyEffects);
    _view->explode();
    const bool goesByStep = byStep && _view->needSetCurrentLevel();
    // By step, the view loses one level per hit. If it shows 3 and the stone is at 1, this hit
    // sets 2 and the method returns early below; the next sets 1, which matches, and the explosion
    // is completed.
    if (goesByStep && _stone.getLevel() < _view->level()) {
        _view->setLevel(_view->level() - 1);
    }
    _shown.level = _stone.getLevel();
    _view->stoneLevel(_shown.level);
    _updateMirror = true;
    const float duration = std::max(_view->explodeDuration(), 0.0F);
    if (goesByStep && _shown.level != _view->level() && _shown.effect == _stone.effect()) {
        return duration;  // the view still has to show more hits
    }

    leaveStoneLayerIfDestroyed();
    if (duration > 0) {
        // A hit during an earlier explosion restarts the wait, so completion runs once, after the
        // last hit. The pause delays it but isn't returned: with 0.5 s and a pause of 0.2 s, it
        // comes after 0.7 s and the result is 0.5.
        Delayed::killCallsTo(this, &StoneWrapper::onExplodeComplete);
        Delayed::call(duration + _view->destroyPause(), this, &StoneWrapper::onExplodeComplete);
    } else {
        onExplodeComplete();
    }
    return duration;
}

void StoneWrapper::onExplodeComplete() {
    // Leaving the list and the parent can drop the last other references while this method is
    // still running.
    const Ref<StoneWrapper> kept = refTo(this);
    leaveStoneLayerIfDestroyed();
    if (_stone.isDestroyed()) {
        removeFromParent(true);
        return;
    }
    _layer.wrapperToDefault(*this);
    if (!_stone.silentExplode) {
        update();
    }
}

/// Removes a destroyed stone from the layer's list. After that, only the sub-layer holds the wrapper.
void StoneWrapper::leaveStoneLayerIfDestroyed() {
    // The stone may have been given a newer wrapper since, which has to stay registered.
    if (_stone.isDestroyed() && _layer.getStoneWrapper(&_stone) == this) {
        _layer.removeWrapper(_stone, false);
    }
}

// Blockers.

int StoneWrapper::getBlockerLevel(Blocker kind) const {
    const StoneBlockerGfx* const blocker = getBlocker(kind);
    return blocker ? blocker->blockerLevel : 0;
}

int StoneWrapper::blockersLevel() const {
    int sum = 0;
    for (const Blocker kind : BLOCKERS) {
        sum += getBlockerLevel(kind);
    }
    return sum;
}

/// Updates the view of a cover. It goes down by one level at most, and never below the stone's own level.
void StoneWrapper::updateBlocker(Blocker kind, int level) {
    Ref<StoneBlockerGfx>& blocker = _blockers[static_cast<size_t>(kind)];
    if (blocker) {
        blocker->dectementLevel();
        // Level 0 alone doesn't remove a cover: it stays until it reports itself destroyed, unless
        // the stone orders all covers away.
        if (_stone.destroyBlockers || (level < 1 && blocker->isDestroyed())) {
            removeBlocker(kind);
        }
    } else if (level > 0) {
        const Point cell = CellsLayer::getPoint(_stone.posX(), _stone.posY());
        blocker = make<StoneBlockerGfx>(kind);
        blocker->setX(cell.x);
        blocker->setY(cell.y);
        blocker->setVisible(visible());
        _layer.addBlocker(_stone, blocker->layer(), blocker);
    }
    // Tested anew, because `blocker` refers to the slot that removeBlocker() may just have
    // emptied.
    if (blocker) {
        blocker->blockerLevel = level;
        blocker->update(_stone);
    }
}

void StoneWrapper::removeBlocker(Blocker kind) {
    if (const Ref<StoneBlockerGfx> blocker = std::exchange(_blockers[static_cast<size_t>(kind)], nullptr)) {
        _layer.removeBlocker(_stone, blocker->layer());
    }
}

void StoneWrapper::blockerExplode(Blocker kind) {
    // Counts down from the level shown, not from the stone's, so that hits on a cover of level 3
    // show 2, 1 and 0 in turn.
    if (const int level = getBlockerLevel(kind); level > 0) {
        updateBlocker(kind, level - 1);
    }
    updateGfxVisible();
}

/// Only sand has to be updated here: all other covers come with an update of the stone.
void StoneWrapper::playBlockerCreateAnimation(Blocker kind) {
    updateBlocker(Blocker::Sand, _stone.sandLevel);
    if (StoneBlockerGfx* const blocker = getBlocker(kind)) {
        blocker->playCreateAnimation(_stone);
    }
}

void StoneWrapper::playBlockersActiveAnimation(Blocker kind) {
    if (StoneBlockerGfx* const blocker = getBlocker(kind)) {
        blocker->playActiveAnimation();
    }
}

void StoneWrapper::setBlockersVisible(bool isVisible) {
    for (const Ref<StoneBlockerGfx>& blocker : _blockers) {
        if (blocker) {
            blocker->setVisible(isVisible);
        }
    }
}

void StoneWrapper::setVisibleEx(bool isVisible) {
    // A cover created later copies the wrapper's visibility in updateBlocker(), so the two agree
    // even when nothing changes here.
    if (isVisible != visible()) {
        setVisible(isVisible);
        setBlockersVisible(isVisible);
    }
}

// Moving.

void StoneWrapper::setPosition(Point point) {
    setX(point.x);
    setY(point.y);
}

void StoneWrapper::setCurrentAnimator(Ref<IWrapperAnimator> animator) {
    // The member is emptied before finish(), so a call back into this method finds nothing to
    // finish again. The local reference keeps the animator alive until finish() returns.
    if (const Ref<IWrapperAnimator> former = std::exchange(_currentAnimator, nullptr)) {
        former->finish();
    }
    _currentAnimator = std::move(animator);
}

void StoneWrapper::stopMoving() {
    setCurrentAnimator(nullptr);
    // Tweens are finished here, whereas dispose() kills them.
    tween::Tweens::finishTweensOf(this);
}

void StoneWrapper::createFakeTeleportView(const match3::PathItem& target, bool clipped) {
    // A copy that is still there from an earlier teleport is used again. It joins the wrapper's
    // parent, not the wrapper, since the wrapper jumps to the target.
    if (_view && !_fakeView && parent()) {
        _fakeView = _view->clone();
        _fakeView->updateMirrored(_view->mirrored(), true);
        parent()->addChild(_fakeView);
    }
    _clipped = clipped;
    // Has to be read before setPosition() below overwrites it.
    _inTeleportStart = position();
    _teleportInDirection = target.teleportInDirection;
    _teleportOutDirection = target.teleportOutDirection;
    setPosition({target.x, target.y});
    setTeleportEffect(0);
}

void StoneWrapper::setTeleportEffect(float progress) {
    if (!_fakeView) {
        return;
    }
    const Point place = _inTeleportStart + Direction::approximatePoint({CELL, CELL}, _teleportInDirection) * progress;
    _fakeView->setX(place.x);
    _fakeView->setY(place.y);
    // At progress 0.25, the copy keeps three quarters of its cell and this sprite shows one
    // quarter, so together they make one whole stone. Clipping needs both directions, as they are
    // dereferenced here.
    if (_clipped) {
        _fakeView->setClipRect(leftOfCell(progress, *_teleportInDirection));
        setClipRect(leftOfCell(1 - progress, *_teleportOutDirection));
    }
}

void StoneWrapper::completeTeleportEffect() {
    if (const Ref<BaseStoneGfx> copy = std::exchange(_fakeView, nullptr)) {
        copy->removeFromParent(true);
        setClipRect({});
    }
}

}  // namespace game::board_view
