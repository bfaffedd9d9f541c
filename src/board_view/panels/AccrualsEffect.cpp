/*
 * Makes the small pictures that fly over the board or sit on a panel, and takes them back. A name
 * is first reduced to the armature that holds it, then an armature from the pool is attached to a
 * new sprite and played. Callers end an effect with putEffect(), which leads to dispose() and so
 * back to the pool.
 */
#include "board_view/panels/AccrualsEffect.h"

#include <algorithm>

#include "board_view/graphics/StoneAssets.h"
#include "platform/base/Utf8.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

namespace {

// Finds the armature for a name by cutting off a level number: "netLvl1" gives "netLvl". The
// digits go only if "lvl" in any case stands before them with something in front, so "puddle_1"
// and "lvl2" stay whole.
std::string_view figureOf(std::string_view name) {
    if (name == "waterIdleLvl2") {
        return "water";
    }
    const std::string_view stem = name.substr(0, name.find_last_not_of("0123456789") + 1);
    constexpr std::string_view LEVEL = "lvl";
    const bool hasLevel = stem.size() > LEVEL.size() && utf8::lowerCase(stem).ends_with(LEVEL);
    return hasLevel ? stem : name;
}

}  // namespace

Ref<AccrualsEffect> AccrualsEffect::getEffect(std::string_view name) {
    const std::string_view figure = figureOf(name);
    if (!StoneAssets::getInstance()->armatures()->exists(figure)) {
        return nullptr;
    }
    const auto effect = make<AccrualsEffect>();
    effect->touchable = false;
    effect->_poolObject = ArmaturePoolObject(figure, *effect);
    // For "netLvl1" the armature "netLvl" plays "netLvl1"; for "red" the figure is the name
    // itself, and no animation name is passed.
    effect->_poolObject.play(figure == name ? std::string_view() : name);
    return effect;
}

// Still null if the star's armature doesn't exist either.
Ref<AccrualsEffect> AccrualsEffect::getEffectOrStar(std::string_view name) {
    const Ref<AccrualsEffect> effect = getEffect(name);
    return effect ? effect : getEffect(STAR);
}

Ref<AccrualsEffect> AccrualsEffect::getFriendOrStar(const match3::GameStone& milk) {
    constexpr float SIZE = 52;
    const StoneFriendManager::Face face = StoneAssets::getInstance()->friends().faceOf(milk);
    if (!face) {
        return getEffect(STAR);
    }
    const auto picture = make<display::Image>(face);
    picture->alignPivot();
    picture->setWidth(SIZE);
    picture->setHeight(SIZE);
    // This effect holds a plain image and no armature, so dispose() calls returnToPool() on an
    // empty pool object.
    const auto effect = make<AccrualsEffect>();
    effect->touchable = false;
    effect->addChild(picture);
    return effect;
}

// Takes any display object, not just an AccrualsEffect. The tweens go first so that none keeps
// moving an object that has been disposed of.
void AccrualsEffect::putEffect(display::DisplayObject& effect) {
    tween::Tweens::killTweensOf(&effect);
    effect.removeFromParent(true);
}

void AccrualsEffect::dispose() {
    // The armature goes back before the base class takes down the sprite it was attached to.
    _poolObject.returnToPool();
    Sprite::dispose();
}

}  // namespace game::board_view
