// The scenes that play the single steps of a speech.
#pragma once

#include "farm/field/scenes/speech/AnimationSpeakActScenario.h"

namespace game::farm {

/// The base of the scenes of steps. One that can't do its work logs that, and lets the speech go on.
class AnimationSpeakScenarioBase : public AnimationScenarioBase {
public:
    AnimationSpeakScenarioBase(player::ScenarioStepItem step, const Ref<AnimationSpeakActScenario>& act);

    void start() final;

protected:
    virtual void play() = 0;
    /// The one way in which a step ends by itself. Does nothing once it has ended.
    void gotoNextStep();
    void giveUp(const std::string& reason);
    /// Alive for as long as the step plays.
    Ref<AnimationSpeakActScenario> act() const { return _act.lock(); }

    const player::ScenarioStepItem _step;

private:
    Weak<AnimationSpeakActScenario> _act;
};

/// Null for a step of an unknown category.
Ref<AnimationSpeakScenarioBase> createSpeakScenario(const player::ScenarioStepItem& step,
                                                    const Ref<AnimationSpeakActScenario>& act);

}  // namespace game::farm
