/*
 * Builds a table of dialogs about offers, bonuses, accounts and friends, together with the state
 * that they are shown in. A row names a dialog and may add a function that makes its parameters
 * and a step that prepares the game through its singletons. The table is filled at program start,
 * before there is a game, so the helpers only hand over functions, and the real work is done when
 * these are called.
 */
#include <fmt/format.h>

#include "platform/base/Json.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/social/UserRepository.h"
#include "player/time/TimeUtil.h"
#include "player/user/DailyBonusData.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/sampleEvents.h"

namespace game::test {
namespace {

// The returned function holds copies of both arguments, because it is called long after this one
// has ended.
auto runningSale(std::string type, double days) {
    return [=](EmptyGame& game) {
        game.openStore();
        // Times are in milliseconds: 2.5 days add 216,000,000 to the server's time. With 0 days
        // the field stays 0 and gets no time at all.
        const double expires = days > 0 ? player::TimeUtil::instance().serverTimeMs() + days * 86'400'000 : 0;
        player::User::instance().billingAction()->parse(
            Value::map({{"actionId", 1}, {"itemId", "sale_pack"}, {"actionType", type}, {"expires", expires}}));
    };
}

DialogRow comebackRow(std::string item) {
    // The item is looked up when the sample is made. Doing it here at once would ask the item
    // manager during static initialisation.
    const auto sample = [item] {
        const auto params = make<player::WelcomeBackWindowParams>();
        params->action =
            player::BillingAction::fakeComebackOffer(player::BillingItemManager::getInstance().getItemById(item));
        return params;
    };
    // The item's id doubles as the variant, which keeps the three rows of this dialog apart.
    return {.sample = {player::WELCOME_BACK_DIALOG, sample}, .variant = item, .prepare = &EmptyGame::openStore};
}

auto friendsWithQuest(bool isCompleted) {
    return [=](EmptyGame& /*game*/) {
        // The last field is true for names that start with a letter after Q: Rosa, Tom and Vera,
        // but not Pia or Oscar.
        for (const char* const name : {"Rosa", "Tom", "Vera", "Ilya", "Nina", "Oscar", "Maximiliana", "Pia", "Lev"}) {
            player::UserRepository::getInstance().registerUser({name, name, "Meadow", "", name[0] > 'Q'}, true);
        }
        // The format string needs the braces of the JSON doubled, and the bool is written as true
        // or false, which is valid JSON. Rosa, the invited friend, is one of the users registered
        // above.
        player::M3User::instance().inviteInstallQuest()->parse(*readJson(fmt::format(
            R"({{"rewards": [{{"name": "makeSuper", "count": 3}}],
                 "tasks": [{{"id": 1, "invitedFriends": ["Rosa"], "completed": {}}}]}})",
            isCompleted)));
    };
}

Ref<player::FriendsListParams> sampleFriendsList() {
    const auto params = make<player::FriendsListParams>();
    params->reference = "send";
    return params;
}

Ref<player::AccountSyncDialogParams> sampleAccount() {
    const auto params = make<player::AccountSyncDialogParams>();
    params->user = {.userId = "1042", .firstName = "Alex", .level = 42};
    params->isWarning = true;
    // The farm's level of 3 stands apart from the user's level of 42.
    params->rawResponse =
        *readJson(R"({"response": {"builderSync": {"farmLevel": 3, "xp": 20, "farmMoney": 2500, "farmStars": 12}}})");
    return params;
}

/// The player has got further than this account.
Ref<player::AccountSyncDialogParams> samplePoorerAccount() {
    // The sample is made anew on each call, so changing its level from 42 to 0 doesn't reach the
    // row that uses sampleAccount directly.
    const auto params = sampleAccount();
    params->user.level = 0;
    return params;
}

void listOtherGames(EmptyGame& /*game*/) {
    // The games are set as a string of JSON, not as a parsed value. Of the four, only the first
    // has priority.
    Value(shell::ApplicationConfig::getInstance().config())
        .set("relativeGames", R"({"a": {"enabled": true, "priority": true}, "b": {"enabled": true},
                                  "c": {"enabled": true}, "d": {"enabled": true}})");
}

// A dialog that is listed again gets a variant, such as the friends list, whose quest is open in
// one row and completed in the row named "reward".
const DialogRows OFFER_ROWS{
    {.sample = {player::DAILY_BONUS_DIALOG},
     .closeButton = "",
     .prepare = [](EmptyGame&) { player::M3User::instance().dailyBonus()->current = 3; }},
    {.sample = {player::WINTER_SALE_DIALOG}, .prepare = runningSale("Halloween", 2.5)},
    {.sample = {player::SPECIAL_OFFER_DIALOG}, .prepare = runningSale("FirstPayment", 0)},
    {.sample = {player::SALE_FREE_DIALOG}, .prepare = &EmptyGame::openStore},
    comebackRow("comeback_lives"),
    comebackRow("comeback_gift"),
    comebackRow("sale_pack"),
    {.sample = {player::UNLIMITED_LIFE_EXPIRED_DIALOG}, .closesOnBack = true, .prepare = &EmptyGame::openStore},
    {.sample = {player::PIGGY_BANK_BUY_DIALOG}, .prepare = [](EmptyGame&) { runEvent("e_piggy_bank", 900); }},
    {.sample = {player::PIGGY_BANK_INFO_DIALOG}, .closeButton = "TopRightBlock.ButtonClose"},
    {.sample = {player::PIGGY_BANK_PROGRESS_DIALOG}, .closeButton = "", .closesByItself = true, .secondsToSettle = 0},
    {.sample = {player::GAME_CHANGE_DIALOG}, .prepare = listOtherGames},
    {.sample = {player::GAME_RATE_DIALOG}, .closesOnBack = true},
    {.sample = {player::SOCIAL_NETWORK_CONNECT_DIALOG}},
    {.sample = {player::ACCOUNT_SYNC_DIALOG, sampleAccount}, .closesOnBack = true},
    {.sample = {player::ACCOUNT_SYNC_DIALOG, samplePoorerAccount}, .variant = "poorer", .closesOnBack = true},
    {.sample = {player::FRIENDS_INVITE_DIALOG}, .prepare = friendsWithQuest(false)},
    {.sample = {player::FRIENDS_LIST_DIALOG, sampleFriendsList}, .prepare = friendsWithQuest(false)},
    {.sample = {player::FRIENDS_LIST_DIALOG, sampleFriendsList},
     .variant = "reward",
     .prepare = friendsWithQuest(true)},
    {.sample = {player::FRIENDS_SEND_LIVES_DIALOG, sampleFriendsList}, .prepare = friendsWithQuest(false)},
};

}  // namespace
}  // namespace game::test
