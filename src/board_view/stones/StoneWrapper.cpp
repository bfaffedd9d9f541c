#include "board_view/stones/StoneWrapper.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/gfx/StoneViewFactory.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameStone.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::Direction;
using match3::StoneType;

namespace {

constexpr float CELL = CellsLayer::CELL;

/// What of a cell is left to see when something has gone through one side of it that far.
Rectangle shrunk(float progress, int x, int y) {
    Rectangle part{-CELL / 2, -CELL / 2, CELL, CELL};
    if (x != 0) {
        part.width *= 1 - progress;
        part.x += x < 0 ? progress * CELL : 0;
    }
    if (y != 0) {
        part.height *= 1 - progress;
        part.y += y < 0 ? progress * CELL : 0;
    }
    return part;
}

}  // namespace

void StoneWrapper::construct() {
    touchable = false;
    setPosition(CellsLayer::getPoint(_stone.posX(), _stone.posY()));
    update();
}

void StoneWrapper::dispose() {
    setCurrentAnimator(nullptr);
    completeTeleportEffect();
    Sprite::dispose();
}

void StoneWrapper::setPosition(Point point) {
    setX(point.x);
    setY(point.y);
}

void StoneWrapper::setCurrentAnimator(Ref<TweenAnimator> animator) {
    if (const Ref<TweenAnimator> former = std::exchange(_currentAnimator, nullptr)) {
        former->finish();
    }
    _currentAnimator = std::move(animator);
}

/// Stones of some kinds are led by whoever changes them.
void StoneWrapper::update() {
    if (disposed() || _stone.countsAs()->skipViewUpdate || _stone.effect()->skipViewUpdate) {
        return;
    }
    updateView();
    updateBlockers();
}

void StoneWrapper::updateView() {
    if (_stone.countsAs() == StoneType::EMPTY || _stone.countsAs() == StoneType::EMPTY_COLUMN) {
        if (_view) {
            std::exchange(_view, nullptr)->removeFromParent(true);
        }
        return;
    }
    if (_view && !StoneViewFactory::isCompatible(*_view, _stone.countsAs())) {
        std::exchange(_view, nullptr)->removeFromParent(true);
    }
    if (!_view) {
        _view = StoneViewFactory::getView(_stone.countsAs());
        addChildAt(_view, 0);
    }
    StoneViewFactory::update(*_view, _stone);
    _view->beginCreate();
}

/// What can't be seen through hides the stone.
void StoneWrapper::updateBlockers() {
    for (const Blocker kind : BLOCKERS) {
        Ref<StoneBlockerGfx>& blocker = _blockers[static_cast<size_t>(kind)];
        if (blocker) {
            blocker->dectementLevel();
        } else if (getBlockerLevel(_stone, kind) > 0) {
            blocker = make<StoneBlockerGfx>(kind);
            addChild(blocker);
        } else {
            continue;
        }
        blocker->update(_stone);
        if (blocker->isDestroyed()) {
            std::exchange(blocker, nullptr)->removeFromParent(true);
        }
    }
    if (_view) {
        _view->setGfxVisible(_stone.amberLevel <= 2 && _stone.sandLevel == 0 && _stone.inkElementLevel < 2);
    }
}

float StoneWrapper::explode() {
    float duration = 0;
    if (_view && !_stone.silentExplode) {
        _view->explode();
        _view->setLevel(_stone.getLevel());
        duration = _view->explodeDuration();
    }
    tween::Delayed::killCallsTo(this, &StoneWrapper::onExplodeComplete);
    if (duration > 0) {
        tween::Delayed::call(duration, this, &StoneWrapper::onExplodeComplete);
    } else {
        onExplodeComplete();
    }
    return duration;
}

void StoneWrapper::onExplodeComplete() {
    if (_stone.isDestroyed()) {
        removeFromParent(true);
    } else {
        _layer.wrapperToDefault(*this);
        update();
    }
}

void StoneWrapper::createFakeTeleportView(const match3::PathItem& target) {
    if (!_view || !parent()) {
        return;
    }
    _inTeleportStart = position();
    _teleportInDirection = target.teleportInDirection ? target.teleportInDirection : Direction::BOTTOM;
    _teleportOutDirection = target.teleportOutDirection ? target.teleportOutDirection : Direction::BOTTOM;
    _fakeView = _view->clone();
    parent()->addChild(_fakeView);
    setPosition({target.x, target.y});
    setTeleportEffect(0);
}

void StoneWrapper::setTeleportEffect(float progress) {
    if (!_fakeView) {
        return;
    }
    const Direction& in = *_teleportInDirection;
    const Direction& out = *_teleportOutDirection;
    _fakeView->setX(_inTeleportStart.x + progress * CELL * static_cast<float>(in.x));
    _fakeView->setY(_inTeleportStart.y + progress * CELL * static_cast<float>(in.y));
    // Each loses, or still lacks, the side that points the way it goes.
    _fakeView->setClipRect(shrunk(progress, in.x, in.y));
    setClipRect(shrunk(1 - progress, out.x, out.y));
}

void StoneWrapper::completeTeleportEffect() {
    if (const Ref<BaseStoneGfx> copy = std::exchange(_fakeView, nullptr)) {
        copy->removeFromParent(true);
        setClipRect({});
    }
}

}  // namespace game::board_view
