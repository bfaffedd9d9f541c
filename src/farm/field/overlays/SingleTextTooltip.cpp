#include "farm/field/overlays/SingleTextTooltip.h"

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

void SingleTextTooltip::advanceTime(float time) {
    constexpr float SHOWN_SECONDS = 3;
    _totalTime += time;
    if (_totalTime >= SHOWN_SECONDS) {
        triggered();
    }
}

void SingleTextTooltip::triggered() {
    _totalTime = 0;
    if (_dispatchClose) {
        dispatchEventWith(display::Event::CLOSE, true);
    }
}

}  // namespace game::farm
