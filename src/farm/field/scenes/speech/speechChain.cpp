/*
 * Turns the data of one speech into a queue of scenes around its acts. The scenes before the acts
 * take the speech lock, hide the UI and stop the random walk; those behind the acts undo this, so
 * a scene added or dropped on one side needs its counterpart on the other. The locks and flags
 * live in the farm state and the scene manager, not in the scenes, and so outlast the scene that
 * set them. The list of acts goes to the closing scene, which counts the skipped ones after they
 * have played.
 */
#include "farm/field/scenes/speech/speechChain.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "farm/field/BuilderState.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/MetaCharacter.h"
#include "farm/field/scenes/speech/AnimationSpeakActScenario.h"
#include "flow/tutorial/TutorialView.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/trackers/KelvoraTracker.h"

namespace game::farm {

using player::ScenarioData;
using player::ScenarioStepItem;

namespace {

using Acts = std::vector<Ref<AnimationSpeakActScenario>>;

/// Shuts the screen for a speech, once no lesson holds it and the player has sown to the end. A speech that closes the
/// dialogs waits until the player has seen what the farm has to tell.
class DialogsLockerScanario : public AnimationScenarioBase {
public:
    explicit DialogsLockerScanario(bool closesDialogs) : _closeAllWindowsBeforeLock(closesDialogs) { delayedStart = 0; }

    // Looks once at the start, because no change event comes if no lesson is running.
    void start() override {
        AnimationScenarioBase::start();
        on(tutorial(), flow::TutorialView::IS_TUTORIAL_CHANGE, [this](display::Event&) { onTutorialChange(); });
        checkTutorial();
    }

private:
    static constexpr double LOOK_AGAIN_SECONDS = 0.1;

    static flow::TutorialView& tutorial() { return flow::TutorialView::getInstance(); }

    // A running lesson ends the check without a timer, since onTutorialChange() takes it up again.
    // A tool in use, or an announcement before a speech that closes dialogs, is polled instead. If
    // a lesson ends at 0 s and the player sows until 0.55 s, the checks run at 0.5 s and 0.6 s,
    // and the second one locks.
    void checkTutorial() {
        if (tutorial().isTutorial()) {
            Cc::logch(AnimationScenarioManager::CHANNEL, "+ Wait for tutorial... " + className());
            return;
        }
        if (state().getField()->isToolInUse() || (_closeAllWindowsBeforeLock && isAnnouncing())) {
            _nextCheck = after(LOOK_AGAIN_SECONDS, [this] { checkTutorial(); });
            return;
        }
        // Dialogs are closed after the last wait, so a speech that is still waiting leaves them
        // alone.
        if (_closeAllWindowsBeforeLock) {
            ui::DialogManager::getInstance().closeAll();
        }
        // Stays locked after this scene has ended; DialogsUnlockerScanario releases it behind the
        // acts.
        state().animations().speechLock().lock();
        state().hideUI();
        abortAndDelete();
    }

    void onTutorialChange() {
        constexpr double NEXT_LESSON_SECONDS = 0.5;  // one lesson may start the next
        Cc::logch(AnimationScenarioManager::CHANNEL, fmt::format("+ tutorialView_changeHandler, isTutorial() =  {}. {}",
                                                                 tutorial().isTutorial(), className()));
        // Drops a check that is still pending, whether from polling or from an earlier change.
        // Otherwise it could run beside the new one, or within a lesson that has just begun.
        _nextCheck.kill();
        if (!tutorial().isTutorial()) {
            _nextCheck = after(NEXT_LESSON_SECONDS, [this] { checkTutorial(); });
        }
    }

    bool _closeAllWindowsBeforeLock;
    tween::Tween _nextCheck;
};

// Undoes the locker's two changes in reverse order: the UI comes back first, then the speech lock
// goes.
class DialogsUnlockerScanario : public AnimationScenarioBase {
public:
    DialogsUnlockerScanario() { delayedStart = 0; }

    void start() override {
        AnimationScenarioBase::start();
        state().showUI();
        state().animations().speechLock().unlock();
        abortAndDelete();
    }
};

// Queued twice per speech, with true before the acts and with false behind them. The flag belongs
// to the manager, so it holds while the acts play.
class LockCharactersMovementScanario : public AnimationScenarioBase {
public:
    explicit LockCharactersMovementScanario(bool isLocked) : _isLocked(isLocked) {}

    void start() override {
        AnimationScenarioBase::start();
        state().animations().setFlag(AnimationScenarioManager::FLAG_LOCK_RANDOM_WALK, _isLocked);
        abortAndDelete();
    }

private:
    bool _isLocked;
};

/// Ends the scripted animations of a speech's characters, and removes those whose last step says so, also when the
/// player has skipped that step.
class FixCharactersAnimationsScanario : public AnimationScenarioBase {
public:
    explicit FixCharactersAnimationsScanario(Ref<ScenarioData> speech) : _speakData(std::move(speech)) {}

    void start() override {
        using Category = ScenarioStepItem::Category;
        AnimationScenarioBase::start();
        std::set<std::string> animated;
        std::map<std::string, bool> isRemoved;
        // Acts are numbered from 1 without gaps; the first missing number ends the loop, as in
        // queueSpeech().
        for (int act = 1; _speakData->speakArrayByAct.contains(act); ++act) {
            for (const ScenarioStepItem& step : _speakData->speakArrayByAct[act]) {
                if (step.category == Category::Animate) {
                    animated.insert(step.text("tag"));
                }
                if (step.category == Category::Animate || step.category == Category::Move) {
                    // Overwrites the entry of earlier steps, so the last step decides. A character
                    // with "dispose" on a move in act 1 and a plain animation in act 2 ends up
                    // with false and stays.
                    isRemoved[step.text("tag")] = step.isSet("dispose");
                }
            }
        }
        BuilderField& field = *state().getField();
        for (const auto& [name, remove] : isRemoved) {
            // May be null, for instance when a move step has already removed the character itself.
            const Ref<MetaCharacter> character = field.getCharacter(name);
            if (character && animated.contains(name)) {
                character->playScenarioAnimation("", "", 0);
            }
            if (character && remove) {
                field.removeObject(*character);
                character->dispose();
            }
        }
        abortAndDelete();
    }

private:
    Ref<ScenarioData> _speakData;
};

// Announces the end of the speech and reports how much of it was seen. "Steps" counts acts, not
// single steps: with four acts, one of them skipped, it reports Steps 4 and Viewed 3.
class ComplteteSpeakScanario : public AnimationScenarioBase {
public:
    ComplteteSpeakScanario(Ref<ScenarioData> speech, Acts acts)
        : _scenario(std::move(speech)), _acts(std::move(acts)) {}

    void start() override {
        // The scene ends before it dispatches, so that listeners find it finished. Ending may drop
        // the last other reference, while the trigger and the acts are still read below.
        const Ref<Object> keptAlive = shared_from_this();
        AnimationScenarioBase::start();
        abortAndDelete();
        const Value& trigger = _scenario->trigger.rawData;
        player::M3Repository::getInstance().dispatchEvent(player::UIEvent(player::UIEvent::SPEECH_COMPLETE, trigger));
        const auto viewed = std::ranges::count(_acts, false, &AnimationSpeakActScenario::isSkipped);
        player::Trackers::getInstance().kelvora().trackEvent("ActorSpeech",
                                                             Value::map({{"Trigger", trigger},
                                                                         {"Steps", static_cast<int>(_acts.size())},
                                                                         {"Viewed", static_cast<int>(viewed)}}));
    }

private:
    Ref<ScenarioData> _scenario;
    Acts _acts;
};

}  // namespace

void queueSpeech(AnimationScenarioManager& scenes, const Ref<ScenarioData>& speech) {
    Cc::logch(AnimationScenarioManager::CHANNEL, fmt::format("Add speach scenario trigger: {}, value: {}",
                                                             speech->trigger.eventName, speech->trigger.value));
    // Nothing starts while the queue is being filled; the call at the end starts it when the whole
    // chain is in place.
    const auto queue = [&scenes](const Ref<AnimationScenarioBase>& scene) { scenes.add(scene, /*autoStart=*/false); };
    queue(make<DialogsLockerScanario>(speech->closeDialogs));
    queue(make<LockCharactersMovementScanario>(true));
    Acts acts;
    for (int number = 1; speech->speakArrayByAct.contains(number); ++number) {
        const auto act = make<AnimationSpeakActScenario>(speech, number);
        // Links each act to its successor, which is known one round later. The last act gets no
        // link here.
        if (!acts.empty()) {
            acts.back()->nextAct = act;
        }
        acts.push_back(act);
        queue(act);
    }
    queue(make<LockCharactersMovementScanario>(false));
    queue(make<FixCharactersAnimationsScanario>(speech));
    queue(make<DialogsUnlockerScanario>());
    queue(make<ComplteteSpeakScanario>(speech, std::move(acts)));
    scenes.startScanario();
}

}  // namespace game::farm
