#include "match3/mechanics/swipe/SwipeBonusController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/StoneCounter.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

namespace {

/// The path without the swipe stones at its start, which don't count as its first stone.
std::span<GameStone* const> withoutLeadingSwipes(std::span<GameStone* const> path) {
    const auto isSwipe = [](const GameStone* stone) { return stone->countsAs() == StoneType::SWIPE; };
    return {std::ranges::find_if_not(path, isSwipe), path.end()};
}

/// The bonus that a path spreads; null for none.
const StoneEffect* spreadBonusOf(std::span<GameStone* const> path) {
    const std::span<GameStone* const> stones = withoutLeadingSwipes(path);
    const StoneEffect* effect = stones.empty() ? StoneEffect::NONE : stones.front()->effect();
    return StoneEffect::isBonus(effect) && effect != StoneEffect::SUPER ? effect : nullptr;
}

}  // namespace

const ClassInfo& SwipeBonusController::info() {
    static const ClassInfo info = ClassInfo::of<SwipeBonusController, Object>("match3.mechanics.SwipeBonusController")
                                      .inject(&SwipeBonusController::_field)
                                      .inject(&SwipeBonusController::_stoneCounter);
    return info;
}

void SwipeBonusController::updateBonuses(std::span<GameStone* const> path) {
    resetBonuses();
    if (const StoneEffect* bonus = spreadBonusOf(path)) {
        for (GameStone* stone : withoutLeadingSwipes(path)) {
            preview(stone, bonus);
        }
    } else if (path.size() >= 2) {
        preview(path.back(), StoneEffect::BOMB);
    }
}

/// Shows the path's bonus on the stone. A stone that has an effect already keeps it.
void SwipeBonusController::preview(GameStone* stone, const StoneEffect* effect) {
    if (stone->effect() == StoneEffect::NONE) {
        _bonusList.push_back({stone, stone->getInfo().realEffect()});
        stone->updateStoneEffect(effect);
        stone->mirrorComplete = true;
        _changedStones.push_back(stone);
    }
}

void SwipeBonusController::resetBonuses() {
    _changedStones.clear();
    for (const auto& [stone, realEffect] : std::exchange(_bonusList, {})) {
        stone->updateStoneEffect(realEffect);
        stone->mirrorComplete = false;
        _changedStones.push_back(stone);
    }
}

const StoneType* SwipeBonusController::colorOf(std::span<GameStone* const> path) const {
    for (const GameStone* stone : path) {
        const bool isPreviewed = std::ranges::find(_bonusList, stone, &Preview::stone) != _bonusList.end();
        const StoneType* kind = isPreviewed ? stone->ownKind() : stone->countsAs();
        if (kind->regular) {
            return kind;
        }
    }
    return nullptr;
}

void SwipeBonusController::updateCombination(Combination* combination) {
    std::vector<GameStone*>& path = combination->stones();
    if (path.empty()) {
        return;
    }
    // Before the preview, whose bomb may lie on the first stone that counts.
    const bool isSpread = spreadBonusOf(path) != nullptr;
    updateBonuses(path);
    const StoneType* color = colorOf(path);
    const std::span<GameStone* const> counted = withoutLeadingSwipes(path);
    for (GameStone* stone : path) {
        stone->destructibleSwipe = true;
        if (stone->effect() == StoneEffect::SUPER && color) {
            stone->setStoneType(color);
        }
    }
    if (!counted.empty() && counted.front()->effect() == StoneEffect::SUPER) {
        counted.front()->updateStoneEffect(StoneEffect::SUPER_BOMB);
    }
    if (!isSpread) {
        GameStone* last = path.back();
        if (!_bonusList.empty()) {  // the bomb is a stone of its own, so that it goes off at once
            last->updateStoneEffect(StoneEffect::NONE);
        }
        GameStone* bomb =
            _field->fieldTable()->createStone(last->countsAs(), last->posX(), last->posY(), StoneEffect::BOMB);
        bomb->duplicate = true;
        path.push_back(bomb);
    }
    resetListsClone();
    _stoneCounter->update();  // the stones have changed, and explode as what they are now
}

void SwipeBonusController::resetListsClone() {
    _bonusList.clear();
    _changedStones.clear();
}

}  // namespace game::match3
