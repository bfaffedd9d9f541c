/*
 * Moves the friends' panel in and out beside a dialog. addFriendsTop() creates the panel,
 * setTopList() hides it and notes its resting x, and a delayed call then slides it in.
 * animateCloseFriendsPanel() reverses this and closes the dialog. _desiredXPosForTopList is the
 * reference for each of these movements, so the panel must be in place before setTopList() is
 * called.
 */
#include "dialogs/bases/DialogWindowWithTopList.h"

#include "dialogs/friends/FriendsTopPanel.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"

namespace game::dialogs {

namespace {

constexpr float SLIDE_DISTANCE = 260;

}  // namespace

const ClassInfo& DialogWindowWithTopList::info() {
    static const ClassInfo info =
        ClassInfo::of<DialogWindowWithTopList, DialogWindowScenery>("dialogs.DialogWindowWithTopList")
            .bind(&DialogWindowWithTopList::_containerTopList, "ContainerTopList", ClassInfo::Need::Optional);
    return info;
}

void DialogWindowWithTopList::addFriendsTop(LevelKind kind, int level) {
    if (!_containerTopList) {
        return;
    }
    const auto panel = make<FriendsTopPanel>(kind, level);
    _containerTopList->addChild(panel);
    setTopList(panel.get());
    const Ref<player::UserLevel> record = player::M3User::instance().findLevel(level);
    // Friends are loaded only if the player has a score on this level or has friends at all.
    if ((record && record->scores > 0) || player::SocialApi::getInstance().haveFriends()) {
        panel->initFriends();
    }
    tween::Delayed::call(0.2, this, &DialogWindowWithTopList::animateOpenFriendsPanel);
}

void DialogWindowWithTopList::setTopList(FriendsTopPanel* panel) {
    _topList = refTo(panel);
    // Null is accepted and leaves the dialog without a panel.
    if (panel) {
        panel->setAlpha(0);
        _desiredXPosForTopList = panel->x();
    }
}

tween::Tween DialogWindowWithTopList::slideTo(double x, double alpha) {
    return tween::to(_topList.get(), 0.4, {{display::X, x}, {display::ALPHA, alpha}}).ease(tween::Ease::CubicInOut);
}

void DialogWindowWithTopList::animateOpenFriendsPanel() {
    if (_topList) {
        // A resting x of 100 means a start at 100 - 260 = -160 and a slide back to 100.
        _topList->setX(_desiredXPosForTopList - SLIDE_DISTANCE);
        _openTween = slideTo(_desiredXPosForTopList, 1);
    }
}

void DialogWindowWithTopList::onPositionUpdated() {
    // The running slide aims at the old layout, so it is cut short and the panel is put at rest,
    // fully visible.
    if (_openTween.isActive()) {
        _openTween.kill();
        _topList->setAlpha(1);
        _topList->setX(_desiredXPosForTopList);
    }
}

void DialogWindowWithTopList::animateCloseFriendsPanel() {
    touchable = false;
    _isLeaving = true;
    if (!_topList) {
        close();
        return;
    }
    // An opening that is still pending would otherwise bring the panel back in during the exit.
    tween::Delayed::killCallsTo(this, &DialogWindowWithTopList::animateOpenFriendsPanel);
    _openTween.kill();
    slideTo(_desiredXPosForTopList - SLIDE_DISTANCE, 0);
    // Fires halfway through the 0.4 s slide, so the dialog starts to close while the panel still
    // moves. The call is virtual, so a subclass's close() runs.
    tween::Delayed::call(0.2, this, &DialogWindowScenery::close);
}

void DialogWindowWithTopList::dispose() {
    _openTween.kill();
    DialogWindowScenery::dispose();
}

}  // namespace game::dialogs
