#pragma once

#include "player/speech/ScenarioData.h"

namespace game::farm {

class AnimationScenarioManager;

/// Queues the scenes of a speech. They lock the screen, stop the characters' strolling, play each act, let the
/// characters stroll again, put them back to normal, unlock the screen and announce the end with
/// UIEvent::SPEECH_COMPLETE.
void queueSpeech(AnimationScenarioManager& scenes, const Ref<player::ScenarioData>& speech);

}  // namespace game::farm
