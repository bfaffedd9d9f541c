#include "display/tree/Touch.h"

#include "display/tree/DisplayObjectContainer.h"

namespace game::display {

void Touch::setGlobal(Point position) {
    _previousGlobal = std::exchange(_global, position);
}

void Touch::setTarget(DisplayObject* target) {
    if (target == _target.get()) {
        return;
    }
    _target = refTo(target);
    _bubbleChain.clear();
    for (DisplayObject* object = target; object; object = object->parent()) {
        _bubbleChain.push_back(refTo(object));
    }
}

bool Touch::isTouching(const DisplayObject* object) const {
    return std::ranges::find(_bubbleChain, object, &Ref<EventDispatcher>::get) != _bubbleChain.end();
}

}  // namespace game::display
