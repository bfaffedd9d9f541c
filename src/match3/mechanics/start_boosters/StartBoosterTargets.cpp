/*
 * Decides which stones the start boosters will replace or destroy, without changing the board. The
 * constructor collects the acceptable stones once, nearest to the centre first, and the select
 * methods then add to one shared map from stone to booster type. Each bonus removes its stone and
 * the neighbours from the candidates, so the order of the calls affects what is left for later
 * ones. A booster that finds no target adds nothing, and the caller has to compare the size of the
 * map with what it needs.
 */
#include "match3/mechanics/start_boosters/StartBoosterTargets.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StartBoosterData.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/generation/SquareSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "platform/base/Numbers.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

StartBoosterTargets::StartBoosterTargets(GameField& field, RandomGenerator& random, StoneSelector stonesForDrop)
    : _field(field), _random(random), _stonesForDrop(std::move(stonesForDrop)) {
    const Rectangle area = field.fieldTable()->getAreaRect();
    // Whole cells, rounded down: a width of 9 from column 0 gives column 4, the middle one. A
    // width of 8 also gives 4, the right one of the two in the middle. It must be set before the
    // sort below, which measures from it.
    _centre = {toInt(area.x) + toInt(area.width) / 2, toInt(area.y) + toInt(area.height) / 2};
    _candidates = field.fieldTable()->selectStones(_stonesForDrop, SelectType::ACTIVE_FIELD);
    quickSort(_candidates, GameStoneDistanceSorter(_centre));
}

void StartBoosterTargets::selectBonusStone(const StartBoosterData& data) {
    Stones choices;
    if (data.spawnArea.empty()) {
        choices = nearestCandidates();
    } else if (const Position place = data.spawnArea[drawIndex(data.spawnArea.size())];
               GameStone* stone = _field.getStone(place.x, place.y)) {
        choices = {stone};
    }
    if (choices.empty()) {
        return;
    }
    GameStone* stone = choices[drawIndex(choices.size())];
    _chosen.set(stone, data.type);
    // Erasing keeps the order of the rest, so the nearest still come first. A stone from spawnArea
    // need not be among the candidates; then only its neighbours are taken out.
    std::erase(_candidates, stone);
    for (const GameStone* neighbour : getNearStones(stone)) {
        std::erase(_candidates, neighbour);
    }
}

/// Those that can be swapped at once. Only where there are none, a plain stone at a corner will do.
StartBoosterTargets::Stones StartBoosterTargets::nearestCandidates() const {
    const Stones choices = nearestWith(&StartBoosterTargets::hasSwap);
    return choices.empty() ? nearestWith(&StartBoosterTargets::hasNearStones) : choices;
}

/// The fit candidates nearest to the board's centre; if none of those is fit, the next nearest one that is.
StartBoosterTargets::Stones StartBoosterTargets::nearestWith(bool (StartBoosterTargets::*isFit)(const GameStone*)
                                                                 const) const {
    Stones choices;
    for (size_t index = 0; index < _candidates.size(); ++index) {
        const bool isNextFarther = index + 1 < _candidates.size() &&
                                   distanceToCentre(_candidates[index + 1]) > distanceToCentre(_candidates.front());
        if (!choices.empty() && isNextFarther) {
            break;
        }
        if ((this->*isFit)(_candidates[index])) {
            choices.push_back(_candidates[index]);
        }
    }
    return choices;
}

void StartBoosterTargets::selectSquare(const StartBoosterData& data, SquareSelectors& selectors) {
    // With no places given by the level, the squares' own selectors search the whole field, and
    // they are told which stones the boosters before them hold.
    if (data.spawnArea.empty()) {
        Stones taken;
        for (const auto& [stone, type] : _chosen) {
            taken.push_back(stone);
        }
        for (GameStone* stone : _field.fieldTable()->prioritySelector(selectors.getStartBoostersSelectors(),
                                                                      selectors::NO_RUNES, data.count, taken)) {
            _chosen.set(stone, data.type);
        }
        return;
    }
    // Works on a copy, since each drawn place is removed whether it had a stone or not. With a
    // count of 2 and three places, one of them empty, both targets are still found. If the places
    // run out first, fewer are chosen.
    std::vector<Position> places = data.spawnArea;
    for (int missing = data.count; missing > 0 && !places.empty();) {
        const auto place = places.begin() + static_cast<std::ptrdiff_t>(drawIndex(places.size()));
        if (GameStone* stone = _field.getStone(place->x, place->y)) {
            _chosen.set(stone, data.type);
            --missing;
        }
        places.erase(place);
    }
}

// A neighbour counts only in the same row or column: for a stone at 3, 4 the one at 4, 4 will do,
// but the one at 4, 5 won't.
bool StartBoosterTargets::hasSwap(const GameStone* stone) const {
    return std::ranges::any_of(getNearStones(stone), [stone](const GameStone* near) {
        return near->posX() == stone->posX() || near->posY() == stone->posY();
    });
}

// Applies the same filter as the candidates, so a neighbour that a bonus couldn't replace is not
// reported. There may be no cell in a direction, hence the null check.
StartBoosterTargets::Stones StartBoosterTargets::getNearStones(const GameStone* stone) const {
    Stones near;
    for (const Direction* direction : Direction::directions()) {
        GameCell* cell = _field.getCellNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD);
        if (cell && _stonesForDrop.check(cell, cell->getStone())) {
            near.push_back(cell->getStone());
        }
    }
    return near;
}

float StartBoosterTargets::distanceToCentre(const GameStone* stone) const {
    return Position::distance({stone->posX(), stone->posY()}, _centre);
}

// The count must be above zero, as the result is used as an index. The callers check for an empty
// list first.
size_t StartBoosterTargets::drawIndex(size_t count) const {
    return static_cast<size_t>(_random.nextInt(static_cast<int>(count)));
}

}  // namespace game::match3
