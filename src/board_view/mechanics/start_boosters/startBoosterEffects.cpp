/*
 * Both effects send a clip through throwStartBooster() and differ in its name and in the sound.
 * Place and scale come from StartBoostersView when the flight begins, so the item has to be thrown
 * there first to be the starting point.
 */
#include "board_view/mechanics/start_boosters/startBoosterEffects.h"

#include "board_view/effects/followingTweens.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/mechanics/start_boosters/StartBoostersView.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

namespace {

void throwStartBooster(EffectKit& kit, std::string_view assetId, const match3::GameStone& target) {
    const StartBoosterBoneData from = kit.startBoosters->thrownFrom();
    display::DisplayObjectContainer& layer = kit.overPanels();
    const auto clip = kit.showExplosionClip(layer, assetId);
    clip->setScale(from.scale);
    // Both ends have to be in the coordinates of the layer: the start comes from the stage, the
    // target from the stone's own point.
    tweenSquare(*clip, layer.globalToLocal(from.point), kit.toOverPanels(pointOf(target)));
}

}  // namespace

void effectSquareStartBooster(EffectKit& kit, const match3::Explosion& explosion) {
    throwStartBooster(kit, StoneAssets::getName(kit.startBoosters->squareColor(), match3::StoneEffect::SQUARE, 1),
                      *explosion.stone());
    kit.playSound("square_fly_to_target");
}

void effectSpawnStartBooster(EffectKit& kit, const match3::Explosion& explosion) {
    // Without a stone to spawn nothing flies, but the sound is still played.
    if (explosion.spawnStone) {
        throwStartBooster(kit, startBoosterClipOf(*explosion.spawnStone), *explosion.stone());
    }
    kit.playSound("super_gem");
}

}  // namespace game::board_view
