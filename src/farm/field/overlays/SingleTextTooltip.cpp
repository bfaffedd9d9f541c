/*
 * Runs on the juggler: each frame it moves the bubble back onto the screen, shifts the tail the
 * opposite way, and counts towards the next request to close. A tap and the timer share
 * triggered(), which only asks; whoever listens removes the bubble.
 */
#include "farm/field/overlays/SingleTextTooltip.h"

#include <algorithm>

#include "display/tree/Scenery.h"
#include "services/text/T.h"

namespace game::farm {

void SingleTextTooltip::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates({.library = assets::CoreLoaderBase::UI, .socialLandscape = _up ? "LockedTooltipUp" : "LockedTooltip"});
    setText(_text.empty() ? services::T::text("metaLockedTooltip") : _text);
    initTouch();
    display::Scenery::current->juggler.add(this);
}

void SingleTextTooltip::dispose() {
    leaveJuggler();
    UIOrientation::dispose();
}

void SingleTextTooltip::setText(std::string text) {
    _text = std::move(text);
    setTfText("tfDescr", _text);
}

void SingleTextTooltip::onTemplateChanged() {
    // A new template brings a new tail, so the pointer and its resting place are read again.
    _tail = getElement("Tail");
    _tailX = _tail ? _tail->x() : 0;
}

void SingleTextTooltip::keepOnScreen() {
    constexpr float MARGIN = 8;
    constexpr float ROUND_CORNER = 30;
    if (!parent() || !_tail || parent()->globalScaleX() <= 0 || scaleX() <= 0) {
        return;
    }
    // A position other than the one last written here was set from outside, and becomes the tip's
    // new place.
    if (x() != _shownX) {
        _tipX = x();  // it has a new place
    }
    const float pixels = parent()->globalScaleX();
    const Rectangle bubble = getBounds(parent());
    // Where the left edge would be without any shift. Measuring the shifted bubble would make it
    // jump back on the next frame.
    const float left = parent()->localToGlobal({_tipX + bubble.x - x(), y()}).x;
    const auto screenWidth = static_cast<float>(display::Stage::globalStage->stageWidth);
    // With the edge at -20 the shift is 28 pixels, or 14 units at a global scale of 2. The outer
    // max lets the left margin win if the bubble is wider than the screen.
    const float shift = std::max(MARGIN, std::min(left, screenWidth - MARGIN - bubble.width * pixels)) - left;
    setX(_shownX = _tipX + shift / pixels);
    // Keeps the tail off the round corners: a width of 200 at scale 1 lets it go 70 to either
    // side.
    const float reach = bubble.width / scaleX() / 2 - ROUND_CORNER;
    _tail->setX(_tailX - std::clamp(shift / pixels / scaleX(), -reach, reach));
}

void SingleTextTooltip::advanceTime(float time) {
    constexpr float SHOWN_SECONDS = 3;
    keepOnScreen();
    _totalTime += time;
    if (_totalTime >= SHOWN_SECONDS) {
        triggered();
    }
}

void SingleTextTooltip::triggered() {
    // Starting again from 0 repeats the request in three seconds if nobody acted on this one.
    _totalTime = 0;
    if (_dispatchClose) {
        dispatchEventWith(display::Event::CLOSE, true);
    }
}

}  // namespace game::farm
