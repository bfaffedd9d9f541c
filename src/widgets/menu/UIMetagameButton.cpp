/*
 * Keeps a farm button's star counter, arrow and badge up to date. Star changes, tutorial changes,
 * language changes and the reward animation all lead to update(), which works out the text and the
 * arrow afresh from the current state. The badge goes its own way: checkFarm() polls for it on a
 * delayed call.
 */
#include "widgets/menu/UIMetagameButton.h"

#include "farm/model/FarmGameEvent.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "flow/tutorial/TutorialView.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/ITutorialGate.h"

namespace game::widgets {

namespace {

constexpr double FARM_CHECK_SECONDS = 5;

}  // namespace

const ClassInfo& UIMetagameButton::info() {
    static const ClassInfo info = ClassInfo::of<UIMetagameButton, UIButton>("widgets.UIMetagameButton")
                                      .bind(&UIMetagameButton::_btnInfo, "BtnInfoBg")
                                      .bind(&UIMetagameButton::_animationArrow, "animation_BigRedArrow")
                                      .bind(&UIMetagameButton::_tfStars, "tfStars");
    return info;
}

// The badge starts hidden, and the first farm check comes five seconds later. The counter is
// filled at once, without waiting for an event.
void UIMetagameButton::onUIInitialized() {
    _btnInfo->setVisible(false);
    update();
    tween::Delayed::call(FARM_CHECK_SECONDS, this, &UIMetagameButton::checkFarm);
    _hearingStars = farm::FarmUser::instance().listen(farm::FarmGameEvent::FARM_STARS_CHANGED,
                                                      {this, &UIMetagameButton::onStarsChanged});
    _hearingLessons = flow::TutorialView::getInstance().listen(
        flow::TutorialView::IS_TUTORIAL_CHANGE,
        display::Listener::closure(this, [this](display::Event&) { update(); }));
}

void UIMetagameButton::onDesrtoying() {
    // A pending check holds a pointer to this button, so it must be cancelled before the button
    // goes away.
    tween::Delayed::killCallsTo(this, &UIMetagameButton::checkFarm);
    _arrowRegistration.release();
    _hearingStars.release();
}

// The amount replaces the earlier one and isn't added to it, so passing 0 ends the animation and
// shows the full balance.
void UIMetagameButton::onStartStarAnimation(int newStars) {
    _animationStars = newStars;
    update();
}

void UIMetagameButton::setOnRewardLayer() {
    _isOnRewardLayer = true;
    update();
}

// Reschedules itself only while nothing is completed. Once the badge is shown the polling ends,
// and nothing in this class hides the badge again.
void UIMetagameButton::checkFarm() {
    if (farm::FarmUser::instance().checkFarmHasCompletedItem()) {
        _btnInfo->setVisible(true);
    } else {
        tween::Delayed::call(FARM_CHECK_SECONDS, this, &UIMetagameButton::checkFarm);
    }
}

void UIMetagameButton::update() {
    constexpr int MOST_STARS_SHOWN = 99;
    constexpr int FIRST_LEVEL_WITHOUT_ARROW = 10;
    if (!_tfStars) {
        return;  // not built yet
    }
    const farm::FarmUser& farmUser = farm::FarmUser::instance();
    if (!farmUser.loaded()) {
        _tfStars->setText(services::T::domainText("builder", "farm"));
        setArrowShown(false);
        return;
    }
    // With 12 farm stars of which 3 are still flying, the counter shows 9. If tasks need 10, the
    // text is "9/10"; with a need of 0 it is just "9". From 100 on it is "99+", without the need.
    const int need = player::User::instance().tasks().getModule<farm::FarmTaskManagerModule>()->getNeedStarsForTasks();
    const int have = farmUser.farmStars() - _animationStars;
    _tfStars->setText(have > MOST_STARS_SHOWN ? "99+"
                                              : std::to_string(have) + (need > 0 ? "/" + std::to_string(need) : ""));
    // The arrow compares the whole balance, flying stars included, so it can appear while the
    // counter still reads less than the need. From level 10 on it stays hidden.
    setArrowShown(!shell::ITutorialGate::isLessonRunning() && !_isOnRewardLayer && need > 0 &&
                  farmUser.farmStars() >= need && farmUser.level() < FIRST_LEVEL_WITHOUT_ARROW);
}

void UIMetagameButton::setArrowShown(bool isShown) {
    _animationArrow->setVisible(isShown);
    if (!isShown) {
        // The registration follows the arrow's visibility. As update() runs often, the check for a
        // held registration keeps a repeated call from adding the button to the ArrowController
        // again.
        _arrowRegistration.release();
    } else if (!_arrowRegistration) {
        _arrowRegistration = flow::ArrowController::instance().addShow(this);
    }
}

}  // namespace game::widgets
