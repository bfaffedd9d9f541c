#pragma once

#include <optional>

#include "platform/context/Context.h"
#include "platform/context/EventCommandMap.h"

namespace game::match3 {

/// The context of one level, or of a board to try moves on, inside that of the application: all that lives only as long
/// as the level is built in it and destroyed with it.
///
/// The M3GameConfigurationBase mapped in the application decides which classes a level is made of.
class GameContextConfig : public Object {
public:
    explicit GameContextConfig(context::Context& appContext) : _context(&appContext) {}

    void construct() override;
    /// Destroys the level and all that belongs to it.
    void dispose() override { _context.reset(); }

    context::Injector& injector() { return _context->injector(); }

protected:
    /// Maps the members that the level doesn't share with the application.
    virtual void mapComponents(context::Injector&) {}
    virtual void initFieldCommands(context::EventCommandMap& commands);
    /// Not called on the platform "EDITOR".
    virtual void initOurAnalyticsCommands(context::EventCommandMap& commands);

private:
    std::optional<context::Context> _context;
};

}  // namespace game::match3
