#pragma once

#include "platform/base/Object.h"
#include "platform/events/Event.h"

namespace game::player {

class TriggerEvent;

/// Answers every trigger on the shared dispatcher, inside the trigger's call: with UIEvent::SPEECH_TRIGGERED if it has
/// a speech, which the farm then plays, and otherwise with UIEvent::NO_SPEECH_TRIGGERED.
class ScenarioManager : public Object {
public:
    void construct() override;

private:
    void onTrigger(TriggerEvent& event);
};

}  // namespace game::player
