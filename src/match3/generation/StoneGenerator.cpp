/*
 * Turns the level's balance into stones: a pick finds the group that serves a position, narrows
 * its items by limits, periods or neighbours, draws one and hands it to createStone().
 * initialize() has to come first, since it builds _groups and _areaFilter, which the picks rely
 * on. Eases work alongside: makeEasier() settles the active one, updateEase() applies it to the
 * items, and while one is active choose() draws by weight. Random draws are shared by these steps,
 * so one more or one less changes what later calls return.
 */
#include "match3/generation/StoneGenerator.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/RuneSpawn.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "platform/base/Numbers.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

StoneGeneratorItems select(const StoneGeneratorItems& items, bool (*rule)(const StoneGeneratorItem&)) {
    StoneGeneratorItems selected;
    std::ranges::copy_if(items, std::back_inserter(selected), [&](const auto* item) { return rule(*item); });
    return selected;
}

bool hasRune(const StoneGeneratorGroup& group) {
    return std::ranges::any_of(group.stoneGeneratorItems(),
                               [](const auto* item) { return GeneratorFilterRunes(*item); });
}

/// The items with this effect and mark.
StoneGeneratorItems filterStonesByStoneEffect(const StoneGeneratorItems& items, const StoneEffect* effect,
                                              bool isMark) {
    StoneGeneratorItems selected;
    std::ranges::copy_if(items, std::back_inserter(selected), [&](const StoneGeneratorItem* item) {
        return item->config().effect == effect && item->config().isMark == isMark;
    });
    return selected;
}

}  // namespace

const ClassInfo& StoneGenerator::info() {
    static const ClassInfo info = ClassInfo::of<StoneGenerator, Object>("match3.generation.StoneGenerator")
                                      .inject(&StoneGenerator::_builderDO)
                                      .inject(&StoneGenerator::_field)
                                      .inject(&StoneGenerator::_random)
                                      .inject(&StoneGenerator::_flowerController)
                                      .inject(&StoneGenerator::_counter)
                                      .inject(&StoneGenerator::_stoneCounter)
                                      .inject(&StoneGenerator::_generator);
    return info;
}

void StoneGenerator::initialize(int32_t seed) {
    const BalanceDataSource& balance = _builderDO->balanceData;
    _random->initStonesSeed(balance.stones.random ? balance.stones.random : seed);
    _eases = balance.eases;
    // This sorts a copy and leaves the balance as it is. It has to happen before makeEasier(),
    // which addresses eases by place and takes a later place for a stronger ease.
    quickSort(_eases, by(&EaseData::r));
    makeEasier(_builderDO->indexByBoosters);
    _groups.emplace(balance, StoneGeneratorItem::Level{*_field, *_random, *_counter, *_stoneCounter, *_generator});
    // checkSquareNeighbours() is virtual, so it is asked here and not in a constructor, where an
    // override in a derived class would not be reached.
    _areaFilter.emplace(*_field, checkSquareNeighbours());
    _weighted = balance.stones.weighted;
    _uniqueStonePercent = _builderDO->getUniqueStonePercent();
    _patterns.clear();
}

// Picks.

GameStone* StoneGenerator::nextFallStone(int x, int y, bool ignoreAllRestrictions, bool updatePeriod) {
    StoneGeneratorGroup& group = _groups->getGroupForFall(x, y);
    if (ignoreAllRestrictions) {
        return nextWithoutRestrictions(group, x, y, updatePeriod);
    }
    const bool allowRunes = hasRune(group) && RuneSpawn::checkAllowRunes(*_field, x, y);
    StoneGeneratorItem* chosen = chooseForFall(group.getAvailableStoneTypesForFall(allowRunes, x, y), x, y);
    group.onStoneItemChosen(chosen);
    return createStone(chosen, x, y, updatePeriod);
}

// The group's full list goes through the same choice as a normal fall, so minimums and periods
// still count. That choice can still give null, for example when the list holds just periodical
// items and none is due or short; then the last lines draw from the whole list with equal chances.
GameStone* StoneGenerator::nextWithoutRestrictions(StoneGeneratorGroup& group, int x, int y, bool updatePeriod) {
    const StoneGeneratorItems& items = group.stoneGeneratorItems();
    if (StoneGeneratorItem* chosen = chooseForFall(items, x, y)) {
        group.onStoneItemChosen(chosen);
        return createStone(chosen, x, y, updatePeriod);
    }
    Cc::error(
        fmt::format("[StoneGenerator] Error! Nothing to fall from point ({},{}) even without restrictions. Gonna "
                    "trow a random item",
                    x, y));
    const auto index = static_cast<size_t>(_random->nextInt(static_cast<int>(items.size())));
    return createStone(items.empty() ? nullptr : items[index], x, y, true);
}

/// Chooses the item for a stone that falls in. Only stones of which the board has too few are placed so that they don't
/// make a match at once.
StoneGeneratorItem* StoneGenerator::chooseForFall(const StoneGeneratorItems& candidates, int x, int y) {
    // Minimums come first. Suppose red and blue are candidates, and red is short but would match
    // at this cell: the filter leaves blue, which isn't short, so the choice goes on to the
    // periods below. Red can still be drawn there as an ordinary candidate; it just isn't forced.
    if (std::ranges::any_of(candidates, [&](const auto* item) { return item->isMinimumUnresolved(x, y, true); })) {
        const StoneGeneratorItems unmatched = _areaFilter->filterStoneTypesByNeighbours(x, y, candidates, false);
        if (auto* needed = getItemWithUnresolvedMinimum(unmatched.empty() ? candidates : unmatched, x, y)) {
            return needed;
        }
    }
    // A due periodical item goes before the ordinary ones, and several are drawn with equal
    // chances, whatever their weights. A lone item is taken without a draw; adding one would shift
    // the random numbers that follow.
    const StoneGeneratorItems due = select(candidates, [](const auto& item) { return item.isPeriodical(true); });
    if (!due.empty()) {
        return due.size() == 1 ? due.front() : randomStoneType(due);
    }
    // Periodical items that aren't due are left out, or they would fall between their turns. If
    // nothing remains, choose() returns null.
    const StoneGeneratorItems rest = select(candidates, [](const auto& item) { return !item.isPeriodical(false); });
    return rest.size() == 1 ? rest.front() : choose(rest);
}

GameStone* StoneGenerator::nextStoneStart(int x, int y, const StoneEffect* currentEffect) {
    const GameStone* present = _field->getStone(x, y);
    const bool onlyRegulars = present && (present->effect() != StoneEffect::NONE || present->mark);
    StoneGeneratorGroup& group = _groups->getCommonItemsGroupForStartPos(x, y);
    StoneGeneratorItems types = group.getAvailableStoneTypesForStart(onlyRegulars, currentEffect, x, y);
    if (types.empty()) {
        Cc::error(fmt::format("Generate start stone fail stoneTypes length = 0, posX={}, posY={}, currentEffect={}", x,
                              y, currentEffect ? currentEffect->name : "null"));
        types = group.getAvailableStoneTypesForStart(onlyRegulars, nullptr, x, y);
    }
    if (types.empty()) {
        types = group.getSubGroup("requlars").stoneGeneratorItems();
    }
    const StoneGeneratorItems filtered = filterForStart(x, y, types);
    // The filter is a wish, not a condition: when it removes everything, the unfiltered types are
    // used, so that the cell still gets a stone even if it makes a match.
    const StoneGeneratorItems& candidates = filtered.empty() ? types : filtered;
    StoneGeneratorItem* needed = getItemWithUnresolvedMinimum(candidates, x, y);
    return createStone(needed ? needed : choose(candidates), x, y, true);
}

// The sign picks the kind of filter, the size how often its strict form is used. With 30, roughly
// three cells in ten try to avoid the types of all touching stones; with -30, about as many look
// for a pair. The random number is drawn before the sign is looked at. Widening to 64 bits keeps
// std::abs() defined for the lowest int.
StoneGeneratorItems StoneGenerator::filterForStart(int x, int y, const StoneGeneratorItems& types) {
    const bool isStrict = _random->nextInt(100) <= std::abs(int64_t{_uniqueStonePercent});
    return _uniqueStonePercent >= 0 ? _areaFilter->filterStoneTypesByNeighbours(x, y, types, isStrict)
                                    : _areaFilter->antiFilterStoneTypesByNeighbours(x, y, types, isStrict, false);
}

GameStone* StoneGenerator::nextShuffleStone(int x, int y) {
    const StoneGeneratorGroup& regulars = _groups->common().getSubGroup("requlars");
    const StoneGeneratorItems available = regulars.getAvailableStoneTypesForStart(true, nullptr, x, y);
    return createStone(choose(available.empty() ? regulars.stoneGeneratorItems() : available), x, y, false);
}

GameStone* StoneGenerator::nextUniqueStone(int x, int y, const GameStone* stoneDestination) {
    // The group comes from where the old stone was generated, not from x and y, so a stone from a
    // special cell is replaced by one that the same cell may drop.
    const StoneGeneratorGroup* special =
        _groups->getSpecialCellGeneratorGroup(stoneDestination->generatorPosX(), stoneDestination->generatorPosY());
    StoneGeneratorItems items = (special ? *special : _groups->common()).getAvailableStoneTypesForUnique(x, y);
    const bool isPlain = stoneDestination->effect() == StoneEffect::NONE && !stoneDestination->mark;
    // A coloured stone with an effect or a mark may give way only to an item with the same effect
    // and mark, otherwise the replacement would lose or change them.
    if (!isPlain && stoneDestination->countsAs()->regular) {
        items = filterStonesByStoneEffect(items, stoneDestination->effect(), stoneDestination->mark);
    }
    items = _uniqueStonePercent >= 0 ? _areaFilter->filterStoneTypesByNeighbours(x, y, items, true)
                                     : _areaFilter->antiFilterStoneTypesByNeighbours(x, y, items, true, true);
    return items.empty() ? nullptr : createStone(choose(items), x, y, false);
}

const StoneType* StoneGenerator::getStoneTypeForCombination(const Combination& combination, bool force) {
    const GameStone* target = combination.stone();
    const GameStone* first = combination.stones().empty() ? target : combination.stones().front();
    const StoneGeneratorItems all = _groups->getCommonItemsGroupForStartPos(first->posX(), first->posY())
                                        .getSubGroup("requlars")
                                        .getAvailableStoneTypesForStart(true, nullptr, target->posX(), target->posY());
    StoneGeneratorItems items = _areaFilter->filterStoneTypesByNeighbours(target->posX(), target->posY(), all, false);
    // These lie side by side, so that one more of their colour beside them makes a match.
    for (const GameStone* stone : combination.stones()) {
        // Each round filters what the last one left. From red, blue and green, a red neighbour of
        // the first stone leaves blue and green, and a blue neighbour of the second leaves green.
        // If a stone touches all the remaining colours, the filter falls back to its milder check
        // for matches.
        items = _areaFilter->filterStoneTypesByNeighbours(stone->posX(), stone->posY(), items, true);
    }
    if (items.empty() && force) {
        Cc::log("Force create combination");
        // Forcing gives up the neighbour rules but not the limits, so the result is still null if
        // no colour is available.
        items = all;
    }
    return items.empty() ? nullptr : items[drawIndex(items)]->config().stoneType;
}

std::vector<const StoneType*> StoneGenerator::getCurrentRegularsDropList(const GameCell& cell) const {
    const StoneGeneratorGroup& group = _groups->getGroupForFall(cell.posX(), cell.posY());
    std::vector<const StoneType*> colors;
    for (const StoneGeneratorItem* item : group.getAvailableStoneTypesForFall(false, cell.posX(), cell.posY())) {
        if (GeneratorFilterRegulars(*item)) {
            colors.push_back(item->config().stoneType);
        }
    }
    return colors;
}

size_t StoneGenerator::drawIndex(const StoneGeneratorItems& items) {
    return static_cast<size_t>(_random->nextStoneRandom(static_cast<int>(items.size())));
}

// An ease acts through the weights, so it turns on the weighted draw even where the balance
// doesn't ask for it.
StoneGeneratorItem* StoneGenerator::choose(const StoneGeneratorItems& items) {
    return _weighted || _ease ? weightedRandomStoneType(items) : randomStoneType(items);
}

// The list is taken by value, because the shuffle must not reorder the caller's. The shuffle comes
// on top of the index draw; leaving out either would change the outcome for a seed.
StoneGeneratorItem* StoneGenerator::randomStoneType(StoneGeneratorItems items) {
    ArrayUtils::shuffleArray(items, *_random);
    return items.empty() ? nullptr : items[drawIndex(items)];
}

/// Chooses an item by the weights. A random number of 0 always chooses the first one, even if its weight is 0.
StoneGeneratorItem* StoneGenerator::weightedRandomStoneType(const StoneGeneratorItems& items) {
    if (items.empty()) {
        Cc::error("findByRandom error");
        return nullptr;
    }
    int64_t total = 0;
    for (const StoneGeneratorItem* item : items) {
        total += item->config().percent;
    }
    const int random = _random->nextStoneRandom(wholePart<int>(static_cast<double>(total)));
    // With weights 20, 30 and 50 the running sums are 20, 50 and 100: a random number of 20 gives
    // the first item, 21 the second and 51 the third. The sum grows inside the predicate, so the
    // search must go through the list in order.
    int64_t sum = 0;
    const auto found = std::ranges::find_if(
        items, [&](const StoneGeneratorItem* item) { return (sum += item->config().percent) >= random; });
    return found != items.end() ? *found : items.front();
}

// Several items can be short at once, and the shuffle decides between them. Copying from back to
// front and taking the last element settle which item a given shuffle yields, so changing either
// changes the outcome for a seed.
StoneGeneratorItem* StoneGenerator::getItemWithUnresolvedMinimum(const StoneGeneratorItems& items, int x, int y) {
    StoneGeneratorItems needed;
    std::copy_if(items.rbegin(), items.rend(), std::back_inserter(needed),
                 [&](const StoneGeneratorItem* item) { return item->isMinimumUnresolved(x, y, true); });
    ArrayUtils::shuffleArray(needed, *_random);
    return needed.empty() ? nullptr : needed.back();
}

GameStone* StoneGenerator::createStone(StoneGeneratorItem* stoneItem, int x, int y, bool updatePeriod) {
    GameStone* stone =
        stoneItem ? stoneItem->createStone(updatePeriod) : _field->fieldTable()->createStone(StoneType::EMPTY, x, y);
    // The position is noted on empty stones too. nextUniqueStone() reads it to find the group for
    // a replacement.
    stone->setGeneratorPositon(x, y);
    return stone;
}

// What single mechanics ask for.

StoneGeneratorItems StoneGenerator::runesToDrop(bool firstRune, bool chest) const {
    const bool isStrict = !firstRune && !chest;
    const auto runesOf = [&](StoneGeneratorGroup* group) {
        return group->getSubGroup("runes").getItemsFiltered(isStrict, true, isStrict, false, 0, 0);
    };
    StoneGeneratorItems runes = runesOf(&_groups->common());
    // The other groups are asked only when the common one has no rune to give.
    if (runes.empty()) {
        for (StoneGeneratorGroup* group : _groups->withoutCameras().subspan(1)) {
            std::ranges::copy(runesOf(group), std::back_inserter(runes));
        }
    }
    return runes;
}

GameStone* StoneGenerator::forceGetRune(bool firstRune, bool chest) {
    const StoneGeneratorItems runes = runesToDrop(firstRune, chest);
    return runes.empty() ? nullptr : createStone(randomStoneType(runes), 0, 0, !firstRune);
}

bool StoneGenerator::checkRuneIsPending(int x, int y) const {
    const auto isPending = [](StoneGeneratorGroup* group) {
        return !group->getSubGroup("runes").getItemsFiltered(true, true, false, false, 0, 0).empty();
    };
    // A special cell answers for itself: if it has a group, neither the common group nor the
    // cameras count, even when its own runes aren't pending.
    if (StoneGeneratorGroup* special = _groups->getSpecialCellGeneratorGroup(x, y)) {
        return isPending(special);
    }
    return isPending(&_groups->common()) || std::ranges::any_of(_groups->getCameraGroups(x, y), isPending);
}

GameStone* StoneGenerator::getClimb(int x, int y) {
    const StoneGeneratorItems items =
        _groups->getCommonItemsGroup(x, y).getSubGroup("climb").getItemsFiltered(true, true, true, true, x, y);
    const auto due = std::ranges::find_if(items, [](const StoneGeneratorItem* item) {
        return !item->isPeriodical(false) || item->isPeriodical(true) || item->isMinimumUnresolved(-1, -1, true);
    });
    // An item with a global period counts it as the stone is created; climbUpdatePeriodCounter()
    // counts for the others. The two conditions must stay opposites, or a period would be counted
    // twice or not at all.
    return due != items.end() ? createStone(*due, x, y, (*due)->config().entry.isGlobalPeriod) : nullptr;
}

void StoneGenerator::climbUpdatePeriodCounter(int x, int y) {
    StoneGeneratorGroup& climbing = _groups->getCommonItemsGroup(x, y).getSubGroup("climb");
    for (StoneGeneratorItem* item : climbing.getItemsFiltered(false, false, false, true, x, y)) {
        if (!item->config().entry.isGlobalPeriod) {
            item->updatePeriodCounter();
        }
    }
}

const StoneType* StoneGenerator::getPatternStoneType(int pattern) {
    // This refers to the map's own entry, which the lookup adds as null for a new number, so the
    // assignment below keeps the colour for later calls.
    const StoneType*& color = _patterns[pattern];
    if (!color) {
        StoneGeneratorItems free = _groups->stoneItems();
        // A colour bound to another number is taken. If pattern 1 got red, pattern 2 chooses among
        // the rest; with four colours, a fifth number gets null, and its next call tries again.
        std::erase_if(free, [&](const StoneGeneratorItem* item) {
            const auto isItsColor = [&](const auto& bound) { return bound.second == item->config().stoneType; };
            return !GeneratorFilterRegulars(*item) || std::ranges::any_of(_patterns, isItsColor);
        });
        color = free.empty() ? nullptr : randomStoneType(free)->config().stoneType;
    }
    return color;
}

std::vector<const StoneType*> StoneGenerator::getCommonStoneTypes(int x, int y) {
    std::vector<const StoneType*> colors;
    for (StoneGeneratorItem* item : _groups->getCommonItemsGroup(x, y).stoneGeneratorItems()) {
        // A stone is drawn just to see what the item counts as, since the list holds types and not
        // stones.
        const GameStone* stone = item->drawStone(_random->seedRandom);
        if (stone->countsAs()->regular && stone->effect() == StoneEffect::NONE) {
            colors.push_back(stone->countsAs());
        }
    }
    ArrayUtils::shuffleArray(colors, *_random);
    return colors;
}

std::vector<GameStone*> StoneGenerator::getSpecialArrowThumbnailStones(int x, int y) {
    std::vector<GameStone*> shown;
    const StoneGeneratorGroup* group = _groups->getSpecialCellGeneratorGroup(x, y);
    for (StoneGeneratorItem* item : group ? group->stoneGeneratorItems() : StoneGeneratorItems()) {
        if (!item->config().entry.displayArt) {
            continue;
        }
        if (item->config().isRandomStoneTypes()) {
            std::ranges::copy(item->createRandomColoredGameStonesForThumbs(), std::back_inserter(shown));
        } else {
            shown.push_back(item->drawStone(_random->settingsRandom));
            shown.back()->setGeneratorPositon(x, y);
        }
    }
    return shown;
}

// Limits.

void StoneGenerator::reset() {
    std::ranges::for_each(_groups->all(), &StoneGeneratorGroup::resetLevelSessionAvailable);
}

void StoneGenerator::startBonusState() {
    // Only the first call gets through. Without this, a second one would add the bonus items
    // again.
    if (!std::exchange(_bonusState, true)) {
        for (StoneGeneratorGroup* group : _groups->withoutCameras()) {
            group->addItemsFromGroup(group->getSubGroup("bonus"));
        }
    }
}

void StoneGenerator::offer(const GameStone* stone, bool (StoneGeneratorGroup::*take)(const GameStone*)) {
    if (_groups && stone->countsAs() != StoneType::EMPTY) {
        // The search stops at the first group that takes the stone, so it is counted once even if
        // several groups could take it. Before initialize() there are no groups, and nothing
        // happens.
        std::ranges::any_of(_groups->all(), [&](StoneGeneratorGroup* group) { return (group->*take)(stone); });
    }
}

void StoneGenerator::increaseAvailableCounters(const GameStone* stone) {
    offer(stone, &StoneGeneratorGroup::increaseAvailableCounters);
}

void StoneGenerator::decreaseAvailableCounters(const GameStone* stone) {
    offer(stone, &StoneGeneratorGroup::decreaseAvailableCounters);
}

void StoneGenerator::updateCollectPeriod(const GameStone* stone) {
    offer(stone, &StoneGeneratorGroup::updateCollectPeriod);
}

// Eases.

const EaseData* StoneGenerator::easeByAttemps(const std::vector<EaseData>& eases, int lostAttempts) {
    // The list needn't be sorted, and of equal values the later one wins. With r of 3, 5 and 8,
    // six lost attempts give the ease with 5, and two give null. The result points into the
    // argument.
    const EaseData* best = nullptr;
    for (const EaseData& ease : eases) {
        if (ease.r <= lostAttempts && (!best || ease.r >= best->r)) {
            best = &ease;
        }
    }
    return best;
}

// _easePlace counts from 1 and indexByBooster from 0, so a place not above the index means that
// the booster's ease lies further on. With three eases and place 1, an index of 1 leads to place
// 2, while an index of 0 changes nothing.
void StoneGenerator::makeEasier(int indexByBooster) {
    if (_eases.empty()) {
        return;
    }
    const int last = static_cast<int>(_eases.size());
    const EaseData* reached = easeByAttemps(_eases, _builderDO->getLoseStreak());
    _easePlace = reached ? static_cast<int>(reached - _eases.data()) + 1 : 0;
    const bool isBoosted = _builderDO->balanceData.allowSimplification && _easePlace <= indexByBooster;
    if (isBoosted) {
        _easePlace = std::min(indexByBooster, last - 1) + 1;
    }
    // The active ease is a copy, so the additions below don't pile up in _eases when this runs
    // again.
    _ease = _easePlace > 0 ? std::optional(_eases[static_cast<size_t>(_easePlace - 1)]) : std::nullopt;
    // Past the end of the list, the last ease is strengthened instead. With three eases and an
    // index of 4, place 3 is used, r becomes 5, and c1 and c2 grow by 50.
    if (isBoosted && indexByBooster >= last) {
        constexpr double MORE = 50;
        _ease->r = toInt(indexByBooster + 1.0);
        _ease->c1 = toInt(_ease->c1 + MORE);
        _ease->c2 = toInt(_ease->c2 + MORE);
    }
}

void StoneGenerator::updateEase() {
    if (!_ease) {
        return;
    }
    const bool isForFlowers = _ease->t1 == EaseWeights::OF_FLOWERS || _ease->t2 == EaseWeights::OF_FLOWERS;
    _easeWeights.apply(*_ease, _groups->stoneItems(),
                       isForFlowers ? _flowerController->activeFlowerTypes() : std::vector<ActiveFlowerCount>(),
                       *_random);
}

bool StoneGenerator::needCreateUnique() const {
    // With sm at 5, a move_count of 3 gives 4 < 5, so stones are still made unique; at 4 they no
    // longer are.
    return _builderDO->balanceData.easeUnique || !_ease || _counter->getValue("move_count") + 1 < _ease->sm;
}

}  // namespace game::match3
