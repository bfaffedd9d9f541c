/*
 * Holds a cell's colour and mirror as two optional clips, where a null reference means that there
 * is none. The setters add a stopped clip or take it away, and the play methods start it and
 * return its length.
 */
#include "board_view/cells/Cell.h"

#include "board_view/effects/EffectAnimation.h"

namespace game::board_view {

namespace {

void takeAway(Ref<EffectAnimation>& clip) {
    if (clip) {
        // The member is cleared before the clip is removed, so the cell no longer refers to a clip
        // that is being disposed.
        std::exchange(clip, nullptr)->removeFromParent(true);
    }
}

float playIfThere(const Ref<EffectAnimation>& clip) {
    if (!clip) {
        return 0;
    }
    clip->play();
    return clip->totalTime();
}

}  // namespace

void Cell::dispose() {
    takeAway(_color);
    takeAway(_mirror);
    Sprite::dispose();
}

Ref<EffectAnimation> Cell::addStill(std::string_view id) {
    const auto clip = make<EffectAnimation>(id, true);
    clip->stop();
    clip->setName(id);
    addChild(clip);
    return clip;
}

void Cell::setCellColor(std::string_view cellColor) {
    // Setting the same colour again must not replace the clip, which may be playing.
    if (cellColor == _cellColor) {
        return;
    }
    _cellColor = cellColor;
    takeAway(_color);
    if (!cellColor.empty()) {
        _color = addStill(cellColor);
    }
}

float Cell::playColor() {
    return playIfThere(_color);
}

void Cell::setMirrorVisible(bool value) {
    if (!value) {
        takeAway(_mirror);
    } else if (!_mirror) {
        _mirror = addStill("mirrorCell");
    }
}

float Cell::playMirror() {
    return playIfThere(_mirror);
}

void Cell::copyMirror(EffectAnimation* source) {
    if (!source || !source->armature()) {
        return;
    }
    setMirrorVisible(true);
    playMirror();
    // The mirror has to be playing first, because the time is set on its latest animation state.
    // If the source is at 0.4, this one continues from 0.4 too.
    _mirror->armature()->animation().lastAnimationState().setCurrentTime(
        source->armature()->animation().lastAnimationState().currentTime());
}

}  // namespace game::board_view
