/*
 * Places ghosts on spawn cells at the level's start and again at cycle ends.
 * startLevelPlaceGhosts() reads the settings and corrects the number on the board directly. Later,
 * doExecuteCycleEnd() answers whether there is work, and internalExecuteCycleEndMechanic() either
 * catches up after a camera move or, when a relocation is due, hides old ghosts and shows new
 * ones. Both ways pick cells with allowedCells() and sortGhostCellsWithPriorities(), and end in
 * relocateGhostsShowNew(), which enforces the limits. _periodStartUserMoves holds the move total
 * at which the current period began, and the cached settings must be read again whenever the
 * camera changes.
 */
#include "match3/mechanics/ghost/GhostController.h"

#include <algorithm>
#include <unordered_set>

#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/ghost/GhostSpawnAction.h"
#include "match3/mechanics/ghost/GhostViewActions.h"
#include "match3/mechanics/ghost/ghostPriorities.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/PriorityRandomSorter.h"

namespace game::match3 {

const ClassInfo& GhostController::info() {
    static const ClassInfo info = ClassInfo::of<GhostController, Object>("match3.mechanics.ghost.GhostController")
                                      .inject(&GhostController::_ed)
                                      .inject(&GhostController::_field)
                                      .inject(&GhostController::_timeline)
                                      .inject(&GhostController::_builderDO)
                                      .inject(&GhostController::_cameraController)
                                      .inject(&GhostController::_motionController)
                                      .inject(&GhostController::_bossFight)
                                      .inject(&GhostController::_random)
                                      .inject(&GhostController::_counter)
                                      .postConstruct(&GhostController::initialise)
                                      .preDestroy(&GhostController::destroy);
    return info;
}

void GhostController::initialise() {
    _ed->addEventListener(CHEST_SPAWNING_GHOST, {this, &GhostController::onChestSpawningGhost});
}

// Must name the same event and method as initialise(), as the dispatcher would otherwise keep a
// listener bound to a destroyed object.
void GhostController::destroy() {
    _ed->removeEventListener(CHEST_SPAWNING_GHOST, {this, &GhostController::onChestSpawningGhost});
}

void GhostController::onChestSpawningGhost(events::Event&) {
    // With no ghost in view the period starts afresh, so the chest's ghost gets a full one.
    // Otherwise the running period goes on.
    if (ghostsOnField().empty()) {
        _periodStartUserMoves = movesMade();
    }
    // A level whose setting is 0 starts with this off, so the chest is what switches the mechanic
    // on there.
    _canExecute = true;
}

// A boss level is judged by the boss's active requirements, so the answer can change during the
// fight. Without any goals it is true.
bool GhostController::isDeathAnimationEnabled() const {
    const LevelRequirements goals =
        _bossFight->isBossLevel() ? _bossFight->activeRequirements() : _builderDO->requirements;
    return std::ranges::none_of(goals, [](const auto& goal) { return goal->getStone() == StoneType::GHOST->name; });
}

void GhostController::startLevelPlaceGhosts() {
    // Has to come first: the count compared below is the one read here.
    getSettingsFromCurrentCamera();
    _canExecute = _settingOnFieldCount > 0;

    const Stones ghosts = ghostsOnField();
    if (std::ssize(ghosts) >= _settingOnFieldCount) {
        removeSurplus(ghosts);
        return;
    }
    Cells cells = allowedCells(true);
    ArrayUtils::shuffleArray(cells, *_random);
    // The early return above guarantees fewer ghosts than the setting, so the unsigned subtraction
    // can't wrap. With a setting of 4, one ghost and ten free cells, three cells remain; with two
    // free cells, both are used.
    cells.resize(std::min(cells.size(), static_cast<size_t>(_settingOnFieldCount) - ghosts.size()));
    for (const GameCell* cell : cells) {
        spawnGhostAt(cell->posX(), cell->posY());
    }
}

/// Replaces the ghosts that exceed the level's setting with random stones, beginning with those of level 1.
void GhostController::removeSurplus(const Stones& ghosts) {
    Stones weak;
    Stones strong;
    for (GameStone* ghost : ghosts) {
        (ghost->level() == 1 ? weak : strong).push_back(ghost);
    }
    // With a setting of 2 and five ghosts, three are replaced. The list to draw from is chosen
    // anew each time, so stronger ghosts go only once the weak ones have run out. A setting of 0
    // or less removes them all.
    for (auto left = std::ssize(ghosts); left > std::max(_settingOnFieldCount, 0); --left) {
        Stones& from = weak.empty() ? strong : weak;
        const auto chosen = from.begin() + _random->nextInt(static_cast<int>(from.size()));
        replaceStone((*chosen)->posX(), (*chosen)->posY(), StoneType::RANDOM);
        from.erase(chosen);
    }
}

// A camera's value counts only if it is above 0, and each of the two settings falls back to the
// level's on its own. The last two fields depend on the active area and the cameras to come, so
// they are refreshed along with them.
void GhostController::getSettingsFromCurrentCamera() {
    const GhostDataSource& level = _builderDO->ghostData;
    const CameraItem* camera = _cameraController->getCurrentCamera();
    _settingOnFieldCount = camera && camera->ghostOnFieldCount > 0 ? camera->ghostOnFieldCount : level.onFieldCount;
    _settingPeriod = camera && camera->ghostPeriod > 0 ? camera->ghostPeriod : level.period;
    _hasSpawnCells = !_field->fieldTable()->selectCells(selectors::GHOST_SPAWNS, SelectType::ACTIVE_FIELD).empty();
    _ghostsOnNextCamerasCount = getFutureCamerasGhostsCount();
}

GameStone* GhostController::replaceStone(int posX, int posY, const StoneType* kind) {
    const GameStone pattern(kind, posX, posY);
    GameStone* stone = _field->manualStoneUpdate(posX, posY, &pattern, true);
    stone->mark = false;
    stone->setEffect(StoneEffect::NONE);
    return stone;
}

GameStone* GhostController::spawnGhostAt(int posX, int posY) {
    GameStone* ghost = replaceStone(posX, posY, StoneType::GHOST);
    ghost->clearCounterEffect();
    return ghost;
}

GhostController::Stones GhostController::ghostsOnField() const {
    return _field->fieldTable()->selectStones(selectors::GHOST_STONES(0), SelectType::ACTIVE_FIELD);
}

/// The ghosts that this camera would show and that can't be seen now.
GhostController::Stones GhostController::ghostsOutOfSight(const CameraItem& camera) const {
    // The camera's area may overlap the current view. Ghosts in the overlap are dropped, since
    // they are on screen already.
    const Area area = _cameraController->createCameraArea(camera.posX, camera.posY);
    Stones ghosts = _field->fieldTable()->selectStones(selectors::GHOST_STONES(0), SelectType::ALL_FIELD, &area);
    std::erase_if(
        ghosts, [this](const GameStone* ghost) { return _field->activeArea().contains(ghost->posX(), ghost->posY()); });
    return ghosts;
}

int GhostController::getFutureCamerasGhostsCount() const {
    // The areas of coming cameras can overlap too, and the set counts a ghost once however many of
    // them would show it.
    std::unordered_set<const GameStone*> waiting;
    for (const CameraItem& camera : _cameraController->getNextCameras()) {
        const Stones ghosts = ghostsOutOfSight(camera);
        waiting.insert(ghosts.begin(), ghosts.end());
    }
    return static_cast<int>(waiting.size());
}

// The opponent's moves count as well, so a period of 3 can be filled by two moves of the player
// and one of the AI.
int GhostController::movesMade() const {
    return _counter->getValue("move_count") + _counter->getValue("ai_move_count");
}

bool GhostController::isNewGhostAllowed(int onFieldCount) const {
    const int cap = _builderDO->ghostData.levelCount;
    // A cap of 0 means no limit. With a cap of 5, two ghosts in view, one waiting and a counter of
    // 1, the sum of 4 allows one more; the next would find 5 and be refused.
    return cap == 0 || onFieldCount + _ghostsOnNextCamerasCount + _counter->getValue("ghosts_level_count") < cap;
}

// A period that began at move 7 with a length of 3 is over at move 10; a length below 1 never runs
// out. An empty view doesn't wait for the period, provided there is a spawn cell and the cap
// leaves room.
bool GhostController::isRelocationDue() const {
    const bool isPeriodCompleted = _settingPeriod >= 1 && movesMade() - _periodStartUserMoves >= _settingPeriod;
    return isPeriodCompleted ||
           (_settingOnFieldCount >= 1 && _hasSpawnCells && ghostsOnField().empty() && isNewGhostAllowed(0));
}

// Only notes that ghosts must follow; they are placed at a later cycle end. The settings are read
// now because they depend on the new camera.
void GhostController::cameraWasChanged() {
    _needUpdateAfterCameraMove = true;
    _cameraIsChanging = false;
    getSettingsFromCurrentCamera();
}

void GhostController::executeCycleStartMechanic() {
    CycleStartEndMechanicBase::executeCycleStartMechanic();
    _cameraIsChanging = false;  // a camera that was about to move may have stayed after all
}

bool GhostController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus) {
    if (_cameraIsChanging) {
        return false;
    }
    _canRelocateGhosts = mode == CycleEndMode::CASCADE_END;
    // _canExecute alone isn't enough: a pending camera move, an AI move or a view without ghosts
    // must call for action too, unless _executeCycleEnd is already set.
    return _executeCycleEnd || (_canExecute && (_needUpdateAfterCameraMove || _counter->getValue("ai_move_count") > 0 ||
                                                ghostsOnField().empty()));
}

CycleEndMechanicResult GhostController::internalExecuteCycleEndMechanic() {
    constexpr float HIDING = 0.5f;
    // The flag is cleared as it is read, so the catch-up happens once for a camera move. It
    // replaces the normal relocation in this cycle and starts a new period.
    if (std::exchange(_needUpdateAfterCameraMove, false)) {
        _periodStartUserMoves = movesMade();
        relocateGhostsAfterCameraMoved();
        return CycleEndMechanicResult::CONTINUE;
    }
    if (!isRelocationDue()) {
        return CycleEndMechanicResult::NONE;
    }
    // The new period starts even if the old ghosts have to stay this time.
    _periodStartUserMoves = movesMade();
    // Chosen before the old ghosts hide, so that a ghost may appear in the same cell again.
    const Cells cells = sortGhostCellsWithPriorities(allowedCells(false));
    const int hidden = _canRelocateGhosts ? relocateGhostsHideOld() : 0;
    // With a setting of 0 just the hidden ghosts are replaced: two hide, two appear. Otherwise the
    // full setting is asked for, and relocateGhostsShowNew() stops once the ghosts that stayed
    // make up the number.
    const int wanted = _settingOnFieldCount == 0 ? hidden : _settingOnFieldCount;
    const bool isShown = relocateGhostsShowNew(cells, wanted, hidden > 0 ? HIDING : 0);
    return hidden > 0 || isShown ? CycleEndMechanicResult::CONTINUE : CycleEndMechanicResult::NONE;
}

/// After a camera has moved, shows as many ghosts in the new view as were left behind in the old one.
void GhostController::relocateGhostsAfterCameraMoved() {
    const CameraItem* previous = _cameraController->getPreviousCamera();
    // Without a previous camera the count is 0 and nothing is shown. Ghosts visible in both views
    // don't count as left behind.
    const size_t leftBehind = previous ? ghostsOutOfSight(*previous).size() : 0;
    relocateGhostsShowNew(sortGhostCellsWithPriorities(allowedCells(true)), static_cast<int>(leftBehind), 0);
}

GhostController::Cells GhostController::allowedCells(bool excludeCellsWithGhosts) const {
    const auto isAllowed = [excludeCellsWithGhosts](GameCell* cell) {
        const GameStone* stone = cell->getStone();
        if (!selectors::GHOST_SPAWNS(cell) || !stone || stone->lockCombination) {
            return false;
        }
        // Ghosts above level 1 always block their cell, because relocateGhostsHideOld() never
        // removes them. Those of level 1 block it only on request.
        const bool isTaken = stone->countsAs() == StoneType::GHOST && (excludeCellsWithGhosts || stone->level() > 1);
        return !isTaken && cell->isAvailableForGhost();
    };
    return _field->fieldTable()->selectCells(isAllowed, SelectType::ACTIVE_FIELD);
}

GhostController::Cells GhostController::sortGhostCellsWithPriorities(Cells cells) const {
    ArrayUtils::shuffleArray(cells, *_random);
    // Each priority belongs to the cell at the same index, so the cells mustn't be reordered
    // between this call and the pairing below.
    const std::vector<int> priorities =
        ghostPriorities(cells, _builderDO->ghostData.targets, _motionController->getForwardCells());

    std::vector<PrioritySortItem<GameCell*>> items;
    for (size_t index = 0; index < cells.size(); ++index) {
        items.push_back({cells[index], priorities[index]});
    }
    quickSort(items, PriorityRandomSorter(*_random));
    std::ranges::transform(items, cells.begin(), &PrioritySortItem<GameCell*>::item);
    return cells;
}

int GhostController::relocateGhostsHideOld() {
    Stones hidden = ghostsOnField();
    // Locked ghosts stay, among them those that GhostSpawnAction is still bringing in. The rest
    // are emptied from the board at once, so the next ghostsOnField() no longer counts them.
    std::erase_if(hidden, [](const GameStone* ghost) { return ghost->lockCombination || ghost->level() > 1; });
    const GameStone nullStone(StoneType::EMPTY, 0, 0);
    for (const GameStone* ghost : hidden) {
        _field->manualStoneUpdate(ghost->posX(), ghost->posY(), &nullStone, true);
    }
    if (!hidden.empty()) {
        _timeline->show(GhostHideOldAction{hidden});
    }
    return static_cast<int>(hidden.size());
}

bool GhostController::relocateGhostsShowNew(const Cells& cells, int maximumGhostsToAdd, float spawnDelay) {
    int onField = static_cast<int>(ghostsOnField().size());
    Stones ghosts;
    for (const GameCell* cell : cells) {
        // A setting of 0 lifts only this limit; the maximum and the level's cap still hold. With a
        // setting of 3, one ghost in view, a maximum of 3 and no cap, two are added.
        const bool isFull = _settingOnFieldCount != 0 && onField >= _settingOnFieldCount;
        if (isFull || std::ssize(ghosts) >= maximumGhostsToAdd || !isNewGhostAllowed(onField)) {
            break;
        }
        GameStone* ghost = ghosts.emplace_back(spawnGhostAt(cell->posX(), cell->posY()));
        if (std::exchange(ghost->mirrored, false)) {
            ghost->mirrorComplete = true;
        }
        // Counted by hand so that both limits see the ghosts placed in this loop.
        ++onField;
    }
    if (!ghosts.empty()) {
        _timeline->addAction(make<GhostSpawnAction>(ghosts), spawnDelay);
    }
    return !ghosts.empty();
}

}  // namespace game::match3
