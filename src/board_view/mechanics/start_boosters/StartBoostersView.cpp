/*
 * Plays the steps of one clip that holds an item for each kind of booster. The start action
 * creates the clip and its items, and the later actions use them, so it has to come first. Along
 * the way the view notes the colour of the square and the place of the last thrown item, which the
 * flights to the board ask for.
 */
#include "board_view/mechanics/start_boosters/StartBoostersView.h"

#include <fmt/format.h>

#include "board_view/effects/EffectKit.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

// A super stone's clip bears the name of its kind; other bonuses are named by colour and effect,
// with red as the colour to fall back on.
std::string startBoosterClipOf(const match3::GameStone& bonus) {
    const StoneType* const kind = bonus.countsAs();
    return kind->isSuperStone ? std::string(kind->name)
                              : StoneAssets::getName(colorOr(kind, StoneType::RED), bonus.effect(), 1);
}

const ClassInfo& StartBoostersView::info() {
    static const ClassInfo info =
        ClassInfo::of<StartBoostersView, Object>("board_view.mechanics.start_boosters.StartBoostersView")
            .inject(&StartBoostersView::_views)
            .inject(&StartBoostersView::_kit)
            .postConstruct(&StartBoostersView::initialise)
            .preDestroy(&StartBoostersView::preDestroy);
    return info;
}

void StartBoostersView::initialise() {
    _views->add(this, &StartBoostersView::start);
    _views->add(this, &StartBoostersView::show);
    _views->add(this, &StartBoostersView::cycleIn);
    _views->add(this, &StartBoostersView::cycleOut);
    _views->add(this, &StartBoostersView::end);
}

void StartBoostersView::preDestroy() {
    tween::Tweens::killTweensOf(this);
}

StartBoosterBoneData StartBoostersView::thrownFrom() const {
    return _thrownFrom.value_or(StartBoosterBoneData{onStage(0.5F, 1)});
}

// The fallback isn't stored, so each call picks anew.
const StoneType* StartBoostersView::squareColor() const {
    return _squareColor ? _squareColor : anyColor();
}

// An explosion without a stone to spawn is shown as a square. Its colour is kept, so that the
// square that flies later looks like the one shown here.
std::string StartBoostersView::itemOf(const match3::Explosion& explosion) {
    if (explosion.spawnStone) {
        return startBoosterClipOf(*explosion.spawnStone);
    }
    _squareColor = anyColor();
    return StoneAssets::getName(_squareColor, StoneEffect::SQUARE, 1);
}

void StartBoostersView::start(const match3::StartBoostersStartAction& action) {
    _clip = _kit->showExplosionClip(_kit->overPanels(), "BoostersStart");
    keepInCorner();
    for (const match3::Explosion* explosion : action.kinds) {
        const auto item = _items.emplace_back(make<EffectAnimation>(itemOf(*explosion), true));
        item->setScale(EffectAnimation::SLOT_SCALE);
        // Hidden until show() sets the alpha to 1.
        item->setAlpha(0);
        // The item is already in the list, so the slots count from 1: the first item goes to slot
        // "1".
        _clip->slot(std::to_string(_items.size()))->addChild(item);
    }
    _kit->playSound("start_boosters");
}

/// Runs in each frame while the clip exists, because the screen may be resized and its layers rescaled.
void StartBoostersView::keepInCorner() {
    // Once the clip is inactive no further call is booked, and the loop ends.
    if (_clip->active()) {
        _clip->setPosition(_clip->parent()->globalToLocal(onStage(0, 1)));
        tween::Delayed::call(0, this, &StartBoostersView::keepInCorner);
    }
}

void StartBoostersView::play(std::string_view step) {
    // The number of items is part of the name: with three of them, "show" plays "show3".
    _clip->play(fmt::format("{}{}", step, _items.size()));
}

void StartBoostersView::show(const match3::StartBoostersShowAction& /*action*/) {
    for (const Ref<EffectAnimation>& item : _items) {
        item->setAlpha(1);
    }
    play("show");
}

void StartBoostersView::cycleIn(const match3::StartBoostersCycleInAction& /*action*/) {
    play("cycleIn");
}

void StartBoostersView::cycleOut(const match3::StartBoostersCycleOutAction& action) {
    EffectAnimation& item = *_items.at(action.index);
    // Place and scale are measured before the item is cleaned and the clip plays on. The length of
    // a unit step on the stage is the item's full scale; divided by the layer's own it gives the
    // scale to set there. An item at 0.6 on the stage and a layer at 1.2 give 0.5.
    const Point middle = item.localToGlobal({});
    const float stageScale = (item.localToGlobal({1, 0}) - middle).length();
    _thrownFrom = {middle, stageScale / _kit->overPanels().globalScaleX()};
    // The item is emptied but stays in the list, since play() needs the full count and
    // action.index the old order.
    item.clean();
    play("cycleOut");
}

void StartBoostersView::end(const match3::StartBoostersEndAction& /*action*/) {
    _clip->play("end");
    _clip->destroyAfter(_clip->totalTime());
}

}  // namespace game::board_view
