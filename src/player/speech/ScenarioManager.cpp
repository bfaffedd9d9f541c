/*
 * Listens to the TriggerManager from construct() on, and turns each trigger into exactly one
 * event, which carries either the speech or the trigger's name and value.
 */
#include "player/speech/ScenarioManager.h"

#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/config/GameConfig.h"
#include "player/triggers/TriggerManager.h"

namespace game::player {

void ScenarioManager::construct() {
    TriggerManager::getInstance().addEventListener(TriggerEvent::TRIGGER, {this, &ScenarioManager::onTrigger});
}

void ScenarioManager::onTrigger(TriggerEvent& event) {
    // Looked up afresh for each trigger, so nothing is kept here between two triggers.
    const Ref<ScenarioData> speech = GameConfig::instance().speakConfig.getSpeakData(event.trigger, event.value);
    M3Repository::getInstance().eventDispatcher().dispatchEvent(
        speech ? UIEvent(UIEvent::SPEECH_TRIGGERED, speech)
               : UIEvent(UIEvent::NO_SPEECH_TRIGGERED, Value::map({{"event", event.trigger}, {"value", event.value}})));
}

}  // namespace game::player
