#pragma once

#include <vector>

#include "platform/context/Injector.h"

namespace game::context {

class Context;

/// Something that adds to a context and lives as long as it.
class Extension : public Object {
public:
    virtual void extend(Context& context) = 0;
};

/// A part of the game with an injector of its own: the application, a level, or the cloned board on which moves are
/// tried. Its members live as long as it does.
///
/// Its members can ask for the `Context` itself, its `Injector` and its `EventCommandMap`. The outermost context brings
/// an `events::EventDispatcher`; the others share it unless they map one of their own.
class Context {
public:
    explicit Context(Context* parent = nullptr);

    Injector& injector() { return _injector; }
    void install(const Ref<Extension>& extension);

private:
    std::vector<Ref<Extension>> _extensions;
    Injector _injector;
};

}  // namespace game::context
