#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/events/Event.h"

namespace game::player {

/// The reports of the application's events, one method for each. M3AnalyticsExtension maps them.
class AnalyticsAppCommands : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void scenarioLoaded();
    void mapFps();

    /// The store has confirmed a payment with real money.
    void billingConfirm();
    void billingFail();
    void billingCancel();
    /// A purchase with coins has been accepted.
    void billingServer();

private:
    events::Event* _event = nullptr;
};

}  // namespace game::player
