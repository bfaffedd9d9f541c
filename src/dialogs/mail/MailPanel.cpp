/*
 * Keeps a list of tiles in step with the mail manager's list. initialize sets up the controls,
 * subscribes to the end of the load and then asks for the mail. onMailLoaded and unfreeze both
 * lead to updateTiles, which refreshes the tiles in place or builds them anew. While a gift flies,
 * _freeze holds the list still, and _taken keeps gifts that are still being taken from being
 * offered again.
 */
#include "dialogs/mail/MailPanel.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "player/social/SocialApi.h"
#include "player/social/mail/MailManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::MailManager;
using services::T;

const ClassInfo& MailPanel::info() {
    using Self = MailPanel;
    static const ClassInfo info = ClassInfo::of<Self, BaseMenuTab>("dialogs.MailPanel")
                                      .bind(&Self::_tfTitle, "tfTitle")
                                      .bind(&Self::_scrollController, "ContainerItems")
                                      .bind(&Self::_noMailBlock, "NoMailBlock")
                                      .bind(&Self::_txtEmpty, "NoMailBlock.tfNoMail")
                                      .bind(&Self::_buttonInvite, "NoMailBlock.ButtonInvite")
                                      .bind(&Self::_buttonFBConnect, "ButtonFbConnect")
                                      .bind(&Self::_txtConnect, "tfConnect")
                                      .bind(&Self::_connectPicture, "ConnectPicture");
    return info;
}

void MailPanel::initialize(const player::MapMenuTabParams* /*params*/) {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    // The text for OK is used only if several networks are known and Facebook isn't the sole one
    // allowed. MailDialogTile::answerRequest chooses its login dialog by the same two conditions.
    const bool offersOk =
        !config.isSocialNetworkFacebookAllowedOnly() && player::SocialApi::getInstance().knowsSeveralNetworks();
    _tfTitle->setText(T::domainText("mailDialog", "txtTitle"));
    _txtConnect->setText(T::domainText("common", offersOk ? "textLoginOKForProgress" : "textLoginFBForProgress"));
    _buttonInvite->setLabel(T::domainText("mailDialog", "btnInvite"));
    ui::whenClicked(this, _buttonInvite, &inviteFriends);
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &MailPanel::updateUIForMobileFacebook});
    setUpList(*_scrollController);

    MailManager& mail = MailManager::getInstance();
    // Listening begins before checkMail, so that a load that completes at once is heard too.
    _hearingMail = mail.listen(MailManager::MAIL_LOAD_COMPLETE, {this, &MailPanel::onMailLoaded});
    mail.checkMail();
    mail.showed = true;
    updateUIForMobileFacebook();
}

void MailPanel::onMailLoaded(events::Event& /*event*/) {
    _loaded = true;
    // An id is dropped once the manager no longer reports its mail as being taken. If that mail is
    // still in the list after this load, it is offered again.
    std::erase_if(_taken, [](int mailId) { return !MailManager::getInstance().isBeingTaken(mailId); });
    updateTiles();
}

void MailPanel::updateTiles() {
    // Marking comes before the check of _freeze, so mail that arrives during a flight is marked
    // too.
    MailManager::getInstance().markAllAsRed();
    // Nothing is lost by leaving here, because unfreeze calls this method again when the flight
    // ends.
    if (_freeze) {
        return;
    }
    std::vector<Ref<player::MailData>> offered = MailManager::getInstance().list();
    std::erase_if(offered, [this](const Ref<player::MailData>& mail) { return _taken.contains(mail->mailId); });
    // The tiles are kept only if the offered mails match theirs in number and order. Tiles for A
    // and B stay while A and B are offered; once A is taken, only B is offered and the list is
    // built anew.
    if (std::ranges::equal(offered, _tiles, {}, {}, &MailDialogTile::mail)) {
        // The same tiles stay, because a finger may be on one of their buttons.
        std::ranges::for_each(_tiles, &MailDialogTile::update);
    } else {
        createTiles(offered);
    }
    updateUIForMobileFacebook();
}

void MailPanel::createTiles(const std::vector<Ref<player::MailData>>& offered) {
    // Read before the list is cleared, because by default this is the current scroll position, to
    // which the new list is returned below.
    const float position = positionAfterUpdate();
    _scrollController->clearContent();
    _tiles.clear();
    for (const Ref<player::MailData>& mail : offered) {
        _tiles.push_back(createTile(mail, {this, &MailPanel::showRewards}));
        _tiles.back()->setName("mail_" + std::to_string(mail->mailId));
        _scrollController->addItem(_tiles.back());
    }
    _scrollController->repositionItems();
    _scrollController->setPosition({0, position});
}

Ref<MailDialogTile> MailPanel::createTile(const Ref<player::MailData>& mail, MailDialogTile::RewardsShow show) const {
    constexpr float OVERLAP = 5;
    const auto tile = make<MailDialogTile>(mail, std::move(show));
    // A tile that is 100 high is given a height of 95, so that the next one covers its last 5.
    tile->setTileSize(tile->tileBounds.width, tile->tileBounds.height - OVERLAP);
    return tile;
}

/// An empty mailbox offers a phone's player to log in, and anybody else to invite friends.
void MailPanel::updateUIForMobileFacebook() {
    const bool isMobile = shell::ApplicationConfig::getInstance().isMobile();
    // Off mobile, an empty list counts as an empty mailbox only after a load, so the invitation
    // doesn't show up while the mail is still on its way. On mobile it counts at once, which
    // brings up either the login offer or the block with the loading text.
    const bool isEmpty = MailManager::getInstance().list().empty() && (_loaded || isMobile);
    const bool offersLogin = isEmpty && isMobile && !player::SocialApi::getInstance().isLoginedIn();
    _noMailBlock->setVisible(isEmpty && !offersLogin);
    // A lost connection outranks the state of the load: offline, the text says so even if mail was
    // loaded earlier.
    _txtEmpty->setText(T::domainText("mailDialog", !net::ApiConnector::getInstance().online() ? "txtNoConnection"
                                                   : _loaded                                  ? "txtEmpty"
                                                                                              : "txtLoading"));
    _buttonFBConnect->setVisible(offersLogin);
    _txtConnect->setVisible(offersLogin);
    _connectPicture->setVisible(offersLogin);
    _scrollController->setVisible(!isEmpty);
}

// The tile calls this before takeMail. Noting the id now means that updateTiles leaves the mail
// out after the flight, even if the manager's list still holds it.
void MailPanel::showRewards(const player::MailData& mail, const widgets::RewardAnimationData& gift) {
    _freeze = true;
    _taken.insert(mail.mailId);
    widgets::RewardEffectsLayer::getInstance().showRewards(
        {gift}, {.panelsUpdated = true, .onComplete = {this, &MailPanel::unfreeze}});
}

void MailPanel::unfreeze() {
    _freeze = false;
    // The flight belongs to the effects layer and can outlast the panel, whose tiles must then be
    // left alone.
    if (!disposed()) {
        updateTiles();
    }
}

}  // namespace game::dialogs
