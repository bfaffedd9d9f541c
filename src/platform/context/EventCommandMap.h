#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/context/Injector.h"
#include "platform/events/EventDispatcher.h"

namespace game::context {

/// Runs a command for each event of a type on the context's dispatcher: a new object, wired by the context's injector,
/// that is dropped when its method returns, unless somebody holds it.
///
/// A command may ask for the event, as `events::Event` or as the class it was dispatched as. The event is valid only
/// during the dispatch. A command may unmap itself and may destroy the context.
class EventCommandMap : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// A type of event can have several commands; they run in the order of being mapped.
    template <class Command, class Owner>
    void map(std::string_view eventType, void (Owner::*method)()) {
        add({std::string(eventType), &typeid(Command),
             [method](Injector& injector, std::span<const Injector::Extra> event) {
                 const Ref<Command> command = injector.build<Command>(event);
                 (command.get()->*method)();
             }});
    }
    template <class Command>
    void map(std::string_view eventType) {
        map<Command>(eventType, &Command::execute);
    }

    template <class Command>
    void unmap(std::string_view eventType) {
        remove(eventType, typeid(Command));
    }

private:
    struct Entry {
        std::string eventType;
        const std::type_info* command;
        std::function<void(Injector&, std::span<const Injector::Extra> event)> run;
    };

    void add(Entry entry);
    void remove(std::string_view eventType, const std::type_info& command);
    void onEvent(events::Event& event);

    Injector* _injector = nullptr;
    events::EventDispatcher* _ed = nullptr;
    std::vector<Entry> _entries;
};

}  // namespace game::context
