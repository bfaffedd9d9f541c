#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "farm/field/scenes/AnimationScenarioBase.h"
#include "farm/field/scenes/speech/SpeechLock.h"
#include "platform/base/Value.h"

namespace game::farm {

/// Runs the farm's scripted scenes. Queued scenes play one after another; a scene that is added with `autoStart` plays
/// at once, beside the others. When nothing plays or waits any more it dispatches UIEvent::EMPTY_SCENARIO on the shared
/// dispatcher. It queues the scenes of each speech that is triggered.
///
/// A scene may end inside its own start(), and the next one then starts before that call returns.
class AnimationScenarioManager : public Object {
public:
    static constexpr const char* CHANNEL = "Scenario";
    /// The flag that is true while a speech plays.
    static constexpr const char* FLAG_LOCK_RANDOM_WALK = "flagLockRandomWalk";

    explicit AnimationScenarioManager(BuilderState& state) : _state(state) {}
    void construct() override;
    /// Aborts the scenes that play, drops those that wait, unlocks the screen, and ignores all that are added later.
    void dispose() override;

    void add(const Ref<AnimationScenarioBase>& scene, bool autoStart = true);
    /// Starts the head of the queue, unless a scene plays.
    void startScanario();
    /// Throws std::logic_error for a scene that isn't queued.
    void startScanario(const Ref<AnimationScenarioBase>& scene);
    /// Throws std::logic_error for a scene that isn't active.
    void abortScenario(AnimationScenarioBase& scene);
    void removeFromQueue(AnimationScenarioBase& scene);

    bool isEmptyScenario() const { return _scenariosQueue.empty() && _scenariosActive.empty(); }
    bool isQueueEmpty() const { return _scenariosQueue.empty(); }
    void dispatchIfEmptyScenario() const;
    const std::vector<Ref<AnimationScenarioBase>>& activeScenarios() const { return _scenariosActive; }

    /// What scenes leave for other code.
    Value getFlag(std::string_view key, Value defaultValue = {}) const {
        return _flags.has(key) ? Value(_flags[key]) : defaultValue;
    }
    void setFlag(std::string_view key, Value value) { _flags.set(key, std::move(value)); }

    SpeechLock& speechLock() { return _speechLock; }

private:
    void onSpeech(events::Event& event);
    void goOn();

    BuilderState& _state;
    std::deque<Ref<AnimationScenarioBase>> _scenariosQueue;
    std::vector<Ref<AnimationScenarioBase>> _scenariosActive;
    Value _flags;
    SpeechLock _speechLock;
    Hold _hearingSpeeches;
    bool _isDisposed = false;
};

}  // namespace game::farm
