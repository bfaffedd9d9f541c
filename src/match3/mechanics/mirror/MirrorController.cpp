/*
 * Decides which stones are mirrored and doubles their explosions. The flag on a stone is worked
 * out from the cell below it, its own state and the current goals, so it has to be renewed when
 * one of these changes. When a stone is hit, update() uses up the flag and queues the explosion of
 * a copy made at the same position. Without mirror cells on the board, most entry points return at
 * once.
 */
#include "match3/mechanics/mirror/MirrorController.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// These two are mirrored without serving a goal, and their copies keep the effect.
bool goesOffInMirror(const StoneEffect* effect) {
    return effect == StoneEffect::KEY || effect == StoneEffect::ENERGY;
}

// Regular stones pass with a bonus or with no effect; a craft stone passes only on its last level.
bool isOfMirrorableKind(const GameStone& stone) {
    const StoneType* kind = stone.countsAs();
    if (kind->regular && (StoneEffect::isBonus(stone.effect()) || StoneEffect::isNone(stone.effect()))) {
        return true;
    }
    return kind == StoneType::SWIRL || kind->isSuperStone || (kind == StoneType::CRAFT && stone.getTotalLevel() <= 1);
}

}  // namespace

const ClassInfo& MirrorController::info() {
    static const ClassInfo info = ClassInfo::of<MirrorController, Object>("match3.mechanics.mirror.MirrorController")
                                      .inject(&MirrorController::_field)
                                      .inject(&MirrorController::_timeline)
                                      .inject(&MirrorController::_exploder)
                                      .inject(&MirrorController::_lCController)
                                      .inject(&MirrorController::_bossFightController)
                                      .inject(&MirrorController::_bossAIController);
    return info;
}

void MirrorController::setupSource() {
    _hasMirrors = !_field->fieldTable()->selectCells(selectors::MIRROR_CELLS).empty();
    updateAllStones();
    // Set after the first pass, so the flags given while the board is being dealt cause no redraw;
    // later passes do redraw.
    _setupComplete = true;
}

void MirrorController::updateAllStones() {
    if (!_hasMirrors) {
        return;
    }
    for (GameStone* stone : _field->fieldTable()->selectStones(selectors::ALL_WITH_EMPTY)) {
        updateStone(stone, true);
    }
}

void MirrorController::updateMirrors() {
    if (!_hasMirrors) {
        return;
    }
    for (GameCell* cell : _field->fieldTable()->selectCells(selectors::MIRROR_CELLS)) {
        if (selectors::ALL(cell, cell->getStone())) {
            updateStone(cell->getStone(), true);
        }
    }
}

/// Null where the stone stands on none.
GameCell* MirrorController::mirrorUnder(const GameStone* stone) const {
    GameCell* cell = _field->getCell(stone->posX(), stone->posY());
    return cell && selectors::MIRROR_CELLS(cell) ? cell : nullptr;
}

void MirrorController::updateStone(GameStone* stone, bool updateView) {
    if (!_hasMirrors) {
        return;
    }
    const GameCell* mirror = mirrorUnder(stone);
    const bool isMirrored = mirror && mirrorAvailable(*stone, *mirror);
    // The exchange comes first in the condition, so the flag is stored even when no view update is
    // wanted. A redraw is shown only if the value changed.
    if (std::exchange(stone->mirrored, isMirrored) != isMirrored && updateView && _setupComplete) {
        _timeline->show(UpdateStonesAction{{stone}});
    }
}

// The first of the two stones that stands on an unblocked mirror decides, stone1 before stone2.
// Both are then tested against that one cell, though the other stands elsewhere. If neither has
// such a mirror, their flags stay as they were.
void MirrorController::superComboStones(GameStone* stone1, GameStone* stone2) {
    for (GameStone* stone : {stone1, stone2}) {
        GameCell* mirror = mirrorUnder(stone);
        if (mirror && !selectors::BLOCKERS_CELLS(mirror, stone)) {
            stone1->mirrored = mirrorAvailable(*stone1, *mirror);
            stone2->mirrored = mirrorAvailable(*stone2, *mirror);
            return;
        }
    }
}

bool MirrorController::mirrorAvailable(const GameStone& stone, const GameCell& cell) const {
    // A bomb is refused below level 2, a swirl above level 1.
    const bool isArmedBomb = stone.effect() == StoneEffect::BOMB && stone.level() < 2;
    const bool isWholeSwirl = stone.ownKind() == StoneType::SWIRL && stone.level() > 1;
    if (stone.mirrorComplete || cell.getBlokersLevel() > 0 || !stone.notBlocked() || isArmedBomb || isWholeSwirl) {
        return false;
    }
    return goesOffInMirror(stone.effect()) || isGoal(stone);
}

bool MirrorController::isGoal(const GameStone& stone) const {
    if (!isOfMirrorableKind(stone)) {
        return false;
    }
    // The kinds of level are tried in this order and the first that applies decides alone: in a
    // boss fight the ordinary goals are not asked, and against an AI boss a goal of either side is
    // enough.
    if (_bossFightController->isBossLevel()) {
        return std::ranges::any_of(_bossFightController->activeRequirements(),
                                   [&](const auto& goal) { return _lCController->isGoal(*goal, stone); });
    }
    if (_bossAIController->isBossLevel()) {
        return stoneGoalReq(_bossAIController->userReq(), stone) || stoneGoalReq(_bossAIController->bossReq(), stone);
    }
    return _lCController->stoneActive(stone.countsAs()->name, _lCController->stoneCheckers()) ||
           stoneGoalReq(_lCController->requirements(), stone);
}

bool MirrorController::stoneGoalReq(const LevelRequirements& goals, const GameStone& stone) const {
    return std::ranges::any_of(goals, [&](const Ref<LevelRequirement>& goal) {
        const std::string& type = goal->getType();
        // Goals of these three types never make a stone mirrored, so they are dropped before the
        // controller is asked.
        return type != "cell_color" && type != "moves" && type != "rune" && _lCController->isGoal(*goal, stone);
    });
}

void MirrorController::update(Explosion* explosion) {
    if (!_hasMirrors) {
        return;
    }
    GameStone* stone = explosion->stone();
    // A stone not yet flagged gets a last check here, except when the explosion is one of the
    // cell. A flag set earlier still counts in that case.
    if (!stone->mirrored && !explosion->cellExplosion) {
        updateStone(stone, true);
    }
    // The copy has the position of the mirror and could be flagged itself; without the mirrorCopy
    // test, copies could breed copies without end.
    if (stone->mirrorCopy || !stone->mirrored) {
        return;
    }
    stone->mirrored = false;
    // A stone hit at level 2 may be mirrored again at its next hit. One hit at level 1 is marked
    // complete, and mirrorAvailable refuses it from then on.
    stone->mirrorComplete = stone->mirrorComplete || stone->level() < 2;
    _timeline->addAction(make<ExplodeAction>(_exploder->createExplosion(createCopy(*stone))), 0);
}

/// A copy of the stone, which is counted together with its bonus. Of the bonuses, only keys and energy go off a second
/// time. The copy is never put into a cell.
GameStone* MirrorController::createCopy(const GameStone& stone) const {
    const StoneEffect* effect = stone.effect();
    // A bonus that has already gone off no longer shows in effect(), or is a big bomb at level 2.
    // The effect saved for counting then takes its place, so that the copy still counts as that
    // bonus.
    const bool isSpent = effect == StoneEffect::NONE || (effect == StoneEffect::BIG_BOMB && stone.level() == 2);
    if (isSpent && stone.counterEffect && stone.counterEffect != StoneEffect::NONE) {
        effect = stone.counterEffect;
    }
    GameStone* copy = _field->fieldTable()->createStone(stone.countsAs(), stone.posX(), stone.posY(), effect);
    copy->destructibleSwipe = true;
    copy->mirrorCopy = true;
    copy->mark = stone.mark;
    copy->setLevel(1);
    // Must come before the effect is removed below, or the copy would be counted without its
    // bonus.
    copy->saveCounterEffect();
    if (!goesOffInMirror(effect)) {
        copy->setEffect(StoneEffect::NONE);
    }
    return copy;
}

bool MirrorController::notAvailadleStayOnMirror(const GameStone* stone) {
    return stone->countsAs() == StoneType::WATER || stone->countsAs() == StoneType::INKWELL;
}

}  // namespace game::match3
