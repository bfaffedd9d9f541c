/*
 * Plays the steps of one act in groups of equal number. startStep() makes a child scene for each
 * step of the current number and hands them to the manager, beside the act itself, which stays
 * active meanwhile. Each child that ends is reported to onChildIsCompleted(), and the last one of
 * a group brings on the next number. Skipping cuts this short for the act and its successors.
 */
#include "farm/field/scenes/speech/AnimationSpeakActScenario.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "farm/field/scenes/speech/speechSteps.h"
#include "platform/util/Cc.h"

namespace game::farm {

using player::ScenarioStepItem;

AnimationSpeakActScenario::AnimationSpeakActScenario(Ref<player::ScenarioData> speech, int number)
    : _speakData(std::move(speech)), _steps(_speakData->speakArrayByAct.at(number)) {
    // With 0, tryStart() calls start() directly, without a pause between acts.
    delayedStart = 0;
}

void AnimationSpeakActScenario::start() {
    AnimationScenarioBase::start();
    startStep();
}

bool AnimationSpeakActScenario::hasTalk(int step) const {
    return std::ranges::any_of(_steps, [step](const ScenarioStepItem& item) {
        return item.step == step && item.category == ScenarioStepItem::Category::Talk;
    });
}

void AnimationSpeakActScenario::startStep() {
    // The loop itself moves on only when a number has steps but none of them gave a scene. With
    // steps numbered 0, 0, 1 and 3, two play together, then one, and the act ends at 2 without
    // reaching 3.
    for (; std::ranges::count(_steps, _currentStep, &ScenarioStepItem::step) > 0; ++_currentStep) {
        for (const ScenarioStepItem& item : _steps) {
            if (item.step != _currentStep) {
                continue;
            }
            if (const Ref<AnimationSpeakScenarioBase> child = createSpeakScenario(item, refTo(this))) {
                _childScenarios.push_back(child);
            } else {
                Cc::warnch(
                    AnimationScenarioManager::CHANNEL,
                    fmt::format("A speech has a step of the unknown category {}", static_cast<int>(item.category)));
            }
        }
        // All children are listed before the first is added. Otherwise one that ends inside its
        // start would leave the list empty and bring on the next number too early.
        if (!_childScenarios.empty()) {
            // A copy, because a step may end inside its start.
            for (const Ref<AnimationSpeakScenarioBase>& child : std::vector(_childScenarios)) {
                state().animations().add(child);
            }
            return;
        }
    }
    abortAndDelete();
}

void AnimationSpeakActScenario::onChildIsCompleted(const AnimationSpeakScenarioBase& child) {
    // A child that is no longer listed, as after a skip, erases nothing and so doesn't advance the
    // act.
    const auto ended = std::erase_if(_childScenarios, [&child](const auto& scene) { return scene.get() == &child; });
    if (ended > 0 && _childScenarios.empty() && !aborted()) {
        ++_currentStep;
        startStep();
    }
}

void AnimationSpeakActScenario::skipScenario() {
    // The later acts are withdrawn first, because the end of this one makes the manager start the
    // next scene in its queue.
    for (AnimationSpeakActScenario* act = nextAct.get(); act; act = act->nextAct.get()) {
        act->skipAct();
    }
    skipAct();
}

void AnimationSpeakActScenario::skipAct() {
    // The list is emptied before the children end, so that their reports can't start another
    // group.
    for (const Ref<AnimationSpeakScenarioBase>& child : std::exchange(_childScenarios, {})) {
        child->abortAndDelete();
    }
    _isSkipped = true;
    if (started()) {
        abortAndDelete();
    } else {
        cancelStart();
    }
}

}  // namespace game::farm
