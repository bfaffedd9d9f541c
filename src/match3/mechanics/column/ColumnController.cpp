/*
 * Lays columns over their cells at the start of a level, then decides for each explosion whether a
 * column stops it and whether it costs the column a level. Cells of one column point to the same
 * ColumnData, so a hit on one of them changes the state that the others see. That data also
 * remembers the roots of explosion trees that have hit it, which is how a later hit from the same
 * tree is recognised. When the levels run out, a delayed DestroyColumnAction frees the cells.
 */
#include "match3/mechanics/column/ColumnController.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/column/ColumnViewActions.h"
#include "match3/mechanics/column/DestroyColumnAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

Position placeOf(const GameStone* stone) {
    return {stone->posX(), stone->posY()};
}

/// Whether nothing on the cell protects the column from an explosion.
bool leavesColumnBare(const GameStone* stone) {
    // A missing stone counts as not bare, so callers that test this first may use the stone
    // afterwards.
    return stone && stone->getTotalLevel() == 0;
}

// An explosion without a parent is its own root, and null gives null.
const Explosion* rootOf(const Explosion* explosion) {
    while (explosion && explosion->parentExplosion) {
        explosion = explosion->parentExplosion;
    }
    return explosion;
}

bool isStoppedByColumns(const ExplosionEffect* effect) {
    using E = ExplosionEffect;
    const std::array waves{E::BIG_BOMB,   E::CROSS,    E::BIG_CROSS, E::CROSS_DIAGONAL,       E::BOMB,
                           E::HORIZONTAL, E::VERTICAL, E::DIAGONAL,  E::ICE_CREAM_ROLL_BONUS, E::ICE_CREAM_ROLL};
    return std::ranges::find(waves, effect) != waves.end();
}

/// The cell that loses a level when this one is hit; null for none. A progress column wears down from its far end.
GameCell* cellTakingHit(GameCell* hit) {
    const ColumnData& column = *hit->columnData;
    if (column.type != ColumnData::PROGRESS) {
        return hit;
    }
    // With levels 1, 1, 0 from head to end, the last cell is passed over and the middle one takes
    // the hit, wherever the column was struck. A cell whose stone still has levels of its own is
    // passed over as well.
    for (GameCell* cell : column.cellsArea | std::views::reverse) {
        const int* level = column.cells.find(cell);
        if (level && *level > 0 && leavesColumnBare(cell->getStone())) {
            return cell;
        }
    }
    return nullptr;
}

}  // namespace

const ClassInfo& ColumnController::info() {
    static const ClassInfo info = ClassInfo::of<ColumnController, Object>("match3.mechanics.column.ColumnController")
                                      .inject(&ColumnController::_field)
                                      .inject(&ColumnController::_timeline)
                                      .inject(&ColumnController::_scoreController);
    return info;
}

void ColumnController::setupSource() {
    for (GameCell* head : _field->fieldTable()->selectCells(selectors::COLUMN_CELLS)) {
        layOut(head);
    }
}

// The area lists the cells without the head here; the head is put in front of it at the end.
void ColumnController::layOut(GameCell* head) {
    ColumnData& column = *head->columnData;
    const Position start{head->posX(), head->posY()};
    column.direction = Direction::TOP;
    column.cellsArea = {head};
    for (const Position position : column.area) {
        GameCell* cell = _field->getCell(position.x, position.y);
        const Direction* toHead = cell ? Direction::getDirectionByPosition(position, start) : nullptr;
        // The first cell after the head sets the direction for the whole column. It points back to
        // the head, so a column running right from its head has the direction left.
        if (column.cellsArea.size() == 1) {
            column.direction = toHead;
        }
        if (!toHead || toHead != column.direction || cell->isNull || cell->columnData) {
            throw std::invalid_argument(
                fmt::format("the column at {} can't lie on {}", start.toString(), position.toString()));
        }
        // Setting this inside the loop also makes a position that is listed twice fail the check
        // above.
        cell->columnData = &column;
        column.cellsArea.push_back(cell);
    }
    // Only now may the head join the area: during the loop the insertion would invalidate the
    // iteration. From here on, area and cellsArea match index by index.
    column.area.insert(column.area.begin(), start);

    for (GameCell* cell : column.cellsArea) {
        column.cells.set(cell, column.defaultLevel);
        GameStone* stone = cell->getStone();
        // Other kinds of stone keep their type under the column and have to be broken before it
        // can be hit.
        if (stone && (stone->ownKind() == StoneType::RANDOM || stone->ownKind() == StoneType::EMPTY)) {
            stone->setStoneType(StoneType::EMPTY_COLUMN);
        }
        _columnCells.push_back(cell);
    }
}

GameCell* ColumnController::cellOf(const GameStone* stone) const {
    return _field->getCell(stone->posX(), stone->posY());
}

bool ColumnController::stopExplosion(Explosion* explosion) {
    if (_columnCells.empty()) {
        return false;
    }
    // The wave test comes first because it concerns stones anywhere on the board, while the rules
    // below apply just to a stone on a column's own cell.
    if (stopWave(*explosion)) {
        return true;
    }
    GameStone* stone = explosion->stone();
    GameCell* cell = cellOf(stone);
    // The order counts: availableExplode() may turn an empty stone into a column piece, even if
    // the rules then stop the explosion.
    return cell && cell->isColumn() && leavesColumnBare(stone) && availableExplode(cell, stone) &&
           !checkExplsionRules(*cell, *explosion);
}

/// Whether a column stands between the origin of a wave and the explosion's stone.
bool ColumnController::stopWave(const Explosion& explosion) const {
    const Explosion* parent = explosion.parentExplosion;
    if (!parent || explosion.delayedExplosion || !isStoppedByColumns(parent->effect)) {
        return false;
    }
    const Position target = placeOf(explosion.stone());
    Position way = target - placeOf(parent->stone());
    const bool isSlanted = way.x != 0 && way.y != 0;
    // For example, a big cross at (4, 4) hits (5, 7). The way (1, 3) becomes (0, 3), so the search
    // runs along the stone's own lane, and a column at (5, 5) is found at distance 2, which is
    // less than 3.
    if (parent->effect == ExplosionEffect::BIG_CROSS ||
        (parent->effect == ExplosionEffect::ICE_CREAM_ROLL && isSlanted)) {
        // The lanes of a wide wave are parallel, so a stone beside the middle lane was hit along its own one.
        way = {std::abs(way.x) == 1 ? 0 : way.x, std::abs(way.y) == 1 ? 0 : way.y};
    }
    const Direction* direction = Direction::getDirectionDiagonal(way.x, way.y);
    const float distance = Position::distance({}, way);
    return std::ranges::any_of(_columnCells, [&](GameCell* cell) {
        const Position at{cell->posX(), cell->posY()};
        // The strict comparison leaves out a column cell as far away as the origin itself, so a
        // wave that starts on a column isn't stopped by that cell.
        return selectors::COLUMN_WORK_CELLS(cell) && _field->activeArea().contains(at.x, at.y) &&
               Position::distance(at, target) < distance &&
               Direction::getDirectionDiagonal(target.x - at.x, target.y - at.y) == direction;
    });
}

/// Whether the cell of a column may take this hit.
bool ColumnController::checkExplsionRules(const GameCell& cell, const Explosion& explosion) const {
    // The search starts at the parent, so an explosion that has none gets a null root here and is
    // accepted.
    const Explosion* root = rootOf(explosion.parentExplosion);
    if (!root) {
        return true;
    }
    const ColumnData& column = *cell.columnData;
    if (root->effect == ExplosionEffect::EXCALIBUR) {
        const Direction* toRoot = Direction::getDirectionByPosition(placeOf(explosion.stone()), placeOf(root->stone()));
        const GameCell* rootCell = cellOf(root->stone());
        // The root lies across the column if it is in line with the hit cell, isn't on this
        // column, and its direction is neither the column's own nor the opposite one. Hits that
        // are neither across nor close to the root go on to the common rules below.
        const bool isAcross = toRoot && !(rootCell && rootCell->columnData == &column) && toRoot != column.direction &&
                              !Direction::isOpposite(toRoot, column.direction);
        if (isAcross || root->getDistance(explosion) <= 1) {
            return true;
        }
    }
    // This is what limits a tree to one level: update() stores the root after a hit, and later
    // hits with the same root are no longer the first.
    const bool isFirstHit = !column.explosions.contains(root);
    if (root->effect == ExplosionEffect::SWIPE && explosion.parentExplosion->effect == ExplosionEffect::BOMB &&
        isFirstHit) {
        return true;
    }
    // This has to stand before the common rule, which would let the barrier through as a first
    // hit.
    if (root->startEffect == StartEffect::WAND && explosion.effect == ExplosionEffect::BARRIER) {
        return false;
    }
    // A tree that destroys bonuses may take several levels, as it is exempt from the limit.
    return isFirstHit || root->effect == ExplosionEffect::DESTROY_BONUSES;
}

void ColumnController::update(Explosion* explosion) {
    constexpr float CRUMBLING = 0.3f;
    GameCell* hit = _columnCells.empty() ? nullptr : cellOf(explosion->stone());
    if (!hit || !hit->isColumn() || !hit->columnData->availableCell(hit) || !leavesColumnBare(explosion->stone())) {
        return;
    }
    // This is set before a cell is looked for, so the explosion is shown even when a progress
    // column has no cell left to take the hit.
    explosion->showView = true;
    GameCell* cell = cellTakingHit(hit);
    if (!cell) {
        return;
    }
    ColumnData& column = *hit->columnData;
    // The old level is kept for the view: a cell at 2 goes down to 1, and the view is told 2.
    const int level = column.cells[cell]--;
    // The stored root is the one that checkExplsionRules() looks up. An explosion without a parent
    // isn't stored, so it doesn't use up the single hit of its tree.
    if (explosion->parentExplosion) {
        column.explosions.insert(rootOf(explosion));
    }
    _scoreController->addScoreForConcrateEffect(explosion, ConcreteEffect::COLUMN_DAMAGE, 0);
    if (column.health() > 0) {
        _timeline->show(ExplodeColumnViewAction{cell, level});
    } else {
        _timeline->addAction(make<DestroyColumnAction>(&column, cell, explosion), CRUMBLING);
    }
}

void ColumnController::updateType(GameStone* stoneRemoved) {
    const GameCell* cell = _columnCells.empty() ? nullptr : cellOf(stoneRemoved);
    // The stone is read from the cell again, since the one lying there now need not be the one
    // that was removed.
    GameStone* stone = cell && cell->workColumn() ? cell->getStone() : nullptr;
    if (stone && stone->ownKind() == StoneType::EMPTY) {
        stone->setStoneType(StoneType::EMPTY_COLUMN);
        _timeline->show(CreateStoneWrapper{stone});
    }
}

bool ColumnController::availableExplode(GameCell* cell, GameStone* stone) {
    // A net on a column's cell may break whatever the checks below say, so it has to be tested
    // before the levels of the stone.
    if (cell->isColumn() && stone->isNet()) {
        return true;
    }
    if (stone->ownKind() == StoneType::LOCK || !cell->workColumn() || !cell->columnData->availableCell(cell) ||
        !leavesColumnBare(stone)) {
        return false;
    }
    if (stone->ownKind() == StoneType::EMPTY) {
        stone->setStoneType(StoneType::EMPTY_COLUMN);
    }
    return true;
}

void ColumnController::findColumn(const Explosion& explosion, std::vector<GameStone*>& list) const {
    if (!_columnCells.empty()) {
        // Starting from the root takes in the sibling branches too, whichever explosion of the
        // tree was passed.
        addColumnStones(*rootOf(&explosion), list);
    }
}

void ColumnController::addColumnStones(const Explosion& explosion, std::vector<GameStone*>& list) const {
    if (const GameCell* cell = cellOf(explosion.stone()); cell && cell->workColumn()) {
        // A column reached by two explosions of the tree is appended twice, and a cell without a
        // stone adds a null.
        for (const GameCell* part : cell->columnData->cellsArea) {
            list.push_back(part->getStone());
        }
    }
    for (const Explosion* child : explosion.explosions) {
        addColumnStones(*child, list);
    }
}

}  // namespace game::match3
