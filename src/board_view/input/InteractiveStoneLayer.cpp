#include "board_view/input/InteractiveStoneLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "display/tree/Stage.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"

namespace game::board_view {

using display::TouchEvent;
using display::TouchPhase;
using match3::Direction;
using match3::GameCell;
using match3::GameStone;

namespace {

bool availableStone(const GameStone* stone) {
    return stone && !stone->lockCombination && stone->allowedSwap && stone->isMovable() &&
           !stone->isDelayedExplosion() && stone->effect() != match3::StoneEffect::SWIPE;
}

/// Null for a way that is too short. One as wide as high counts as wide.
const Direction* directionOf(Point way) {
    const float width = std::abs(way.x);
    const float height = std::abs(way.y);
    if (std::max(width, height) <= InteractiveStoneLayer::SHORTEST_DRAG) {
        return nullptr;
    }
    if (height > width) {
        return way.y < 0 ? Direction::TOP : Direction::BOTTOM;
    }
    return way.x < 0 ? Direction::LEFT : Direction::RIGHT;
}

}  // namespace

const ClassInfo& InteractiveStoneLayer::info() {
    static const ClassInfo info =
        ClassInfo::of<InteractiveStoneLayer, BaseLayer>("board_view.input.InteractiveStoneLayer")
            .inject(&InteractiveStoneLayer::_field)
            .inject(&InteractiveStoneLayer::_timeline)
            .inject(&InteractiveStoneLayer::_sounds)
            .postConstruct(&InteractiveStoneLayer::initialise);
    return info;
}

void InteractiveStoneLayer::initialise() {
    touchable = false;
    _selecter = make<EffectAnimation>("stoneSelection", true);
    _selecter->setVisible(false);
    addChild(_selecter);
    display::Stage::globalStage->addEventListener(TouchEvent::TOUCH, {this, &InteractiveStoneLayer::onStageTouch});
}

void InteractiveStoneLayer::dispose() {
    if (display::Stage* const stage = display::Stage::globalStage) {
        stage->removeEventListener(TouchEvent::TOUCH, {this, &InteractiveStoneLayer::onStageTouch});
    }
    BaseLayer::dispose();
}

void InteractiveStoneLayer::onStageTouch(display::Event& event) {
    const auto& touches = static_cast<TouchEvent&>(event).touches();
    if (touches.empty()) {
        return;
    }
    const display::Touch& touch = *touches.front();
    const Point point{touch.globalX(), touch.globalY()};
    GameCell* const target = cellAt(touch);
    if (touch.phase() == TouchPhase::ENDED) {
        _dragStart.reset();
        if (target != _selected) {
            removeSelection();
        }
    } else if (!_field->active) {
        return;
    } else if (touch.phase() == TouchPhase::BEGAN) {
        onMouseDown(target, point);
    } else if (touch.phase() == TouchPhase::MOVED) {
        onMouseMoved(point);
    }
}

/// Null beside what is played now.
GameCell* InteractiveStoneLayer::cellAt(const display::Touch& touch) const {
    const Point local = touch.getLocation(this);
    const int x = static_cast<int>(std::floor(local.x / CellsLayer::CELL));
    const int y = static_cast<int>(std::floor(local.y / CellsLayer::CELL));
    GameCell* const cell = _field->activeArea().contains(x, y) ? _field->getCell(x, y) : nullptr;
    return cell && !cell->isLockMotion() ? cell : nullptr;
}

void InteractiveStoneLayer::onMouseDown(GameCell* target, Point point) {
    if (!target || !availableStone(target->getStone())) {
        return;
    }
    if (_selected && availableStone(_selected->getStone())) {
        if (const Direction* const direction = getClickDirection(target)) {
            dispatchMoveEvent(direction);
            return;
        }
    }
    _dragStart = point;
    select(target);
}

/// One drag for each touch.
void InteractiveStoneLayer::onMouseMoved(Point point) {
    if (const Direction* const direction = _dragStart ? directionOf(point - *_dragStart) : nullptr) {
        _dragStart.reset();
        dispatchMoveEvent(direction);
    }
}

void InteractiveStoneLayer::select(GameCell* target) {
    _selected = target;
    const Point place = CellsLayer::getPoint(target->posX(), target->posY());
    _selecter->setX(place.x);
    _selecter->setY(place.y);
    _selecter->setVisible(true);
    _sounds->playSound("element_tap");
}

void InteractiveStoneLayer::removeSelection() {
    _selected = nullptr;
    _selecter->setVisible(false);
}

const Direction* InteractiveStoneLayer::getClickDirection(const GameCell* target) const {
    const int dx = target->posX() - _selected->posX();
    const int dy = target->posY() - _selected->posY();
    return std::abs(dx) + std::abs(dy) == 1 ? Direction::getByCoords(dx, dy) : nullptr;
}

void InteractiveStoneLayer::dispatchMoveEvent(const Direction* direction) {
    if (!_selected) {
        return;
    }
    GameStone* const stone = _selected->getStone();
    const GameStone* const neighbour =
        _field->getStoneNear(_selected->posX(), _selected->posY(), direction, match3::SelectType::ACTIVE_FIELD);
    removeSelection();
    if (stone && (!neighbour || neighbour->allowedSwap)) {
        _timeline->addAction(make<match3::SwapAction>(stone, direction), 0);
    }
}

}  // namespace game::board_view
