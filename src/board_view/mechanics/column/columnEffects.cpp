/*
 * Shows damage to one part of a column, or the end of the whole column. Both effects first look
 * for a column at the effect's position, then play a clip over the part while the tile in the
 * column layer is replaced or removed.
 */
#include "board_view/mechanics/column/columnEffects.h"

#include <fmt/format.h>

#include "board_view/effects/EffectsLayer.h"
#include "board_view/mechanics/column/ColumnLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"

namespace game::board_view {

using match3::GameCell;

namespace {

GameCell* columnCellOf(const EffectKit& kit, const CellEffect& effect) {
    GameCell* const cell = kit.field->getCell(effect.cell.x, effect.cell.y);
    return cell && cell->isColumn() ? cell : nullptr;
}

float showColumnPart(EffectKit& kit, const GameCell& cell, std::string_view ending) {
    const auto clip = kit.showExplosion(*kit.layers->cellEffects, {cell.posX(), cell.posY()},
                                        fmt::format("{}{}", ColumnLayer::getPartId(cell), ending));
    ColumnLayer::place(*clip, cell);
    // The length lets the caller time what follows the clip.
    return clip->totalTime();
}

}  // namespace

void effectColumnDamage(EffectKit& kit, const CellEffect& effect) {
    constexpr float BEFORE_END = 0.05F;
    if (GameCell* const cell = columnCellOf(kit, effect)) {
        // The clip starts first, and the new tile stays hidden beneath it: a clip of 0.6 seconds
        // reveals the tile after 0.55, so no gap shows between them.
        kit.columns->createView(*cell,
                                showColumnPart(kit, *cell, fmt::format("_explode{}", effect.level)) - BEFORE_END);
    }
}

void effectColumnDestroy(EffectKit& kit, const CellEffect& effect) {
    const GameCell* const hit = columnCellOf(kit, effect);
    if (!hit) {
        return;
    }
    for (const GameCell* cell : hit->columnData->cellsArea) {
        showColumnPart(kit, *cell, "_remove");
        kit.columns->removeView(*cell);
        // A blocked stone keeps its view.
        if (const match3::GameStone* const placeholder = cell->getStone(); placeholder && placeholder->notBlocked()) {
            kit.stones->removeWrapper(*placeholder, true);
        }
    }
}

}  // namespace game::board_view
