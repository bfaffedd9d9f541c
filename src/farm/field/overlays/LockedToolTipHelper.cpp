#include "farm/field/overlays/LockedToolTipHelper.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/SingleTextTooltip.h"
#include "platform/tween/Tweens.h"
#include "shell/ITutorialGate.h"

namespace game::farm {

void LockedToolTipHelper::onClickedOnLockedObject(BuilderObjectBase& object) {
    constexpr double REPEAT_AFTER = 3;
    const bool isRepeated =
        _previousObject.lock().get() == &object && tween::Tweens::time() - _lastChangeSeconds < REPEAT_AFTER;
    if (shell::ITutorialGate::isLessonRunning() || isRepeated || !object.builderField()) {
        return;
    }
    _previousObject = refTo(&object);
    closeToolTip(true);
    _tooltip = make<SingleTextTooltip>();
    _tooltip->setName("LockedTooltip");
    _tooltip->addEventListener(display::Event::CLOSE, {this, &LockedToolTipHelper::onTooltipClosing});
    object.builderField()->uiLayer().addUIElement({object.isoX, object.isoY}, _tooltip);
    _lastChangeSeconds = tween::Tweens::time();
}

void LockedToolTipHelper::closeToolTip(bool force) {
    constexpr double SHORTEST_SECONDS = 0.5;
    if (_tooltip && (force || tween::Tweens::time() - _lastChangeSeconds >= SHORTEST_SECONDS)) {
        std::exchange(_tooltip, nullptr)->removeFromParent(true);
        _lastChangeSeconds = tween::Tweens::time();
    }
}

}  // namespace game::farm
