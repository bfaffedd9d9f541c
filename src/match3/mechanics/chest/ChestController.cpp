/*
 * Keeps each chest's content in its data's drop, from the roll to the throws. updateChestDrop
 * fills it, planThrows matches it with targets, and tryExplodeChest queues the throws, empties it
 * and rolls again. A hit that leaves no level queues the opening action, and chests handed to
 * retryAtCycleEnd are tried again at each cycle end. Runes drawn on the way are noted in
 * _countedRunes, so that those not thrown can be taken off the level counter again.
 */
#include "match3/mechanics/chest/ChestController.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/CellColor.h"
#include "match3/board/ChestData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/board/usableLevel.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/chest/ChestTargets.h"
#include "match3/mechanics/chest/chestActions.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/quickSort.h"
#include "platform/events/EventDispatcher.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr std::string_view MARK_ITEM = "mark";
/// Seconds from a successful attempt to the throws.
constexpr float THROW_DELAY = 0.4f;

}  // namespace

const ClassInfo& ChestController::info() {
    static const ClassInfo info = ClassInfo::of<ChestController, Object>("match3.mechanics.ChestController")
                                      .inject(&ChestController::_ed)
                                      .inject(&ChestController::_timeline)
                                      .inject(&ChestController::_field)
                                      .inject(&ChestController::_builderDO)
                                      .inject(&ChestController::_random)
                                      .inject(&ChestController::_generator)
                                      .inject(&ChestController::_counter)
                                      .inject(&ChestController::_lCController)
                                      .inject(&ChestController::_fallController);
    return info;
}

// Arming.

void ChestController::setLevel() {
    // updateChests skips a chest that still has a content, so emptying it here is what allows a
    // new roll.
    for (const GameStone* chest :
         _field->fieldTable()->selectStones(selectors::CHEST_STONE, SelectType::ACTIVE_FIELD)) {
        resetChest(chest);
    }
}

void ChestController::updateChests() {
    for (GameStone* chest : _field->fieldTable()->selectStones(selectors::CHEST_STONE)) {
        if (chest->chestData && !chest->chestData->drop) {
            updateChestDrop(chest);
        }
    }
}

/// Decides which items the chest will throw. One random number serves all of them: items with a chance below 100 share
/// the range from 0 on, including both ends.
void ChestController::updateChestDrop(GameStone* chest) {
    ChestData& data = *chest->chestData;
    // Set before the items are looked at, so a chest that wins nothing still counts as armed and
    // is not rolled again.
    data.drop.emplace();
    const int64_t roll = _random->nextInt(100);
    int64_t sum = 0;
    for (const ChestDataItem& item : data.items) {
        // An item skipped here doesn't add its chance to the sum, so the ones after it move down
        // in the range.
        if (item.kind() == StoneType::RUNE_ANY ? !_generator->availableDropRune(true) : item.getCount() < 1) {
            continue;
        }
        // With chances 30, 20 and 100, the second item covers 30 to 50. A roll of 30 takes all
        // three, since both ends count; a roll of 60 takes only the last.
        bool isTaken = item.chance == 100 || roll <= sum;
        if (item.chance < 100) {
            isTaken = sum <= roll && roll <= sum + item.chance;
            sum += item.chance;
        }
        // An item without a template is left out of the content, and so out of the index and total
        // of the throws.
        if (GameStone* dropStone = isTaken ? getDropStone(item, chest->posX(), chest->posY()) : nullptr) {
            data.drop->set(&item, dropStone);
            // Reserves the stone with the generators; resetChest raises the same counters again if
            // the content is discarded.
            _generator->decreaseAvailableCounters(dropStone);
        }
    }
}

void ChestController::resetChest(const GameStone* chest) {
    if (!chest->chestData || !chest->chestData->drop) {
        return;
    }
    std::vector<GameStone*> dropStones;
    for (const auto& [item, dropStone] : *chest->chestData->drop) {
        dropStones.push_back(dropStone);
    }
    // The stones go back in the sorter's order, not in the order in which the content holds them.
    quickSort(dropStones, GameStoneZSorter);
    for (const GameStone* dropStone : dropStones) {
        _generator->increaseAvailableCounters(dropStone);
        giveBack(dropStone);
    }
    chest->chestData->drop.reset();
}

// Tries the item's kind, then its effect, then its key as a cell colour or mark. The position only
// serves to generate a stone whose kind an effect can borrow; the template itself is created at 0,
// 0.
GameStone* ChestController::getDropStone(const ChestDataItem& item, int posX, int posY) {
    FieldTable& table = *_field->fieldTable();
    if (const StoneType* kind = item.kind()) {
        // A drawn rune may be null, which the level check below allows for.
        GameStone* stone = kind == StoneType::RUNE_ANY
                               ? drawRune()
                               : table.createStone(kind, 0, 0, kind == StoneType::SWIPE ? StoneEffect::SWIPE : nullptr);
        if (stone && item.level > 0) {
            stone->setLevel(usableLevel(item.level));
        }
        return stone;
    }
    if (const StoneEffect* effect = item.effect()) {
        // A flower effect needs a flower; any other takes the kind of a generated stone.
        const StoneType* kind =
            StoneEffect::isFlowers(effect) ? StoneType::FLOWER : _field->generateShuffleStone(posX, posY)->ownKind();
        GameStone* stone = table.createStone(kind, 0, 0, effect);
        stone->setLevel(StoneEffect::isDelayed(effect) ? 2 : 1);
        return stone;
    }
    const CellColor* color = CellColor::getColor(item.key);
    if (!color && item.key != MARK_ITEM) {
        return nullptr;
    }
    GameStone* stone = table.createStone(StoneType::EMPTY, 0, 0, StoneEffect::NONE);
    // The template carries either a colour or a mark, not both.
    stone->mark = !color;
    stone->spawnCellColor = color;
    return stone;
}

GameStone* ChestController::drawRune() {
    // The generator doesn't say whether it counted the rune, so the counter is compared before and
    // after. Only a counted rune is noted, and only such a one may be taken off later.
    const int before = _counter->getValue(RuneController::ON_FIELD);
    GameStone* rune = _generator->getRune(false, true);
    if (_counter->getValue(RuneController::ON_FIELD) > before) {
        _countedRunes.insert(rune);
    }
    return rune;
}

void ChestController::giveBack(const GameStone* stone) {
    // Erasing the note makes a second call for the same stone harmless to the counter. Stones that
    // were never counted can be passed in too.
    if (_countedRunes.erase(stone) > 0) {
        _counter->decrementCounterValue(RuneController::ON_FIELD, 1);
    }
}

bool ChestController::haveCellColor(const CellColor* cellColor, SelectType selectType) const {
    const auto holdsColor = [cellColor](GameCell* cell, GameStone* stone) {
        // Looks at the rolled content, not at all the items the chest could hold.
        return selectors::CHEST_STONE(cell, stone) && stone->chestData && stone->chestData->drop &&
               std::ranges::any_of(*stone->chestData->drop,
                                   [cellColor](const auto& entry) { return entry.first->key == cellColor->nameColor; });
    };
    return !_field->fieldTable()->selectStones(holdsColor, selectType).empty();
}

// Opening.

void ChestController::update(Explosion* explosion) {
    GameStone* chest = explosion->stone();
    if (chest->countsAs() != StoneType::CHEST) {
        return;
    }
    // A chest with levels left is unlocked, so that it can take part in a combination again.
    if (chest->getLevel() > 0 || !chest->chestData) {  // without data it has nothing to open
        chest->lockCombination = false;
        return;
    }
    _timeline->addAction(make<ExplodeChestAction>(chest), 0);
    if (_builderDO->oldMode()) {
        retryAtCycleEnd(chest);
    }
}

bool ChestController::tryExplodeChest(GameStone* chest) {
    const std::optional<Throws> throws = planThrows(chest);
    if (!throws) {
        return false;
    }
    ChestData& data = *chest->chestData;
    // A rune template is thrown itself, while other templates are only copied. What goes back here
    // is thus a counted rune whose item found no target; giveBack ignores the rest. It has to
    // happen before the content is emptied.
    for (const auto& [item, dropStone] : *data.drop) {
        if (std::ranges::count(*throws, dropStone, &ChestExplostionData::spawedStone) == 0) {
            giveBack(dropStone);
        }
    }
    for (const ChestExplostionData& thrown : *throws) {
        ++thrown.item->spawnedCount;
        // Locked now, though the throw starts after a delay: ChestTargets passes over locked
        // cells, so another chest opening meanwhile doesn't count this stone among its regular,
        // bonus or ghost candidates.
        thrown.targetCell->chestSpawnLocked = true;
        // Holds the target stone in place, out of combinations and falls, while the throw is on
        // its way. A throw that only colours the cell doesn't need that.
        if (data.minSpawn > 0 && !thrown.spawedStone->spawnCellColor) {
            GameStone* target = thrown.targetCell->getStone();
            target->lockCombination = true;
            target->lockFall = true;
        }
        if (thrown.spawedStone->countsAs() == StoneType::GHOST) {
            _ed->dispatchEvent(events::Event(GhostController::CHEST_SPAWNING_GHOST));
        }
        _timeline->addAction(make<ChestSpawnAction>(thrown), THROW_DELAY);
    }
    // For a chest that is used up the content stays empty, and planThrows then refuses any further
    // attempt.
    data.drop.reset();
    ++data.cycle;
    if (!data.remove()) {
        chest->setLevel(data.levelCount);
        updateChestDrop(chest);
    }
    return true;
}

std::optional<ChestController::Throws> ChestController::planThrows(GameStone* chest) {
    ChestData* data = chest->chestData;
    // A chest outside the active area fails the attempt, so it keeps its content for later.
    if (chest->getLevel() != 0 || !data || !data->drop ||
        !_field->activeArea().contains(chest->posX(), chest->posY())) {
        return {};
    }
    // One object serves all items of the attempt, because it remembers the targets given to
    // earlier ones.
    ChestTargets targets(*_field, _lCController->getReqStoneTypes(), *_random, *_fallController);
    Throws throws;
    int64_t wanted = 0;
    int index = 0;
    for (ChestDataItem& item : data->items) {
        GameStone* const* dropStone = data->drop->find(&item);
        if (!dropStone) {
            continue;
        }
        bool isFirst = true;
        for (const GameStone* target : targets.updateStonesForDrop(item, **dropStone)) {
            GameStone* stone = getSpawnStone(std::exchange(isFirst, false), *dropStone, target, item);
            // No more stones for this item; the throws planned so far stay, and the next item gets
            // its turn.
            if (!stone) {
                break;
            }
            throws.push_back({chest, stone, _field->getCell(target->posX(), target->posY()), index,
                              static_cast<int>(data->drop->size()), &item});
        }
        // Adds the full count, even if fewer targets were found.
        wanted += item.getCount();
        ++index;
    }

    // With minSpawn 0 and 3 wanted, one throw is enough; with minSpawn 5 and 3 wanted, 3 are
    // needed. An empty content wants 0, so the chest opens without throws instead of waiting
    // forever.
    const int64_t needed = std::min<int64_t>(std::max(data->minSpawn, 1), wanted);
    if (std::ssize(throws) >= needed || chest->isClone) {  // the trial of a move can't wait for more targets
        return throws;
    }
    for (const ChestExplostionData& thrown : throws) {
        if (thrown.spawedStone != *data->drop->find(thrown.item)) {  // the template belongs to the chest
            giveBack(thrown.spawedStone);
        }
    }
    return {};
}

GameStone* ChestController::getSpawnStone(bool isFirst, GameStone* dropStone, const GameStone* target,
                                          const ChestDataItem& item) {
    if (dropStone->ownKind()->rune) {
        // The first throw uses up the template, the others draw anew. If the generator has none,
        // the item makes a stone itself; for RUNE_ANY that is another draw, and a null from it
        // ends the item's throws.
        GameStone* rune = isFirst ? dropStone : drawRune();
        return rune ? rune : getDropStone(item, dropStone->posX(), dropStone->posY());
    }
    const StoneType* kind = dropStone->ownKind();
    // A mark keeps the kind of the stone it lands on, and so does an effect after its first throw.
    // The first one keeps the template's kind, for which ChestTargets looks out a matching stone.
    if (dropStone->mark || (item.effect() && !isFirst && kind != StoneType::FLOWER)) {
        kind = target->ownKind();
    }
    GameStone* stone = _field->fieldTable()->createStone(kind, target->posX(), target->posY(), dropStone->effect());
    stone->mark = dropStone->mark;
    stone->spawnCellColor = dropStone->spawnCellColor;
    stone->setLevel(usableLevel(dropStone->level()));
    if (kind == StoneType::SWIRL && stone->effect() != StoneEffect::NONE) {
        Cc::logch("SwirlError", stone->effect()->name);
    }
    return stone;
}

CycleEndMechanicResult ChestController::internalExecuteCycleEndMechanic() {
    bool hasOpened = false;
    // The list is taken out first, because a failed chest is pushed back during the loop. That
    // would otherwise upset the iteration and have the chest tried again in the same pass.
    for (GameStone* chest : std::exchange(_retriedChests, {})) {
        if (tryExplodeChest(chest)) {
            _timeline->addAction(make<SuccesExplodeChestAction>(chest), SuccesExplodeChestAction::DELAY);
            hasOpened = true;
            continue;
        }
        retryAtCycleEnd(chest);
        if (_builderDO->oldMode()) {
            Cc::error(fmt::format("Error TryExplodeChestOldModeAction chest x:{},y:{}", chest->posX(), chest->posY()));
        }
    }
    // One opened chest is enough to break, even if others still wait.
    return hasOpened ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
}

void ChestController::resetTrial() {
    // The level counter is not corrected here: once the notes are gone, giveBack no longer changes
    // it for these runes.
    _waitedChests.clear();
    _retriedChests.clear();
    _countedRunes.clear();
}

}  // namespace game::match3
