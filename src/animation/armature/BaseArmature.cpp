/*
 * Runs one advance of an armature in a fixed order: animation, pose, events, mesh. Events are
 * queued meanwhile and sent once the pose is up to date. Listeners may advance or dispose the
 * armature again, so a nesting count puts off the disposal until the outermost advance is over.
 */
#include "animation/armature/BaseArmature.h"

#include "animation/armature/ArmatureEvents.h"

namespace game::animation {

BaseArmature::BaseArmature(Ref<display::DisplayObject> display, Ref<const ArmatureData> data,
                           std::unique_ptr<BaseAnimationState> state)
    : _display(std::move(display)), _armatureData(std::move(data)), _animation(*this, std::move(state)) {}

void BaseArmature::setArmatureData(Ref<const ArmatureData> data) {
    // The state points into the old data, which may be freed by the assignment.
    _animation.lastAnimationState().reset();
    _armatureData = std::move(data);
}

void BaseArmature::advanceTime(float passedTime) {
    if (passedTime != 0 && !_animation.isPlaying()) {
        return;
    }
    // Keeps the armature alive if a listener drops the last reference. It is declared before the
    // guard, so it is released after end() has run.
    const Ref<Object> duringAdvance = weak_from_this().lock();
    ++_advancing;
    const auto finish = [this](void*) {
        if (--_advancing == 0 && _delayDispose) {
            _delayDispose = false;
            end();
        }
    };
    const std::unique_ptr<void, decltype(finish)> finishing(this, finish);
    _animation.advanceTime(passedTime);
    updatePose(passedTime);
    dispatchEvents();
    updateMesh();
}

void BaseArmature::dispatchEvents() {
    while (!_eventList.empty()) {
        const std::unique_ptr<display::Event> event = std::move(_eventList.front());
        // Removed before it is sent, so an advance nested in a listener continues with the next
        // event instead of repeating this one.
        _eventList.erase(_eventList.begin());
        dispatchEvent(*event);
    }
}

void BaseArmature::addEvent(std::unique_ptr<display::Event> event) {
    if (enableEventDispatch) {
        _eventList.push_back(std::move(event));
    }
}

void BaseArmature::arriveAtFrame(const KeyFrame& frame, const BaseAnimationState& state) {
    if (!frame.event.empty() && hasEventListener(FrameEvent::MOVEMENT_FRAME_EVENT)) {
        // Queued before the action, since starting an animation may already dispatch the queue.
        addEvent(std::make_unique<FrameEvent>(frame.event, nullptr, state));
    }
    if (!frame.action.empty()) {
        _animation.gotoAndPlay(frame.action);
    }
}

void BaseArmature::dispose() {
    if (_advancing > 0) {
        _delayDispose = true;
    } else {
        end();
    }
}

void BaseArmature::end() {
    leaveJuggler();
    _animation.stop();
    _animation.lastAnimationState().reset();
    _eventList.clear();
    EventDispatcher::dispose();
}

}  // namespace game::animation
