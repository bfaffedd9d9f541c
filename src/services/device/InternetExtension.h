#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Task.h"

namespace game::services {

/// Asks the server for a sign of life every few seconds, as long as the scene lasts. There is one.
class InternetExtension : public engine::Component {
public:
    static constexpr float REQUEST_TIMEOUT = 6;  ///< seconds that the server has for its answer
    inline static std::string PING_URL;          ///< what is asked; set before the first check

    /// Null while there is none.
    /// Null while no game runs.
    static InternetExtension* getInstance() { return context::AppContext::find<InternetExtension>(); }

    /// Whether the server can be reached. No before the first answer; one lost question is forgiven.
    static bool isConnectionAvaliable();

    /// Begins to ask. The callback is told once, after the first question, whatever came of it.
    void StartCheck(Delegate<void()> firstCheckComplete);

    /// In manual mode the answer is given here, for tests.
    bool manualMode = false;
    bool manualAvaliable = true;

private:
    engine::Task checkForever();
    engine::Task check();

    Delegate<void()> _firstCheckComplete;
    bool _status = false;
    int _lostInARow = 0;
};

}  // namespace game::services
