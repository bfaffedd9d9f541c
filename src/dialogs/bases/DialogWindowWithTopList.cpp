#include "dialogs/bases/DialogWindowWithTopList.h"

#include "dialogs/friends/FriendsTopPanel.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"

namespace game::dialogs {

namespace {

constexpr float SLIDE_DISTANCE = 260;

}  // namespace

void DialogWindowWithTopList::setTopList(FriendsTopPanel* panel) {
    _topList = refTo(panel);
    if (panel) {
        panel->setDialog(this);
        panel->setAlpha(0);
        _desiredXPosForTopList = panel->x();
    }
}

tween::Tween DialogWindowWithTopList::slideTo(double x, double alpha) {
    return tween::to(_topList.get(), 0.4, {{display::X, x}, {display::ALPHA, alpha}}).ease(tween::Ease::CubicInOut);
}

void DialogWindowWithTopList::animateOpenFriendsPanel() {
    if (_topList) {
        _topList->setX(_desiredXPosForTopList - SLIDE_DISTANCE);
        _openTween = slideTo(_desiredXPosForTopList, 1)
                         .onComplete(this, &DialogWindowWithTopList::onAnimateOpenFriendsPanelCompleted);
    }
}

void DialogWindowWithTopList::onAnimateOpenFriendsPanelCompleted() {
    _topList->onOpenAnimationCompleted();
}

void DialogWindowWithTopList::onPositionUpdated() {
    if (_openTween.isActive()) {
        _openTween.kill();
        _topList->setAlpha(1);
        _topList->setX(_desiredXPosForTopList);
    }
}

void DialogWindowWithTopList::animateCloseFriendsPanel() {
    touchable = false;
    if (!_topList) {
        close();
        return;
    }
    _openTween.kill();
    slideTo(_desiredXPosForTopList - SLIDE_DISTANCE, 0);
    tween::Delayed::call(0.2, this, &DialogWindowScenery::close);
}

void DialogWindowWithTopList::dispose() {
    _openTween.kill();
    DialogWindowScenery::dispose();
}

}  // namespace game::dialogs
