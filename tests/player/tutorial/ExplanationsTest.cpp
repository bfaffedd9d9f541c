#include <fmt/format.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "player/config/ScenarioProcessor.h"
#include "player/tutorial/TutorialConfig.h"
#include "tests/match3/shippedLevels.h"

namespace game::player {
namespace {

/// What teaches a player to deal with a thing: the help with this id, or the lesson of this level.
struct Explanation {
    int help = 0;
    int lesson = 0;
};

/// All that a level can have and that wants something of the player, by its key in the level's data.
const std::map<std::string, Explanation, std::less<>> EXPLANATIONS{
    // Stones and bonuses.
    {"effect_horizontal", {.lesson = 3}},
    {"effect_vertical", {.lesson = 3}},
    {"effect_bomb", {.lesson = 5}},
    {"effect_square", {.lesson = 8}},
    {"effect_super", {.help = 3}},
    {"effect_diagonal_cross", {.lesson = 18}},
    {"effect_ice_cream", {.help = 51}},
    {"effect_swipe", {.lesson = 41}},
    {"goal bonus_bonus", {.lesson = 12}},
    {"mark", {.help = 12}},
    {"rune_paw", {.help = 11}},
    {"runeany", {.help = 11}},
    {"runeEscape", {.help = 11}},
    {"effect_milk_2", {.help = 14}},
    {"effect_milk_3", {.help = 14}},
    {"effect_flower_1", {.help = 43}},
    {"effect_flower_2", {.help = 43}},
    {"effect_flower_3", {.help = 43}},
    {"flowerColorsData of any colour", {.help = 42}},
    {"effect_key", {.help = 17}},
    {"lock", {.help = 17}},
    {"glass", {.help = 60}},
    {"effect_climb", {.help = 61}},
    {"climbData", {.help = 61}},
    {"climbData visible", {.help = 80}},
    {"climbPenalty", {.help = 61}},
    {"rune_ball", {.help = 77}},
    {"rune_claw", {.help = 77}},
    {"rune_eye", {.help = 77}},
    {"craft", {.help = 31}},
    {"swirl", {.help = 65}},
    // What lies under and over the stones.
    {"ice", {.help = 21}},
    {"puddle", {.help = 21}},
    {"poster", {.help = 13}},
    {"netLevel", {.help = 6}},
    {"amberLevel", {.help = 20}},
    {"sandLevel", {.help = 16}},
    {"ink", {.help = 36}},
    {"inkElementLevel", {.help = 69}},
    {"mirror", {.help = 71}},
    {"cellColor", {.help = 28}},
    {"cellColor dark", {.help = 90}},
    // Barriers, and who else stands in the way.
    {"plate", {.help = 20}},
    {"chest", {.help = 56}},
    {"gnome", {.help = 59}},
    {"empty_net", {.help = 97}},
    {"blocker_moved", {.help = 98}},
    {"columnData", {.help = 62}},
    {"water", {.help = 19}},
    {"fish", {.help = 64}},
    {"ghost", {.help = 67}},
    {"ghostSpawn", {.help = 67}},
    {"inkwell", {.help = 70}},
    {"wolf", {.help = 72}},
    {"horn", {.help = 9}},
    {"goal scores", {.help = 88}},
    {"goal boss_fight", {.lesson = 30}},
    {"goal boss_ai", {.lesson = 45}},
    // What moves, and where stones go.
    {"motionData", {.help = 37}},
    {"motionData portal", {.help = 38}},
    {"motionData of another kind", {.help = 76}},
    {"roadType", {.help = 37}},
    {"effect_energy", {.help = 37}},
    {"conveyorData", {.help = 57}},
    {"conveyorData by explosions", {.help = 78}},
    {"platformData", {.help = 68}},
    {"platformData turning", {.help = 95}},
    {"platformData turning by itself", {.help = 96}},
    {"platform_btn", {.help = 40}},
    {"platform_lever", {.help = 41}},
    {"clinchId", {.help = 75}},
    {"swapblocksData", {.help = 58}},
    {"swapblocksData movable", {.help = 73}},
    {"teleportIn", {.help = 55}},
    {"teleportOut", {.help = 55}},
    {"direction right", {.help = 66}},
    {"direction left", {.help = 66}},
    {"direction top", {.help = 74}},
    {"displayArt", {.help = 79}},
    {"cameras", {.help = 63}},
};

/// Colours, settings, and the details of things that are listed above.
const std::set<std::string, std::less<>> NOTHING_TO_EXPLAIN{
    "red",       "orange",           "yellow",         "green",
    "blue",      "purple",           "pink",           "random_type",
    "swipe",     "unused",           "blockEmptyFall", "dropArrow",
    "chestData", "flowerColorsData", "wolfData",       "platformTriggerData",
    "runePath",  "saveColor",        "evilHand",       "img",
    "schema",    "balance",          "requirements",   "stars",
    "hardLevel", "simplification",   "startBoosters",  "tutorials",
    "comix",     "comixEnd",
};

/// The name of a cell's key, and what makes another thing of it.
std::string thingOf(const std::string& key, const Value& value) {
    const auto has = [&](const char* kind, bool holds) { return holds ? key + " " + kind : key; };
    if (key == "direction") {
        return key + " " + value.toText();
    }
    if (key == "swapblocksData") {
        return has("movable", value["swapblocks"].items().front()["movable"].asBool());
    }
    if (key == "platformData") {
        const bool isByItself = value["typeActivation"].asInt() == 1;
        return has(isByItself ? "turning by itself" : "turning", value["typeMove"].asInt() > 3);
    }
    if (key == "flowerColorsData") {
        const auto isAnyColor = [](const Value& petal) { return petal.asString() == "random_type"; };
        return has("of any colour", std::ranges::any_of(value["stoneTypes"].items(), isAnyColor));
    }
    if (key == "climbData") {
        return has("visible", value["visible"].asBool());
    }
    if (key == "conveyorData") {
        return has("by explosions", value["typeActivation"].asInt() == 3);
    }
    if (key == "motionData" && value["motionType"].asInt() == 1) {
        return has("of another kind", value["subTypes"].items().front().asInt() != 1);
    }
    if (key == "cellColor") {
        return has("dark", value.asString() == "colorCell2");
    }
    return key == "motionData" ? has("portal", value["motionType"].asInt() == 3) : key;
}

/// The bonus that the lesson of a start booster has the player put on this level's board; empty if there is none.
std::string bonusFromLesson(int level) {
    const Value lessons = match3::readShippedConfig("mapLessons.json", "tutorialConfig");
    for (const Value& lesson : lessons.items()) {
        if (lesson["level"].asInt() == level && lesson["data"]["tutorialType"].asString() == "startBooster") {
            const std::string booster = lesson["data"]["actions"].items().front()["booster"].asString();
            return booster == "makeSuper" ? "effect_super" : booster == "makeIceCream" ? "effect_ice_cream" : "";
        }
    }
    return "";
}

std::set<std::string> thingsIn(const Value& level) {
    std::set<std::string> things;
    for (const auto& [section, value] : level.entries()) {
        things.insert(section);
    }
    for (const Value& cell : level["schema"]["cells"].items()) {
        for (const auto& [key, value] : cell["cfg"].entries()) {
            things.insert(thingOf(key, value));
        }
    }
    for (const auto& [spring, dealt] : level["balance"]["specialArrows"].entries()) {
        if (std::ranges::any_of(dealt["stones"].items(), [](const Value& stone) { return stone.has("displayArt"); })) {
            things.insert("displayArt");
        }
    }
    for (const Value& stone : level["balance"]["stones"]["stones"].items()) {
        things.insert(stone["type"].asString());
        if (const Value& effect = stone["effect"]; !effect.isNull()) {
            things.insert(effect.asString());
        }
    }
    // Most goals only ask for what is on the board.
    for (const Value& goal : level["requirements"].items()) {
        if (const std::string name = "goal " + goal["type"].asString(); EXPLANATIONS.contains(name)) {
            things.insert(name);
        }
    }
    return things;
}

/// The bonus location and the event open beside the end of the second location.
double placeOnTheWay(const std::filesystem::path& source) {
    const int number = tools::levelNumber(source);
    return number < 100'000 ? number : 28.5;
}

TEST(ShippedLessons, explainEachThingBeforeOrWhereItFirstAppears) {
    TutorialConfig lessons;
    lessons.parse(match3::readShippedConfig("levelLessons.json", "tutorialConfig"));
    std::set<int> helps;
    std::set<int> lessonLevels;
    std::set<std::string> seen;
    std::vector<std::filesystem::path> sources = match3::shippedLevels();
    std::ranges::stable_sort(sources, {}, placeOnTheWay);
    for (const std::filesystem::path& source : sources) {
        const Value level = tools::compileLevel(source);
        for (const Value& help : level["tutorials"].items()) {
            helps.insert(help["mechanic"].asInt());
        }
        for (const auto& lesson : lessons.listData()) {
            if (lesson->level == tools::levelNumber(source)) {
                lessonLevels.insert(lesson->level);
            }
        }
        std::set<std::string> things = thingsIn(level);
        if (const std::string bonus = bonusFromLesson(tools::levelNumber(source)); !bonus.empty()) {
            things.insert(bonus);
        }
        for (const std::string& thing : things) {
            if (NOTHING_TO_EXPLAIN.contains(thing) || !seen.insert(thing).second) {
                continue;
            }
            const auto found = EXPLANATIONS.find(thing);
            EXPECT_TRUE(found != EXPLANATIONS.end() &&
                        (helps.contains(found->second.help) || lessonLevels.contains(found->second.lesson)))
                << source.filename().string() << " is the first level with \"" << thing
                << "\". Explain it there, and list it above.";
        }
    }
}

TEST(ShippedLessons, tellWhereLevelsBeginToCostLives) {
    const int lastFreeLevel = match3::readShippedConfig("rules.json", "firstLevelsWithUnlimitedLife").asInt();
    TutorialConfig lessons;
    lessons.parse(match3::readShippedConfig("levelLessons.json", "tutorialConfig"));
    const auto tellsOfLives = [&](const Ref<const TutorialData>& lesson) {
        return lesson->level == lastFreeLevel + 1 && lesson->stepData.actions.front().analyticsKey == "Lives";
    };
    EXPECT_TRUE(std::ranges::any_of(lessons.listData(), tellsOfLives));
}

TEST(ShippedStory, endsWhereTheEpisodesBeginToRepeat) {
    const int lastLocation = match3::readShippedConfig("locations.json", "levelCycle")["lastRealLocation"].asInt();
    const Value locations = match3::readShippedConfig("locations.json", "locations");
    const auto last = std::ranges::find_if(
        locations.items(), [&](const Value& location) { return location["location"].asInt() == lastLocation; });
    const ScenarioProcessor story(match3::readShippedConfig("story.json", "storyTexts"));
    EXPECT_TRUE(story.getLevelCompleteScenario((*last)["levelEnd"].asInt()));
}

}  // namespace
}  // namespace game::player
