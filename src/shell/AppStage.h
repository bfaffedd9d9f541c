#pragma once

#include "platform/context/AppContext.h"
#include "platform/events/EventDispatcher.h"

namespace game::shell {

/// Dispatches what happens to the application as a whole (pause, return, exit); the types are in BasePreloaderEvent.
class AppStage : public events::EventDispatcher {
public:
    static AppStage& getInstance() { return context::AppContext::getOrAdd<AppStage>(); }
};

}  // namespace game::shell
