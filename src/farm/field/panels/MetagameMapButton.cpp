/*
 * Leads the player from the farm back to the map or to the first level, and draws attention to the
 * button in two ways. updateArrow decides on the big arrow from the farm's state, open dialogs and
 * the tutorial; updateAnimation decides on a pulse for an idle player. The two are linked by the
 * ArrowController: the arrow registers there, and its events rerun updateAnimation, so the button
 * doesn't pulse while an arrow is shown. The listeners only trigger these checks, which read the
 * state afresh.
 */
#include "farm/field/panels/MetagameMapButton.h"

#include "display/tree/tweenProperties.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "flow/DowntimeController.h"
#include "flow/tutorial/TutorialView.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/states/StateIds.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::farm {

namespace {

/// Half a pulse, in seconds.
constexpr double TIME_CYCLE = 0.5;

}  // namespace

const ClassInfo& MetagameMapButton::info() {
    static const ClassInfo info = ClassInfo::of<MetagameMapButton, UIElement>("farm.MetagameMapButton")
                                      .bind(&MetagameMapButton::_buttonBack, "ButtonBack")
                                      .bind(&MetagameMapButton::_textReturn, "ButtonBack.tfReturn")
                                      .bind(&MetagameMapButton::_textLevel, "ButtonBack.tfLevel")
                                      .bind(&MetagameMapButton::_animationArrow, "animation_BigRedArrow");
    return info;
}

void MetagameMapButton::onUIInitialized() {
    using player::UIEvent;
    using shell::DialogEvent;
    constexpr float IDLE_SECONDS = 10;
    onLangChanged();
    _textLevel->setText(std::to_string(player::M3User::instance().findLastLevel()));
    ui::whenClicked(this, _buttonBack, &backHandler);

    // Subscribes an action that needs no event data, and keeps the subscription in _listening
    // until the button is destroyed.
    const auto on = [this](events::EventDispatcher& source, std::string_view type, auto action) {
        _listening.push_back(
            source.listen(type, events::Listener::closure(this, [action](events::Event&) { action(); })));
    };
    on(FarmUser::instance(), FarmGameEvent::EN_UPDATED, [this] { updateArrow(); });
    on(FarmUser::instance(), FarmGameEvent::EN_COMPLETED, [this] { updateArrow(); });
    on(eventDispatcher(), DialogEvent::CLOSE_DIALOG, [this] { updateArrow(); });
    on(eventDispatcher(), DialogEvent::OPEN_DIALOG, [this] {
        // The request for the arrow lasts until the next dialog opens; closing one leaves it in
        // force.
        _isSentForStars = false;
        updateArrow();
    });
    on(eventDispatcher(), UIEvent::SHOW_RETURN_ARROW, [this] {
        // While a dialog is open, updateArrow keeps the arrow hidden. The flag remembers the
        // request, so the CLOSE_DIALOG listener can show it later.
        _isSentForStars = true;  // by a dialog that may still be closing
        updateArrow();
    });
    on(eventDispatcher(), UIEvent::ARROW_SHOWED, [this] { updateAnimation(); });
    on(eventDispatcher(), UIEvent::ARROW_HIDED, [this] { updateAnimation(); });
    _listening.push_back(flow::TutorialView::getInstance().listen(
        flow::TutorialView::IS_TUTORIAL_CHANGE,
        display::Listener::closure(this, [this](display::Event&) { updateArrow(); })));
    flow::DowntimeController::getInstance().addListener({this, &MetagameMapButton::activeCallback},
                                                        {this, &MetagameMapButton::InactiveCallback}, IDLE_SECONDS);
    // The listeners react just to later changes, so the first state has to be set here.
    updateArrow();
}

void MetagameMapButton::onLangChanged() {
    if (_textReturn && !shell::ApplicationConfig::getInstance().isMobileOrMobileCanvas()) {
        _textReturn->setText(services::T::domainText("builder", "returnmap"));
    }
}

void MetagameMapButton::onDesrtoying() {
    flow::DowntimeController::getInstance().removeListener({this, &MetagameMapButton::activeCallback}, {});
    // The listeners go before the registration, so that an event raised by its release can't start
    // a pulse on a button that is being destroyed.
    _listening.clear();
    _arrowRegistration.release();
    _pulse.kill();
    _settling.kill();
}

void MetagameMapButton::backHandler() {
    player::M3Repository& repository = player::M3Repository::getInstance();
    const int lastLevel = player::M3User::instance().findLastLevel();
    // With a last level of 5 the player returns to the map. With 1 the map is skipped: "lvl1" is
    // selected and the level state is requested directly.
    if (lastLevel > 1) {
        player::CategoryInterface::buttonClickState("btnFarmBack_map");
        repository.gotoLastLocation();
        return;
    }
    player::CategoryInterface::buttonClickState("btnFarmBack_level" + std::to_string(lastLevel));
    repository.selectedLevel = "lvl" + std::to_string(lastLevel);
    repository.stateManager->manualStateRequest(shell::StateIds::LEVEL, {});
}

void MetagameMapButton::updateArrow() {
    constexpr int HOUSE_LEVEL = 3;
    const FarmUser& user = FarmUser::instance();
    const Ref<FarmBuilding> house = user.getFarmBuildingByTag("main_house");
    // Holds when no stars are left and the main house, at level 3, still has at least 1 on its
    // timer. A missing house makes it false.
    const bool hasNothingToDo =
        user.farmStars() == 0 && house && house->info->level == HOUSE_LEVEL && house->timeRemain() >= 1;
    // Either reason is enough for the arrow, but an open dialog or a running tutorial overrides
    // both.
    setArrowShown((_isSentForStars || hasNothingToDo) && !ui::DialogManager::getInstance().currentWindow() &&
                  !flow::TutorialView::getInstance().isTutorial());
}

void MetagameMapButton::setArrowShown(bool isShown) {
    _animationArrow->setVisible(isShown);
    if (!isShown) {
        // The registration doubles as the mark that the arrow is already shown, so repeated calls
        // register it once and release it once.
        _arrowRegistration.release();
    } else if (!_arrowRegistration) {
        _arrowRegistration = flow::ArrowController::instance().addShow(this);
        stopAnimationSlow();
    }
}

void MetagameMapButton::InactiveCallback() {
    _isPlayerIdle = true;
    updateAnimation();
}

void MetagameMapButton::activeCallback() {
    _isPlayerIdle = false;
    updateAnimation();
}

void MetagameMapButton::updateAnimation() {
    constexpr int FIRST_PULSING_LEVEL = 4;
    constexpr float SCALE_MAX = 1.12F;
    // Every condition is checked anew on each call, so any of them can also stop a pulse that is
    // running.
    if (!_isPlayerIdle || FarmUser::instance().level() < FIRST_PULSING_LEVEL ||
        flow::ArrowController::instance().arrowShowed() || ui::DialogManager::getInstance().currentWindow()) {
        stopAnimationSlow();
    } else if (!_pulse.isActive() && !_settling.isActive()) {
        // The scale goes from 1 to 1.12 in half a second and back in another half, until it is
        // killed. No pulse starts during the settling, as both would drive the same scale.
        _pulse = tween::to(_buttonBack, TIME_CYCLE, {{display::SCALE, SCALE_MAX}})
                     .ease(tween::Ease::Linear)
                     .yoyo()
                     .repeat(tween::FOREVER);
    }
}

void MetagameMapButton::stopAnimationSlow() {
    // Killing the pulse leaves the button at whatever scale it had, such as 1.07, so a second
    // tween brings it back to 1. Without an active pulse there is nothing to undo.
    if (_pulse.isActive()) {
        _pulse.kill();
        _settling = tween::to(_buttonBack, TIME_CYCLE, {{display::SCALE, 1}}).ease(tween::Ease::Linear);
    }
}

}  // namespace game::farm
