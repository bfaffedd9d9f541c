/*
 * Fills a scrolling strip with the friends' scores for one level. initFriends() asks for the top,
 * and an event brings the rows, which replace the tiles of the strip. The index of the player's
 * own row is noted on the way and decides how far the strip is scrolled. The layout step runs
 * again after a change of template, because the direction of the strip and the size of its tiles
 * are read from the template's elements. The state of the login decides, apart from all this,
 * which of the two buttons is offered.
 */
#include "dialogs/friends/FriendsTopPanel.h"

#include <algorithm>

#include "dialogs/friends/FriendTopItem.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/tops/LevelTopHelper.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

using player::LevelTopEvent;
using player::SocialApi;
using services::T;

namespace {

/// Builds its entry when it first comes into view.
class FriendTopTile : public ui::ScrollableItem {
public:
    FriendTopTile(LevelKind kind, player::FriendTopData row) : _kind(kind), _row(std::move(row)) {}

    // The entry is kept when the tile goes out of view, so it is built at most once; later calls
    // only tell it that it is in view again.
    void show() override {
        ScrollableItem::show();
        if (!_entry) {
            _entry = make<FriendTopItem>(_kind);
            _entry->setContent(_row);
            addChild(_entry);
        }
        _entry->setInView(true);
    }

    void hide() override {
        ScrollableItem::hide();
        if (_entry) {
            _entry->setInView(false);
        }
    }

private:
    LevelKind _kind;
    player::FriendTopData _row;
    // Null until the first show(), so hide() has to check it.
    Ref<FriendTopItem> _entry;
};

}  // namespace

const ClassInfo& FriendsTopPanel::info() {
    static const ClassInfo info = ClassInfo::of<FriendsTopPanel, UIOrientation>("dialogs.FriendsTopPanel")
                                      .bind(&FriendsTopPanel::_buttonInvite, "ButtonInvite")
                                      .bind(&FriendsTopPanel::_buttonFBConnect, "ButtonFbConnect")
                                      .bind(&FriendsTopPanel::_tfTitle, "tfFriends")
                                      .bind(&FriendsTopPanel::_tfConnect, "tfConnect")
                                      .bind(&FriendsTopPanel::_emptyTop, "EmptyTop")
                                      .bind(&FriendsTopPanel::_scrollController, "ContainerItems")
                                      .bind(&FriendsTopPanel::_item1, "ContainerItem_1")
                                      .bind(&FriendsTopPanel::_item2, "ContainerItem_2");
    return info;
}

void FriendsTopPanel::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates(ui::TemplateVariants::both(nameForKind(_kind, "topList", "topListBoss", "topListHard")));
}

void FriendsTopPanel::dispose() {
    // The listener goes first, so that no update of the top reaches the panel while the base class
    // takes it apart.
    _hearingTheTop.release();
    UIOrientation::dispose();
}

void FriendsTopPanel::onUIInitialized() {
    _tfTitle->setText(T::domainText("gameStartDialog_friendsTop", "txtTitle"));
    _buttonInvite->setLabel(T::domainText("gameStartDialog_friendsTop", "btnAsk"));
    _buttonInvite->addEventListener(display::Event::TRIGGERED, {this, &FriendsTopPanel::onInviteButtonClick});
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &FriendsTopPanel::onFacebookConnectDialogClosed});
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setSpringDirections(0, 0.15F, 0, 0.15F);
    updateFacebookLoginButton();
}

void FriendsTopPanel::onTemplateChanged() {
    _scrollController->updateScrollSize();
    _scrollController->setHasClipRect(true);
    // The tiles take a size from the viewport, so this comes after the scroll size has been
    // brought up to date.
    updateItemsPositions();
}

void FriendsTopPanel::initFriends() {
    // Listening begins before the request, so that an answer given within makeTopForLevel() is
    // heard too. A further call, after the connect dialog, assigns the same hold again instead of
    // keeping a second one.
    _hearingTheTop =
        eventDispatcher().listen(LevelTopEvent::CURRENT_TOP_UPDATED, {this, &FriendsTopPanel::topUpdateHandler});
    player::LevelTopHelper::getInstance().makeTopForLevel(_level, MAX_FRIENDS_COUNT);
}

void FriendsTopPanel::topUpdateHandler(LevelTopEvent& event) {
    const std::vector<player::FriendTopData>& rows = event.rows;
    _scrollController->clearContent();
    // Stays 0 if no row is the player's own, or if that row lies beyond the first
    // MAX_FRIENDS_COUNT; the strip then starts at its first entry.
    _indexOfPlayer = 0;
    for (int i = 0; i < std::min<int>(static_cast<int>(rows.size()), MAX_FRIENDS_COUNT); ++i) {
        _scrollController->addItem(make<FriendTopTile>(_kind, rows[i]));
        if (rows[i].socialId == shell::Repository::getInstance()->socialUser.userId) {
            _indexOfPlayer = i;
        }
    }
    updateItemsPositions();
}

// Lays out the tiles from the two placeholders of the template: if the second stands to the right
// of the first, the strip is a row, otherwise a column. Up to three entries stay in front of the
// player's own. With index 7 and a pitch of (120, 0), first is 4 and the strip scrolls to (480,
// 0); with index 2 the difference is negative and max() keeps it at the start.
void FriendsTopPanel::updateItemsPositions() {
    constexpr int ENTRIES_BEFORE_PLAYER = 3;
    const Point pitch{_item2->x() - _item1->x(), _item2->y() - _item1->y()};
    const bool isRow = pitch.x > 0;
    const Rectangle& viewport = _scrollController->viewPort();
    for (const auto& tile : _scrollController->tiles()) {
        // Along the strip a tile is as long as the pitch, across it the tile fills the viewport.
        tile->setTileSize(isRow ? pitch.x : viewport.width, isRow ? viewport.height : pitch.y);
    }
    // A row may hold as many tiles as can be listed, so it doesn't wrap into a second one.
    _scrollController->setMaxPerRow(isRow ? MAX_FRIENDS_COUNT : 1);
    const auto first = static_cast<float>(std::max(0, _indexOfPlayer - ENTRIES_BEFORE_PLAYER));
    _scrollController->setPosition({first * pitch.x, first * pitch.y});
    // A strip that is still waiting for its rows counts as empty too.
    _emptyTop->setVisible(_scrollController->tiles().empty());
}

// Shows exactly one of the two buttons: login for a mobile player who isn't logged in, invite for
// everyone else. It must run again whenever the login may have changed.
void FriendsTopPanel::updateFacebookLoginButton() {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    const bool offersLogin = config.isMobile() && !SocialApi::getInstance().isLoginedIn();
    _buttonFBConnect->setVisible(offersLogin);
    _buttonInvite->setVisible(!offersLogin);
    const bool namesBothNetworks =
        !config.isSocialNetworkFacebookAllowedOnly() && SocialApi::getInstance().knowsSeveralNetworks();
    _tfConnect->setText(
        T::domainText("common", namesBothNetworks ? "textLoginOKForProgress" : "textLoginFBForProgress"));
    _tfConnect->setVisible(offersLogin);
}

void FriendsTopPanel::onFacebookConnectDialogClosed() {
    // The connect dialog may outlast the panel, whose elements mustn't be touched after dispose().
    // The top is asked for again because a login can change which friends are known.
    if (!disposed()) {
        updateFacebookLoginButton();
        initFriends();
    }
}

void FriendsTopPanel::onInviteButtonClick(display::Event& /*event*/) {
    const std::string network = SocialApi::getInstance().networkCode();
    if (network == player::NetworkCodes::FB || network == player::NetworkCodes::FB_INSTANT) {
        SocialApi::getInstance().showInviteBox();
    } else {
        player::GiftHelper::getInstance().openFriendListDialog(make<player::FriendsListParams>(false));
    }
}

}  // namespace game::dialogs
