#include "display/tree/TouchEvent.h"

namespace game::display {

namespace {

/// A cancelled touch has no end that would count as a click.
bool isIn(std::string_view phase, const Touch& touch) {
    return phase.empty() || (touch.phase() == phase && !(phase == TouchPhase::ENDED && touch.cancelled()));
}

}  // namespace

TouchEvent::TouchEvent(EventOf<TouchEvent> type, std::vector<Ref<Touch>> touches, bool shiftKey, bool ctrlKey,
                       bool bubbles)
    : Event(type, bubbles), _touches(std::move(touches)), _shiftKey(shiftKey), _ctrlKey(ctrlKey) {
    for (const Ref<Touch>& touch : _touches) {
        _timestamp = std::max(_timestamp, touch->timestamp());
    }
}

std::vector<Touch*> TouchEvent::getTouches(const DisplayObject* target, std::string_view phase) const {
    std::vector<Touch*> found;
    for (const Ref<Touch>& touch : _touches) {
        if (touch->isTouching(target) && isIn(phase, *touch)) {
            found.push_back(touch.get());
        }
    }
    return found;
}

Touch* TouchEvent::getTouch(const DisplayObject* target, std::string_view phase, int id) const {
    for (const Ref<Touch>& touch : _touches) {
        if (touch->isTouching(target) && isIn(phase, *touch) && (id < 0 || touch->id() == id)) {
            return touch.get();
        }
    }
    return nullptr;
}

void TouchEvent::dispatch(const std::vector<Ref<EventDispatcher>>& chain) {
    if (chain.empty()) {
        return;
    }
    EventDispatcher* const formerTarget = target();
    setTarget(chain.front().get());
    const size_t reach = bubbles() ? chain.size() : 1;
    for (size_t i = 0; i < reach; ++i) {
        EventDispatcher* const object = chain[i].get();
        if (std::ranges::find(_visitedObjects, object) != _visitedObjects.end()) {
            continue;
        }
        _visitedObjects.push_back(object);
        if (object->invokeEvent(*this)) {
            break;
        }
    }
    setTarget(formerTarget);
}

}  // namespace game::display
