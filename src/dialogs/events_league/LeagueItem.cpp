/*
 * Draws one row of the leaderboard and runs the tooltip of its chest. On construction the row
 * picks a template, then fills in place, person, league, score and chest from its own copy of the
 * participant. Touches are heard only if a coloured chest was found for the row. A press on it
 * creates the tooltip on the hints layer, a drag moves it, and leaving the chest, a long vertical
 * drag or a touch elsewhere removes it. While the tooltip exists, the row also listens to the
 * stage.
 */
#include "dialogs/events_league/LeagueItem.h"

#include <array>
#include <cmath>

#include "display/tree/Stage.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/clampedSum.h"
#include "player/M3Repository.h"
#include "player/rewards/RewardManager.h"
#include "player/social/SocialApi.h"
#include "shell/layout/ApplicationLayers.h"
#include "widgets/events/EventGoalItem.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using display::Stage;
using display::TouchEvent;
using display::TouchPhase;

namespace {

/// Shows what lies in the chest.
class LeaderboardTooltip : public ui::UIConstructor {
public:
    void show(const player::RewardResults& prize) {
        constexpr float ROW_WIDTH = 330;
        setName("LeagueGiftTooltip");
        // Lets touches pass through the tooltip, so that it does not take them from the row
        // beneath.
        touchable = false;
        setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
        buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, "LeagueGiftTooltip"));
        std::vector<Ref<widgets::EventGoalItem>> items;
        for (const player::RewardResult& reward : prize) {
            items.push_back(make<widgets::EventRewardInfoItem>(reward.itemName, reward.quantity));
        }
        widgets::EventGoalItem::addInRow(*getContainer("ContainerItems"), items, ROW_WIDTH);
    }
};

}  // namespace

const ClassInfo& LeagueItem::info() {
    static const ClassInfo info = ClassInfo::of<LeagueItem, UIScrollableItem>("dialogs.LeagueItem")
                                      .bind(&LeagueItem::_containerAvatar, "Avatar.ContainerAvatar")
                                      .bind(&LeagueItem::_containerImageLeague, "ContainerImageLeague")
                                      .bind(&LeagueItem::_containerImage, "ContainerImageWater");
    return info;
}

void LeagueItem::construct() {
    UIScrollableItem::construct();
    // The player's own row has a template of its own, and the parts looked up later must fit both
    // templates or be optional.
    build(isMyself() ? "ElementLeagueUser" : "ElementLeague");
    setName("League_" + std::to_string(_user.position));
    updatePlace();
    updateUserPhotoName();
    updateUserLeague();
    setTfText("tfScore", std::to_string(_user.totalScore));
    _containerImage->drawEventGoalIcons(_userEvent->eventConfig());
    updateRewardChest();
}

bool LeagueItem::isMyself() const {
    return _user.socialId == player::M3Repository::getInstance().socialIdOnServer();
}

void LeagueItem::updatePlace() {
    for (int place = 1; place <= 3; ++place) {
        setVisibleIfPresent(getElement("Place_" + std::to_string(place)), _user.position == place);
    }
    // The flag is true from place 4 on; places 1 to 3 have a Place_ element instead.
    setTfObjectText(getTextField("tfLevel"), std::to_string(_user.position), _user.position > 3);
}

/// The server may leave out the names and photos that the device knows: the player's own and those of friends.
void LeagueItem::updateUserPhotoName() {
    const Ref<shell::SocialUser> friendInfo = player::SocialApi::getInstance().getFriendInfo(_user.socialId);
    const shell::SocialUser* const known =
        isMyself() ? &player::M3Repository::getInstance().socialUser : friendInfo.get();
    if (known) {
        // Data from the server goes first; the device's name and photo fill in only what is empty.
        // This writes to the row's own copy of the participant.
        _user.user = _user.user.empty() ? known->getName() : _user.user;
        _user.photoUrl = _user.photoUrl.empty() ? known->photo : _user.photoUrl;
    }
    setTfText("tfPlayerName", _user.user);
    // The two frames tell friends from strangers, a choice that does not arise in the player's own
    // row.
    if (!isMyself()) {
        setVisibleIfPresent(getElement("Avatar.FriendAvatarFrame"), friendInfo != nullptr);
        setVisibleIfPresent(getElement("Avatar.PlayerAvatarFrame"), friendInfo == nullptr);
    }
    _containerAvatar->addChild(make<widgets::AvatarLoader>(_user.photoUrl, 100.0F, 100.0F));
}

void LeagueItem::updateUserLeague() {
    setVisibleIfPresent(getElement("IconRankUp"), _user.rewardLeague > 0);
    setVisibleIfPresent(getElement("IconRankDown"), _user.rewardLeague < 0);
    if (const farm::FarmLeagueDO* const own = farm::FarmUser::instance().leagueData()) {
        // The row shows the league the participant would move to, counted from the player's own
        // level because the ranking is of one league. With level 4, a rewardLeague of -1 shows
        // level 3 and 1 shows level 5.
        _containerImageLeague->drawEventLeague(
            farm::FarmGameConfig::instance().leagues.getByLevel(clampedSum(own->level, _user.rewardLeague)));
    }
}

void LeagueItem::updateRewardChest() {
    constexpr std::array CHESTS{"Violet", "Red", "Green", "Blue", "Yellow"};
    int place = 0;
    for (const std::string colour : CHESTS) {
        DisplayObject* const chest = getElement(colour + "GiftBigBg");
        // The place is counted up before the comparison, so the colours stand for 1 to 5: a
        // rewardPlace of 2 shows "Red" and hides the others.
        setVisibleIfPresent(chest, ++place == _user.rewardPlace);
        if (place == _user.rewardPlace) {
            _chestVisible = chest;
        }
    }
    // After the loop place is 5, so the blank background appears for a rewardPlace of 0 or of 6
    // and more.
    setVisibleIfPresent(getElement("BlankGiftBigBg"), _user.rewardPlace == 0 || _user.rewardPlace > place);
    // Without a chest there is nothing to press, and onRowTouch may rely on _chestVisible not
    // being null.
    if (_chestVisible) {
        addEventListener(TouchEvent::TOUCH, {this, &LeagueItem::onRowTouch});
    }
}

// The tooltip.

void LeagueItem::onRowTouch(TouchEvent& event) {
    constexpr float MAX_DRAG = 20;
    const display::Touch* const touch = event.getTouch(this);
    if (!touch) {
        return;
    }
    const Point point{touch->globalX(), touch->globalY()};
    // The bounds and the touch are both in stage coordinates, so the comparison holds however the
    // list is scrolled or scaled.
    if (!_chestVisible->getBounds(Stage::globalStage).contains(point)) {
        destroyTooltip();
    } else if (touch->phase() == TouchPhase::BEGAN) {
        _mouseDownPoint = point;
        createTooltip();
    } else if (_tooltip && touch->phase() == TouchPhase::MOVED) {
        const Point offset = point - _mouseDownPoint;
        // A vertical drag beyond 20 counts as scrolling and removes the tooltip; at exactly 20 it
        // still follows the finger. Horizontal movement has no such limit.
        std::abs(offset.y) > MAX_DRAG ? destroyTooltip() : moveTooltip(offset);
    }
}

void LeagueItem::stageTouchHandler(TouchEvent& event) {
    // Touches on this row are left to onRowTouch; any other touch on the stage removes the
    // tooltip.
    if (!event.getTouch(this)) {
        destroyTooltip();
    }
}

void LeagueItem::createTooltip() {
    destroyTooltip();
    const auto tooltip = make<LeaderboardTooltip>();
    tooltip->show(
        player::RewardManager::getPromise(_userEvent->config->reward, player::RewardAction::FINISH, 1, _user.rank()));
    DisplayObjectContainer& layer = *shell::ApplicationLayers::getInstance()->hintsLayer;
    // Measures how long one horizontal unit of the row is on the layer. If it spans from 50 to
    // 50.5 there, the scale is 0.5, and the tooltip matches the size of the row.
    tooltip->setScale(layer.globalToLocal(localToGlobal({1, 0})).x - layer.globalToLocal(localToGlobal({0, 0})).x);
    layer.addChild(tooltip);
    _tooltip = tooltip;
    // Needs the tooltip to be on the layer already, since moveTooltip converts the point through
    // its parent.
    moveTooltip({});
    _hearingTheStage = Stage::globalStage->listen(TouchEvent::TOUCH, {this, &LeagueItem::stageTouchHandler});
}

void LeagueItem::moveTooltip(Point offset) {
    const Rectangle chest = _chestVisible->getBounds(Stage::globalStage);
    // Aims at the middle of the chest's upper edge. A chest at x 100, y 300 with width 40 gives
    // (120, 300), and an offset of (5, 0) moves that to (125, 300).
    const Point tip = _tooltip->parent()->globalToLocal(Point{chest.x + chest.width / 2, chest.y} + offset);
    _tooltip->setX(tip.x);
    _tooltip->setY(tip.y);
}

void LeagueItem::destroyTooltip() {
    _hearingTheStage.release();
    // The member is emptied before the removal, so repeated calls, and calls without a tooltip, do
    // nothing more.
    if (const Ref<DisplayObject> tooltip = std::exchange(_tooltip, nullptr)) {
        tooltip->removeFromParent(true);
    }
}

}  // namespace game::dialogs
