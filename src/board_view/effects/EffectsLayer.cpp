#include "board_view/effects/EffectsLayer.h"

#include <fmt/format.h>

#include <numbers>

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/ScoreController.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"
#include "services/Sounds.h"

namespace game::board_view {

using match3::ConcreteEffect;
using match3::Explosion;
using match3::GameStone;
using match3::PrepareEffect;
using match3::StartEffect;
using match3::StoneType;
using Kind = match3::ExplosionEffect;

namespace {

// In which directions lines of light go, a bit for each eighth of a turn, clockwise from the right.
constexpr int ROW = 0b0001'0001;
constexpr int COLUMN = 0b0100'0100;
constexpr int DIAGONALS = 0b1010'1010;
constexpr double EIGHTH = std::numbers::pi / 4;

constexpr double BONUS_SOUND_DELAY = 0.15;

Point placeOf(const GameStone& stone) {
    return CellsLayer::getPoint(stone.posX(), stone.posY());
}

/// Two bonuses that merge explode between them.
Point placeOf(const Explosion& explosion) {
    const Point place = placeOf(*explosion.stone());
    return explosion.mergeStone ? (place + placeOf(*explosion.mergeStone)) * 0.5F : place;
}

/// In which an explosion shines; null for a stone that isn't there.
const StoneType* colorOf(const GameStone& stone) {
    const StoneType* const type = stone.countsAs();
    return type == StoneType::EMPTY ? nullptr : type->regular ? type : StoneType::BLUE;
}

const StoneType* regularOf(const GameStone& stone) {
    return stone.countsAs()->regular ? stone.countsAs() : StoneType::RED;
}

/// That of the first stone that a super stone hits.
const StoneType* targetColor(const Explosion& explosion) {
    return regularOf(explosion.explosions.empty() ? *explosion.stone() : *explosion.explosions.front()->stone());
}

bool isPeeled(const Explosion& explosion) {
    return explosion.netExploded || explosion.amberExploded || explosion.sandExploded || explosion.inkElementExploded;
}

}  // namespace

/// What there is to see and hear of one kind of bonus. "#" stands for a colour.
struct EffectsLayer::StoneEffect {
    const Kind* effect;
    std::string_view sound;
    int lines = 0;
    /// So many rows and columns to each side shine too.
    int width = 0;
    std::string_view clip = {};
    std::string_view secondClip = {};
};

/// Null for those that are a stone's own and no bonus's.
const EffectsLayer::StoneEffect* EffectsLayer::find(const Kind* effect) {
    static const StoneEffect EFFECTS[] = {
        {Kind::HORIZONTAL, "line_gem", ROW},
        {Kind::VERTICAL, "line_gem", COLUMN},
        {Kind::CROSS, "line_gem", ROW | COLUMN},
        {Kind::DIAGONAL, "line_gem", DIAGONALS},
        {Kind::CROSS_DIAGONAL, "line_gem", ROW | COLUMN | DIAGONALS},
        {Kind::BIG_CROSS, "line_gem", ROW | COLUMN, 1},
        {Kind::BOMB, "bomb_gem", 0, 0, "bombExplosion_#"},
        {Kind::BIG_BOMB, "bomb_gem", 0, 0, "superBombExplosion_#"},
        {Kind::RUNE, "bomb_gem"},
        {Kind::SUPER, "super_gem", 0, 0, "SuperGemDestroy_#", "superGemExplosion"},
        {Kind::SUPER_LINE, "super_gem", 0, 0, "SuperGemDestroy_#", "superGemExplosion"},
        {Kind::SUPER_DIAGONAL, "super_gem", 0, 0, "SuperGemDestroy_#", "superGemExplosion"},
        {Kind::SUPER_SQUARE, "super_gem", 0, 0, "SuperGemDestroy_#", "superGemExplosion"},
        {Kind::SUPER_BOMB, "super_gem", 0, 0, "SuperGemDestroy_#", "superGemExplosion"},
        {Kind::SUPER_SUPER, "2xSuper", 0, 0, "doubleSuperGemExplosion"},
        {Kind::ENERGY, "", 0, 0, "superstonesEffect"},
        {Kind::KEY, "", 0, 0, "superstonesEffect"},
        {Kind::ICE_CREAM_ROLL, "ice_cream_match", ROW},
        {Kind::ICE_CREAM_ROLL_BONUS, "ice_cream_match", ROW},
        {Kind::ICE_CREAM_SUPER, "ice_cream_super", 0, 0, "doubleSuperGemExplosion"},
    };
    const StoneEffect* const found = std::ranges::find(EFFECTS, effect, &StoneEffect::effect);
    return found == std::end(EFFECTS) ? nullptr : found;
}

const ClassInfo& EffectsLayer::info() {
    static const ClassInfo info = ClassInfo::of<EffectsLayer, Object>("board_view.effects.EffectsLayer")
                                      .inject(&EffectsLayer::_views)
                                      .inject(&EffectsLayer::_sounds)
                                      .inject(&EffectsLayer::_times)
                                      .inject(&EffectsLayer::_scores)
                                      .postConstruct(&EffectsLayer::initialise);
    return info;
}

void EffectsLayer::initialise() {
    _views->add(this, &EffectsLayer::showStoneStartEffect);
    cellEffects->touchable = false;
    stoneEffects->touchable = false;
}

Ref<EffectAnimation> EffectsLayer::show(display::BaseLayer& layer, std::string_view id, Point point, double rotation) {
    const auto clip = make<EffectAnimation>(id);
    clip->setX(point.x);
    clip->setY(point.y);
    clip->setRotation(static_cast<float>(rotation));
    layer.addChild(clip);
    return clip;
}

void EffectsLayer::showStoneEffect(const Explosion& explosion) {
    const StoneEffect* const effect = find(explosion.effect);
    if (!effect) {
        soundStone(explosion);
        return;
    }
    if (effect->lines != 0) {
        showLines(explosion, *effect);
    }
    for (const std::string_view clip : {effect->clip, effect->secondClip}) {
        std::string id(clip);
        if (const size_t place = id.find('#'); place != std::string::npos) {
            const bool isSuper = !effect->secondClip.empty();
            const StoneType* const color = isSuper ? targetColor(explosion) : colorOf(*explosion.stone());
            id = color ? id.replace(place, 1, color->name) : "";
        }
        if (!id.empty()) {
            show(*stoneEffects, id, placeOf(explosion));
        }
    }
    if (!effect->sound.empty()) {
        _sounds->playSound(std::string(effect->sound));
    }
}

void EffectsLayer::showLines(const Explosion& explosion, const StoneEffect& effect) {
    const GameStone& stone = *explosion.stone();
    const StoneType* const color = colorOf(stone);
    if (!color) {
        return;
    }
    const std::string id = StoneAssets::color("lineExplosion", color);
    for (int eighth = 0; eighth < 8; ++eighth) {
        if (!(effect.lines & (1 << eighth))) {
            continue;
        }
        const bool isRow = ROW & (1 << eighth);
        for (int beside = -effect.width; beside <= effect.width; ++beside) {
            show(*stoneEffects, id,
                 CellsLayer::getPoint(stone.posX() + (isRow ? 0 : beside), stone.posY() + (isRow ? beside : 0)),
                 eighth * EIGHTH);
        }
    }
}

/// An ordinary stone bursts in its colour. The further a cascade goes, the higher it sounds.
void EffectsLayer::soundStone(const Explosion& explosion) {
    const bool isHidden = explosion.effect == Kind::INVISIBLE || explosion.effect == Kind::COMBINE_TWEEN ||
                          explosion.effect == Kind::NONE_OUT_CELL_INVISIBLE;
    const StoneType* const type = explosion.stone()->countsAs();
    if (!isHidden && type->regular && !explosion.isSuper && !explosion.isBonus && !isPeeled(explosion)) {
        const auto burst = show(*stoneEffects, StoneAssets::color("jewelExplosion", type), placeOf(*explosion.stone()));
        stoneEffects->setChildIndex(burst.get(), 0);
    }
    const int combo = _scores->getCombo();
    if (explosion.soundToPlay) {
        _sounds->playSound(*explosion.soundToPlay);
    } else if (combo == 0) {
        _sounds->playSound("single_gem_blow");
    } else if (!isHidden) {
        _sounds->playSound(services::Sounds::getCombinationSoundId(std::min(combo, 5)));
    }
    if (!isHidden && explosion.isBonus && !explosion.soundToPlay) {
        tween::Delayed::call(BONUS_SOUND_DELAY, this, [this] { _sounds->playSound("bonus_created"); });
    }
}

void EffectsLayer::showStoneStartEffect(const match3::ShowStoneStartEffectAction& action) {
    struct Flight {
        const StartEffect* effect;
        std::string_view clip;
        std::string_view sound;
    };
    static const Flight FLIGHTS[] = {
        {StartEffect::KEY_CHILD, "superstonesEffect", "key_fly"},
        {StartEffect::ENERGY_CHILD, "superstonesEffect", "key_fly"},
        {StartEffect::SQUARE_BONUS_CHILD, "#_effect_square_active", "square_fly_to_target"},
        {StartEffect::SQUARE_SQUARE_CHILD, "#_effect_square_active", "square_fly_to_target"},
        {StartEffect::SQUARE_CHILD, "#_effect_square_active", "square_fly_to_target"},
    };
    const Explosion& explosion = *action.explosion;
    if (explosion.startEffect == StartEffect::SUPER_CHILD && explosion.parentExplosion) {
        showFlash(explosion);
        return;
    }
    const Flight* const flight = std::ranges::find(FLIGHTS, explosion.startEffect, &Flight::effect);
    const float seconds = _times->getStoneStartEffectDurration(explosion);
    if (flight == std::end(FLIGHTS) || !explosion.parentExplosion || seconds <= 0) {
        return;
    }
    std::string id(flight->clip);
    if (const size_t place = id.find('#'); place != std::string::npos) {
        id.replace(place, 1, regularOf(*explosion.parentExplosion->stone())->name);
    }
    const Point from = placeOf(*explosion.parentExplosion);
    const Point to = placeOf(*explosion.stone());
    const auto clip = make<EffectAnimation>(id, true);
    clip->setX(from.x);
    clip->setY(from.y);
    stoneEffects->addChild(clip);
    tween::to(clip, seconds, {{display::X, to.x}, {display::Y, to.y}})
        .ease(tween::Ease::QuadInOut)
        .onComplete(clip.get(), [clip = clip.get()] { clip->removeFromParent(true); });
    if (!flight->sound.empty()) {
        _sounds->playSound(std::string(flight->sound));
    }
}

/// A comet flies from the super stone to one that it hits. The clip shows its whole way, so it only has to be laid over
/// it.
void EffectsLayer::showFlash(const Explosion& explosion) {
    constexpr float LENGTH = 280;
    constexpr float EARLIER = 0.2F;
    const Point from = placeOf(*explosion.parentExplosion);
    const Point way = placeOf(*explosion.stone()) - from;
    const std::string id = StoneAssets::color("stoneSuperFlash", regularOf(*explosion.stone()));
    const auto flash = show(*stoneEffects, id, from, std::atan2(way.y, way.x));
    flash->setScaleX(way.length() / LENGTH);
    stoneEffects->setChildIndex(flash.get(), 0);
    tween::Delayed::call(flash->totalTime() - EARLIER, this, [this, place = placeOf(*explosion.stone())] {
        show(*stoneEffects, "superGemExplosion", place);
    });
}

void EffectsLayer::showPrepareEffects(const Explosion& explosion) {
    struct Peel {
        const PrepareEffect* effect;
        std::string_view clip;
        int highest;
        std::string_view sound;
    };
    static const Peel PEELS[] = {
        {PrepareEffect::NET, "netExplosionLvl", 2, "rope"},
        {PrepareEffect::AMBER, "iceCubeDestroyLvl", 6, "rope"},
        {PrepareEffect::SAND, "sandDestroyLvl", 2, "sand"},
        {PrepareEffect::INK_ELEMENT, "inkElementDestroyLvl", 2, "ink_blocker_transform"},
    };
    if (!explosion.prepareEffects) {
        return;
    }
    for (const match3::PrepareEffectData& peeled : *explosion.prepareEffects) {
        const Peel* const peel = std::ranges::find(PEELS, peeled.effect, &Peel::effect);
        if (peel == std::end(PEELS)) {
            continue;
        }
        _sounds->playSound(std::string(peel->sound));
        if (!peeled.hide && peeled.level >= 1 && peeled.level <= peel->highest) {
            show(*stoneEffects, fmt::format("{}{}", peel->clip, peeled.level), placeOf(*explosion.stone()));
        }
    }
}

void EffectsLayer::showConcreteEffect(const Explosion& explosion) {
    struct Break {
        const ConcreteEffect* effect;
        std::string_view clip;
        std::string_view sound;
    };
    static const Break BREAKS[] = {
        {ConcreteEffect::ICE, "iceExplosion", "break_ice"},
        {ConcreteEffect::ICE_DESTROYED, "iceExplosion", "break_ice"},
        {ConcreteEffect::PUDDLE, "puddleDestroy_1", "break_ice"},
        {ConcreteEffect::INK, "inkDestroy", "ink_blocker_transform"},
    };
    const Break* const found = std::ranges::find(BREAKS, explosion.cellExplosion, &Break::effect);
    if (found != std::end(BREAKS)) {
        show(*cellEffects, found->clip, placeOf(*explosion.stone()));
        _sounds->playSound(std::string(found->sound));
    }
}

}  // namespace game::board_view
