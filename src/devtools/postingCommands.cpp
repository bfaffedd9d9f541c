/*
 * Publishes wall posts from the console, so that a posting can be seen without playing up to its
 * event. postWall picks a handler by the first word, and the handler takes its subject from the
 * second. A posting built by Postings then goes to SocialApi::wallPost with a tag such as
 * post_location; wins go through Postings::postWinLevel instead. Where the subject is missing, a
 * handler either falls back on the player's own progress with a warning or lists what can be
 * posted.
 */
#include <fmt/format.h>

#include "devtools/commandTables.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Utf8.h"
#include "platform/util/Cc.h"
#include "player/analytics/M3Analytics.h"
#include "player/config/M3GameConfig.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::devtools {

using player::M3User;
using player::Postings;
using player::PostingTranslation;
using player::SocialApi;

namespace {

// Printed by postWall for an empty kind, `?`, `/?` or `help`. The kinds named here are the ones
// its branches compare with, so a new branch needs an entry here too.
constexpr const char* POSTING_HELP =
    "\n~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~\n"
    "         WALL POST (ShareLink) HELP             \n"
    "~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~~\n"
    " available commands: \n"
    " 1. /pw win <LEVEL> <STARS> <SCORE> \n"
    "  wins a level; where <LEVEL> = completed level, [optional <STARS>] = stars amount, [optional <SCORE>] = score "
    "amount.\n\n"
    " 2. /pw winb <LEVEL> <STARS> <SCORE> \n"
    "  wins a BOSS level; where <LEVEL> = completed level, [optional <STARS>] = stars amount, [optional <SCORE>] = "
    "score amount. \n\n"
    " 3. /pw loc <LOCATION> \n"
    "  completes location; where <LOCATION> = id of location. \n\n"
    " 4. /pw locb <LOCATION> \n"
    "  completes bonus location; where <LOCATION> = id of bonus location. \n\n"
    " 5. /pw rec <PAGE> \n"
    "  open new recipe or share previously opened recipe from cookbook; where <PAGE> = page of needed recipe; to see "
    "all recipes, just type '/pw rec' (without params). \n\n"
    " 6. /pw booster <NAME> \n"
    "  unlocks a new booster; where <NAME> = booster's name; to see all available booster names, just type '/pw "
    "booster' (without params). \n\n"
    " 7. /pw quest \n"
    "  completes a quest. any quest, universal posting for each of them. \n\n"
    " 8. /pw top <PLACE> <FRIENDS?> \n"
    "  a place is taken in the leadreboard; where <PLACE> = from '1' to '4', if 2nd param <FRIENDS?> passed with any "
    "value = top among friends. \n\n";

constexpr const char* END_OF_LIST = "~~~~~~~~~~~~~~~~~~~~~~ END ~~~~~~~~~~~~~~~~~~~~~~~~";

/// The number in the second word; for 0 or none the fallback, with a warning.
int numberOr(const Arguments& arguments, int fallback, std::string_view name, std::string_view fallbackName) {
    // A typed 0 can't be told from a missing number, so 0 is never returned as a choice. Callers
    // work out the fallback before the call, even when a number was given.
    if (const int number = arguments.integer(2); number != 0) {
        return number;
    }
    Cc::warn(fmt::format("WARNING! <{}> is not specified! Gonna use the {} - #{}.", name, fallbackName, fallback));
    return fallback;
}

// Posts a win for a level that the user has a record of; any other level is refused, because the
// posting is made from that record. The score is the fourth word, and 0 or none becomes 1000: `pw
// win 5 3 2000` posts level 5 with 2000, `pw win 5` with 1000.
void postWin(const Arguments& arguments, bool isBoss) {
    const int level = numberOr(arguments, M3User::instance().findLastLevel(), "LEVEL", "last completed one");
    const Ref<player::UserLevel> record = M3User::instance().findLevel(level);
    if (!record) {
        Cc::warn(fmt::format("ERROR! There is no userLevel #{}! You can pass only completed levels here.", level));
        return;
    }
    const int score = arguments.integer(4);
    Postings::getInstance().postWinLevel(*record, score == 0 ? 1000 : score, player::M3Analytics::areaLevel(level),
                                         isBoss, "console");
}

void postLocation(const Arguments& arguments) {
    const int id = numberOr(arguments, M3User::instance().findLastOpenedLocation(), "LOCATION", "last opened one");
    // The fallback is checked like a typed id. The check has to come before the lookup, whose
    // result is dereferenced without another test.
    if (!match3::LocationManager::getInstance().isLocationExist(id)) {
        Cc::warn("There is no location", id);
        return;
    }
    const auto location = match3::LocationManager::getInstance().getLocationById(id);
    SocialApi::getInstance().wallPost(Postings::getLocationCompletePosting(*location), "post_location");
}

/// The posting is the same for all bonus locations.
void postBonusLocation(const Arguments& arguments) {
    // Called just for its warning about a missing id; the number it returns isn't used.
    numberOr(arguments, M3User::instance().findFistOpenedBonusLocation(), "LOCATION", "first opened bonus location");
    SocialApi::getInstance().wallPost(Postings::getBonusLocationCompletePosting(), "post_reward");
}

// Posts the recipe on the given page, or lists all recipes if there is no page. A page without a
// recipe gets an error and then the list as well, since only a successful post returns early.
void postRecipe(const Arguments& arguments) {
    const player::CookBookConfig& book = player::M3GameConfig::instance().cookBook;
    if (arguments.has(2)) {
        if (const player::CookBookRecipeItem* const recipe = book.findByPage(arguments.integer(2))) {
            const std::string image = "misc/posts/linkshare/" + recipe->shareImageUurl;
            SocialApi::getInstance().wallPost(Postings::getRecipePosting(recipe->name, image), "post_cookbook");
            return;
        }
        Cc::warn(fmt::format("ERROR! Can't find any recipe @ page '{}'.", arguments.integer(2)));
    }
    Cc::log("~~~~~~~~~~~~~~~~ Recipes List ~~~~~~~~~~~~~~~~~~~~");
    for (const player::CookBookRecipeItem& recipe : book.listData()) {
        // The name is a text key: the list shows its translation, while the posting above is given
        // the key itself.
        Cc::log(fmt::format("page={} \t , level={} \t , name={}", recipe.page, recipe.level,
                            services::T::text(recipe.name)));
    }
    Cc::log(END_OF_LIST);
}

// Compares both names in lower case, but posts the spelling from BOOSTERS_LIST. Without a name
// nothing matches and the list is printed alone; an unknown name gets an error before the list.
void postBooster(const Arguments& arguments) {
    const std::string wanted = utf8::lowerCase(arguments.word(2));
    for (const std::string_view name : match3::BoosterNames::BOOSTERS_LIST) {
        if (utf8::lowerCase(std::string(name)) == wanted) {
            SocialApi::getInstance().wallPost(Postings::getBoostersUnlockPosting(std::string(name)), "post_unlockB");
            return;
        }
    }
    if (!wanted.empty()) {
        Cc::warn(fmt::format("ERROR! Can't find booster '{}'.", wanted));
    }
    Cc::log("~~~~~~~~~~~~~~~~ Boosters List ~~~~~~~~~~~~~~~~~~~~");
    for (const std::string_view name : match3::BoosterNames::BOOSTERS_LIST) {
        Cc::log(fmt::format("{} - {}", name, services::T::text(name)));
    }
    Cc::log(END_OF_LIST);
}

// Sends the command on by its first word, which may be typed in any letter case, so `pw WIN 5`
// works like `pw win 5`. A kind that matches no branch does nothing and prints nothing.
void postWall(const Arguments& arguments) {
    const std::string kind = utf8::lowerCase(arguments.word(1));
    if (kind == "win" || kind == "winb") {
        postWin(arguments, kind == "winb");
    } else if (kind == "loc") {
        postLocation(arguments);
    } else if (kind == "locb") {
        postBonusLocation(arguments);
    } else if (kind == "rec") {
        postRecipe(arguments);
    } else if (kind == "booster") {
        postBooster(arguments);
    } else if (kind == "quest") {
        SocialApi::getInstance().wallPost(Postings::getQuestPosting(), "post_quest");
    } else if (kind == "top") {
        // Word 2 is the place, and a number other than 0 in word 3 makes it the top among friends:
        // `pw top 2 1` is second place among friends, `pw top 2 0` second place in the general
        // top.
        SocialApi::getInstance().wallPost(
            Postings::getLeaderboardPosting(arguments.integer(2), arguments.integer(3) != 0), "post_ldrboard");
    } else if (kind.empty() || kind == "?" || kind == "/?" || kind == "help") {
        Cc::log(POSTING_HELP);
    }
}

// Posts a message with fixed sample names and the best-result attachment. The wall belongs to the
// owner typed after the command, taken as the whole text, or else to the account in the parameter
// testWallOwner.
void postTestResult(const Arguments& arguments) {
    const PostingTranslation message{"socialTexts_myResultBetter",
                                     {PostingTranslation::literal("test1"), PostingTranslation::literal("test2")}};
    const std::string testAccount = shell::ApplicationConfig::getInstance().getParameter("testWallOwner").asString();
    SocialApi& social = SocialApi::getInstance();
    social.wallPost({message, social.bestResultAttachment()}, "post_beatF",
                    arguments.empty() ? testAccount : arguments.text());
}

}  // namespace

// The handlers count words after the command's name, so in `pw win 5` word 1 is `win` and word 2
// is `5`.
Commands postingCommands() {
    return {
        {"postWall pw", "[kind] [subject] [flag] [#score]", postWall},
        {"fbwall", "[ownerId]", postTestResult},
    };
}

}  // namespace game::devtools
