/*
 * Picks one piece on the board and returns a camera for its cell. No choice is remembered: each
 * search selects the pieces anew, so the view can also go back to an earlier camera. Without a
 * piece to follow, the modes fall back to a spawn cell or to the first camera. Motion and climb
 * pieces give null when no camera shows them, whereas a rune gets the nearest camera in any case.
 */
#include "match3/mechanics/camera/followingModes.h"

#include <algorithm>
#include <limits>

#include "match3/board/ClimbData.h"
#include "match3/board/GameField.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

/// The first of the stones with the shortest straight way to one of the exits; null without stones or exits.
const GameStone* nearestToAnExit(const std::vector<GameStone*>& stones, const std::vector<GameCell*>& exits) {
    const GameStone* nearest = nullptr;
    float best = std::numeric_limits<float>::max();
    for (const GameStone* stone : stones) {
        for (const GameCell* exit : exits) {
            const float distance = Position::distance({stone->posX(), stone->posY()}, {exit->posX(), exit->posY()});
            if (distance < best) {
                best = distance;
                nearest = stone;
            }
        }
    }
    return nearest;
}

}  // namespace

CameraItem* FollowingMode::getStartCamera() {
    CameraItem* camera = findCamera();
    // In later searches null means to stay, but at the start there is no camera to stay at.
    return camera ? camera : _cameraController->getCamera(0);
}

CameraItem* ModeMotion::findCamera() {
    std::vector<GameStone*> stones = _gameField->fieldTable()->selectStones(selectors::MOTION_STONE());
    if (stones.empty()) {
        return _cameraController->getCamera(0);
    }
    quickSort(stones, by(&GameStone::level));
    return _cameraController->findNearestCamera(stones.front()->posX(), stones.front()->posY());
}

const ClassInfo& ModeClimb::info() {
    static const ClassInfo info =
        ClassInfo::of<ModeClimb, CameraMode>("match3.mechanics.ModeClimb").inject(&ModeClimb::_climbController);
    return info;
}

CameraItem* ModeClimb::findCamera() {
    const auto activeCells = [this](int type) {
        std::vector<GameCell*> cells;
        for (const auto& [member, cell] : _climbController->cells()) {
            if (cell->climb && cell->climb->isActive(type)) {
                cells.push_back(cell);
            }
        }
        return cells;
    };
    const std::vector<GameStone*> climbers = _gameField->fieldTable()->selectStones(selectors::CLIMB_STONE);
    // The result is null both without climbers and without an active exit, so either case goes on
    // to the spawn cells.
    if (const GameStone* climber = nearestToAnExit(climbers, activeCells(ClimbData::EXIT))) {
        return _cameraController->findNearestCamera(climber->posX(), climber->posY());
    }
    const std::vector<GameCell*> spawns = activeCells(ClimbData::SPAWN);
    return spawns.empty() ? _cameraController->getCamera(0)
                          : _cameraController->findNearestCamera(spawns.front()->posX(), spawns.front()->posY());
}

const ClassInfo& ModeRune::info() {
    static const ClassInfo info = ClassInfo::of<ModeRune, CameraMode>("match3.mechanics.ModeRune")
                                      .inject(&ModeRune::_fallController)
                                      .inject(&ModeRune::_generator);
    return info;
}

CameraItem* ModeRune::findCamera() {
    const FieldTable& table = *_gameField->fieldTable();
    if (const std::vector<GameStone*> runes = table.selectStones(selectors::RUNE); !runes.empty()) {
        const GameStone* rune = nearestToAnExit(runes, table.runeEscapeCells());
        // With runes but no escape cells there is no nearest rune, and the view goes to the first
        // camera, not to a spawn cell.
        return rune ? getNearestCamera(rune->posX(), rune->posY()) : _cameraController->getCamera(0);
    }
    std::vector<GameCell*> pending = _fallController->getSpawnCells();
    std::erase_if(pending,
                  [this](const GameCell* cell) { return !_generator->checkRuneIsPending(cell->posX(), cell->posY()); });
    // The order of the cameras decides which pending cell wins, but not which camera. With cameras
    // at x 4 and 8, 9 cells wide and in the same row as a cell at x 7, the first camera finds the
    // cell, but the second is returned, at distance 1 against 3.
    for (const CameraItem& camera : _cameraController->cameras()) {
        for (const GameCell* cell : pending) {
            if (_cameraController->checkInsideCamera(cell->posX(), cell->posY(), camera)) {
                return getNearestCamera(cell->posX(), cell->posY());
            }
        }
    }
    return _cameraController->getCamera(0);
}

CameraItem* ModeRune::getNearestCamera(int posX, int posY) const {
    // Needs at least one camera, as the result is dereferenced; selectStartCamera() creates a mode
    // only on boards that have one. The span is a view, so the address returned belongs to the
    // level's list.
    return &*std::ranges::min_element(_cameraController->cameras(), {}, [&](const CameraItem& camera) {
        return Position::distance({camera.posX, camera.posY}, {posX, posY});
    });
}

}  // namespace game::match3
