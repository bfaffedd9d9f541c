/*
 * Turns a trigger name and its value into a TriggerEvent and sends it to the listeners.
 */
#include "player/triggers/TriggerManager.h"

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"

namespace game::player {

TriggerManager& TriggerManager::getInstance() {
    return context::AppContext::get<TriggerManager>();
}

void TriggerManager::dispatchTrigger(const std::string& trigger, const std::string& value) {
    // Logged first, so that this line stands before whatever the listeners log, including triggers
    // they dispatch in turn.
    Cc::logch("Trigger", trigger + " with " + value);
    dispatchEvent(TriggerEvent(trigger, value));
}

}  // namespace game::player
