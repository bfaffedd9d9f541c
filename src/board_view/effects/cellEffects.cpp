/*
 * Shows changes to what lies on a cell or covers its stone. Simple cases put a clip into the cell
 * effects layer and play a sound. Where the board itself looks different afterwards, the cell's
 * graphics, the platform mask or the stone's wrapper are brought up to date as well. The effects
 * get only a cell's position, so they look up the stone, cell or wrapper there and must cope with
 * finding none.
 */
#include "board_view/effects/cellEffects.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"

namespace game::board_view {

using match3::GameStone;

namespace {

constexpr std::string_view INK_SOUND = "ink_blocker_transform";

void showUnderStones(EffectKit& kit, const CellEffect& effect, std::string_view assetId, std::string_view sound) {
    kit.showExplosion(*kit.layers->cellEffects, effect.cell, assetId);
    kit.playSound(sound);
}

const GameStone* stoneAt(const EffectKit& kit, const CellEffect& effect) {
    return kit.field->getStone(effect.cell.x, effect.cell.y);
}

}  // namespace

void effectIce(EffectKit& kit, const CellEffect& effect) {
    showUnderStones(kit, effect, "iceExplosion", "break_ice");
    const match3::GameCell* const cell = kit.field->getCell(effect.cell.x, effect.cell.y);
    // While ice still has a view here, the cell keeps its look; the clip and the sound above are
    // for every layer.
    if (!cell || kit.ice->getView(effect.cell.x, effect.cell.y)) {
        return;
    }
    kit.grid->updateCellGraphics(*cell);
    if (cell->platformOrUnion()) {
        constexpr float ONCE_FOR_ALL_CELLS = 0.05F;
        // Each cell that loses its ice cancels the pending update and orders a new one. Cells
        // freed at 0, 0.02 and 0.04 seconds thus cause a single mask update, at 0.09.
        tween::Delayed::killCallsTo(kit.fieldWrapper, &FieldWrapper::updateMask);
        tween::Delayed::call(ONCE_FOR_ALL_CELLS, kit.fieldWrapper, &FieldWrapper::updateMask);
    }
}

void effectPuddle(EffectKit& kit, const CellEffect& effect) {
    showUnderStones(kit, effect, "puddleDestroy_1", "break_ice");
}

void effectInk(EffectKit& kit, const CellEffect& effect) {
    showUnderStones(kit, effect, "inkDestroy", INK_SOUND);
}

void effectInkCreateFromSpot(EffectKit& kit, const CellEffect& effect) {
    showUnderStones(kit, effect, "inkCreate", "ink_drop");
}

void effectInkElementCreate(EffectKit& kit, const CellEffect& effect) {
    kit.showExplosion(effect.cell, inkElementClip(stoneAt(kit, effect), "Create", effect.level));
    kit.playSound(INK_SOUND);
}

void effectInkwellSpread(EffectKit& kit, const CellEffect& effect) {
    // With no wrapper on the cell, even the sound is left out.
    if (StoneWrapper* const inkwell = kit.stones->getWrapper(effect.cell.x, effect.cell.y)) {
        inkwell->playOnceAnimation();
        kit.playSound(INK_SOUND);
    }
}

void sandCreateEffect(EffectKit& kit, const CellEffect& effect) {
    const GameStone* const stone = stoneAt(kit, effect);
    // A stone that has no view yet gets one, so that the sand has something to appear on. With no
    // stone, only the sound remains.
    if (StoneWrapper* const wrapper = stone ? kit.stones->findOrCreate(*stone) : nullptr) {
        wrapper->playBlockerCreateAnimation(Blocker::Sand);
        wrapper->updateGfxVisible();
    }
    kit.playSound("sand");
}

void effectColorChange(EffectKit& kit, const CellEffect& effect) {
    constexpr float BEFORE_END = 0.1F;
    constexpr bool STAYS_BEHIND = true;
    const auto clip =
        kit.showExplosion(*kit.layers->cellEffects, effect.cell, fmt::format("colorCellExplosion{}", effect.level),
                          EffectKit::ON_TOP, STAYS_BEHIND);
    if (const match3::GameCell* const cell = kit.field->getCell(effect.cell.x, effect.cell.y)) {
        // The cell is redrawn 0.1 seconds before the clip ends, while the clip still plays: for a
        // clip of 0.6 seconds, after 0.5.
        kit.after(clip->totalTime() - BEFORE_END, [&kit, cell] { kit.grid->updateCellGraphics(*cell); });
    }
    kit.playSound("cell_color_create");
}

void runeArrowEffect(EffectKit& kit, const CellEffect& effect) {
    kit.showExplosion(effect.cell, "rune_anim")->setRotation(CellsLayer::getFallRotation(effect.direction));
}

std::string inkElementClip(const GameStone* stone, std::string_view change, int level) {
    // The special looks are for level 1 only, and a mark goes before a craft stone. "Destroy" on a
    // marked stone gives inkElementMarkDestroy at level 1 but inkElementDestroyLvl2 at level 2. A
    // null stone gets the plain name.
    if (level == 1 && stone && stone->mark) {
        return fmt::format("inkElementMark{}", change);
    }
    if (level == 1 && stone && stone->countsAs() == match3::StoneType::CRAFT && stone->getLevel() >= 2) {
        return fmt::format("inkElementCraft{}", change);
    }
    return fmt::format("inkElement{}Lvl{}", change, level);
}

}  // namespace game::board_view
