#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Task.h"

namespace game::services {

/// Pings the server every few seconds, as long as the scene lasts. There is only one instance.
class InternetExtension : public engine::Component {
public:
    static constexpr float REQUEST_TIMEOUT = 6;  ///< seconds to wait for the server's answer
    std::string PING_URL;                        ///< the URL to ping; set before the first check

    /// Null while no game runs.
    static InternetExtension* getInstance() { return context::AppContext::find<InternetExtension>(); }

    /// Whether the server can be reached. False before the first answer; a single lost ping is tolerated.
    static bool isConnectionAvaliable();

    /// Starts pinging. The callback is called once, after the first ping, whatever its result.
    void StartCheck(Delegate<void()> firstCheckComplete);

    /// Pings without waiting for the next time, and calls back once the status is up to date.
    void checkNow(Delegate<void()> onChecked);

    /// In manual mode tests set the result here.
    bool manualMode = false;
    bool manualAvaliable = true;

private:
    engine::Task checkForever();
    engine::Task checkOnce(Delegate<void()> onChecked);
    engine::Task check();

    Delegate<void()> _firstCheckComplete;
    bool _status = false;
    int _lostInARow = 0;
};

}  // namespace game::services
