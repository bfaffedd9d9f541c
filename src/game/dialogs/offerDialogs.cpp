/*
 * Binds two families of dialogs to their keys. The first holds the offers, such as the daily
 * bonus, the sales and the piggy bank; the second holds the account and friends dialogs. In
 * several rows the class name and the key name have little in common, so follow the row and not
 * the name.
 */
#include "dialogs/account/AccountSyncDialog.h"
#include "dialogs/account/AppRateDialog.h"
#include "dialogs/account/SocialNetworkConnectDialog.h"
#include "dialogs/daily_bonus/DailyBonusDialog.h"
#include "dialogs/friends/DovizudivFriendsListDialog.h"
#include "dialogs/friends/FriendsInviteDialog.h"
#include "dialogs/friends/SendLivesDialog.h"
#include "dialogs/offers/ActionManyStatesDialog.h"
#include "dialogs/offers/GameChangeDialog.h"
#include "dialogs/offers/NewPayerPromotionDialog.h"
#include "dialogs/offers/UnlimitedLifeExpiredDialog.h"
#include "dialogs/offers/WelcomeBackDialog.h"
#include "dialogs/offers/piggyBankDialogs.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"

namespace game::app {

void registerOfferDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::DailyBonusDialog>(player::DAILY_BONUS_DIALOG);
    // The winter sale uses a class whose name does not mention it. UniversalActionDialog in the
    // next row has no include of its own name and comes in through a header above.
    manager.registerDialog<dialogs::ActionManyStatesDialog>(player::WINTER_SALE_DIALOG);
    manager.registerDialog<dialogs::UniversalActionDialog>(player::SPECIAL_OFFER_DIALOG);
    // SALE_FREE_DIALOG leads to the promotion for new payers.
    manager.registerDialog<dialogs::NewPayerPromotionDialog>(player::SALE_FREE_DIALOG);
    manager.registerDialog<dialogs::WelcomeBackDialog>(player::WELCOME_BACK_DIALOG);
    manager.registerDialog<dialogs::UnlimitedLifeExpiredDialog>(player::UNLIMITED_LIFE_EXPIRED_DIALOG);
    // No include is named after any one of the three piggy bank classes; piggyBankDialogs.h is the
    // one to look in.
    manager.registerDialog<dialogs::PiggyBankBuyDialog>(player::PIGGY_BANK_BUY_DIALOG);
    manager.registerDialog<dialogs::PiggyBankInfoDialog>(player::PIGGY_BANK_INFO_DIALOG);
    manager.registerDialog<dialogs::PiggyBankProgressDialog>(player::PIGGY_BANK_PROGRESS_DIALOG);
    manager.registerDialog<dialogs::GameChangeDialog>(player::GAME_CHANGE_DIALOG);

    manager.registerDialog<dialogs::AppRateDialog>(player::GAME_RATE_DIALOG);
    manager.registerDialog<dialogs::SocialNetworkConnectDialog>(player::SOCIAL_NETWORK_CONNECT_DIALOG);
    manager.registerDialog<dialogs::AccountSyncDialog>(player::ACCOUNT_SYNC_DIALOG);
    manager.registerDialog<dialogs::FriendsInviteDialog>(player::FRIENDS_INVITE_DIALOG);
    manager.registerDialog<dialogs::DovizudivFriendsListDialog>(player::FRIENDS_LIST_DIALOG);
    manager.registerDialog<dialogs::SendLivesDialog>(player::FRIENDS_SEND_LIVES_DIALOG);
}

}  // namespace game::app
