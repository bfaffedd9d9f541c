/*
 * Builds the console commands that change the player's state: offers, quests, invitations, the
 * leaderboard reward, tutorials and gifts. Offers, quests and invitations go out as method objects
 * through ConsoleManager, and a step that depends on the reply runs in a callback. The leaderboard
 * and tutorial commands call the game's own objects instead. Gift commands are generated from
 * names and appended to the fixed table.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "devtools/ConsoleManager.h"
#include "devtools/commandTables.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "flow/tutorial/TutorialEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "platform/base/Utf8.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/config/GameConfig.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/quests/QuestData.h"
#include "player/quests/UserQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/UserRepository.h"
#include "player/social/gifts/GiftItem.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"

namespace game::devtools {

using player::M3User;
using player::Methods;

namespace {

// Key of the local setting that topOn and topOff share. The state is in the value, `enabled` or
// `disabled`, whatever the key's own wording suggests.
constexpr const char* LEADERBOARD_REWARD_SWITCH = "leaderboard_reward_disabled";

/// The offers, in the order of their short names "1" to "6".
constexpr std::array<std::string_view, 6> OFFERS{"first_payment",         "longtime_no_payment",
                                                 "notif_special_offer_1", "email_special_offer_1",
                                                 "email_special_offer_2", "daily_bonus"};

// The short names listed here have to stay in step with the order of OFFERS, which setOffer
// indexes by digit.
constexpr const char* OFFER_HELP =
    "\n~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~\n"
    "         SETOFFER HELP             \n"
    "~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~\n"
    " Format: \n"
    " setoff <offerType> <offerStage> <userProfile> <dayNum> \n"
    "  where:\n\n"
    " <offerType> - name of particular offer, can be of these: \n"
    "  'first_payment' or simply '1' \n"
    "  'longtime_no_payment' or simply '2' \n"
    "  'notif_special_offer_1' or simply '3' \n"
    "  'email_special_offer_1' or simply '4' \n"
    "  'email_special_offer_2' or simply '5' \n"
    "  'daily_bonus' or simply '6' \n\n"
    " <offerStage> - can be = 1..4; used only for 'first_payment' or 'longtime_no_payment'; \n"
    "  for any other <offerType> it is ignored. \n\n"
    " <userProfile> - sets user profile if needed (41,42,221,...);\n"
    "  used only for 'longtime_no_payment' and can be '212' or '224' \n\n"
    " <dayNum> - a day number for 'daily_bonus' \n\n"
    " EXAMPLE: \n"
    " /setoff 1 2 - will trigger offer 'first_payment' with parameter `stage` = '2'";

void onOfferSet(const Value& reply) {
    const Value& response = reply["response"];
    // Tested first, so that a reply without the field is reported as unknown and not as a failure.
    if (!response.has("completed")) {
        Cc::warn("setOffer complete unknown...");
    } else if (response["completed"].asBool()) {
        Cc::warn("setOffer SUCCESS!");
    } else {
        Cc::error("setOffer ERROR! message: " + response["message"].toText());
    }
}

void setOffer(const Arguments& arguments) {
    std::string offer = utf8::lowerCase(arguments.word(1));
    if (offer.empty() || offer == "?" || offer == "/?") {
        Cc::log(OFFER_HELP);
        return;
    }
    // The digit becomes an index: `3` gives 2, which is notif_special_offer_1. The check keeps the
    // index inside the array; other text, such as `7`, is sent as typed, in lower case.
    if (offer.size() == 1 && offer[0] >= '1' && offer[0] <= '6') {
        offer = OFFERS[offer[0] - '1'];
    }
    const int profile = arguments.integer(3, -1);
    ConsoleManager::send(Methods::setOffer(offer, arguments.integer(2, -1), profile, arguments.integer(4, -1)),
                         onOfferSet);
    // A profile that was left out is -1 and leaves the local test group alone. A positive one is
    // applied here whatever the server answers.
    if (profile > 0) {
        player::GameConfig::instance().adminSetTestAB(profile);
    }
}

// Fills up one task of the current quest, counted from 0, and reports it; an index outside the
// list is ignored. With a need of 10 and a count of 7 it adds 3. The count is sent after it has
// been raised, so these two steps can't be swapped.
void finishQuestTask(int index) {
    const auto& tasks = M3User::instance().quest()->tasks();
    if (index >= 0 && index < std::ssize(tasks)) {
        player::QuestData& task = *tasks[index];
        task.addCount(task.need() - task.count());
        ConsoleManager::send(Methods::makeQuestProgress(task.id(), task.count(), true));
    }
}

void finishQuestTasks(const Arguments&) {
    // Each task is sent on its own, and a quest with fewer than three tasks is fine, as
    // finishQuestTask skips the missing ones.
    for (const int index : {0, 1, 2}) {
        finishQuestTask(index);
    }
}

/// The friend with this id, or else a random one who plays and doesn't count for the task yet; null if there is none.
Ref<shell::SocialUser> friendToInvite(const std::string& id, const player::InviteInstallFriendTask& task) {
    if (!id.empty()) {
        if (auto named = player::UserRepository::getInstance().findUser(id)) {
            return named;
        }
        // An unknown id is reported but doesn't end the search; a random friend is taken instead.
        // A friend found by id is returned without a look at the invited list.
        Cc::error(fmt::format("finishInviteTasks : user with id '{}' does not exist in your friends list", id));
    }
    shell::SocialUsers friends = player::SocialApi::getInstance().getAppFriendsInfo();
    // Shuffling first makes the first suitable friend a random choice among the suitable ones.
    ArrayUtils::shuffleArray(friends);
    const auto found = std::ranges::find_if(
        friends, [&task](const auto& user) { return std::ranges::count(task.invitedFriends, user->userId) == 0; });
    return found == friends.end() ? nullptr : *found;
}

// Completes the first unrewarded invitation task in the name of a friend. It stops if there is no
// quest or task, if the task is already completed or if no friend fits. The whole argument text is
// taken as the friend's id.
void finishInviteTasks(const Arguments& arguments) {
    const auto& quest = M3User::instance().inviteInstallQuest();
    const player::InviteInstallFriendTask* const task = quest ? quest->getFirstUnrewardedTask() : nullptr;
    if (!task || task->completed) {
        Cc::error(task ? "finishInviteTasks : inviteInstallQuest is already completed"
                       : "finishInviteTasks : you don't have any inviteInstallQuest");
        return;
    }
    const Ref<shell::SocialUser> invited = friendToInvite(arguments.text(), *task);
    if (!invited) {
        Cc::error("finishInviteTasks : you don't have any suitable app-friends");
        return;
    }
    Cc::log(fmt::format("finishInviteTasks : sending invite_friends_quest cheat with friend '{}'' {}", invited->userId,
                        invited->getFullName()));
    // The user is fetched again in the callback, after the cheat has completed; fetched at once,
    // the data could still be the old one. The callbacks capture nothing, so they don't depend on
    // the locals of this handler.
    ConsoleManager::sendToServer(Methods::makeFinishInviteTasks(invited->userId), [] {
        Cc::log("finishInviteTasks : sending invite_friends_quest cheat was completed; updating user...");
        ConsoleManager::sendToServer(Methods::makeUserGet()->disableVersionCheck(),
                                     [] { Cc::log("finishInviteTasks : updating user complete."); });
    });
}

void resetSocialQuest(const Arguments&) {
    ConsoleManager::sendToServer(Methods::resetSocialQuest(player::SocialApi::getInstance().currentUserId()),
                                 [] { shell::Repository::getInstance()->reloadPage(); });
}

// The setting is written before the reward is shown, so code that reads it while showing finds
// `enabled`.
void enableLeaderboardReward(const Arguments&) {
    services::LocalData::getInstance().setString(LEADERBOARD_REWARD_SWITCH, "enabled");
    player::LeaderboardTopHelper::getInstance().showLeaderboardReward();
}

// The tutorial is started before the event goes out, as listeners added by start() would miss an
// earlier event. The key `immidiately` has to match its reader letter for letter, so don't respell
// it on one side alone.
void startLeaderboardLesson(const Arguments&) {
    flow::TutorialConstructor::getInstance().start();
    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
        flow::TutorialEvent(flow::TutorialEvent::MAP_WINDOWS_ADDED, false, false, Value::map({{"immidiately", true}})));
}

void resetTutorial(const Arguments&) {
    player::UserTutorialParams& params = player::User::instance().tutorial().params;
    // Reset comes before the save; the other way round, the old progress would be stored.
    params.reset();
    params.saveData();
}

// Creates one gift item when the command is built, and the handler's copy of the reference keeps
// it for all later calls. The name `coins` gives the command `b_coins`, and the typed text is
// handed over unparsed.
Command giftCommand(std::string_view name) {
    const auto gift = make<player::GiftItem>(std::string(name));
    return {fmt::format("b_{}", name), "[#count]",
            [gift](const Arguments& arguments) { gift->callbackConsole(arguments.text()); }};
}

}  // namespace

Commands playerCommands() {
    using A = const Arguments&;
    Commands commands{
        {"removeUnlimitedLives rul", "", [](A) { ConsoleManager::send(Methods::removeUnlimitedLives()); }},
        {"setOffer setoff", "[offer] [#stage] [#profile] [#day]", setOffer},
        {"finishQuestId", "[#index]", [](A a) { finishQuestTask(a.integer(1)); }},
        {"finishquesttasks", "", finishQuestTasks},
        {"finishInviteTasks", "[socialId]", finishInviteTasks},
        {"socialQuestReset", "", resetSocialQuest},
        {"topOff", "", [](A) { services::LocalData::getInstance().setString(LEADERBOARD_REWARD_SWITCH, "disabled"); }},
        {"topOn", "", enableLeaderboardReward},
        {"tutorialLeaderboard tL", "", startLeaderboardLesson},
        {"closeTutorial", "", [](A) { flow::TutorialConstructor::getInstance().stop(); }},
        {"tutorialReset tr", "", resetTutorial},
    };
    // A name added to BOOSTERS_LIST gets its command here without a change to this function.
    for (const std::string_view name : match3::BoosterNames::BOOSTERS_LIST) {
        commands.push_back(giftCommand(name));
    }
    for (const char* name : {"Life", "coins", "unlimitedLives"}) {
        commands.push_back(giftCommand(name));
    }
    return commands;
}

}  // namespace game::devtools
