/*
 * Chooses the armature for a stone by a chain of tests in which the first match wins, so a mark
 * takes precedence over the kind that the stone counts as.
 */
#include "board_view/mechanics/chest/RewardLook.h"

#include "board_view/gfx/MultilevelLook.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

RewardLook RewardLook::of(const match3::GameStone& stone) {
    using match3::StoneType;
    const StoneType* const kind = stone.countsAs();
    if (stone.mark) {
        return {"markInChest"};
    }
    if (stone.spawnCellColor) {
        return {std::string(stone.spawnCellColor->nameColor) + "Accruals"};
    }
    if (kind == StoneType::ICE_CREAM) {
        return {"ice_cream_chest"};
    }
    if (kind == StoneType::FLOWER) {
        return {"flower_effect_chest"};
    }
    if (kind == StoneType::GHOST) {
        return {"ghostItem"};
    }
    // The only branch that also names an animation: the level selects it within one armature.
    if (const MultilevelLook* const look = MultilevelLook::of(kind)) {
        return {std::string(look->figure), MultilevelLook::withLevel(look->graphicsName, stone.level())};
    }
    // A super stone is named without its effect. A name that the pool does not know gives way to
    // the star.
    const std::string name = StoneAssets::getName(kind, kind->isSuperStone ? nullptr : stone.effect(), stone.level());
    return {StoneAssets::getInstance()->armatures()->exists(name) ? name : "star"};
}

}  // namespace game::board_view
