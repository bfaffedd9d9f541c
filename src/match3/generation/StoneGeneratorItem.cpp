/*
 * Turns one balance entry into stones and decides when the entry may be used. Its limits are
 * tested against the stones on the board, named values in the level counter and the number of
 * moves made. createStone() draws a kind and an effect and records the new stone, while the
 * methods ending in IfFit adjust the counters for a stone that fits the entry and report whether
 * they claimed it. The changing amounts live in the level counter, so items with the same key
 * share them.
 */
#include "match3/generation/StoneGeneratorItem.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/board/usableLevel.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/RuneController.h"

namespace game::match3 {

namespace {

// Several kinds may be paired with the same effect; the set keeps it once.
StoneEffectSet effectsOf(const StoneGeneratorItemConfig& config) {
    StoneEffectSet effects;
    for (const auto& [kind, effect] : config.getAllPossibleCombinationsOfTypeEffectPair()) {
        effects.insert(effect);
    }
    return effects;
}

/// Selectors that find the item's own stones on the board.
std::vector<StoneSelector> conditionsOf(const StoneGeneratorItemConfig& config) {
    const std::vector<const StoneType*> kinds =
        config.isRandomStoneTypes() ? config.randomStoneTypes : std::vector{config.stoneType};
    std::vector<StoneSelector> conditions;
    for (const StoneType* kind : kinds) {
        // With an effect, one selector for each kind covers all the effects that the entry can
        // give, and the level isn't compared. Without one, the level is compared instead.
        conditions.push_back(config.effect ? selectors::BY_STONE_TYPE_EFFECTS(kind, effectsOf(config), config.isMark)
                                           : selectors::BY_STONE_TYPE(kind, config.isMark, config.level));
    }
    return conditions;
}

}  // namespace

StoneGeneratorItem::StoneGeneratorItem(const ParsedStoneDataSource& balanceItem, int runeOnField, int number,
                                       const Level& level)
    : _level(level),
      _config(balanceItem, level.random.seedRandom),
      _availableKey(_config.getLevelCountAvailableKey()),
      _periodCountdownKey("period_" + _availableKey),
      _conditions(conditionsOf(_config)) {
    _config.setGlobalRuneOnFieldParam(runeOnField);
    // With number 4 the key ends in "#4" and the item has a countdown of its own. A global period
    // leaves the number off, so entries with the same available key share one countdown.
    if (!balanceItem.isGlobalPeriod) {
        _periodCountdownKey += fmt::format("#{}", number);
    }
    resetLevelSessionAvailable();
    if (balanceItem.isPeriod) {
        // Counting starts at move 0, so an entry with a period of 3 is first ready after three
        // moves.
        _level.counter.setCounterValue(_periodCountdownKey, 0);
    }
}

int StoneGeneratorItem::getUserMovesCount() const {
    return _level.counter.getValue("move_count") + _level.counter.getValue("ai_move_count");
}

int StoneGeneratorItem::getOnFieldCount() const {
    int count = 0;
    for (const auto& [kind, effect] : _config.getAllPossibleCombinationsOfTypeEffectPair()) {
        count += _level.stoneCounter.stoneNumById(kind, effect, _config.level, _config.isMark);
    }
    return count;
}

int StoneGeneratorItem::getOnCurrentCameraCount() const {
    size_t count = 0;
    for (const StoneSelector& condition : _conditions) {
        count += _level.field.fieldTable()->selectStones(condition, SelectType::ACTIVE_FIELD).size();
    }
    return static_cast<int>(count);
}

/// The limits that hold where the camera stands now; null where they are the same everywhere.
const ParsedMinMaxOnCameraDataSource* StoneGeneratorItem::getCurrentCameraConfig(int posX, int posY) const {
    const CameraItem* camera = _level.field.currentCamera();
    // Null sends the callers on to the entry's general limits. That also happens when the list has
    // no limits for the current camera.
    if (!_config.entry.minMaxOnCameras || !camera || !_level.field.activeArea().contains(posX, posY)) {
        return nullptr;
    }
    const auto found = std::ranges::find_if(*_config.entry.minMaxOnCameras, [&](const auto& limits) {
        return limits.cameraPosX == camera->posX && limits.cameraPosY == camera->posY;
    });
    return found != _config.entry.minMaxOnCameras->end() ? &*found : nullptr;
}

// The first limit that applies decides alone: the global maximum, then the limits of the current
// camera, then the entry's own maximum, counted on the camera or, with minMaxAllField or without
// checkCamera, on the whole field. The comparison is strict, as the question is whether one more
// may come: with a maximum of 3, two stones pass and three don't.
bool StoneGeneratorItem::checkCountOnField(bool checkCamera, int posX, int posY) const {
    if (_config.globalOnFieldMax > 0) {
        return _level.counter.getValue(RuneController::ON_FIELD) < _config.globalOnFieldMax;
    }
    if (checkCamera) {
        if (const auto* limits = getCurrentCameraConfig(posX, posY)) {
            // Zero means no limit on this camera; the general maximum isn't consulted then.
            return limits->onField == 0 || getOnCurrentCameraCount() < limits->onField;
        }
        if (!_config.entry.minMaxAllField) {
            return _config.onFieldMax == 0 || getOnCurrentCameraCount() < _config.onFieldMax;
        }
    }
    return _config.onFieldMax < 1 || getOnFieldCount() < _config.onFieldMax;
}

// True while stones are still owed: with a minimum of 2 and one stone present it holds, with two
// it doesn't. If the camera has limits of its own, a minimum of 0 there means nothing is owed,
// whatever the general minimum is.
bool StoneGeneratorItem::isMinimumUnresolved(int posX, int posY, bool checkCamera) const {
    if (checkCamera) {
        if (const auto* limits = getCurrentCameraConfig(posX, posY)) {
            return limits->minimum > 0 && getOnCurrentCameraCount() < limits->minimum;
        }
    }
    return _config.entry.minimum > 0 &&
           (checkCamera ? getOnCurrentCameraCount() : getOnFieldCount()) < _config.entry.minimum;
}

bool StoneGeneratorItem::isAvailableInLevel() const {
    // A count below 1 means an unlimited supply, and no counter is kept for it.
    return _config.entry.count < 1 || _level.counter.getValue(_availableKey) > 0;
}

bool StoneGeneratorItem::isAvailableForStart(bool onlyRegulars, const StoneEffect* currentEffect, int posX,
                                             int posY) const {
    // Effects conflict only when both sides name one and they differ; an entry without an effect
    // fits any current effect.
    const bool isOtherEffect =
        currentEffect && currentEffect != StoneEffect::NONE && _config.effect && _config.effect != currentEffect;
    // Periodical entries are left out at the start, even with onStart set.
    return !(onlyRegulars && !_config.stoneType->regular) && !isOtherEffect && _config.entry.onStart &&
           !_config.entry.isPeriod && checkCountOnField(true, posX, posY) && isAvailableInLevel();
}

bool StoneGeneratorItem::isAvailableForFall(bool allowRunes, int posX, int posY) const {
    return checkCountOnField(true, posX, posY) && isAvailableInLevel() && isStartFallReached() &&
           (allowRunes || !_config.stoneType->rune);
}

// Each flag switches on one test; with all of them off every item passes.
bool StoneGeneratorItem::isItemMatchesFilter(bool filterFieldMax, bool filterLevelCount, bool filterStartFall,
                                             bool checkCamera, int posX, int posY) const {
    return (!filterFieldMax || checkCountOnField(checkCamera, posX, posY)) &&
           (!filterLevelCount || isAvailableInLevel()) && (!filterStartFall || isStartFallReached());
}

bool StoneGeneratorItem::isPeriodical(bool onlyDropReady) const {
    if (!_config.entry.isPeriod) {
        return false;
    }
    // If the countdown was last set at move 4 and the period is 5, the item is ready from move 9.
    // A period of 0 is ready at once.
    return !onlyDropReady || _config.entry.period == 0 ||
           getUserMovesCount() - _level.counter.getValue(_periodCountdownKey) >= _config.entry.period;
}

GameStone* StoneGeneratorItem::makeStone(const StoneType* kind, const StoneEffect* effect) const {
    GameStone* stone = _level.field.fieldTable()->createStone(kind, 0, 0, effect);
    stone->mark = _config.isMark;
    stone->setLevel(usableLevel(_config.level));
    return stone;
}

GameStone* StoneGeneratorItem::drawStone(MathRandomStone& chance) {
    // The kind is drawn in a statement of its own because C++ doesn't fix the order in which
    // arguments are evaluated. Drawing both inside the call could swap the draws and change what a
    // seed yields.
    const StoneType* kind = _config.getStoneTypeForDrop(chance);
    return makeStone(kind, _config.getStoneEffectForDrop(chance));
}

GameStone* StoneGeneratorItem::createStone(bool updatePeriod) {
    GameStone* stone = drawStone(_level.random.seedRandom);
    // Without updatePeriod the stone is still counted, but the countdown runs on as if it hadn't
    // come.
    if (updatePeriod) {
        updatePeriodCounter();
    }
    _level.generator.countCreated(*stone);
    // checkCountOnField() reads this counter for entries with a global maximum, so the stone has
    // to be added here to count against it.
    if (_config.globalOnFieldMax > 0) {
        _level.counter.addCounterValue(RuneController::ON_FIELD, 1);
    }
    return stone;
}

std::vector<GameStone*> StoneGeneratorItem::createRandomColoredGameStonesForThumbs() const {
    std::vector<GameStone*> stones;
    for (const StoneType* kind : _config.getDisplayableThumbStoneTypes()) {
        // Goes past drawStone() and createStone(), so thumbnails use up no seeded draws and don't
        // touch the counters.
        stones.push_back(makeStone(kind, _config.effect));
    }
    return stones;
}

void StoneGeneratorItem::resetLevelSessionAvailable() {
    if (_config.entry.count > 0) {
        // Stones already on the board use up the supply: a count of 10 with 4 present leaves 6.
        // With 12 present the result is held at 0.
        _level.counter.setCounterValue(_availableKey, std::max(0, _config.entry.count - getOnFieldCount()));
    }
}

void StoneGeneratorItem::updatePeriodCounter() {
    if (_config.entry.isPeriod && _config.entry.period > 0) {
        _level.counter.setCounterValue(_periodCountdownKey, getUserMovesCount());
    }
}

// An entry without a count refuses even a fitting stone, so that the group goes on to ask its
// other items.
bool StoneGeneratorItem::increaseAvailableIfFit(const GameStone* stone) {
    if (_config.entry.count < 1 || !checkStoneFit(stone)) {
        return false;
    }
    _level.counter.addCounterValue(_availableKey, 1);
    return true;
}

bool StoneGeneratorItem::decreaseAvailableIfFit(const GameStone* stone) {
    if (_config.entry.count < 1 || !checkStoneFit(stone)) {
        return false;
    }
    // Takes one from the supply that isAvailableInLevel() tests, so the entry stops being offered
    // when it reaches 0.
    _level.counter.decrementCounterValue(_availableKey, 1);
    return true;
}

bool StoneGeneratorItem::updateCollectPeriodIfFit(const GameStone* stone) {
    const ParsedStoneDataSource& entry = _config.entry;
    // A period below 1 is refused here, because updatePeriodCounter() would change nothing and the
    // stone would be claimed for no effect.
    if (!entry.isPeriod || !entry.isCollectPeriod || entry.period < 1 || !checkStoneFit(stone)) {
        return false;
    }
    updatePeriodCounter();
    return true;
}

// The stone must fit in kind, effect and mark; its level isn't compared. The random lists widen
// the choice beyond the entry's main kind and effect.
bool StoneGeneratorItem::checkStoneFit(const GameStone* stone) const {
    const auto contains = [](const auto& list, const auto* item) {
        return std::ranges::find(list, item) != list.end();
    };
    const bool fitsKind =
        stone->countsAs() == _config.stoneType || contains(_config.randomStoneTypes, stone->countsAs());
    // An entry without an effect holds null while the comparison is made with NONE, so null is
    // translated first.
    const bool fitsEffect = stone->effect() == (_config.effect ? _config.effect : StoneEffect::NONE) ||
                            contains(_config.randomStoneEffects, stone->effect());
    return fitsKind && fitsEffect && stone->mark == _config.isMark;
}

}  // namespace game::match3
