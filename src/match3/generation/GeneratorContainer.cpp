#include "match3/generation/GeneratorContainer.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/matching/Combination.h"
#include "platform/base/Log.h"

namespace game::match3 {

const ClassInfo& GeneratorContainer::info() {
    static const ClassInfo info = ClassInfo::of<GeneratorContainer, Object>("match3.generation.GeneratorContainer")
                                      .inject(&GeneratorContainer::_field)
                                      .inject(&GeneratorContainer::_random);
    return info;
}

GeneratorContainer::GeneratorContainer() {
    const auto regulars = StoneType::regularsTypes().first(5);
    colors.assign(regulars.begin(), regulars.end());
}

GameStone* GeneratorContainer::nextFallStone(int x, int y) {
    return createStone(x, y, randomColor());
}

GameStone* GeneratorContainer::nextStartStone(int x, int y, const StoneEffect* currentEffect) {
    GameStone* stone = nextUniqueStone(x, y, nullptr);
    if (currentEffect && currentEffect != StoneEffect::NONE) {
        stone->setEffect(currentEffect);
    }
    return stone;
}

GameStone* GeneratorContainer::nextUniqueStone(int x, int y, GameStone*) {
    std::vector<const StoneType*> free;
    std::ranges::copy_if(colors, std::back_inserter(free),
                         [&](const StoneType* color) { return !matches(x, y, color); });
    return createStone(
        x, y,
        free.empty() ? randomColor() : free[static_cast<size_t>(_random->nextInt(static_cast<int>(free.size())))]);
}

GameStone* GeneratorContainer::getShuffleStone(int x, int y) {
    return createStone(x, y, randomColor());
}

GameStone* GeneratorContainer::createEmpty(int x, int y) {
    GameStone* stone = createStone(x, y, StoneType::EMPTY);
    stone->afterRemove = true;
    return stone;
}

const StoneType* GeneratorContainer::getStoneTypeForCombination(const Combination* combination, bool force) {
    std::vector<GameStone*> stones = combination->stones();
    stones.push_back(combination->stone());
    std::vector<const StoneType*> kinds;
    std::ranges::transform(stones, std::back_inserter(kinds), [](const GameStone* stone) { return stone->ownKind(); });

    const StoneType* result = force ? randomColor() : nullptr;
    const int first = _random->nextInt(static_cast<int>(colors.size()));
    for (size_t tried = 0; tried < colors.size(); ++tried) {
        const StoneType* color = colors[(static_cast<size_t>(first) + tried) % colors.size()];
        std::ranges::for_each(stones, [&](GameStone* stone) { stone->setStoneType(color); });
        const bool isReadyMatch = std::ranges::any_of(
            stones, [&](const GameStone* stone) { return matches(stone->posX(), stone->posY(), color); });
        if (!isReadyMatch) {
            result = color;
            break;
        }
    }
    for (size_t index = 0; index < stones.size(); ++index) {
        stones[index]->setStoneType(kinds[index]);
    }
    return result;
}

GameStone* GeneratorContainer::getRune(bool, bool) {
    notBuiltYet("runes out of the generators");
    return nullptr;
}

const StoneType* GeneratorContainer::getPatternStoneType(int) {
    notBuiltYet("colours by pattern");
    return nullptr;
}

std::vector<GameStone*> GeneratorContainer::getSpecialArrowThumbnailStones(int, int) {
    notBuiltYet("stones shown by special arrows");
    return {};
}

GameStone* GeneratorContainer::createStone(int x, int y, const StoneType* kind) {
    return _field->fieldTable()->createStone(kind, x, y);
}

const StoneType* GeneratorContainer::randomColor() {
    return colors[static_cast<size_t>(_random->nextInt(static_cast<int>(colors.size())))];
}

bool GeneratorContainer::matches(int x, int y, const StoneType* color) const {
    const auto same = [&](int dx, int dy) {
        const GameStone* stone = _field->getStone(x + dx, y + dy);
        return stone && stone->countsAs() == color;
    };
    for (const Direction* direction : Direction::normal()) {
        const int dx = direction->x;
        const int dy = direction->y;
        const bool isEndOfRow = same(dx, dy) && same(2 * dx, 2 * dy);
        const bool isMiddleOfRow = same(dx, dy) && same(-dx, -dy);
        const bool isInSquare = same(dx, dy) && same(dy, -dx) && same(dx + dy, dy - dx);
        if (isEndOfRow || isMiddleOfRow || isInSquare) {
            return true;
        }
    }
    return false;
}

}  // namespace game::match3
