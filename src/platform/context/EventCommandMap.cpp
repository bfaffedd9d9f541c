/*
 * Keeps a list of event types with their commands and, when the dispatcher reports an event,
 * builds and runs the matching ones in order. Both injected fields must be filled before the first
 * add().
 */
#include "platform/context/EventCommandMap.h"

#include <algorithm>

#include "platform/base/Log.h"

namespace game::context {

const ClassInfo& EventCommandMap::info() {
    static const ClassInfo info = ClassInfo::of<EventCommandMap, Object>("platform.context.EventCommandMap")
                                      .inject(&EventCommandMap::_injector)
                                      .inject(&EventCommandMap::_ed);
    return info;
}

void EventCommandMap::add(Entry entry) {
    // Mapping a command again replaces its entry and moves it to the end of the order.
    remove(entry.eventType, *entry.command);
    _ed->addEventListener(entry.eventType, {this, &EventCommandMap::onEvent});
    _entries.push_back(std::move(entry));
}

void EventCommandMap::remove(std::string_view eventType, const std::type_info& command) {
    std::erase_if(_entries,
                  [&](const Entry& entry) { return entry.eventType == eventType && *entry.command == command; });
}

void EventCommandMap::onEvent(events::Event& event) {
    // A copy, since commands may map and unmap meanwhile; one that an earlier command unmaps still
    // runs for this event.
    std::vector<Entry> entries;
    std::ranges::copy_if(_entries, std::back_inserter(entries),
                         [&](const Entry& entry) { return entry.eventType == event.type(); });
    // The cast to void* yields the start of the whole object, which is the address that goes with
    // typeid(event).
    const Injector::Extra forms[] = {{MappingId::of<events::Event>(), &event},
                                     {MappingId(typeid(event), {}), dynamic_cast<void*>(&event)}};
    for (const Entry& entry : entries) {
        if (!_injector) {
            return;  // a command ended the context
        }
        log::contained(event.type(), [&] { entry.run(*_injector, forms); });
    }
}

}  // namespace game::context
