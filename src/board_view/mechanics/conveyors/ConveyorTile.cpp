/*
 * Swaps two clips under one cell: the standing one is kept for the tile's whole life, the running
 * one is made by play() and thrown away by stop().
 */
#include "board_view/mechanics/conveyors/ConveyorTile.h"

#include "board_view/effects/EffectAnimation.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

void ConveyorTile::construct() {
    _item = make<EffectAnimation>(_idleEffect, true);
    addChild(_item);
}

void ConveyorTile::dispose() {
    // While the belt runs the standing clip is detached; stop() makes it a child again before the
    // sprite is disposed.
    stop();
    _item = nullptr;
    Sprite::dispose();
}

void ConveyorTile::play() {
    if (disposed()) {
        return;
    }
    if (!_animate) {
        _item->removeFromParent();
        _animate = make<EffectAnimation>(_effectName, true);
        addChild(_animate);
    }
    // Replaces the pending stop. Calls at 0 and 0.45 seconds with a clip of 0.5 leave one stop, at
    // 0.95.
    tween::Delayed::killCallsTo(this, &ConveyorTile::stop);
    tween::Delayed::call(totalTime(), this, &ConveyorTile::stop);
}

float ConveyorTile::totalTime() const {
    return _animate ? _animate->totalTime() : 0;
}

void ConveyorTile::stop() {
    tween::Delayed::killCallsTo(this, &ConveyorTile::stop);
    if (_animate) {
        std::exchange(_animate, nullptr)->removeFromParent(true);
        addChild(_item);
    }
}

}  // namespace game::board_view
