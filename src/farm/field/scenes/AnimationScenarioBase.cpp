/*
 * Carries a scripted scene from its start to its end and gives back what it took on the way. The
 * manager calls tryStart(), which leads to start() at once or after a delay; abortAndDelete() goes
 * back through the manager, which unlists the scene and then calls the virtual abort(). Nothing
 * here sets _aborted back to false, so a scene object can be played only once. Event handlers,
 * delayed steps and the camera wait are all tied to the scene, and abort() ends them together.
 */
#include "farm/field/scenes/AnimationScenarioBase.h"

#include <fmt/format.h>

#include "farm/field/BuilderState.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"

namespace game::farm {

namespace {

constexpr const char* SCENE_CHANNEL = "AnimationScenarioBase";

/// The tags of the buildings that the camera shows together with one of this tag.
std::vector<std::string> groupOf(std::string_view tag) {
    // For example, "gtree3" gives gtree1 to gtree6 and the fountain, "crop2" gives crop1 to
    // crop15, and a tag of neither kind gives an empty list.
    const bool isOrchard = tag == "fountain" || tag.starts_with("gtree");
    const int members = isOrchard ? 6 : tag.starts_with("crop") ? 15 : 0;
    std::vector<std::string> tags;
    for (int number = 1; number <= members; ++number) {
        tags.push_back(fmt::format("{}{}", isOrchard ? "gtree" : "crop", number));
    }
    if (isOrchard) {
        tags.emplace_back("fountain");
    }
    return tags;
}

}  // namespace

events::EventDispatcher& AnimationScenarioBase::ed() {
    return player::M3Repository::getInstance().eventDispatcher();
}

void AnimationScenarioBase::tryStart() {
    if (delayedStart > 0) {
        tween::Delayed::call(delayedStart, this, &AnimationScenarioBase::start);
    } else {
        // The scene may end inside start(), and the manager then drops its reference; this one
        // keeps the object until the call has returned.
        const Ref<Object> keptAlive = shared_from_this();
        start();
    }
}

void AnimationScenarioBase::start() {
    Cc::logch(AnimationScenarioManager::CHANNEL, "+ Start scenario " + className());
    _started = true;
}

void AnimationScenarioBase::abort() {
    // This also stops a delayed start that is still pending, so that start() can't follow the
    // abort.
    tween::Tweens::killTweensOf(this);
    Cc::logch(AnimationScenarioManager::CHANNEL, "- Abort scenario " + className());
    _started = false;
    _aborted = true;
    endScrollWait();
    // The list is moved out first, so _holds is already empty while the holds are being released.
    std::exchange(_holds, {}).clear();
}

void AnimationScenarioBase::abortAndDelete() {
    if (!_started || _aborted) {
        Cc::warnch(SCENE_CHANNEL,
                   fmt::format("Warning! cant abort [{}] - never started or already aborted! started={}, aborted={}",
                               className(), _started, _aborted));
        // A scene that hasn't started is withdrawn instead; for one that has already been aborted
        // only the warning remains.
        if (!_aborted) {
            cancelStart();
        }
        return;
    }
    const Ref<Object> keptAlive = shared_from_this();
    _state->animations().abortScenario(*this);
    // The manager has called the virtual abort() by now. If the flag is still false, an override
    // didn't pass the call on to the base, and the holds and tweens were not given back.
    if (!_aborted) {
        Cc::errorch(SCENE_CHANNEL, fmt::format("Error! MUST CALL super.abort() in [{}]", className()));
    }
}

void AnimationScenarioBase::cancelStart() {
    if (_started || _aborted) {
        Cc::warnch(SCENE_CHANNEL, fmt::format("Warning! cant cancelStart [{}] - started={}, aborted={}", className(),
                                              _started, _aborted));
    } else if (_state) {
        // _state is null until the scene is added to a manager, and until then there is no queue
        // to leave.
        _state->animations().removeFromQueue(*this);
    }
}

// Waiting.

void AnimationScenarioBase::on(events::EventDispatcher& dispatcher, std::string_view type,
                               std::function<void(events::Event&)> handler) {
    hold(dispatcher.listen(type, events::Listener::closure(this, whileRunning(std::move(handler)))));
}

void AnimationScenarioBase::on(display::EventDispatcher& dispatcher, display::EventType type,
                               std::function<void(display::Event&)> handler) {
    hold(dispatcher.listen(type, display::Listener::closure(this, whileRunning(std::move(handler)))));
}

tween::Tween AnimationScenarioBase::after(double seconds, std::function<void()> step) {
    // After the abort nothing would stop a new delayed call, so none is made and the caller gets
    // an empty tween.
    return _aborted ? tween::Tween() : tween::Delayed::call(seconds, this, std::move(step));
}

// The camera.

void AnimationScenarioBase::scrollToBuildng(BuildingBase& building, float animateDuration, float timeout) {
    // Arrival and timeout both end here, and the first one wins: it clears the wait, so the other
    // finds isWaitingForScroll() false and onScrollComplete() is called once.
    const auto end = [this](bool hasArrived) {
        if (isWaitingForScroll()) {
            endScrollWait();
            onScrollComplete(hasArrived);
        }
    };
    _state->getField()->setSelected(refTo(&building));  // which takes away the panels of the one before
    // A second scroll replaces the first, whose onScrollComplete() is then not called.
    endScrollWait();
    // With the defaults the movement takes 0.8 seconds and the timeout comes after 1, so it
    // matters only if COMPLETE stays away.
    _scrollTimeout = after(timeout, [end] { end(false); });
    // The listener must be there before the camera is moved below, or a movement that completes at
    // once would go unheard.
    _hearingScroll = _state->scroll().listen(display::Event::COMPLETE,
                                             display::Listener::closure(this, [end](display::Event&) { end(true); }));
    if (building.scrollToBuilding()) {
        return;
    }
    if (const std::optional<Rectangle> group = getBuildingBoundsForScrollTo(building)) {
        _state->scrollToFieldCoords(group->center(), true, animateDuration);
    } else {
        _state->scrollToBuildng(building, true, animateDuration);
    }
}

void AnimationScenarioBase::endScrollWait() {
    _hearingScroll.release();
    _scrollTimeout.kill();
}

std::optional<Rectangle> AnimationScenarioBase::getBuildingBoundsForScrollTo(BuildingBase& building) const {
    const std::vector<std::string> group = groupOf(building.info().tag);
    if (group.empty() || !building.builderField()) {
        return {};
    }
    // The union starts from the building's own bounds, and members that aren't on the field are
    // passed over. If the beds found reach from x = 0 to 2 and from 6 to 8, the bounds run from 0
    // to 8 and the camera goes to x = 4.
    Rectangle bounds = building.bounds();
    for (const std::string& tag : group) {
        if (const Ref<BuilderObjectBase> member = building.builderField()->getObject(TagSelector{tag})) {
            bounds = bounds.unionWith(member->bounds());
        }
    }
    return bounds;
}

}  // namespace game::farm
