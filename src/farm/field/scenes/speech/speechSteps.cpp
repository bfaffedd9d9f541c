/*
 * Plays the single steps of a speech as scenes, and picks the scene class by the step's category.
 * start() calls play(), which either finishes its work at once or leaves a listener, a timer or a
 * frame callback behind. Both ways lead to gotoNextStep(), which ends the scene and then reports
 * to the act. Bad step data must not hold up a speech, so the steps fall back to defaults or log
 * the problem and go on.
 */
#include "farm/field/scenes/speech/speechSteps.h"

#include <fmt/format.h>

#include <cmath>
#include <sstream>

#include "display/tree/Scenery.h"
#include "farm/field/BuilderState.h"
#include "farm/field/objects/MetaCharacter.h"
#include "farm/field/scenes/speech/dialogSteps.h"
#include "farm/field/views/ICharacterView.h"
#include "match3/levels/LevelsManager.h"
#include "match3/levels/LocationManager.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "shell/states/IStateManager.h"
#include "shell/states/StateIds.h"

namespace game::farm {

using player::ScenarioStepItem;

// The act is kept as a weak reference, so a step doesn't prolong its life.
AnimationSpeakScenarioBase::AnimationSpeakScenarioBase(ScenarioStepItem step, const Ref<AnimationSpeakActScenario>& act)
    : _step(std::move(step)), _act(act) {
    delayedStart = 0;
}

// The base must have started first, because play() may end the step before it returns.
void AnimationSpeakScenarioBase::start() {
    AnimationScenarioBase::start();
    play();
}

// The guard lets several sources race to end a step, such as the camera's event and its timeout:
// the first one wins and the later call has no effect. The local reference keeps the step alive,
// since it is still used after abortAndDelete().
void AnimationSpeakScenarioBase::gotoNextStep() {
    if (aborted()) {
        return;
    }
    const Ref<Object> keptAlive = shared_from_this();
    // This step ends before the next one starts, because the next may need what it releases. No queued scene starts in
    // between, because the act is still active.
    abortAndDelete();
    act()->onChildIsCompleted(*this);
}

void AnimationSpeakScenarioBase::giveUp(const std::string& reason) {
    Cc::warnch(AnimationScenarioManager::CHANNEL, "A step of a speech is left out: " + reason);
    gotoNextStep();
}

namespace {

/// How much longer than its move a step waits for the camera.
constexpr double CAMERA_GRACE_SECONDS = 0.5;

/// The numbers of "X:Y" or "X:Y:Z"; a piece that is none counts as 0.
std::vector<float> coordinatesOf(const std::string& text) {
    // "3:x:5" gives 3, 0, 5, because a failed extraction writes 0. An empty text gives no numbers,
    // and a colon at the end adds none, so callers must check the size.
    std::vector<float> numbers;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, ':');) {
        float number = 0;
        std::istringstream(piece) >> number;
        numbers.push_back(number);
    }
    return numbers;
}

float durationOf(const ScenarioStepItem& step) {
    return static_cast<float>(step.params["duration"].asDouble(BuilderState::SCROLL_SECONDS));
}

float flipOf(const ScenarioStepItem& step) {
    return static_cast<float>(step.params["xflip"].toInt());
}

// Walks or teleports a character. A walk is watched frame by frame through the juggler, and the
// step ends in the first frame in which the character no longer moves.
class AnimationSpeakCharacterMoveScenario : public AnimationSpeakScenarioBase, public tween::IAnimatable {
public:
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    void abort() override {
        // Otherwise the juggler would go on calling advanceTime() on a step that has ended.
        leaveJuggler();
        AnimationSpeakScenarioBase::abort();
    }

    void advanceTime(float /*time*/) override {
        // A character that was disposed of during its walk counts as arrived, so the speech
        // doesn't wait for it forever.
        if (_character->disposed() || !_character->isMovingInProgress()) {
            onCharacterMoveComplete();
        }
    }

private:
    void play() override {
        std::vector<float> target = coordinatesOf(_step.text("characterPos"));
        // Makes sure of three numbers: "7:4" becomes 7, 4, 0, while a lone "7" is dropped as
        // useless and becomes 0, 0, 0.
        if (target.size() < 2) {
            target.clear();
        }
        target.resize(3);
        _character = state().getField()->getOrCreateCharacter(_step.text("tag"));
        if (!_character) {
            Cc::error(fmt::format("Invalid scenario! Can't move character [tag={}] to the point {}",
                                  _step.params["tag"].toText(), _step.text("characterPos")));
            gotoNextStep();
            return;
        }
        _character->modifyClipScaleX(flipOf(_step));
        if (_step.isSet("teleport")) {
            _character->jumpTo(target[0], target[1], target[2]);
            onCharacterMoveComplete();
        } else {
            display::Scenery::current->juggler.add(this);
            // A walk takes just the first two numbers; the third matters for a teleport. If the
            // character doesn't set off, the next frame finds it standing and ends the step.
            state().getField()->moveCharacter(_character, {target[0], target[1]});
        }
    }

    void onCharacterMoveComplete() {
        _character->modifyClipScaleX(flipOf(_step));  // the walk has turned it
        if (_step.isSet("dispose")) {
            state().getField()->removeObject(*_character);
            _character->dispose();
        }
        gotoNextStep();
    }

    Ref<MetaCharacter> _character;
};

class AnimationSpeakCharacterAnimateScenario : public AnimationSpeakScenarioBase {
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    void play() override {
        const Ref<MetaCharacter> character = state().getField()->getOrCreateCharacter(_step.text("tag"));
        if (character) {
            // Listens before the animation starts, so that an end reported during the call below
            // isn't missed.
            on(*character, ICharacterView::SCEN_ANIM_FINISHED, [this](display::Event&) { gotoNextStep(); });
        }
        // A missing character and a refused animation end the same way, since no finish event can
        // be expected from either.
        if (!character ||
            !character->playScenarioAnimation(_step.text("armature"), _step.text("animation"), flipOf(_step))) {
            giveUp("no character can be animated as " + _step.text("tag"));
        }
    }
};

// Moves the camera and waits for it. With a duration of 2 seconds the step ends on the camera's
// COMPLETE event, or after 2.5 seconds if that doesn't come. Without a target or a positive
// duration the camera is set without animation and the step ends at once.
class AnimationSpeakCameraMoveScenario : public AnimationSpeakScenarioBase {
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    void play() override {
        const std::string target = _step.text("cameraPos");
        const float seconds = durationOf(_step);
        const bool isAnimated = seconds > 0 && !target.empty();
        // Timer and listener are in place before the scroll begins, which may report its end
        // during the call.
        if (isAnimated) {
            after(seconds + CAMERA_GRACE_SECONDS, [this] { gotoNextStep(); });
            on(state().scroll(), display::Event::COMPLETE, [this](display::Event&) { gotoNextStep(); });
        }
        state().scrollToPlace(target, isAnimated, seconds);
        if (!isAnimated) {
            gotoNextStep();
        }
    }
};

class AnimationSpeakCameraZoomScenario : public AnimationSpeakScenarioBase {
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    void play() override {
        // The data gives percent: 150 becomes 1.5, and the default of 100 becomes 1. A result of 0
        // or less can't be shown, so such a step ends without touching the camera.
        const auto zoom = static_cast<float>(_step.params["cameraZoom"].asDouble(100) / 100);
        const float seconds = durationOf(_step);
        if (zoom <= 0) {
            gotoNextStep();
            return;
        }
        ui::UIScrollZoomController& camera = state().scroll();
        if (seconds > 0) {
            after(seconds + CAMERA_GRACE_SECONDS, [this] { onScrollZoomComplete(/*isTimeOut=*/true); });
            on(camera, ui::UIScrollZoomController::ZOOM_COMPLETE,
               [this](display::Event&) { onScrollZoomComplete(false); });
        }
        // Switches the player's input off just when it is on. Input that something else has
        // disabled therefore stays disabled when the step ends and its hold is released.
        if (camera.manualInputEnable()) {
            camera.setManualInputEnable(false);
            hold(Hold(&camera, [&camera] { camera.setManualInputEnable(true); }));
        }
        state().scrollZoom(zoom, seconds > 0, seconds);
        if (seconds <= 0) {
            gotoNextStep();
        }
    }

    // Reached from the camera's event and from the timeout; the flag serves the log alone.
    void onScrollZoomComplete(bool isTimeOut) {
        Cc::logch(AnimationScenarioManager::CHANNEL,
                  fmt::format("+ onScrollZoomComplete {}, event==null={}", className(), isTimeOut));
        gotoNextStep();
    }
};

/// Opens a state. The only one that it supports is the player's next level.
class OpenStateScenario : public AnimationSpeakScenarioBase {
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    // Any other name is logged and otherwise ignored. The step ends in every case, without waiting
    // for the new state.
    void play() override {
        const std::string name = _step.text("stateName");
        Cc::log("OpenStateScenario open state: " + name);
        if (name == shell::StateIds::LEVEL) {
            openLevel(player::M3User::instance().findLastLevelNonExists());
        }
        gotoNextStep();
    }

    static void openLevel(int level) {
        const auto location = match3::LocationManager::getInstance().getLocationFromLevel(level, /*allowNull=*/true);
        // The level needs a location that exists as well as level data of its own. The location
        // may be null, so it is tested first.
        if (!location || !location->exist || !context::AppContext::get<match3::LevelsManager>().hasLevel(level)) {
            Cc::error(fmt::format("OpenStateScenario fail level: {} - nit exist", level));
            return;
        }
        player::M3Repository& repository = player::M3Repository::getInstance();
        // Set before the state is requested, so that the choice is there when the level state
        // opens. Level 42 is written as "lvl42".
        repository.selectedLevel = fmt::format("lvl{}", level);
        repository.stateManager->manualStateRequest(shell::StateIds::LEVEL, {});
    }
};

// Starts a sound and ends at once, so the next step plays while the sound may still be heard.
class PlaySoundScenario : public AnimationSpeakScenarioBase {
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

    void play() override {
        Cc::log("PlaySoundScenario name: " + _step.text("soundName"));
        services::SoundManager::getInstance()->playSound(_step.text("soundName"));
        gotoNextStep();
    }
};

}  // namespace

Ref<AnimationSpeakScenarioBase> createSpeakScenario(const ScenarioStepItem& step,
                                                    const Ref<AnimationSpeakActScenario>& act) {
    using Category = ScenarioStepItem::Category;
    // Has no default branch, so a compiler that warns about unhandled enumerators points here when
    // a category is added. A value outside the list falls through to the null below.
    switch (step.category) {
        case Category::Talk:
            return make<AnimationSpeakCharacterTalkScenario>(step, act);
        case Category::Move:
            return make<AnimationSpeakCharacterMoveScenario>(step, act);
        case Category::Animate:
            return make<AnimationSpeakCharacterAnimateScenario>(step, act);
        case Category::Camera:
            return make<AnimationSpeakCameraMoveScenario>(step, act);
        case Category::Zoom:
            return make<AnimationSpeakCameraZoomScenario>(step, act);
        case Category::Mailbox:
            return make<AnimationMailboxScenario>(step, act);
        case Category::ScreenFade:
            return make<ScreenFadeScenario>(step, act);
        case Category::Dialog:
            return make<ShowDialogScenario>(step, act);
        case Category::OpenState:
            return make<OpenStateScenario>(step, act);
        case Category::Sound:
            return make<PlaySoundScenario>(step, act);
    }
    return nullptr;
}

}  // namespace game::farm
