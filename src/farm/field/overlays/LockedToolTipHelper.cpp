/*
 * Keeps at most one bubble, replaces it when another locked object is tapped, and closes it on a
 * touch or at the bubble's own request. One time stamp, renewed at each opening and closing,
 * serves both the pause for repeated taps and the shortest time of display.
 */
#include "farm/field/overlays/LockedToolTipHelper.h"

#include <algorithm>

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/SingleTextTooltip.h"
#include "platform/tween/Tweens.h"
#include "shell/ITutorialGate.h"

namespace game::farm {

void LockedToolTipHelper::onClickedOnLockedObject(BuilderObjectBase& object) {
    constexpr double REPEAT_AFTER = 3;
    constexpr float MENU_BAR = 0.13F;  // as a part of the window's height
    // Closing renews the stamp too, so a tap that closes the bubble on touch doesn't reopen it on
    // the same object for three seconds.
    const bool isRepeated =
        _previousObject.lock().get() == &object && tween::Tweens::time() - _lastChangeSeconds < REPEAT_AFTER;
    if (shell::ITutorialGate::isLessonRunning() || isRepeated || !object.builderField()) {
        return;
    }
    _previousObject = refTo(&object);
    closeToolTip(true);
    UILayer& layer = object.builderField()->uiLayer();
    const auto show = [&](bool hangs) {
        _tooltip = make<SingleTextTooltip>("", hangs);
        _tooltip->setName("LockedTooltip");
        _tooltip->addEventListener(display::Event::CLOSE, {this, &LockedToolTipHelper::onTooltipClosing});
        layer.addUIElement({object.isoX, object.isoY}, _tooltip);
    };
    show(/*hangs=*/false);
    const display::Stage& screen = *display::Stage::globalStage;
    const auto bottom = static_cast<float>(screen.stageHeight);
    const float top = MENU_BAR * bottom;
    // The bounds can be measured only once the bubble is in the layer. In a window 800 high the
    // limit is 104, and a bubble starting at 90 is made again, hanging.
    if (_tooltip->getBounds(&screen).y < top) {
        closeToolTip(true);
        show(/*hangs=*/true);
    }
    const Point tip = layer.localToGlobal({_tooltip->x(), _tooltip->y()});
    // Clamped in the stage's coordinates, then converted back, since the layer may be scrolled and
    // scaled.
    _tooltip->setY(layer.globalToLocal({tip.x, std::clamp(tip.y, top, bottom)}).y);
    _lastChangeSeconds = tween::Tweens::time();
}

void LockedToolTipHelper::closeToolTip(bool force) {
    constexpr double SHORTEST_SECONDS = 0.5;
    // An unforced close within half a second is ignored, so the touch that opened the bubble can't
    // shut it.
    if (_tooltip && (force || tween::Tweens::time() - _lastChangeSeconds >= SHORTEST_SECONDS)) {
        std::exchange(_tooltip, nullptr)->removeFromParent(true);
        _lastChangeSeconds = tween::Tweens::time();
    }
}

}  // namespace game::farm
