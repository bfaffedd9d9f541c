/*
 * Advances one armature while it plays, and undoes its user's changes afterwards. run() adds it to
 * the juggler, and advanceTime() removes it when the animation no longer plays. slot() puts a
 * container in place of a slot's picture and remembers the picture, which clean() restores.
 */
#include "board_view/graphics/PooledArmature.h"

#include "animation/armature/FastArmature.h"
#include "display/tree/Scenery.h"

namespace game::board_view {

void PooledArmature::run() {
    display::Scenery::current->juggler.add(this);
}

void PooledArmature::advanceTime(float time) {
    _armature->advanceTime(time);
    const animation::BaseAnimation& animation = _armature->animation();
    if (animation.isPlaying()) {
        return;
    }
    // Leaving comes before the callback, because the callback may start another animation and so
    // add the armature again.
    leaveJuggler();
    if (animation.isComplete()) {
        // The member is emptied before the call, so the callback can set a new one.
        std::exchange(_onComplete, {})();
    }
}

display::Sprite* PooledArmature::slot(std::string_view name) {
    auto* const figure = dynamic_cast<animation::FastArmature*>(_armature.get());
    const bool hasSlots = figure && figure->displayType() == animation::FastArmature::DisplayType::Sprite;
    animation::FastSlot* const slot = hasSlots ? figure->getSlot(name) : nullptr;
    if (!slot) {
        return nullptr;
    }
    // A repeated request gets the same holder. Otherwise the holder itself would be recorded as
    // the slot's own picture.
    if (const auto lent = std::ranges::find(_lentSlots, slot, &LentSlot::slot); lent != _lentSlots.end()) {
        return lent->holder.get();
    }
    // The picture at index 0 is the one remembered, and clean() selects the same index before it
    // puts the picture back.
    slot->changeDisplayIndex(0);
    const LentSlot& lent = _lentSlots.emplace_back(LentSlot{slot, slot->display(), make<display::Sprite>()});
    slot->setDisplay(lent.holder);
    return lent.holder.get();
}

void PooledArmature::clean() {
    leaveJuggler();
    _onComplete = {};
    _armature->removeEventListeners();
    _armature->animation().stop();
    _armature->animation().setTimeScale(1);
    for (const LentSlot& lent : std::exchange(_lentSlots, {})) {
        lent.slot->changeDisplayIndex(0);
        lent.slot->setDisplay(lent.own);
        // The user's objects are taken out first, so that disposing of the holder does not reach
        // them.
        lent.holder->removeChildren();
        lent.holder->dispose();
    }
}

}  // namespace game::board_view
