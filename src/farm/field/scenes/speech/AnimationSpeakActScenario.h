#pragma once

#include <vector>

#include "farm/field/scenes/AnimationScenarioBase.h"
#include "player/speech/ScenarioData.h"

namespace game::farm {

class AnimationSpeakScenarioBase;

/// One act of a speech. All its steps with the number 0 play together, as scenes of their own; when the last of them
/// has ended, those with the number 1, and so on until a number has no steps.
class AnimationSpeakActScenario : public AnimationScenarioBase {
public:
    AnimationSpeakActScenario(Ref<player::ScenarioData> speech, int number);

    void start() override;

    const player::ScenarioData& speech() const { return *_speakData; }
    /// Whether a character talks in the steps with this number.
    bool hasTalk(int step) const;
    void onChildIsCompleted(const AnimationSpeakScenarioBase& child);

    /// Ends this act, and withdraws those that follow.
    void skipScenario();
    bool isSkipped() const { return _isSkipped; }

    /// Null for the last.
    Ref<AnimationSpeakActScenario> nextAct;

private:
    void startStep();
    void skipAct();

    Ref<player::ScenarioData> _speakData;
    const player::ScenarioData::Steps& _steps;
    int _currentStep = 0;
    std::vector<Ref<AnimationSpeakScenarioBase>> _childScenarios;
    bool _isSkipped = false;
};

}  // namespace game::farm
