/*
 * Builds platforms from the settings on the cells and, at the end of a cycle, moves those that are
 * due. All moves are first planned as lists of target positions, the collision checks then work on
 * the complete set of plans, and only after that does the board change. The move notes the
 * fixtures of the whole board, lifts the cells, puts them down and restores the fixtures. Finally
 * the mechanics that depend on the board's shape are refreshed and the view gets its action.
 */
#include "match3/mechanics/platforms/PlatformController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/activation/CarrierMoveAction.h"
#include "match3/mechanics/activation/paths.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/CellFixtures.h"
#include "match3/mechanics/platforms/PlatformViewActions.h"
#include "match3/mechanics/platforms/platformCollisions.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

namespace {

// Returns the first fault found, or an empty text if the platform can be built. The null check has
// to stay ahead of the last cell check, which dereferences the cells.
std::string_view faultOf(const PlatformData& data, std::span<GameCell* const> path, std::span<GameCell* const> cells) {
    if (const std::string_view fault = faultOfPath(path, data.typeMove, data.speed, data.speedTime); !fault.empty()) {
        return fault;
    }
    if (std::ranges::count(cells, nullptr) > 0) {
        return "one of its cells is off the board";
    }
    // The first cell holds the settings itself, so it is only asked whether another platform has
    // taken it in.
    if (hasRepeats(cells) || cells.front()->platformUnion ||
        std::ranges::any_of(cells.subspan(1), &GameCell::platformOrUnion)) {
        return "one of its cells is part of a platform already";
    }
    return ActivationChecker::isKnownType(data.typeActivation) ? "" : "its type of activation is unknown";
}

}  // namespace

const ClassInfo& PlatformController::info() {
    static const ClassInfo info =
        ClassInfo::of<PlatformController, CarrierController>("match3.mechanics.PlatformController")
            .inject(&PlatformController::_flowerController);
    return info;
}

void PlatformController::setupSource() {
    for (GameCell* cell : _field->fieldTable()->selectCells(selectors::PLATFORM_CELLS)) {
        buildPlatform(cell);
    }
    setCarriers(_platforms);
}

void PlatformController::buildPlatform(GameCell* cell) {
    const PlatformData& data = *cell->platformData;
    const std::vector<GameCell*> cells = cellsOnPath(*_field, cell, data.unionCells);
    if (const std::string_view fault = faultOf(data, cellsOnPath(*_field, cell, data.path), cells); !fault.empty()) {
        reportLeftOut("platform", *cell, fault);
        cell->platformData = nullptr;
        return;
    }
    // These marks make a later platform that shares one of the cells fail in faultOf. A hole that
    // joins becomes a real cell.
    for (GameCell* joined : std::span(cells).subspan(1)) {
        joined->platformUnion = true;
        joined->isNull = false;
    }
    _platforms.push_back(_field->arena().create<Platform>(data, cells, *_counter));
}

/// The settings of the platform that the cell is part of; null for none.
const PlatformData* PlatformController::fundPlatform(const GameCell* cell) const {
    // The search goes by cell object, not by position, so it also holds after a move. No two
    // platforms share a cell, so the first match is the only one.
    const auto found = std::ranges::find_if(
        _platforms, [&](const Platform* platform) { return std::ranges::count(platform->unionCells, cell) > 0; });
    return found != _platforms.end() ? &(*found)->data : nullptr;
}

bool PlatformController::outActiveArea(const Platform& platform) const {
    // A single cell inside the area is enough to keep the whole platform in play.
    return !platform.data.ignoreArea &&
           std::ranges::none_of(platform.unionCells, [this](const GameCell* cell) { return inActiveArea(cell); });
}

void PlatformController::executeCycleStartMechanic() {
    _executeCycleEnd = false;
    for (Platform* platform : _platforms) {
        if (outActiveArea(*platform)) {
            platform->checker.moved();
        } else if (platform->checker.type() == TypeActivation::PERIODICAL && platform->availableMove()) {
            // One due platform is reason enough to lock the board, so the search stops here; the
            // end of the cycle goes through all of them again.
            _executeCycleEnd = true;
            lockBoard();
            return;
        }
    }
}

CycleEndMechanicResult PlatformController::internalExecuteCycleEndMechanic() {
    for (Platform* platform : _platforms) {
        // Old plans have to go first, since an empty plan is what marks a platform as not moving
        // further down.
        platform->moveCandidates.clear();
        platform->previousPositions.clear();
        if (outActiveArea(*platform)) {
            platform->checker.moved();
        } else if (platform->availableMove()) {
            planMove(*platform);
        }
        // This has to follow the planning, which reads the number of steps from the checker. A
        // platform that was blocked loses its triggers too.
        platform->checker.clear();
    }
    compareMoveCandiadates(_platforms);
    cancelOverlappingMoves(_platforms);

    std::vector<Platform*> moving = _platforms;
    std::erase_if(moving, [](const Platform* platform) { return platform->moveCandidates.empty(); });
    if (moving.empty()) {
        return CycleEndMechanicResult::NONE;
    }
    movePlatforms(moving);
    updateMechanics();
    const PlatformsMoveViewAction view{{moving.begin(), moving.end()}};
    _gameTimeline->addAction(make<CarrierMoveAction<PlatformsMoveViewAction>>(view), 0);
    return CycleEndMechanicResult::BREAK;
}

// Planning.

/// Plans as many steps as the triggers ask for, up to the first impossible one. A turn is a single step, however often
/// it was triggered.
void PlatformController::planMove(Platform& platform) const {
    // With speed 2 and two steps on the checker, up to four steps along the path are tried.
    const size_t steps = static_cast<size_t>(platform.data.speed) * static_cast<size_t>(platform.checker.steps());
    if (platform.turns()) {
        // The step count only decides whether to turn at all; the angle comes from the speed
        // alone, and the active area is ignored.
        if (Platform::Positions turned = platform.getRoteteCadidates();
            steps > 0 && availabeleNextCells(turned, true)) {
            platform.moveCandidates.push_back(std::move(turned));
        }
        return;
    }
    for (size_t index = platform.currentIndex; index < platform.currentIndex + steps; ++index) {
        const std::optional<Position> next = platform.getNextPosition(index + 1);
        // Without a next position the path has ended, and with an unchanged one the platform would
        // stand still. Steps planned before that remain valid.
        if (!next || next == platform.getNextPosition(index)) {
            return;
        }
        Platform::Positions targets = platform.positions();
        for (Position& target : targets) {
            // Nothing has moved yet, so each step is an offset from where the cells stand now. If
            // the first cell is at (2, 3) and the path goes on to (2, 4) and (2, 5), a cell at (3,
            // 3) gets (3, 4) and then (3, 5).
            target = target + *next - platform.cell()->position();
        }
        if (!availabeleNextCells(targets, platform.data.ignoreArea)) {
            return;
        }
        platform.moveCandidates.push_back(std::move(targets));
    }
}

bool PlatformController::availabeleNextCells(const Platform::Positions& targets, bool ignoreArea) const {
    return std::ranges::all_of(targets, [&](Position target) {
        const GameCell* cell = _field->getCell(target.x, target.y);
        // Cells of platforms pass as well as holes, the platform's own included; whether they will
        // be vacated is not decided here.
        return cell && (cell->isNull || cell->platformOrUnion()) && (ignoreArea || inActiveArea(cell));
    });
}

// Moving.

void PlatformController::movePlatforms(std::span<Platform* const> moving) {
    std::vector<CellFixtures> before;  // indexed column by column
    _field->fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        before.emplace_back(*cell, cell->platformOrUnion() ? fundPlatform(cell) : nullptr);
        return true;
    });
    const auto fixturesAt = [&](Position at) -> const CellFixtures& {
        // This relies on the walk going down one column after another: on a board 9 high, (2, 3)
        // is entry 21.
        return before[static_cast<size_t>(at.x * _field->height() + at.y)];
    };

    // All platforms are lifted before any is put down, so that one may take the place of another.
    for (Platform* platform : moving) {
        liftCells(*platform);
    }
    for (Platform* platform : moving) {
        putCells(*platform);
        platform->currentIndex += platform->moveCandidates.size();
        platform->checker.moved();
    }
    // Restoring waits until every platform is down, so that the lookups find the final occupants.
    // A position that one platform left and another entered is handled twice, but both calls weigh
    // the same two settings and so agree.
    for (const Platform* platform : moving) {
        for (GameCell* entered : platform->unionCells) {
            const CellFixtures& fixtures = fixturesAt(entered->position());
            fixtures.restore(*entered, platform->data, fixtures.platform());
        }
        for (const Position& position : platform->previousPositions) {
            GameCell* left = _field->getCell(position.x, position.y);
            fixturesAt(position).restore(*left, platform->data, fundPlatform(left));
        }
    }
}

void PlatformController::liftCells(Platform& platform) {
    FieldTable& table = *_field->fieldTable();
    platform.previousPositions = platform.positions();
    for (const auto [x, y] : platform.previousPositions) {
        // The lifted cell objects live on in unionCells and keep their old coordinates until
        // putCells.
        GameCell* hole = table.arena().create<GameCell>(x, y);
        hole->putStone(table.createStone(StoneType::EMPTY, x, y));
        hole->isNull = true;
        table.putCell(x, y, hole);
    }
}

void PlatformController::putCells(Platform& platform) {
    for (size_t index = 0; index < platform.unionCells.size(); ++index) {
        GameCell* cell = platform.unionCells[index];
        const Position target = platform.moveCandidates.back()[index];
        // Compared before the position is overwritten. The first cell of a turn doesn't change
        // place, yet it must be put back as well, because liftCells left a hole there.
        const bool changesPlace = target != cell->position();
        cell->setPosition(target.x, target.y);
        cell->platformRotation += platform.inTheta();
        _field->fieldTable()->putCell(target.x, target.y, cell);
        if (GameStone* stone = cell->getStone(); stone && changesPlace) {
            stone->lastStepMove = true;
            _field->stoneSetPosition(stone, target.x, target.y);
        }
    }
}

/// Tells those who remember the shape of the board.
void PlatformController::updateMechanics() {
    _field->fieldTable()->findRuneEscapeCells();
    _injector->get<MotionController>()->reset();
    _injector->get<MirrorController>()->setupSource();
    _fallController->buildTeleportsDirections();
    _fallController->findSpawnPoint();
    _flowerController->updateCrateFlowers();
}

}  // namespace game::match3
