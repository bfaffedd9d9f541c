#pragma once

#include <string_view>

#include "platform/base/Value.h"
#include "services/device/MobileButtonHelper.h"

namespace game::shell {

/// What the modules below `flow` see of a state: the main menu, the map, a level or the farm.
class IGameState : public services::IEscapeButtonUser {
public:
    /// One of StateIds.
    virtual std::string_view stateName() const = 0;
    /// True from the end of its loading until it stops.
    virtual bool initialized() const = 0;
    /// True while it is the state that is shown and runs.
    virtual bool active() const = 0;

    /// Adds what the state knows (its level, say) to the parameters of an analytics event.
    virtual void addStateInformationForAnalytics(Value& /*params*/) const {}

    /// Seconds without a touch after which inactiveStateHandler() is called; negative for never.
    virtual float getStateInactiveTimeout() const { return -1; }
    /// Returns whether the state reacted. If so, inactiveCancelStateHandler() follows when the player is back.
    virtual bool inactiveStateHandler() { return false; }
    virtual void inactiveCancelStateHandler() {}
};

}  // namespace game::shell
