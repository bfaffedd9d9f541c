/*
 * Plays the sounds and the bursts of explosions in which nothing flies. In effectStoneExplosion
 * and effectInvisible the explosion's own soundToPlay takes precedence, and the combo count
 * decides only when there is none. FIRST_SOUND stands for a combo count of zero, and
 * effectSpawnStone plays it too, on top of effectSparkle.
 */
#include "board_view/effects/plainEffects.h"

#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "services/sound/Sounds.h"

namespace game::board_view {

using match3::Explosion;

namespace {

constexpr std::string_view FIRST_SOUND = "single_gem_blow";
constexpr int HIGHEST_COMBO = 5;
constexpr float BONUS_SOUND_DELAY = 0.15F;

// One of these flags is enough to keep effectStoneExplosion from showing the coloured burst; its
// sounds still play.
bool isPeeled(const Explosion& explosion) {
    return explosion.netExploded || explosion.sandExploded || explosion.amberExploded || explosion.inkElementExploded;
}

}  // namespace

void effectStoneExplosion(EffectKit& kit, const Explosion& explosion) {
    const match3::GameStone& stone = *explosion.stone();
    if (stone.countsAs()->regular && !explosion.isSuper && !explosion.isBonus && !isPeeled(explosion)) {
        kit.showExplosion(cellOf(stone), StoneAssets::color("jewelExplosion", stone.countsAs()), EffectKit::BENEATH);
    }
    // An explosion's own sound replaces all that follows, the bonus sound included, hence the
    // early return.
    if (explosion.soundToPlay) {
        kit.playSound(*explosion.soundToPlay);
        return;
    }
    // The bonus sound doesn't replace the one chosen below but joins it 0.15 seconds later.
    if (explosion.isBonus) {
        kit.after(BONUS_SOUND_DELAY, [&kit] { kit.playSound("bonus_created"); });
    }
    // A combo of 3 asks for sound 3, while 7 is cut to 5, so long cascades repeat the highest
    // sound.
    if (const int combo = kit.comboCount(); combo != 0) {
        kit.playSound(services::Sounds::getCombinationSoundId(std::min(combo, HIGHEST_COMBO)));
    } else {
        kit.playSound(FIRST_SOUND);
    }
}

void effectInvisible(EffectKit& kit, const Explosion& explosion) {
    if (explosion.soundToPlay) {
        kit.playSound(*explosion.soundToPlay);
    } else if (kit.comboCount() == 0) {
        kit.playSound(FIRST_SOUND);
    }
}

void effectSparkle(EffectKit& kit, const Explosion& explosion) {
    kit.showEffect("superstonesEffect", getExplosionPoint(explosion));
}

void effectMilk(EffectKit& kit, const Explosion& explosion) {
    // Above level 0 the hit is only heard, without a burst.
    if (explosion.stone()->getLevel() == 0) {
        kit.showExplosion(cellOf(*explosion.stone()), "superGemExplosion");
    }
    kit.playSound("friends_save");
}

void effectSpawnStone(EffectKit& kit, const Explosion& explosion) {
    effectSparkle(kit, explosion);
    kit.playSound(FIRST_SOUND);
}

}  // namespace game::board_view
