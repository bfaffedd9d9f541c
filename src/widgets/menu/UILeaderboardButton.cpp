/*
 * Joins two rankings into one arrow. Setup subscribes to both tops and requests them; each answer
 * sets its own flag and calls update(), which does nothing until both flags are set. After that,
 * each answer or change of template chooses the arrow again and restarts the bounce from the
 * resting height.
 */
#include "widgets/menu/UILeaderboardButton.h"

#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"

namespace game::widgets {

using player::GameTopHelper;
using player::LeaderboardTopHelper;

const ClassInfo& UILeaderboardButton::info() {
    static const ClassInfo info = ClassInfo::of<UILeaderboardButton, UIButton>("widgets.UILeaderboardButton")
                                      .bind(&UILeaderboardButton::_iconRankUp, "IconRankUp")
                                      .bind(&UILeaderboardButton::_iconRankDown, "IconRankDown");
    return info;
}

void UILeaderboardButton::onUIInitialized() {
    _iconRankUp->setVisible(false);
    _iconRankDown->setVisible(false);
    // The height is read before any bounce, while the arrow is still where the template puts it.
    _iconRankY = _iconRankUp->y();
    // Each listener is in place before its top is requested, so an answer that comes at once isn't
    // missed.
    _hearingGlobalTop = LeaderboardTopHelper::getInstance().listen(events::Event::COMPLETE,
                                                                   {this, &UILeaderboardButton::updateGameRank});
    LeaderboardTopHelper::getInstance().leaderboard();
    _hearingFriendsTop =
        GameTopHelper::getInstance().listen(events::Event::COMPLETE, {this, &UILeaderboardButton::updateRank});
    GameTopHelper::getInstance().friendsTop();
}

void UILeaderboardButton::onTemplateChanged() {
    // The new template may place the arrow elsewhere, so the resting height is read again before
    // update() puts both arrows there.
    _iconRankY = _iconRankUp->y();
    update();
}

void UILeaderboardButton::onDesrtoying() {
    // bounce() schedules itself without end, so the timeline has to be killed or it would call a
    // destroyed button.
    _currentTimeline.kill();
    _hearingGlobalTop.release();
    _hearingFriendsTop.release();
}

void UILeaderboardButton::updateGameRank(events::Event& /*event*/) {
    _gameRankUpdated = true;
    update();
}

void UILeaderboardButton::updateRank(events::Event& /*event*/) {
    _topRankUpdated = true;
    update();
}

void UILeaderboardButton::update() {
    if (!_gameRankUpdated || !_topRankUpdated) {
        return;
    }
    const int amongFriends = GameTopHelper::getInstance().positionChanges();
    const int inTheWorld = LeaderboardTopHelper::getInstance().positionChanges();
    // A gain in either top hides a loss in the other: +2 among friends and -5 in the world show
    // the up arrow. With no change in both, neither arrow is shown.
    const bool hasGained = amongFriends > 0 || inTheWorld > 0;
    const bool hasLost = !hasGained && (amongFriends < 0 || inTheWorld < 0);
    _iconRankUp->setVisible(hasGained);
    _iconRankDown->setVisible(hasLost);
    // A bounce may be stopped halfway, so both arrows return to rest before a new one starts.
    _currentTimeline.kill();
    _iconRankUp->setY(_iconRankY);
    _iconRankDown->setY(_iconRankY);
    if (hasGained || hasLost) {
        bounce();
    }
}

void UILeaderboardButton::bounce() {
    constexpr double SLOW = 0.8;
    constexpr double QUICK = 0.15;
    constexpr float HEIGHT = 5;
    // update() sets the visibility before it calls this, and that choice is read back here.
    const bool isUp = _iconRankUp->visible();
    DisplayObject* const icon = isUp ? _iconRankUp : _iconRankDown;
    _currentTimeline = tween::Timeline::create();
    // Both arrows travel the same way, say from y 40 to 35 and back, and the timing gives the
    // direction: the up arrow leaves slowly and snaps back, the down arrow jumps away and returns
    // slowly. A round takes 0.8 + 0.15 = 0.95 seconds.
    _currentTimeline.append(tween::to(icon, isUp ? SLOW : QUICK, {{display::Y, _iconRankY - HEIGHT}}))
        .append(tween::to(icon, isUp ? QUICK : SLOW, {{display::Y, _iconRankY}}))
        .append(tween::Delayed::call(0, this, &UILeaderboardButton::bounce))
        .play();
}

}  // namespace game::widgets
