/*
 * Builds the blocks that present one billing offer each and report the player's choice through a
 * callback. construct() loads the template first, then fills in the rewards and finally the
 * button, since both need the bound fields. The plain block calls back as soon as it is tapped.
 * The asking block replaces the button logic and puts a login or a friend request before the
 * callback, with a wait screen and a time limit around the request.
 */
#include "dialogs/level_lost/ItemBonusMoves.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "match3/boosters/BoosterNames.h"
#include "platform/tween/Delayed.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/images/IRewardsIconHelper.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using assets::CoreLoaderBase;
using match3::BoosterNames;
using services::T;

const ClassInfo& ItemBonusMoves::info() {
    using enum ClassInfo::Need;
    // The optional parts differ between templates. Whether the booster's container was found is
    // what showsBooster() reports.
    static const ClassInfo info = ClassInfo::of<ItemBonusMoves, UIConstructor>("dialogs.ItemBonusMoves")
                                      .bind(&ItemBonusMoves::_tfMoves, "tfExtraMoves")
                                      .bind(&ItemBonusMoves::_tfMovesCount, "tfMovesCount")
                                      .bind(&ItemBonusMoves::_buttonBuy, "ButtonBuy")
                                      .bind(&ItemBonusMoves::_buttonBuySale, "ButtonBuySale", Optional)
                                      .bind(&ItemBonusMoves::_videoButton, "ButtonVideo", Optional)
                                      .bind(&ItemBonusMoves::_containerBonusBooster, "ContainerBonusBooster", Optional)
                                      .bind(&ItemBonusMoves::_tfBoosterCount, "tfBoosterCount", Optional);
    return info;
}

ItemBonusMoves::ItemBonusMoves(const char* templateName, Ref<player::BillingItem> offer, bool showVideoAdv,
                               Callback onChosen)
    : _callback(std::move(onChosen)),
      _templateName(templateName),
      _billingItem(std::move(offer)),
      _showVideoAdv(showVideoAdv) {}

void ItemBonusMoves::construct() {
    UIConstructor::construct();
    setName(_templateName);
    setAtlases(CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::DIALOGS, _templateName));
    initTouch();
    _tfMoves->setText(T::domainText("gameLoseDialog", "txtExtraMoves"));
    showRewards();
    showButton();
}

// The first reward of moves sets the number, and later ones don't change it. For asked moves the
// number comes from the game config and not from the reward. Boosters are drawn only if the
// template has a container for them.
void ItemBonusMoves::showRewards() {
    std::optional<int> moves;
    for (const player::Reward& reward : _billingItem->rewards()) {
        if (!moves && reward.name == BoosterNames::BONUS_MOVES) {
            moves = reward.count;
        } else if (!moves && reward.name == BoosterNames::BONUS_ASKED_MOVES) {
            moves = player::M3GameConfig::instance().bonusAskedMoves;
        } else if (showsBooster() && BoosterNames::contains(BoosterNames::BOOSTERS_FIELD_LIST, reward.name)) {
            updateIcon(ui::IRewardsIconHelper::getInstance().getIcon(reward.name), _containerBonusBooster,
                       {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
            setTfObjectText(_tfBoosterCount, widgets::timesText(reward.count));
        }
    }
    // No reward of moves and a count of -1 are treated alike: the text stays as it is in the
    // template. A count of 5 is written as "+5".
    if (moves.value_or(-1) != -1) {
        _tfMovesCount->setText(fmt::format("+{}", *moves));
    }
}

void ItemBonusMoves::showButton() {
    // An offer is on sale when its old price is higher, so 90 before and 60 now picks the sale
    // button. A video offer takes the video button whatever the prices are.
    const bool isSale = _billingItem->oldPrice() > _billingItem->price();
    ui::UIButton* const shown = _showVideoAdv ? _videoButton : isSale ? _buttonBuySale : _buttonBuy;
    for (ui::UIButton* const button : {_buttonBuy, _buttonBuySale, _videoButton}) {
        setVisibleIfPresent(button, button == shown);
    }
    // Null if the template lacks the optional button that was picked.
    if (shown) {
        shown->setLabel(T::domainText("common", _showVideoAdv ? "for_movie_adv" : "play_on"));
        shown->setTfText("tfCoinsCount", fmt::format("{}", _billingItem->price()));
        shown->setTfText("tfOldPrice", fmt::format("{}", _billingItem->oldPrice()));
    }
}

const ClassInfo& ItemAskMoves::info() {
    static const ClassInfo info = ClassInfo::of<ItemAskMoves, ItemBonusMoves>("dialogs.ItemAskMoves")
                                      .bind(&ItemAskMoves::_buttonFBConnect, "ButtonFbConnect");
    return info;
}

ItemAskMoves::ItemAskMoves(Ref<player::BillingItem> offer, Callback onChosen)
    : ItemBonusMoves("MovesFreeBlock", std::move(offer), false, std::move(onChosen)) {}

// Ends a request that is still under way, so that neither the timer nor the friend's answer calls
// into a disposed block.
void ItemAskMoves::dispose() {
    if (_waitScreen) {
        stopWaiting();
    }
    ItemBonusMoves::dispose();
}

// Also runs as the callback for the closing of the connect dialog, which can come after this block
// is disposed, hence the check. Running it again swaps the login button for the asking one once
// the player has logged in.
void ItemAskMoves::showButton() {
    if (disposed()) {
        return;
    }
    // A login is demanded only on mobile.
    const bool needsLogin =
        shell::ApplicationConfig::getInstance().isMobile() && !player::SocialApi::getInstance().isLoginedIn();
    _buttonBuy->setLabel(T::domainText("common", "ask"));
    _buttonBuy->setVisible(!needsLogin);
    _buttonFBConnect->setVisible(needsLogin);
    _buttonFBConnect->touchable = false;  // it gets the block's taps, and would else get some twice
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &ItemAskMoves::showButton});
}

// The visible login button decides the path: while it is shown, a tap goes to it and asks nobody.
// Otherwise a tap sends a request, unless one is already pending. When the player is offline, this
// method is handed on as the callback, so the tap can be repeated.
void ItemAskMoves::triggered() {
    constexpr double PATIENCE_SECONDS = 30;
    if (_buttonFBConnect->visible()) {
        _buttonFBConnect->triggered();
    } else if (!_waitScreen && !player::ConnectDialog::showIfOffline({this, &ItemAskMoves::triggered})) {
        // The wait screen and the timer are set up before the request, so an answer that comes at
        // once finds both to clear.
        _waitScreen = player::holdWaitScreen(shell::WaitScreen::WithLoader);
        tween::Delayed::call(PATIENCE_SECONDS, this, &ItemAskMoves::stopWaiting);
        player::GiftHelper::getInstance().randomRequest("moves", T::text("mail_Request_Boost"),
                                                        {this, &ItemAskMoves::friendRequestCallback});
    }
}

// The waiting ends on failure too, which lets the player tap again; only success reaches the
// dialog.
void ItemAskMoves::friendRequestCallback(const Ref<player::SocialRequest>& request) {
    stopWaiting();
    if (request->succeeded()) {
        _callback(*this);
    }
}

// The common end for an answer, a timeout and disposal. The timer has to be killed: if a request
// failed after 10 seconds and the player asked again at 20, the old timer would cut the second
// wait short at 30. Removing the callback keeps an answer that arrives after the timeout from
// counting.
void ItemAskMoves::stopWaiting() {
    tween::Delayed::killCallsTo(this, &ItemAskMoves::stopWaiting);
    player::GiftHelper::getInstance().removeRequestCallback({this, &ItemAskMoves::friendRequestCallback});
    _waitScreen.release();
}

}  // namespace game::dialogs
