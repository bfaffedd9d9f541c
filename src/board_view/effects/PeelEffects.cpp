/*
 * Shows how a stone's cover loses a layer. show() picks the effect by the identity of the
 * PrepareEffect; each cover's effect then tells the stone's wrapper, plays a sound and asks
 * showClip() for the clip of that level. The clip's length travels back through show() as the
 * wait, and is 0 where no clip is played. Two maps outlast a call: one finds the clip to replace,
 * the other silences nets that tore just before.
 */
#include "board_view/effects/PeelEffects.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/cellEffects.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/mechanics/platforms/effectTrigerFlash.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"
#include "platform/base/Log.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameStone;
using match3::PrepareEffect;
using match3::PrepareEffectData;

namespace {

void blockerExplode(EffectKit& kit, const GameStone& stone, Blocker kind) {
    // A stone without a wrapper is skipped here, while its clip and sound go on.
    if (StoneWrapper* const wrapper = kit.stones->getStoneWrapper(&stone)) {
        wrapper->blockerExplode(kind);
    }
}

}  // namespace

float PeelEffects::show(EffectKit& kit, const GameStone& stone, const PrepareEffectData& peel) {
    if (peel.effect == PrepareEffect::NET) {
        return netEffect(kit, stone, peel);
    }
    if (peel.effect == PrepareEffect::AMBER) {
        return amberEffect(kit, stone, peel);
    }
    if (peel.effect == PrepareEffect::SAND) {
        return sandEffect(kit, stone, peel);
    }
    if (peel.effect == PrepareEffect::INK_ELEMENT) {
        return effectInkElement(kit, stone, peel);
    }
    // Whatever is none of the four covers gets a flash, and nothing waits for it.
    effectTrigerFlash(kit, stone);
    return 0;
}

float PeelEffects::netEffect(EffectKit& kit, const GameStone& stone, const PrepareEffectData& peel) {
    constexpr double QUIET_SECONDS = 0.45;
    const double now = tween::Tweens::time();
    // Old entries must go first, since a remaining one means that the net tore too recently. After
    // a tear at 10.0, a hit at 10.3 is quiet and leaves the time as it is; at 10.5 the entry is
    // 0.5 seconds old and dropped, so the net tears visibly again.
    std::erase_if(_tornAt, [&](const auto& torn) { return now - torn.second > QUIET_SECONDS; });
    float seconds = 0;
    // peel.hide is tested first, so that a hidden peel isn't remembered as a tear.
    if (!peel.hide && _tornAt.try_emplace(&stone, now).second) {
        seconds = showClip(kit, stone, peel.effect, fmt::format("netExplosionLvl{}", peel.level));
        kit.playSound("rope");
    }
    // The wrapper hears of every layer, the quiet and hidden ones too.
    blockerExplode(kit, stone, Blocker::Net);
    return seconds;
}

float PeelEffects::amberEffect(EffectKit& kit, const GameStone& stone, const PrepareEffectData& peel) {
    kit.playSound("rope");
    blockerExplode(kit, stone, Blocker::Amber);
    return peel.hide ? 0 : showClip(kit, stone, peel.effect, fmt::format("iceCubeDestroyLvl{}", peel.level));
}

float PeelEffects::sandEffect(EffectKit& kit, const GameStone& stone, const PrepareEffectData& peel) {
    kit.playSound("sand");
    if (const match3::GameCell* const cell = kit.field->getCell(stone.posX(), stone.posY()); cell && cell->cellColor) {
        kit.grid->updateCellGraphics(*cell);  // the colour was hidden by the sand
    }
    blockerExplode(kit, stone, Blocker::Sand);
    return peel.hide
               ? 0
               : showClip(kit, stone, peel.effect, fmt::format("sandDestroyLvl{}", peel.level), EffectKit::BENEATH);
}

float PeelEffects::effectInkElement(EffectKit& kit, const GameStone& stone, const PrepareEffectData& peel) {
    // Unlike the other covers, ink plays its clip without regard to peel.hide.
    const float seconds = showClip(kit, stone, peel.effect, inkElementClip(&stone, "Destroy", peel.level));
    blockerExplode(kit, stone, Blocker::Ink);
    kit.playSound("ink_blocker_transform");
    return seconds;
}

float PeelEffects::showClip(EffectKit& kit, const GameStone& stone, const PrepareEffect* cover,
                            std::string_view assetId, int depth) {
    // The level may have more layers than there are clips.
    if (!StoneAssets::getInstance()->armatures()->exists(assetId)) {
        return 0;
    }
    // The key holds the cover too, so sand and a net on one cell don't cut each other short. The
    // reference is weak: a clip that is already gone gives null and needs no cleaning.
    Weak<EffectAnimation>& shown = _clips[{cover, stone.posX(), stone.posY()}];
    if (const Ref<EffectAnimation> former = shown.lock()) {
        former->clean();
    }
    const auto clip = kit.showExplosion(*kit.layers->blockerEffects, cellOf(stone), assetId, depth);
    shown = clip;
    return clip->totalTime();
}

}  // namespace game::board_view
