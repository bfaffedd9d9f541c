/*
 * Gives a context its injector, a child of the parent's if there is one, maps the basic members
 * into it and holds installed extensions.
 */
#include "platform/context/Context.h"

#include "platform/context/EventCommandMap.h"

namespace game::context {

Context::Context(Context* parent) : _injector(parent ? &parent->_injector : nullptr) {
    _injector.map<Context>().toValue(this);
    _injector.map<Injector>().toValue(&_injector);
    _injector.map<EventCommandMap>().toSingleton();
    if (!parent) {
        _injector.map<events::EventDispatcher>().toSingleton();
    }
}

void Context::install(const Ref<Extension>& extension) {
    // The list is declared before _injector and so destroyed after it: extensions outlast the
    // injector's teardown.
    _extensions.push_back(extension);
    extension->extend(*this);
}

}  // namespace game::context
