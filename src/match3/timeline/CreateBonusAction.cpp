/*
 * Places an earned bonus in stages: added() locks the fall in the explosion's cell, execute()
 * releases it and inserts the bonus, and UnlockCreatedBonusAction opens the bonus to matches 0.2
 * seconds later. The explosion must have a createdBonus, which execute() uses without a check.
 */
#include "match3/timeline/CreateBonusAction.h"

#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void CreateBonusAction::added() {
    _cell = factory->field->getCell(_explosion->stone()->posX(), _explosion->stone()->posY());
    // Without a cell there is nothing to lock, and execute() has nothing to release.
    if (_cell) {
        _cell->lockFall = true;
    }
    factory->timeline->show(CombineStoneAction{_explosion});
}

void CreateBonusAction::execute() {
    if (_cell) {
        _cell->lockFall = false;
    }
    GameStone* bonus = _explosion->createdBonus;
    if (!_explosion->isBonus) {
        // This offers the stone to the next search for matches, as if it had just landed.
        bonus->lastStepMove = true;
        return;
    }
    const GameStone* inPlace = factory->field->getStone(bonus->posX(), bonus->posY());
    // The bonus may replace only a regular, EMPTY or RANDOM stone. If the place is empty or holds
    // anything else, the bonus isn't inserted or counted.
    if (!inPlace || !(inPlace->ownKind()->regular || inPlace->ownKind() == StoneType::EMPTY ||
                      inPlace->ownKind() == StoneType::RANDOM)) {
        return;
    }
    bonus->lockCombination = true;
    factory->field->manualStoneInsert(bonus->posX(), bonus->posY(), bonus, false);
    factory->timeline->addAction(make<UnlockCreatedBonusAction>(bonus), 0.2f);
    factory->timeline->show(CreateStoneWrapper{bonus});
    if (factory->timeline->currrentMode() != CycleMode::BOSS_MOVE) {
        countBonus(*bonus);
    }
}

void CreateBonusAction::countBonus(const GameStone& bonus) {
    const auto count = [this](const StoneEffect* effect) {
        factory->levelCounterController->addCounterValue(_explosion, "generate_" + std::string(effect->name), 1);
    };
    count(bonus.effect());
    // A line bonus adds 1 to two counters, its own and the one shared by lines.
    if (StoneEffect::isLine(bonus.effect())) {
        count(StoneEffect::VIRTUAL_LINE);
    }
    factory->levelCounterController->showEventGoals();
}

void UnlockCreatedBonusAction::execute() {
    // A locked fall means that something else, such as an ExplodeAction, holds the bonus by now,
    // so its lockCombination must stay.
    if (!_stone->lockFall) {
        _stone->lockCombination = false;
        _stone->lastStepMove = true;
    }
}

}  // namespace game::match3
