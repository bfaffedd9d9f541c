#include "tools/standInServer/answers.h"

#include <algorithm>
#include <functional>
#include <map>

#include "devtools/packedLevelDifficulty.h"
#include "match3/boosters/BoosterNames.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/base/random.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/creditPurchase.h"
#include "player/commands/EventCommands.h"
#include "player/commands/Methods.h"
#include "player/commands/TaskCommands.h"
#include "player/commands/localAnswers.h"
#include "player/config/GameConfig.h"
#include "player/config/M3GameConfig.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/paidRewardIds.h"
#include "player/social/replyTexts.h"
#include "player/time/TimeUtil.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tools/standInServer/farmAnswers.h"
#include "tools/standInServer/offers.h"
#include "tools/standInServer/paidRewards.h"
#include "tools/standInServer/tops.h"
#include "tools/standInServer/tournaments.h"

namespace game::stand_in {

using namespace player;

namespace {

using Params = const Value&;

constexpr const char* LOGIN_BONUS = "loginBonus";

// Commands that have an offline rule: each is made again from its parameters.

/// The user's event or task, with the counters and the status that the device reports.
template <class Task>
Ref<Task> reported(TasksManager& manager, Params p) {
    const auto task = std::static_pointer_cast<Task>(manager.getTask(p["name"].asString()));
    if (!task) {
        throw std::runtime_error("not started: " + p["name"].asString());
    }
    Value record = task->toDictionary();
    for (const char* key : {"counters", "isFinished", "status"}) {
        if (p.has(key)) {
            record.set(key, p[key]);
        }
    }
    task->parse(record);
    return task;
}

/// The price of the moves for a first payment depends on the player's coins, so the device names it.
Ref<net::Method> buyItem(Params p) {
    const std::string& name = p["item"].asString();
    if (const auto item = BillingItemManager::getInstance().getItemById(name);
        item && name == M3GameConfig::instance().movesActionName) {
        const Value clientParams = JsonExtension::jsonToDictionary(p["additional_params"].asString());
        item->setDbPrice(std::max(item->cataloguePrice(), static_cast<float>(clientParams["priceCoins"].asInt())));
        noteFirstMoves();
    }
    return make<MethodBillingBuyItem>(name, Value(), Value());
}

const std::map<std::string, std::function<Ref<net::Method>(Params)>> RULES = {
    {"config.game", [](Params) { return make<MethodConfigGame>(); }},
    {"level.begin",
     [](Params p) {
         return make<MethodLevelBegin>(p["lv"].asInt(), 0, false, false, p["isEventLevel"].asBool(),
                                       p["eventEndTime"].asInt());
     }},
    {"level.close",
     [](Params p) {
         return make<MethodLevelClose>(p["lv"].asInt(), p["loseAttempts"].asInt(), p["freezeAttempts"].asInt());
     }},
    {"level.booster",
     [](Params p) {
         return make<MethodLevelBooster>(p["lv"].asInt(), p["booster"].asString(), p["count"].asInt(), false);
     }},
    {"billing.buyItem", &buyItem},
    {"user.claimBonusReward", [](Params) { return make<MethodClaimDailyBonusReward>(); }},
    {"location.catShowed", [](Params p) { return make<MethodLocationCatShowed>(p["location"].asInt()); }},
    {"location.claimMailBoxRewards", [](Params p) { return make<MethodClaimMailBoxReward>(p["location"].asInt()); }},
    {"user.acceptPolicy", [](Params p) { return make<MethodUserAcceptPolicy>(p["version"].asInt()); }},
    {"user.setName", [](Params p) { return make<MethodUserSetName>(p["name"].asString()); }},
    {"user.setStorylineSettings", [](Params p) { return make<MethodUserSetStorylineSettings>(p["show"].asBool()); }},
    {"user.setTutorialParams",
     [](Params p) {
         return make<MethodUserSetTutorialParams>(JsonExtension::jsonToDictionary(p["params"].asString()));
     }},
    {"user.setAnalyticsFlag",
     [](Params p) { return make<MethodSetAnalyticsFlag>(p["flagName"].asString(), p["flagValue"]); }},
    {"event.progress",
     [](Params p) { return make<MethodEventProgress>(*reported<UserGameEvent>(User::instance().events(), p)); }},
    {"task.start", [](Params p) { return make<MethodTaskStart>(p["name"].asString()); }},
    {"task.progress",
     [](Params p) { return make<MethodTaskProgress>(reported<UserTask>(User::instance().tasks(), p)); }},
    {"task.complete",
     [](Params p) { return make<MethodTaskComplete>(reported<UserTask>(User::instance().tasks(), p)); }},
};

// Commands that only a server can answer.

services::LocalDataUtil& database() {
    return M3Repository::getInstance().localDataUtil();
}

constexpr const char* INVITE_REWARD = "invites";
constexpr int INVITED_FRIENDS = 3;

/// One friend has joined for every five levels that the player has won.
int joinedFriends(const ServerPlayer& player) {
    return std::min(player.lastLevel() / 5, INVITED_FRIENDS);
}

Value inviteInstallQuest(ServerPlayer& player) {
    Value joined = Value::list();
    for (int index = 0; index < joinedFriends(player); ++index) {
        joined.append(MADE_UP_FRIENDS[index]);
    }
    Value task = Value::map({{"id", 1},
                             {"need", INVITED_FRIENDS},
                             {"invitedFriends", joined},
                             {"completed", std::ssize(joined.items()) == INVITED_FRIENDS},
                             {"rewarded", isPaid(INVITE_REWARD)}});
    return Value::map(
        {{"rewards", *readJson(R"([{"name": "makeSuper", "count": 3}])")}, {"tasks", Value::list({task})}});
}

Value claimInviteReward(ServerPlayer& player, Params p) {
    const Value quest = inviteInstallQuest(player);
    if (p["type"] != "invite_install" || !quest["tasks"][0]["completed"].asBool()) {
        throw std::runtime_error("no reward is due");
    }
    Value response = payOnce(INVITE_REWARD, parseRewards(quest["rewards"]));
    response.set("inviteInstallQuest", inviteInstallQuest(player));
    return response;
}

/// What the levels won since the last reply have changed.
void addQuests(ServerPlayer& player, Value response) {
    response.set("inviteInstallQuest", inviteInstallQuest(player));
    response.set("leaderboardQuest", leaderboardQuest(player));
}

/// The level may have been the one that the next chest waits for, or the first one with a sale.
Value endLevel(ServerPlayer& player, Params p) {
    dropMissedChests();
    Value response = player.apply(make<MethodLevelEnd>(
        p["lv"].asInt(), p["scores"].asInt(), p["star"].asInt(), p["completed"].asBool(), p["loseAttempts"].asInt(),
        p["freezeAttempts"].asInt(), devtools::packedLevelDifficulty(p["lv"].asInt())));
    addSaleOrPresent(response);
    addChestEvent(response);
    if (p["completed"].asBool()) {
        addQuests(player, response);
    }
    return response;
}

constexpr const char* AD_OFFER = "adOffer";
constexpr const char* COINS_VIDEOS = "AdsVideoBlockOffer";
constexpr const char* START_BOOSTER_VIDEOS = "AdsVideoStartBoosterOffer";

/// The videos that bring coins or a start booster, with what the player has watched today.
Value adOffer() {
    constexpr int START_BOOSTERS_PER_DAY = 3;
    const int64_t today = TimeUtil::instance().beginOfDay();
    const Value saved = database().getSavedResponse(AD_OFFER);
    return saved["day"] == today
               ? saved.clone()
               : Value::map({{"day", today},
                             {COINS_VIDEOS, Value::map({{"viewedCount", 0}, {"blockViewedCount", 0}})},
                             {START_BOOSTER_VIDEOS,
                              Value::map({{"viewedCount", 0}, {"limitCount", START_BOOSTERS_PER_DAY}})}});
}

/// Videos for coins come in blocks. The device begins the next block after a pause.
void countVideo(const std::string& item) {
    Value offers = adOffer();
    Value coins = offers.edit(COINS_VIDEOS);
    Value startBoosters = offers.edit(START_BOOSTER_VIDEOS);
    if (const int block = M3GameConfig::instance().videoCoinsOfferConfig.blockAdsNumber;
        item == "map_state_coins_video" && block > 0) {
        const int viewed = coins["viewedCount"].asInt() % block + 1;
        coins.set("viewedCount", viewed);
        coins.set("blockViewedCount", coins["blockViewedCount"].asInt() + (viewed == block ? 1 : 0));
        coins.set("lastViewed", TimeUtil::instance().wholeServerSeconds());
    } else if (std::ranges::count(match3::BoosterNames::START_VIDEO_BOOSTERS_LIST, item) > 0) {
        startBoosters.set("viewedCount", startBoosters["viewedCount"].asInt() + 1);
    }
    database().updateSavedResponse(AD_OFFER, offers);
}

/// Who has come this far gets a present from the makers, once. Returns what it was; null at other times.
Value thankPlayer(const ServerPlayer& player) {
    constexpr int THANKED_LEVEL = 20;
    constexpr const char* THANKS = "thanks";
    if (player.lastLevel() < THANKED_LEVEL || isPaid(THANKS)) {
        return {};
    }
    Value present = *readJson(R"([{"name": "coins", "count": 200}, {"name": "lollipop", "count": 1}])");
    payOnce(THANKS, parseRewards(present));
    return present;
}

Value getUser(ServerPlayer& player, Params) {
    M3LocalUserModule::instance().takeLifeOfInterruptedLevel();
    notePlayersReturn(TimeUtil::instance().beginOfDay());
    DailyBonusHelper::onUserSynced();
    DailyBonusHelper::getInstance().check();  // begins a new day of the bonus
    noteStartInTops();
    const Value present = thankPlayer(player);
    Value record = player.record();
    record.remove("adminRewards");  // the device has uploaded those that it knows of
    if (present.isList()) {
        record.set("adminRewards", present);
    }
    record.set("rateDialogEnabled", true);
    record.set(AD_OFFER, adOffer());
    addQuests(player, record);
    addOffers(record);
    return record;
}

/// The coins for the first login are paid here, because the upload may replace the server's coins by the device's.
void payLoginBonus(Value diff) {
    const RewardAction* const bonus = GameConfig::instance().rewardsForFacebookLogin().getActionNyName("buy");
    if (!bonus || !database().getSavedResponse(LOGIN_BONUS)["isDue"].asBool()) {
        return;
    }
    database().updateSavedResponse(LOGIN_BONUS, Value::map({{"isDue", false}}));
    if (isPaid(LOGIN_BONUS)) {  // by a server that has lost the player since
        return;
    }
    const int coins = bonus->getFirstReward(RewardAction::Filter::Gains).q;
    const Value answer = payOnce(LOGIN_BONUS, Rewards{{.name = RewardNames::COINS, .count = coins}});
    diff.set("currency", answer["currency"]);
    diff.set(PAID_REWARD_IDS_KEY, answer[PAID_REWARD_IDS_KEY]);
}

// The end of a tournament is reported by "event.complete", or by an upload if that command has never left the device.

void readFinalPlace(UserGameEvent& tournament) {
    tournament.updateLeaderboardData(tournamentTop(tournament), M3Repository::getInstance().socialUser.userId);
}

std::vector<std::string> unfinishedTournaments() {
    std::vector<std::string> names;
    for (const Ref<UserTask>& event : User::instance().events().getAllTasks()) {
        if (!event->finished() && static_cast<const UserGameEvent&>(*event).eventConfig().isTournamentEvent()) {
            names.push_back(event->name());
        }
    }
    return names;
}

void changeLeagueAfter(const std::vector<std::string>& tournaments) {
    for (const std::string& name : tournaments) {
        const Ref<UserGameEvent> event = User::instance().events().getEvent(name);
        if (event && event->finished() && event->status() == UserTask::COMPLETED) {
            readFinalPlace(*event);
            changeLeague(*event);
        }
    }
}

/// The levels that were won without a connection may include the one that the next chest waits for, and the player may
/// have come back before the connection was there.
Value syncUser(ServerPlayer& player, Params p) {
    const int levelBefore = player.lastLevel();
    const std::vector<std::string> tournaments = unfinishedTournaments();
    notePlayersReturn(p["data"]["lastLogin"].asInt64());
    player.merge(p["data"]);
    changeLeagueAfter(tournaments);
    Value diff = Value::map();
    payWhatWasLost(diff);
    payLoginBonus(diff);
    if (player.lastLevel() > levelBefore) {
        addChestEvent(diff);
        addQuests(player, diff);
    }
    return diff.size() > 0 ? Value::map({{"diff", diff}}) : Value::map();
}

/// A payment is followed by this question.
Value getCustomParams(ServerPlayer&, Params p) {
    const auto isAsked = [&p](const char* param) {
        return std::ranges::any_of(p["params_list"].items(), [param](const Value& asked) { return asked == param; });
    };
    Value response = makeGrantAnswer(true);
    if (isAsked("cbInventory")) {  // the farm's
        LocalUserProcessor::instance().addCommonDataToEmulatedResponse(response);
    }
    if (isAsked(AD_OFFER)) {
        response.set(AD_OFFER, adOffer());
    }
    if (const Value& payments = LocalUserProcessor::instance().getUser()[CREDITED_PAYMENTS_KEY]; payments.isList()) {
        response.set(CREDITED_PAYMENTS_KEY, payments);
    }
    addSaleOrPresent(response);
    addPayerType(response);
    return response.clone();
}

/// A tournament goes on from the points that the player has scored in its training, unless that is long over.
Value pointsOfTraining(const GameEventStart& tournament) {
    const GameEventsManager& events = User::instance().events();
    const Ref<GameEventData> definition = GameConfig::instance().events.getEventByName(tournament.name);
    const Ref<UserGameEvent> training = definition ? events.getParentIndividualEvent(*definition) : nullptr;
    const bool counts = training && training->timeLeft() > -2 * TimeUtil::SECONDS_IN_DAY;
    return counts && tournament.counters.isList() ? Value(tournament.counters) : Value::list();
}

Value startEvent(ServerPlayer& player, Params p) {
    const GameEventStart start{p["name"].asString(),   p["duration"].asInt(),    p["keepCounters"].asBool(),
                               p["endTime"].asInt64(), p["startTime"].asInt64(), Value(p["counters"])};
    if (Value response = player.apply(make<MethodEventStart>(start)); !response.isNull()) {
        return response;
    }
    // A tournament, which has no offline rule.
    const int64_t now = TimeUtil::instance().wholeServerSeconds();
    const int64_t endTime = start.endTime > 0 ? start.endTime : now + start.duration;
    const Value record = Value::map({{"id", User::instance().events().idOfRun(start)},
                                     {"name", start.name},
                                     {"isFinished", false},
                                     {"endTime", endTime},
                                     {"startTime", start.startTime},
                                     {"counters", pointsOfTraining(start)},
                                     {"lbId", start.name}});
    LocalUserProcessor::instance().updateEvent(record);
    Value response = Value::map({{"events", Value::list({record.clone()})}, {"builder", playersLeague()}});
    User::instance().updateData(response.clone());
    return response;
}

Value tournamentLeaderboard(ServerPlayer&, Params p) {
    const Ref<UserGameEvent> tournament = User::instance().events().getEvent(p["name"].asString());
    return tournament ? tournamentTop(*tournament) : Value::map();
}

Value completeEvent(ServerPlayer& player, Params p) {
    const Ref<UserGameEvent> event = reported<UserGameEvent>(User::instance().events(), p);
    const bool isTournament = event->eventConfig().isTournamentEvent();
    if (isTournament) {
        readFinalPlace(*event);
    }
    Value response = player.apply(make<MethodEventComplete>(*event));
    if (isTournament && event->status() == UserTask::COMPLETED) {
        changeLeague(*event);
    }
    return response;
}

Value grantItem(ServerPlayer&, Params p) {
    Value response = makeGrantAnswer(LocalUserProcessor::instance().buyBillingItem(p["item"].asString()).has_value());
    LocalUserProcessor::instance().addCommonDataToEmulatedResponse(response);
    User::instance().updateData(response.clone());
    return response.clone();
}

/// Every player begins with three mails.
Value mailbox() {
    Value saved = database().getSavedResponse("mailbox");
    return saved.isMap() ? saved.edit("mails") : *readJson(R"([
        {"mailId": 1, "mailType": "Gift", "giftType": "Life", "count": 1, "friendId": "Rosa"},
        {"mailId": 2, "mailType": "Gift", "giftType": "coins", "count": 50, "friendId": "Tom"},
        {"mailId": 3, "mailType": "Request", "giftType": "Life", "count": 1, "friendId": "Vera"}])");
}

void saveMailbox(const Value& mails) {
    database().updateSavedResponse("mailbox", Value::map({{"mails", mails}}));
}

/// Each friend who joins brings the player one more of these.
void mailInviteRewards(const ServerPlayer& player) {
    constexpr const char* MAILED = "inviteMails";
    constexpr int FIRST_MAIL_ID = 1'000'000'001;  // beyond those of granted requests
    constexpr std::pair<const char*, int> GIFTS[INVITED_FRIENDS] = {
        {match3::BoosterNames::WAND, 1}, {RewardNames::UNLIMITED_LIVES, 1800}, {match3::BoosterNames::PAW, 2}};
    const int mailed = database().getSavedResponse(MAILED)["count"].asInt();
    const int joined = joinedFriends(player);
    if (joined <= mailed) {
        return;
    }
    Value mails = mailbox();
    for (int index = mailed; index < joined; ++index) {
        const auto& [gift, count] = GIFTS[index];
        mails.append(Value::map({{"mailId", FIRST_MAIL_ID + index},
                                 {"mailType", "Gift"},
                                 {"messageKey", "invite_reward"},
                                 {"giftType", gift},
                                 {"count", count},
                                 {"friendId", MADE_UP_FRIENDS[index]}}));
    }
    saveMailbox(mails);
    database().updateSavedResponse(MAILED, Value::map({{"count", joined}}));
}

/// No mail ever expires here, but each says that it does in a week. Lives come last, because a player who has them all
/// can't take any.
Value checkMail(ServerPlayer& player, Params) {
    constexpr double WEEK_MS = 7 * 24 * 3600 * 1000.0;
    mailInviteRewards(player);
    Value mails = mailbox().clone();
    std::ranges::stable_partition(mails.editItems(), [](const Value& mail) {
        return mail["mailType"] != "Gift" || mail["giftType"] != RewardNames::LIFE;
    });
    for (Value& mail : mails.editItems()) {
        mail.set("expired", TimeUtil::instance().serverTimeMs() + WEEK_MS);
    }
    return mails;
}

/// Returns the mail; null where there is none.
Value removeMail(ServerPlayer&, Params p) {
    const auto isMeant = [&](const Value& mail) { return mail["mailId"] == p["mailId"]; };
    Value mails = mailbox();
    const auto found = std::ranges::find_if(mails.editItems(), isMeant);
    Value removed = found == mails.editItems().end() ? Value() : *found;
    std::erase_if(mails.editItems(), isMeant);
    saveMailbox(mails);
    return removed;
}

/// The made-up friends grant every request at once.
Value grantRequest(ServerPlayer&, Params p) {
    Value mails = mailbox();
    for (const std::string& id : splitAt(p["friend"].asString(), ",")) {
        if (std::ranges::count(MADE_UP_FRIENDS, id) > 0) {
            mails.append(Value::map({{"mailId", randomInt(4, 1'000'000'000)},
                                     {"mailType", "Gift"},
                                     {"giftType", p["gift"]},
                                     {"count", 1},
                                     {"friendId", id}}));
        }
    }
    saveMailbox(mails);
    return Value::map();
}

Value takeMail(ServerPlayer& player, Params p) {
    const Value mail = removeMail(player, p);
    if (mail["mailType"] != "Gift") {
        return makeGrantAnswer(mail.isMap()).clone();
    }
    Value response = payOnce("mail " + mail["mailId"].toText(),
                             Rewards{{.name = mail["giftType"].asString(), .count = mail["count"].asInt()}});
    response.set("giftType", mail["giftType"]);
    return response;
}

/// The order's parameters are kept until the receipt comes.
Value startTransaction(ServerPlayer&, Params p) {
    const Value order = JsonExtension::jsonToDictionary(p["data"].asString());
    database().updateSavedResponse("order of " + order["item"].asString(), order);
    return Value::map();
}

/// Every receipt is good, once.
Value verifyPurchase(ServerPlayer&, Params p) {
    constexpr int ALREADY_CREDITED = 705;
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(p["item"].asString());
    if (!item) {
        throw std::runtime_error("no such item");
    }
    if (!creditPayment(*item, p["receipt"].asString())) {
        return Value::map({{"completed", false}, {"reason", Value::map({{"code", ALREADY_CREDITED}})}});
    }
    User::instance().updateData(makeGrantAnswer(true).clone());
    return Value::map({{"completed", true}});
}

const std::map<std::string, std::function<Value(ServerPlayer&, Params)>> ANSWERS = {
    {"level.end", &endLevel},
    {"user.get", &getUser},
    {"user.sync", &syncUser},
    {"user.getCustomParams", &getCustomParams},
    {"user.wipe",
     [](ServerPlayer& player, Params) {
         LocalGameManager::getInstance().clearLocalUser();
         M3Repository::getInstance().setUser(player.apply(make<MethodUserGet>()));
         return Value::map();
     }},
    {"billing.startTransaction", &startTransaction},
    {"billing.useSpecialOffer",
     [](ServerPlayer& player, Params p) {
         noteClaim(p["item"].asString());
         Value response = grantItem(player, p);
         response.set(CREDITED_PAYMENTS_KEY, LocalUserProcessor::instance().getUser()[CREDITED_PAYMENTS_KEY].clone());
         addSaleOrPresent(response);
         return response;
     }},
    {"*.verifyPurchase",
     [](ServerPlayer& player, Params p) {
         return rememberPayment(Md5Extension::encode(p["receipt"].asString()),
                                [&] { return verifyPurchase(player, p); });
     }},
    {"*.checkVideoReward",
     [](ServerPlayer&, Params p) {
         return payOnce(p["transactionId"].asString(), [item = p["item"].asString()] {
             countVideo(item);
             return LocalUserProcessor::instance().buyBillingItem(item).has_value();
         });
     }},
    {"level.boosterSimplification",
     [](ServerPlayer& player, Params p) {
         player.apply(Methods::makeSimplificationByBooster(p["lv"].asInt(), p["indexByBoosters"].asInt()));
         return Value::map();
     }},
    {"event.start", &startEvent},
    {"event.complete", &completeEvent},
    {"event.leaderBoard", &tournamentLeaderboard},
    {"level.top", [](ServerPlayer&, Params p) { return levelTop(p["lv"].asInt()); }},
    {"friends.top", [](ServerPlayer& player, Params) { return topByStars(player); }},
    {"leaderboard.top", [](ServerPlayer& player, Params) { return topByStars(player); }},
    {"quest.claimReward", &claimInviteReward},
    {"questTask.claimReward", [](ServerPlayer&, Params p) { return claimLeaderboardReward(p["taskId"]); }},
    {"mail.check", &checkMail},
    {"mail.take", &takeMail},
    {"mail.sendRequest", &grantRequest},
    {"mail.remove", &removeMail},
    {"mail.sendResponse", &removeMail},
};

Value answerByTables(ServerPlayer& player, const std::string& command, const Value& params) {
    if (std::optional<Value> response = answerFarmCommand(player, command, params)) {
        return *response;
    }
    if (RULES.contains(command)) {
        return player.apply(RULES.at(command)(params));
    }
    for (const std::string& key : {command, "*" + command.substr(std::min(command.find('.'), command.size()))}) {
        if (ANSWERS.contains(key)) {
            return ANSWERS.at(key)(player, params);
        }
    }
    return Value::map();
}

}  // namespace

void promiseLoginBonus() {
    database().updateSavedResponse(LOGIN_BONUS, Value::map({{"isDue", true}}));
}

Value answer(ServerPlayer& player, const std::string& command, const Value& params) {
    player.prepareFor(params);
    const bool isByBoth = params.has("ago") || RULES.contains(command) || command == "level.end";
    return withServersFarm([&] {
        return player.agreements().follow(command, params, isByBoth,
                                          [&] { return answerByTables(player, command, params); });
    });
}

}  // namespace game::stand_in
