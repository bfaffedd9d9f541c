// What the game can do and no player ever meets isn't finished. Each test holds a table of the code against the shipped
// content, and names what nothing there reaches. Add it to a level, a dialog's caller or the stand-in server.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "platform/base/Json.h"
#include "tools/makeLibraries/levels/compileLevel.h"

namespace game::tools {
namespace {

namespace fs = std::filesystem;
using Names = std::set<std::string, std::less<>>;

/// What is left out on purpose, by the reason.
const std::map<std::string_view, Names> LEFT_OUT{
    {"The game has no website and no support team.",
     {"communityUrl", "gameUrl", "helpUrl", "metaSyncFaqUrl", "rateUrl", "storyUrl", "supportEmail", "canvasHost"}},
    {"Nobody comes from an advertisement, a web page or a shop for apps.",
     {"ad_campaign", "ref", "fb_source", "appInstalled", "firstSession", "adamazonDownloadBanner",
      "adappStoreDownloadBanner", "adgooglePlayDownloadBanner", "userCountryCode", "relativeGames"}},
    {"No part of the game asks for it.", {"appName", "billingIconsUrl", "music", "sound", "statusOffer"}},
    {"There is never a newer version.", {"forceUpdate"}},
    {"The stand-in server lets players watch five speed-up videos in each run.", {"cbBoosterAdViewedCount"}},
    {"Only developers set it.", {"admin", "isEditor", "testWallOwner", "forceSD", "autostartLevelFromPreloader"}},
    {"No server collects analytics.",
     {"analyticsGameKey", "analyticsSecretKey", "internalAnalyticsUrl", "played", "pu"}},
    {"The board's own code sets it, or another key says the same.",
     {"cfg dropArrow special_surrounded", "conveyorEmpty", "empty", "isNull", "platformEmpty"}},
    {"It can't be seen on the board, so that a player couldn't tell what it does.", {"allowedMove", "borderType"}},
    {"The panel shows no such goal. The exits of runes and the cheese at the end of a road ask for the same.",
     {"motion_area", "motion_in_portal", "rune_area"}},
    {"Locks and the doors of burrows ask for keys.", {"key"}},
    {"The farm can be played without a connection.", {"META_OFFLINE_DIALOG"}},
    {"The stand-in store can always sell coins.", {"SHOP_COIN_VIDEO_DIALOG"}},
    {"No social network offers its users the promotion for new payers.", {"SALE_FREE_DIALOG"}},
    {"After the last location the map goes on with earlier ones.", {"LAST_LOCATION_DIALOG"}},
    {"The farm's rewards fly to their panels, or come in the dialog of a new level or a chest.",
     {"META_REWARD_DIALOG"}},
    {"Moves and goals make a level as hard as it should be.",
     {"easeUnique", "uniqueStonePercent", "fallingUniqueStones", "fallingStart", "stonesOnCameras", "minMaxOnCameras",
      "minMaxAllField", "cameraPosX", "cameraPosY", "bonusStateOnly", "isCollectPeriod", "isGlobalPeriod",
      "notCheckRecursion"}},
    {"Every level is best with what the rules do without it.",
     {"activeRequirement", "climbNeighbourOnly", "dropByCharacter", "firstMove", "flowerRandom", "ghostOnFieldCount",
      "ghostPeriod", "manualPreview", "motionPriorityFree", "postersLimit", "randomizeColor", "shuffleData",
      "spawnArea"}},
    {"Only the level's maker would notice.",
     {"animations", "helpParticles", "levelVersion", "mechanicsMode", "speedUp", "test"}},
};

// canonical() follows "tests" beside the program to the real folder, so that its parent is the
// repository even when the program lies in a build folder with a link to the tests. It throws if
// nothing is there.
fs::path repository() {
    return fs::canonical(fs::read_symlink("/proc/self/exe").parent_path() / "tests").parent_path();
}

/// The first group of each match, in those lines of a file, or of a folder's sources, that have the mark.
Names findAll(const fs::path& place, std::string_view mark, const char* expression) {
    // The search goes line by line, so an expression can't match across a line break. The mark
    // keeps the slower regex away from most lines, and an empty mark lets every line through.
    Names found;
    const std::regex regex(expression);
    const auto read = [&](const fs::path& file) {
        std::ifstream input(file);
        for (std::string line; std::getline(input, line);) {
            if (line.find(mark) != std::string::npos) {
                for (std::sregex_iterator each(line.begin(), line.end(), regex), end; each != end; ++each) {
                    // An expression may have alternatives without the group. They use up a piece
                    // of the line that mustn't be found, and add no name. The dialogs test depends
                    // on this.
                    if ((*each)[1].matched) {
                        found.insert((*each)[1]);
                    }
                }
            }
        }
    };
    const fs::path path = repository() / place;
    // A single file may be of any kind, such as JSON, but in a folder only .cpp and .h files are
    // read. A file that can't be opened has no lines and so adds no names.
    if (!fs::is_directory(path)) {
        read(path);
    } else {
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(path)) {
            if (file.path().extension() == ".cpp" || file.path().extension() == ".h") {
                read(file);
            }
        }
    }
    return found;
}

// Checks both ways: each name of the code is either met or on the list, and never both. The list
// therefore can't keep a name after a player has come to meet it.
void expectMet(const Names& all, const Names& met) {
    // When the code searched is moved or written differently, the expression finds nothing, and
    // the loop below would pass without a check.
    EXPECT_FALSE(all.empty());
    for (const std::string& name : all) {
        const bool isLeftOut =
            std::ranges::any_of(LEFT_OUT, [&](const auto& reason) { return reason.second.contains(name); });
        EXPECT_TRUE(met.contains(name) || isLeftOut) << "No player ever meets \"" << name << '"';
        EXPECT_FALSE(met.contains(name) && isLeftOut) << '"' << name << "\" is met now: take it off the list.";
    }
}

/// The keys and the texts of a section, and its settings in the form "section key value".
void collect(const Value& value, const std::string& section, const std::string& key, Names& names) {
    // One level down, the key becomes the section and the entry's name the key. From {"cfg":
    // {"glass": 1}} come the names "cfg", "glass", "1" and "cfg glass 1". With deeper maps, the
    // section is the nearest key above.
    for (const auto& [name, entry] : value.entries()) {
        names.insert(name);
        collect(entry, key.empty() ? section : key, name, names);
    }
    // Items keep the section and the key of their list, so {"cameras": [{"mode": "rune"}]} gives
    // "cameras mode rune", as if there were no list.
    for (const Value& item : value.items()) {
        collect(item, section, key, names);
    }
    // The bare text serves the tests that look for a name anywhere in a level, and the longer form
    // those that need a value of one particular setting.
    if (!value.isMap() && !value.isList()) {
        names.insert(value.toText());
        names.insert(section + " " + key + " " + value.toText());
    }
}

const Names& metInLevels() {
    // Compiling all the levels takes work that five tests share, so it is done once, at the first
    // call. The set is const, since a change by one test would reach the others.
    static const Names names = [] {
        Names all;
        for (const fs::path& level : findLevelSources(repository() / "content/levels")) {
            collect(compileLevel(level), "", "", all);
        }
        return all;
    }();
    return names;
}

TEST(MetByPlayers, whatCellsCanHold) {
    // Finds the keys in a table whose rows begin with four spaces and a brace, so the test depends
    // on how CellKeys.cpp is laid out.
    expectMet(findAll("src/match3/levels/CellKeys.cpp", ", set", R"re(^    \{"(\w+)")re"), metInLevels());
}

TEST(MetByPlayers, goals) {
    Names asked;
    for (const fs::path& source : findLevelSources(repository() / "content/levels")) {
        const Value level = compileLevel(source);
        for (const Value& goal : level["requirements"].items()) {
            // A goal may be named by its type, its stone or its subtype, so the three go into one
            // set and a match with any of them is enough.
            asked.insert({goal["type"].asString(), goal["stone"].asString(), goal["subType"].asString()});
        }
    }
    // With the empty mark, each quoted word of the header counts as a goal, and a string there
    // with another purpose would have to be met as well.
    expectMet(findAll("src/match3/goals/RequirementTypes.h", "", R"re("(\w+)")re"), asked);
}

TEST(MetByPlayers, settingsOfLevels) {
    Names settings;
    for (const char* file : {"board/StartBoosterData", "goals/BossSettings", "levels/BalanceDataSource",
                             "levels/CamerasDataSource", "levels/DataSources", "levels/GhostDataSource",
                             "levels/ParsedStoneDataSource", "levels/StartBoosterDataSource"}) {
        // "eader." without its first letter fits both a variable reader and one whose name ends in
        // Reader. The names are the first arguments of the calls on it. merge() leaves behind what
        // is already in the set, so a key read by two files counts once.
        settings.merge(findAll(fmt::format("src/match3/{}.cpp", file), "eader.", R"re(eader\.\w+\("(\w+)")re"));
    }
    // A setting counts as met when a level has it as a key, whatever its value. The values are the
    // matter of the next test.
    expectMet(settings, metInLevels());
}

TEST(MetByPlayers, kindsOfEachMechanic) {
    Names kinds;
    // The values are written out here by hand, so a new kind in the code must be added too. Each
    // is joined to its setting in the very form that collect() makes: "cfg glass" and "3" become
    // "cfg glass 3". Numbers are compared as text, and the spelling must be that of the levels.
    for (const auto& [setting, values] : std::initializer_list<std::pair<std::string, Names>>{
             {"cameras mode", {"default", "rune", "climb", "motion", "trigger"}},
             {"conveyorData typeActivation", {"1", "2", "3"}},
             {"platformData typeActivation", {"1", "2", "3"}},
             {"platformData typeMove", {"1", "2", "3", "4", "5"}},
             {"swapblocks typeMove", {"1", "2", "3"}},
             {"motionData subTypes", {"1", "2", "3", "4", "5"}},
             {"bossSettings typeChangeRequirement", {"cycle", "random"}},
             {"cfg cellColor", {"colorCell1", "colorCell2"}},
             {"columnData type", {"defaut", "progress"}},
             {"flowerColorsData stoneTypes", {"red", "random_type"}},
             {"cfg direction", {"left", "right", "top"}},
             {"cfg dropArrow", {"regular", "special", "special_single", "special_surrounded"}},
             {"cfg glass", {"1", "2", "3"}},
             {"cfg wolf", {"1", "2", "3"}}}) {
        for (const std::string& value : values) {
            kinds.insert(setting + " " + value);
        }
    }
    expectMet(kinds, metInLevels());
}

TEST(MetByPlayers, posters) {
    // The quoted words that begin with "poster" are looked for among all keys and texts of the
    // levels, in whatever section they stand.
    expectMet(findAll("src/match3/board/PosterType.cpp", "poster", R"re("(poster\w+)")re"), metInLevels());
}

TEST(MetByPlayers, comics) {
    // Takes from the lines that mention a .zip the quoted names that end in an underscore and a
    // number and are followed by a comma.
    expectMet(findAll("src/match3/levels/ComixDialogData.cpp", ".zip", R"re("(\w+_\d+)", )re"), metInLevels());
}

TEST(MetByPlayers, skillsForLevels) {
    Names boosters;
    // The loop copies each tag because the elements of a set can't be changed. The expression asks
    // for at least one character, so tag[0] exists.
    for (std::string tag : findAll("content/farm/collections.json", "perkTag", R"re("perkTag": "(\w+)")re")) {
        tag[0] = static_cast<char>(std::toupper(tag[0]));
        // The handlers are named by the tag with a capital and a prefix: a tag "abc" belongs to
        // "effectAbc".
        boosters.insert("effect" + tag);
    }
    expectMet(findAll("src/match3/boosters/boosterHandlers.cpp", "    {", R"re("(effect\w+)")re"), boosters);
}

TEST(MetByPlayers, dialogs) {
    // Each alternative but the last is a mention that opens nothing: a dialog reads its own parameters, another asks
    // for it or closes it, or it is defined.
    constexpr const char* OPENED = R"re((?:params|[gG]etWindow|closeWindow|hasWindow|is\w+)\((?:\w+::)*\w+_DIALOG\b)re"
                                   R"re(|[!=]= (?:\w+::)*\w+_DIALOG\b|> \w+_DIALOG\{|\b([A-Z]\w+_DIALOG)\b)re";
    // A mention that opens nothing starts to the left of the dialog's name, so the search comes to
    // it first and goes past the name, which the last alternative then can't catch. In
    // closeWindow(X_DIALOG nothing is found, while a plain X_DIALOG counts as opened.
    Names opened;
    for (const fs::directory_entry& folder : fs::directory_iterator(repository() / "src")) {
        // Their code registers all dialogs, and opens any by its name.
        if (folder.is_directory() && folder.path().filename() != "game" && folder.path().filename() != "devtools") {
            opened.merge(findAll(folder, "_DIALOG", OPENED));
        }
    }
    // A search can't tell whether the condition before a call ever holds. Here it doesn't.
    for (const char* name : {"SHOP_COIN_VIDEO_DIALOG", "SALE_FREE_DIALOG", "LAST_LOCATION_DIALOG"}) {
        // erase() returns how many it removed, so a 1 shows that the search still finds a call.
        // Once removed, the dialog passes expectMet() by its reason in LEFT_OUT.
        EXPECT_EQ(opened.erase(name), 1U) << "No code opens " << name << " any more: take it off this list.";
    }
    // The full set comes from the definitions, a DialogKey<...> followed by the name and a brace.
    expectMet(findAll("src", "DialogKey<", R"re(> (\w+_DIALOG)\{)re"), opened);
}

TEST(MetByPlayers, sounds) {
    // Any quoted word in the sources may be the name of a sound, with or without {} at its end, so
    // a word used for something else counts too.
    Names texts = findAll("src", "\"", R"re("(\w+)(?:\{\})?")re");  // "ghost_idle{}" plays one of several
    texts.merge(findAll("content/replies/config.game/locations.json", "music", R"re("music": "(\w+)")re"));
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(repository() / "content/libraries/sound")) {
        const std::string sound = file.path().stem();
        // Cuts the digits off the end: ghost_idle3 belongs to the series ghost_idle, and a name
        // without them stays as it is. For a name of digits alone, npos + 1 is 0 and the series is
        // empty, which no text found above can equal.
        const std::string series = sound.substr(0, sound.find_last_not_of("0123456789") + 1);
        // The walk also comes to folders and other kinds of files, which pass by their extension.
        EXPECT_TRUE(file.path().extension() != ".mp3" || texts.contains(sound) || texts.contains(series))
            << "Nothing plays \"" << sound << '"';
    }
}

TEST(MetByPlayers, startParameters) {
    // What the server's sources hold in quotes is taken as sent, together with the keys of
    // parameters.json. A parameter that the shell's configuration reads must be among them or in
    // LEFT_OUT.
    Names sent = findAll("tools/standInServer", "\"", R"re("(\w+)")re");
    sent.merge(findAll("content/replies/config.flashVars/parameters.json", ":", R"re("(\w+)":)re"));
    expectMet(findAll("src/shell/config", "(\"", R"re((?:[pP]arameter|number)\("(\w+)"\))re"), sent);
}

}  // namespace
}  // namespace game::tools
