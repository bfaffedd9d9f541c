/*
 * Turns the engine's input into touches and wheel events for the stage, then advances the frame's
 * animations. An update refreshes the touch list from the finger records, or from the mouse when
 * there are none, and hands it to the stage. Then it drops ended touches, runs the stage's frame
 * step and moves juggler and tweens on. Touch objects persist between frames and are found again
 * by id.
 */
#include "display/tree/EnterFrameHelper.h"

#include "display/tree/Scenery.h"
#include "display/tree/WheelEvent.h"
#include "platform/base/Log.h"
#include "platform/engine/Clock.h"
#include "platform/tween/Tweens.h"

namespace game::display {

void EnterFrameHelper::update() {
    const Ref<Stage> stage = refTo(_stage);
    gatherTouches();
    if (!stage->touchesCovered) {
        log::contained("touches", [&] { stage->onTouches(_currentTouches); });
        log::contained("wheel", [&] { dispatchWheel(); });
    }
    // Ended touches go only after the stage had its chance to see that phase. This runs while
    // touches are covered too, or they would pile up in the list.
    std::erase_if(_currentTouches, [](const Ref<Touch>& touch) { return touch->phase() == TouchPhase::ENDED; });
    stage->onEnterFrame();
    const double frameTime = engine::Engine::current().clock().frameTime();
    // Read after the frame step, so a scale set there counts at once: at 0.5, a frame of 0.02 s
    // moves juggler and tweens by 0.01 s.
    const float timeScale = Scenery::current ? Scenery::current->globalTimeScale : 1;
    if (Scenery::current) {
        Scenery::current->juggler.update(static_cast<float>(frameTime) * timeScale);
    }
    tween::Tweens::advance(frameTime * timeScale);
}

void EnterFrameHelper::lateUpdate() {
    refTo(_stage)->onLateUpdate();
}

/// The wheel goes to what lies under the mouse, and bubbles up from there.
void EnterFrameHelper::dispatchWheel() const {
    const engine::Input& input = engine::Engine::current().input();
    if (input.wheelSteps() == 0) {
        return;
    }
    const engine::Vec2 mouse = input.mousePosition();
    if (DisplayObject* const target =
            _stage->hitTest({mouse.x, static_cast<float>(_stage->stageHeight) - mouse.y}, true)) {
        WheelEvent event(WheelEvent::SCROLL, true, input.wheelSteps());
        target->dispatchEvent(event);
    }
}

void EnterFrameHelper::gatherTouches() {
    // Without this reset, a touch that has no record in this frame would repeat its last phase,
    // such as BEGAN.
    for (const Ref<Touch>& touch : _currentTouches) {
        touch->setPhase(TouchPhase::STATIONARY);
    }
    const std::vector<engine::TouchRecord>& records = engine::Engine::current().input().touches();
    for (const engine::TouchRecord& record : records) {
        updateTouch(record);
    }
    if (records.empty()) {
        gatherMouse();
    }
}

void EnterFrameHelper::gatherMouse() {
    const engine::Input& input = engine::Engine::current().input();
    const engine::Vec2 position = input.mousePosition();
    engine::TouchRecord finger{0, position, engine::TouchPhase::Stationary, 0};
    if (input.isMouseDown() != _down) {
        _down = input.isMouseDown();
        finger.phase = _down ? engine::TouchPhase::Began : engine::TouchPhase::Ended;
    } else if (_down && position != _lastMousePosition) {
        _lastMousePosition = position;
        finger.phase = engine::TouchPhase::Moved;
    } else {
        // Neither button nor position gave news, so the touches are marked; updateTouch clears the
        // mark.
        for (const Ref<Touch>& touch : _currentTouches) {
            touch->skip = true;
        }
        return;
    }
    updateTouch(finger);
    // Ctrl adds a second finger, mirrored through the stage's centre: on an 800 x 600 stage, a
    // mouse at (100, 50) puts it at (700, 550). Once there, it follows without Ctrl, so that it
    // also gets its end.
    if (input.isDown(engine::Key::Ctrl) || findTouch(1)) {
        const engine::Vec2 corner{static_cast<float>(_stage->stageWidth), static_cast<float>(_stage->stageHeight)};
        updateTouch({1, corner - position, finger.phase, 0});
    }
}

void EnterFrameHelper::updateTouch(const engine::TouchRecord& record) {
    Touch* touch = findTouch(record.id);
    if (!touch) {
        touch = _currentTouches.emplace_back(make<Touch>(record.id)).get();
    }
    switch (record.phase) {
        case engine::TouchPhase::Began:
            touch->setPhase(TouchPhase::BEGAN);
            break;
        case engine::TouchPhase::Moved:
            touch->setPhase(record.pressure == HOVER_PRESURE ? TouchPhase::HOVER : TouchPhase::MOVED);
            break;
        case engine::TouchPhase::Stationary:
            touch->setPhase(TouchPhase::STATIONARY);
            break;
        case engine::TouchPhase::Ended:
        case engine::TouchPhase::Canceled:
            touch->setPhase(TouchPhase::ENDED);
            break;
    }
    touch->skip = false;
    touch->setTimestamp(engine::Engine::current().clock().sinceSceneLoad());
    // Engine positions count y from the bottom, the stage from the top: at height 600, 50 becomes
    // 550.
    touch->setGlobal({record.position.x, static_cast<float>(_stage->stageHeight) - record.position.y});
}

Touch* EnterFrameHelper::findTouch(int id) const {
    const auto at = std::ranges::find(_currentTouches, id, &Touch::id);
    return at == _currentTouches.end() ? nullptr : at->get();
}

}  // namespace game::display
