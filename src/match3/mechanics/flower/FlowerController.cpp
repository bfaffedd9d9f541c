#include "match3/mechanics/flower/FlowerController.h"

#include <algorithm>

#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameStone.h"

namespace game::match3 {

int FlowerController::indexOfFlowerColor(const GameStone* gameStone, const GameStone* flowerStone) {
    const StoneType* kind = gameStone ? gameStone->countsAs() : StoneType::RANDOM;
    if (!flowerStone->flowerColors ||
        (gameStone && kind == StoneType::RANDOM && !StoneEffect::isBonus(gameStone->effect()))) {
        return -1;
    }
    const auto& removed = flowerStone->removedColorIndexes;
    if (removed && gameStone &&
        std::ranges::any_of(*removed, [&](const auto& slot) { return slot.second == gameStone; })) {
        return -1;
    }
    const auto& asked = flowerStone->flowerColors->stoneTypes;
    for (int index = 0; index < std::ssize(asked); ++index) {
        const StoneType* wanted = asked[static_cast<size_t>(index)];
        const bool isOpen = !removed || !removed->contains(index);
        if (isOpen && (wanted == kind || (wanted == StoneType::RANDOM && kind->regular))) {
            return index;
        }
    }
    return -1;
}

}  // namespace game::match3
