/*
 * Runs a plate with a progress bar in answer to the map's scroll controller. Entering the matching
 * spring fades the plate in, fills the bar and schedules changeState(), which calls the callback
 * given to init(). Leaving a spring or loading another state fades the plate out. The enabled flag
 * is checked both when the pull starts and when the time is up.
 */
#include "screens/map/menu/DovizUdivLocationMapLoader.h"

#include "display/tree/tweenProperties.h"
#include "flow/StateEvent.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "screens/map/StateDialogsHelper.h"
#include "services/text/T.h"

namespace game::screens {

const ClassInfo& DovizUdivLocationMapLoader::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizUdivLocationMapLoader, UIElement>("screens.DovizUdivLocationMapLoader")
            .bind(&DovizUdivLocationMapLoader::_bar, "ProgressBar.LevelProgressBar")
            .bind(&DovizUdivLocationMapLoader::_title, "tfTitle");
    return info;
}

void DovizUdivLocationMapLoader::init(std::string direction, ui::UIScrollController& scroll, int targetLocation,
                                      Delegate<void()> callback) {
    setVisible(false);
    touchable = false;
    _direction = std::move(direction);
    _targetLocation = targetLocation;
    _callback = std::move(callback);
    // The title contains the target's number, so _targetLocation must be set by now.
    onLangChanged();
    scroll.addEventListener(ui::UIScrollController::ENTER_SPRING, {this, &DovizUdivLocationMapLoader::onEnterSpring});
    scroll.addEventListener(ui::UIScrollController::EXIT_SPRING, {this, &DovizUdivLocationMapLoader::onExitSpring});
    _hearingStateLoad =
        eventDispatcher().listen(flow::StateEvent::STATE_LOAD, {this, &DovizUdivLocationMapLoader::onStateRequest});
}

void DovizUdivLocationMapLoader::onLangChanged() {
    _title->setText(services::T::domainText("map_menu", "ch_location", {{std::to_string(_targetLocation)}}));
}

void DovizUdivLocationMapLoader::onDesrtoying() {
    killTweens();
    _hearingStateLoad.release();
}

void DovizUdivLocationMapLoader::onEnterSpring(display::Event& event) {
    constexpr double FADE_IN_SECONDS = 0.75;
    constexpr double FILL_SECONDS = 1.5;
    constexpr double PULL_SECONDS = 1.4;
    // Comes before the check, so it happens for a pull at either end, even with this loader
    // disabled.
    StateDialogsHelper::getInstance().levelStarter().removeStartDialogDelay();
    if (!enabled() || event.data() != _direction) {
        return;
    }
    // A fade-out may still be running, and its end would hide the plate that is about to appear.
    killTweens();
    setAlpha(0);
    _bar->setScaleX(0);
    setVisible(true);
    tween::to(this, FADE_IN_SECONDS, {{display::ALPHA, 1}});
    tween::to(_bar, FILL_SECONDS, {{display::SCALE_X, 1}}).ease(tween::Ease::Linear);
    // The bar fills evenly over 1.5 seconds, so at 1.4 it is about 93 percent full.
    tween::Delayed::call(PULL_SECONDS, this, &DovizUdivLocationMapLoader::changeState);
}

void DovizUdivLocationMapLoader::changeState() {
    fadeOut();
    // The loader may have been disabled during the pull. Disabling it before the callback keeps a
    // further pull from asking for the same change again, until someone enables it.
    if (enabled()) {
        setEnabled(false);
        _callback();
    }
}

void DovizUdivLocationMapLoader::fadeOut() {
    constexpr double FADE_OUT_SECONDS = 0.3;
    killTweens();
    // Fades from whatever alpha the plate has reached, and hides it only at the end.
    tween::to(this, FADE_OUT_SECONDS, {{display::ALPHA, 0}}).onComplete(this, [this] { setVisible(false); });
}

void DovizUdivLocationMapLoader::killTweens() {
    // The plate's alpha and the bar's scale are tweened on separate objects, so both must be
    // stopped.
    tween::Tweens::killTweensOf(this);
    tween::Tweens::killTweensOf(_bar);
}

}  // namespace game::screens
