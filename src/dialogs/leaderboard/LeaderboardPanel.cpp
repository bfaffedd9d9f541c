/*
 * Shows one of two rankings, the friends' or the world's, and a line with the player's own place.
 * update() empties the panel and asks the helper of the selected tab; the helper's COMPLETE event
 * leads to updateFriendsTop() or updateWorldTop(), which do nothing while the other tab is
 * selected. The rows are then rebuilt as a whole from the helper's cache, or a notice stands in
 * their place. These steps share _topSelected, _user and the pointers to two special rows, which
 * clearList() resets before the rows go.
 */
#include "dialogs/leaderboard/LeaderboardPanel.h"

#include <fmt/format.h>

#include "display/tree/tweenProperties.h"
#include "net/ApiConnector.h"
#include "platform/tween/Tweens.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/Postings.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"
#include "widgets/leaderboard/LeaderboardInfoItem.h"
#include "widgets/leaderboard/LeaderboardItem.h"
#include "widgets/leaderboard/LeaderboardRewardItem.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::GameTopHelper;
using player::LeaderboardTopHelper;
using player::LeaderboardUser;
using shell::ApplicationConfig;

namespace {

// The heights serve both to size the rows and to compute scroll positions, so the two uses have to
// stay in step.
constexpr float ROW_HEIGHT = 80;
constexpr float INFO_HEIGHT = 430;
constexpr float MOVE_SECONDS = 0.2F;

std::string leaderboardText(std::string_view id) {
    return services::T::domainText("leaderboardDialog", id);
}

bool isOnline() {
    return net::ApiConnector::getInstance().online();
}

/// On a web page the player is always known to the network.
bool needsLogin() {
    return ApplicationConfig::getInstance().isMobile() && !player::SocialApi::getInstance().isLoginedIn();
}

/// A gain is the better news, and of two gains or two losses that in the world's top.
bool opensWithWorldTop() {
    // With +2 in the world the world's tab opens, whatever the friends' change is. With -3 it
    // opens only if the friends' change is 0 or a loss; a friends' gain of 1 opens the friends'
    // tab. No change in the world opens the friends' tab too.
    const int inTheWorld = LeaderboardTopHelper::getInstance().positionChanges();
    return inTheWorld > 0 || (inTheWorld < 0 && GameTopHelper::getInstance().positionChanges() < 1);
}

}  // namespace

const ClassInfo& LeaderboardPanel::info() {
    using Self = LeaderboardPanel;
    static const ClassInfo info = ClassInfo::of<Self, BaseMenuTab>("dialogs.LeaderboardPanel")
                                      .bind(&Self::_tfTitle, "tfTitle")
                                      .bind(&Self::_scrollController, "ContainerItems")
                                      .bind(&Self::_buttonFriends, "ButtonFriends")
                                      .bind(&Self::_buttonFriendsSelected, "ButtonFriends_selected")
                                      .bind(&Self::_buttonTop, "ButtonTop")
                                      .bind(&Self::_buttonTopSelected, "ButtonTop_selected")
                                      .bind(&Self::_noFriendsBlock, "NoMailBlock")
                                      .bind(&Self::_txtEmpty, "NoMailBlock.tfNoMail")
                                      .bind(&Self::_buttonInvite, "NoMailBlock.ButtonInvite")
                                      .bind(&Self::_buttonFBConnect, "ButtonFbConnect")
                                      .bind(&Self::_tfConnect, "tfConnect")
                                      .bind(&Self::_connectPicture, "ConnectPicture")
                                      .bind(&Self::_buttonInfo, "ButtonInfo")
                                      .bind(&Self::_positionPanel, "PlayerPosition")
                                      .bind(&Self::_containerAvatar, "PlayerPosition.Avatar.ContainerAvatar")
                                      .bind(&Self::_tfPlace, "PlayerPosition.tfPlace")
                                      .bind(&Self::_tfName, "PlayerPosition.tfName")
                                      .bind(&Self::_tfStarsCount, "PlayerPosition.tfStarsCount")
                                      .bind(&Self::_tfPointsCount, "PlayerPosition.tfPointsCount")
                                      .bind(&Self::_ratingLevelBg, "PlayerPosition.RatingLevelBg")
                                      .bind(&Self::_positionUp, "PlayerPosition.PositionUp")
                                      .bind(&Self::_positionUpLabel, "PlayerPosition.PositionUp.tfPlace")
                                      .bind(&Self::_positionDown, "PlayerPosition.PositionDown")
                                      .bind(&Self::_positionDownLabel, "PlayerPosition.PositionDown.tfPlace")
                                      .bind(&Self::_buttonShare, "PlayerPosition.ButtonShare");
    return info;
}

void LeaderboardPanel::initialize(const player::MapMenuTabParams* /*params*/) {
    setUpList(*_scrollController);
    _scrollController->horisontalScrollEnabled(false);
    _scrollController->addEventListener(display::Event::CHANGE, {this, &LeaderboardPanel::onScroll});
    _scrollController->addEventListener(ui::UIScrollController::RESIZE_FINISH,
                                        {this, &LeaderboardPanel::onResizeFinish});

    _buttonTop->setTabButtonSelected(_buttonTopSelected);
    _buttonTop->addOtherGroup(_buttonFriends, _buttonFriendsSelected);
    _buttonTop->start(true, {this, &LeaderboardPanel::onTabChanged});
    ui::whenClicked(this, _buttonInvite, &inviteFriends);
    ui::whenClicked(this, _buttonShare, [this] { onShareClick(); });
    ui::whenClicked(this, _buttonInfo, [this] {
        _visit.trackClick("Info");
        scrollToInfo(/*animate=*/true);
    });
    // The dialog may have logged the player in, so the list is asked for again when it closes.
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &LeaderboardPanel::update});
    _positionPanel->addEventListener(display::TouchEvent::TOUCH, {this, &LeaderboardPanel::onPositionPanelTouch});
    _positionPanel->setUseHandCursor(true);
    // Gives the button a known hidden state, from which updateInfoVisible() can later bring it in.
    hideInfoButton();

    _tfTitle->setText(leaderboardText("txtTitle"));
    _txtEmpty->setText(leaderboardText("txtEmpty"));
    _buttonFriends->setLabels(leaderboardText("btnFriends"));
    _buttonTop->setLabels(leaderboardText("btnTopPlayers"));
    _buttonShare->setLabel(leaderboardText("share"));
    _buttonInvite->setLabel(services::T::domainText("common", "invite"));

    // Both helpers are heard before update() asks one of them, so that an answer given within the
    // request isn't lost.
    _hearingFriendsTop =
        GameTopHelper::getInstance().listen(events::Event::COMPLETE, {this, &LeaderboardPanel::updateFriendsTop});
    _hearingWorldTop =
        LeaderboardTopHelper::getInstance().listen(events::Event::COMPLETE, {this, &LeaderboardPanel::updateWorldTop});
    // Set directly and not by selectTab(), since no list has been viewed yet whose share could be
    // noted.
    _topSelected = opensWithWorldTop();
    update();
    _visit.open();
}

void LeaderboardPanel::onOpen() {
    // The list may have arrived while the panel was still opening. The info button was held back
    // then, so its state is worked out again now.
    _opened = true;
    updateInfoVisible();
}

/// The player has now seen the changes of place in the lists that were shown.
void LeaderboardPanel::onDesrtoying() {
    if (_visit.isOpen()) {
        // The share of the current list has to be noted before the visit is closed.
        noteViewedPercent();
        _visit.close();
    }
    _hearingFriendsTop.release();
    _hearingWorldTop.release();
    // A list counts as shown once updateList() has filled it. Changes in a list that never arrived
    // are kept.
    if (_top.shown) {
        LeaderboardTopHelper::getInstance().resetPositionChanges();
    }
    if (_friends.shown) {
        GameTopHelper::getInstance().resetPositionChanges();
    }
}

// Choosing and loading a list.

void LeaderboardPanel::selectTab(bool top) {
    // Noted before the switch, because the rows and _topSelected still belong to the list that is
    // being left.
    noteViewedPercent();
    _topSelected = top;
    update();
}

void LeaderboardPanel::noteViewedPercent() {
    if (!_scrollController->tiles().empty()) {
        _visit.noteViewed(_topSelected ? TOP_LIST : FRIENDS_LIST, _scrollController->getViewedPercent());
    }
}

/// The panel is emptied first, so that the other list doesn't stand under this tab while the server is slow.
void LeaderboardPanel::update() {
    _buttonTop->setIsSelected(_topSelected);
    // A list can be shared once while the panel lives; the flag is kept for each list, so changing
    // tabs doesn't enable the button again.
    _buttonShare->setEnabled(!selectedList().shared);
    clearList();
    // The requested list starts at its top. An event that comes without update() passes only
    // through clearList(), and so keeps the player's position.
    _scrollController->setPosition({});
    updateUser(std::nullopt, 0);
    if (_topSelected) {
        LeaderboardTopHelper::getInstance().leaderboard();
    } else {
        GameTopHelper::getInstance().friendsTop();
    }
}

/// Tells the player what is missing for the selected list: the connection or, for the friends' top, a login.
bool LeaderboardPanel::checkConnected() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    // The world's top needs only a connection, the friends' top a login as well where needsLogin()
    // asks for one.
    if (isOnline() && (_topSelected || !needsLogin())) {
        return true;
    }
    const bool offersOk =
        !config.isSocialNetworkFacebookAllowedOnly() && player::SocialApi::getInstance().knowsSeveralNetworks();
    setTfObjectText(_tfConnect, isOnline() ? leaderboardText(offersOk ? "connectToOk" : "connectToFacebook")
                                           : services::T::domainText("connectDialog", "need_connect"));
    _connectPicture->setVisible(true);
    // Offline a login couldn't succeed, so only the text and the picture are shown.
    _buttonFBConnect->setVisible(isOnline());
    updateUser(std::nullopt, 0);
    return false;
}

void LeaderboardPanel::updateFriendsTop(events::Event& /*event*/) {
    if (_topSelected) {
        return;
    }
    // The position is taken before the rows are removed, and given back to the new rows below.
    const Point position = clearList();
    if (!checkConnected()) {
        return;
    }
    const GameTopHelper& top = GameTopHelper::getInstance();
    updateUser(top.userInfo(), top.positionChanges());
    // Fewer than two rows make no ranking among friends, so the invitation takes the place of the
    // list, as it does when there is no cache.
    if (const auto& users = top.friendsLeaderboardCache(); users && users->size() >= 2) {
        updateList(*users, position);
    } else {
        _noFriendsBlock->setVisible(true);
    }
}

void LeaderboardPanel::updateWorldTop(events::Event& /*event*/) {
    if (!_topSelected) {
        return;
    }
    const Point position = clearList();
    if (!checkConnected()) {
        return;
    }
    const LeaderboardTopHelper& top = LeaderboardTopHelper::getInstance();
    updateUser(top.userInfo(), top.positionChanges());
    // Without rows the list stays hidden, as clearList() left it, and the player's line stands
    // alone.
    if (const auto& users = top.leaderboardCache(); users && !users->empty()) {
        updateList(*users, position);
    }
}

/// Without the server's row, the line shows what the device knows.
void LeaderboardPanel::updateUser(const std::optional<LeaderboardUser>& user, int positionChange) {
    constexpr float AVATAR_SIZE = 100;
    const player::M3User& own = player::M3User::instance();
    // updateList() finds the player's row by this value and sharing takes the place from it, so
    // updateUser() has to run before the rows are built.
    _user = user;
    _buttonShare->setVisible(user.has_value());
    _tfPlace->setText(user ? std::to_string(user->position) : "?");
    _tfName->setText(user ? user->name : shell::Repository::getInstance()->socialUser.getFullName());
    _tfStarsCount->setText(std::to_string(user ? user->totalStars : own.starsCount()));
    _tfPointsCount->setText(std::to_string(user ? user->avgScore : own.avgScore()));

    // A gain needs its plus sign written out, while a loss brings its own minus: 3 gives "+3" and
    // -2 gives "-2". Both labels are filled, and the sign decides which arrow is seen; at 0
    // neither is, nor their background.
    _positionUpLabel->setText(fmt::format("+{}", positionChange));
    _positionDownLabel->setText(std::to_string(positionChange));
    _positionUp->setVisible(positionChange > 0);
    _positionDown->setVisible(positionChange < 0);
    _ratingLevelBg->setVisible(positionChange != 0);

    // Each call adds a new loader, so the earlier one has to go first, or the pictures would pile
    // up.
    _containerAvatar->removeChildren(0, -1, true);
    _containerAvatar->addChild(make<widgets::AvatarLoader>(user ? user->photo : "", AVATAR_SIZE, AVATAR_SIZE));
}

// The rows.

/// Hides the list, and all that can stand in its place. Returns how far it was scrolled.
Point LeaderboardPanel::clearList() {
    const Rectangle seen = _scrollController->currentPosition();
    // Both point into rows that are about to be removed, and would dangle if they were kept.
    _meTile = nullptr;
    _revardItem = nullptr;
    _scrollController->clearContent();
    _scrollController->repositionItems();
    _scrollController->setVisible(false);
    _noFriendsBlock->setVisible(false);
    _buttonFBConnect->setVisible(false);
    _tfConnect->setVisible(false);
    _connectPicture->setVisible(false);
    return {seen.x, seen.y};
}

/// The reward for reaching a place stands right under that place, or after all players where fewer are listed, until
/// the player has collected it.
void LeaderboardPanel::updateList(const std::vector<LeaderboardUser>& users, Point position) {
    constexpr int LAST_REWARDED_PLACE = 100;
    for (const LeaderboardUser& user : users) {
        // The reward of the place before is added ahead of each player, so it lands under that
        // place: the reward for place 3 comes just before the player at position 4. This relies on
        // positions that run 1, 2, 3 in the order of the list.
        addRewardRow(user.position - 1);
        DisplayObject* const row = addRow(make<widgets::LeaderboardItemContainer>(user, _scrollItemsPool), ROW_HEIGHT);
        if (_user && user.socialId == _user->socialId) {
            _meTile = row;
        }
    }
    // Takes up where the loop above ended. With 5 players it adds the rewards for places 5 to 100
    // after the last of them; with 100 players only place 100 is left, and with more the loop
    // doesn't run.
    for (int place = static_cast<int>(users.size()); place <= LAST_REWARDED_PLACE; ++place) {
        addRewardRow(place);
    }
    // The info row must stay last, because scrollToInfo() and updateInfoVisible() look for it at
    // the end of the content.
    addRow(make<widgets::LeaderboardInfoItem>(_topSelected), INFO_HEIGHT);
    // The rows get their places before the old position is applied, and the viewed share is reset
    // after that, so that the jump isn't taken for the player's scrolling.
    _scrollController->repositionItems();
    _scrollController->setPosition(position);
    _scrollController->resetViewedInfo();
    _scrollController->setVisible(true);
    // Tells onDesrtoying() that the changes of place in this list may be cleared.
    selectedList().shown = true;
    updateInfoVisible();
}

// The returned pointer doesn't own the row. It serves to read the row's place later, and mustn't
// be used after clearList().
display::DisplayObject* LeaderboardPanel::addRow(const ui::UIGridScrollController::Tile& row, float height) {
    row->setTileSize(_scrollController->viewPort().width, height);
    _scrollController->addItem(row);
    return &row->asDisplayObject();
}

void LeaderboardPanel::addRewardRow(int place) {
    const Ref<player::LeaderboardQuest>& quest = player::M3User::instance().leaderboardQuest();
    // Rewards belong to the world's top alone. A place without a task, or with one already
    // collected, adds no row.
    if (const auto task = _topSelected && quest ? quest->getTaskByNeed(place) : nullptr; task && !task->rewarded) {
        DisplayObject* const row = addRow(make<widgets::LeaderboardRewardItem>(*task), ROW_HEIGHT);
        // Keeps the first reward row, the one nearest the top, as the target of
        // scrollToRevardItem().
        _revardItem = _revardItem ? _revardItem : row;
    }
}

// Scrolling.

void LeaderboardPanel::scrollToRevardItem() {
    if (_revardItem) {
        // Leaves 215 units, half the height of the info row, above the reward, so that the rows
        // before it can be seen too.
        _scrollController->setPosition({_revardItem->x(), _revardItem->y() - INFO_HEIGHT / 2});
    }
}

void LeaderboardPanel::onPositionPanelTouch(display::TouchEvent& event) {
    // The share button lies within the panel, so a touch on it is left out; otherwise sharing
    // would also scroll the list. Without a row of the player's own there is nowhere to go.
    if (_meTile && event.getTouch(_positionPanel, display::TouchPhase::ENDED) && !event.getTouch(_buttonShare)) {
        // Brings the lower edge of the player's row to the middle of the view: a row at 1600 in a
        // view 600 high gives 1600 + 80 - 300 = 1380, and its lower edge at 1680 then stands 300
        // below the top of the view.
        const float y = _meTile->y() + ROW_HEIGHT - _scrollController->viewPort().height / 2;
        _scrollController->setPosition({0, y}, true, MOVE_SECONDS);
    }
}

void LeaderboardPanel::scrollToInfo(bool animate) {
    // Aims at the very end of the content, and relies on the scroll controller to stop at the last
    // full view.
    _scrollController->setPosition({0, _scrollController->getContentBounds().height}, animate, MOVE_SECONDS);
}

void LeaderboardPanel::onResizeFinish(display::Event& /*event*/) {
    hideInfoButton();
    // The rows took their width from the old viewport, so the list is asked for and built anew.
    // The scrolling comes afterwards, because update() moves the list to its top.
    update();
    if (keepsInfoInView && _infoWasInView) {
        scrollToInfo(/*animate=*/false);
    }
}

void LeaderboardPanel::hideInfoButton() {
    // A movement still under way would otherwise overwrite the values set here.
    tween::Tweens::killTweensOf(_buttonInfo);
    // Measured from the place in the template and not from the current one, so that repeated calls
    // don't push the button further down.
    _buttonInfo->setY(_buttonInfo->templateLayer->y + _buttonInfo->height());
    _buttonInfo->setAlpha(0);
    _buttonInfo->touchable = false;
}

/// The info button is offered until half of the info row is in view.
void LeaderboardPanel::updateInfoVisible() {
    constexpr double SHOW_DELAY = 0.4;
    const Rectangle seen = _scrollController->currentPosition();
    const bool hasRows = !_scrollController->tiles().empty();
    // With content 3000 high the limit is 3000 - 215 = 2785: a view that ends at 2700 still offers
    // the button, one that ends at 2800 doesn't.
    _infoInView = hasRows && seen.bottom() >= _scrollController->getContentBounds().height - INFO_HEIGHT / 2;
    const bool show = _opened && hasRows && !_infoInView;
    // The touchable flag doubles as the state the button is in or moving to. Calls that change
    // nothing return here, so they don't start the movement over.
    if (show == _buttonInfo->touchable) {
        return;
    }
    _buttonInfo->touchable = show;
    tween::Tweens::killTweensOf(_buttonInfo);
    const float y = _buttonInfo->templateLayer->y + (show ? 0 : _buttonInfo->height());
    // Only the appearance waits; the button leaves at once. If the state changes during the wait,
    // the next call ends this tween before it has begun to move.
    tween::to(_buttonInfo, MOVE_SECONDS, {{display::Y, y}, {display::ALPHA, show ? 1.0 : 0.0}})
        .delay(show ? SHOW_DELAY : 0);
}

// Sharing.

void LeaderboardPanel::onShareClick() {
    // The connect dialog gets this same method as its callback, so that the sharing can be taken
    // up again from the start. Without the server's row there is no place to post.
    if (player::ConnectDialog::showIfOffline({this, &LeaderboardPanel::onShareClick}) || !_user) {
        return;
    }
    if (needsLogin()) {
        // Acts as a click on the login button and ends here; the post isn't sent by itself after
        // the login.
        _buttonFBConnect->triggered();
        return;
    }
    _post.post(player::Postings::getLeaderboardPosting(_user->position, !_topSelected), "post_ldrboard",
               {this, &LeaderboardPanel::onPostingEnded});
    _visit.trackClick("Share");
}

void LeaderboardPanel::onPostingEnded(bool published) {
    // A post that wasn't published leaves the button enabled, so the player can try again.
    if (published) {
        selectedList().shared = true;
        _buttonShare->setEnabled(false);
    }
}

}  // namespace game::dialogs
