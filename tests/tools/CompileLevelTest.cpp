/*
 * Checks the compiler that turns the text of a level into JSON. The fixture writes signs and goal
 * kinds to common files in a fresh folder. compile() then writes its source below them as a level
 * file and compiles that, so a test spells out only what it is about.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/base/Json.h"
#include "platform/engine/Files.h"
#include "tests/support/FreshFolder.h"
#include "tools/makeLibraries/levels/compileLevel.h"

namespace game::tools {
namespace {

class CompileLevelTest : public testing::Test {
protected:
    CompileLevelTest() {
        levels.write("common.txt", R"(
sign . {}
sign - {"unused": 1}
sign i {"ice": 1}
sign ─ {"roadType": 1}
sign U {"teleportOut": "next"}
goalKind ice {"type": "ice", "cellsWith": ["ice"]}
goalKind layers {"type": "puddle", "layersOf": "ice"}
set {"img": 1})");
        // This file is nearer to the level, so its img of 2 is expected to win over the 1 from the
        // outer one.
        levels.write("hills/common.txt", R"(set {"img": 2})");
    }

    // Each call writes to the same file, so a test can compile several sources in turn. The name
    // also matters: the expected errors begin with it.
    Value compile(std::string_view source) {
        levels.write("hills/07-test.level", source);
        return compileLevel(levels.folder() / "hills/07-test.level");
    }

    test::FreshFolder folder;
    engine::Files levels{folder.path()};
};

TEST_F(CompileLevelTest, turnsADrawnBoardIntoTheLevelFormat) {
    // Several signs can share a cell: "i3─" is ice of 3 with a road. The indented line after "sign
    // A" continues its JSON.
    const Value level = compile(R"(
hard
sign A {"belt":
    {"path": "go right 2 up 1"}}
board
    -  U   i
    A  i3─ U
view 2 2
colors red
falls {"type": "blue", "level": 2}
goal ice all
goal layers all {"damage": 2}
moves 20
stars 1 2 3)");
    // The ice is at (2, 0) with 1 layer and at (1, 1) with 3, so "goal ice all" counts 2 cells and
    // "goal layers all" 1 + 3 = 4. The belt starts at (0, 1); right 2 and up 1 lead over (1, 1)
    // and (2, 1) to (2, 0). The two U cells are numbered 1 and 2 in reading order.
    EXPECT_EQ(writeJson(level), writeJson(readJson(R"({
        "img": 2, "hardLevel": 1,
        "schema": {"width": 3, "height": 2, "activeWidth": 2, "activeHeight": 2, "cells": [
            {"x": 0, "y": 0, "cfg": {"unused": 1}},
            {"x": 1, "y": 0, "cfg": {"teleportOut": 1}},
            {"x": 2, "y": 0, "cfg": {"ice": 1, "dropArrow": "regular"}},
            {"x": 0, "y": 1, "cfg": {"belt": {"path": [{"x": 1, "y": 1}, {"x": 2, "y": 1}, {"x": 2, "y": 0}]},
                                     "dropArrow": "regular"}},
            {"x": 1, "y": 1, "cfg": {"ice": 3, "roadType": 1}},
            {"x": 2, "y": 1, "cfg": {"teleportOut": 2}}]},
        "balance": {"stones": {"weighted": true, "stones": [
            {"level": 1, "startFall": 1, "percent": 20, "type": "red", "onStart": true},
            {"level": 2, "startFall": 1, "percent": 20, "type": "blue"}]}},
        "requirements": [{"type": "ice", "count": 2}, {"type": "puddle", "count": 4, "damage": 2},
                         {"type": "moves", "count": 20}],
        "stars": {"bronze": 1, "silver": 2, "gold": 3}})")
                                              .value()));
}

TEST_F(CompileLevelTest, aSpringWithoutStonesOfItsOwnLetsInTheColours) {
    const Value balance = compile(R"(
sign ! {"dropArrow": "special"}
board
    !  !
colors red
falls {"type": "blue", "effect": "effect_key"}
set {"balance": {"specialArrows": {"arrow_1_0": {"stones": []}}}})")
                              .edit("balance");
    // The first spring is given no list, so it gets the one colour, red. Blue comes from a "falls"
    // line with an effect and isn't let in.
    EXPECT_EQ(balance["specialArrows"]["arrow_0_0"]["stones"].size(), 1U);
    EXPECT_EQ(balance["specialArrows"]["arrow_0_0"]["stones"][0]["type"], "red");
    // An empty list in the level counts as the spring's own and stays empty.
    EXPECT_EQ(balance["specialArrows"]["arrow_1_0"]["stones"].size(), 0U);
}

TEST_F(CompileLevelTest, helpAfterLossesFitsTheGoals) {
    // Compiles a level that differs only in its goals and returns the four values of "low" as one
    // string. The source is a format string, so the braces of its JSON are doubled, and the {} at
    // its end takes the goals.
    const auto helpFor = [this](std::string_view goals) {
        const Value level = compile(fmt::format(R"(
#color = red blue green pink
goalKind #color {{"type": "stone", "stone": "#color"}}
goalKind petal {{"type": "flower_levels"}}
goalKind plate {{"type": "stone", "stone": "plate"}}
help low {{"losses": 2, "moves": 10, "wantedStones": 20, "anyStones": 60, "boosters": ["makeSuper"]}}
colors red blue green
set {{"balance": {{"specialArrows": {{"arrow_0_0": {{"stones": [{{"type": "pink"}}]}}}}}}}}
moves 26
{})",
                                                goals));
        // These parts are expected to be the same for all goals, so they are checked at each call.
        EXPECT_TRUE(level["balance"]["allowSimplification"].asBool());
        EXPECT_EQ(writeJson(level["simplification"]["items"]),
                  R"([{"easeAttempts":2,"boosters":["makeSuper"],"requirements":[{"type":"moves","count":3}]}])");
        const Value& ease = level["balance"]["eases"]["low"];
        return fmt::format("{} {} {} {}", ease["r"].asInt(), ease["t1"].asString(), ease["t2"].asString(),
                           ease["c1"].asInt());
    };
    // Two goals for colours fill both t1 and t2, in the order of the goals.
    EXPECT_EQ(helpFor("goal blue 5\ngoal red 5"), "2 blue red 120");
    // Plate isn't among the colours of the level, so only red is named and t2 is none.
    EXPECT_EQ(helpFor("goal plate 5\ngoal red 5"), "2 red none 120");
    EXPECT_EQ(helpFor("goal pink 5"), "2 pink none 120") << "it falls out of one spring only";
    EXPECT_EQ(helpFor("goal petal 5"), "2 flower_ease none 120");
    // With no goal that can be named both are any, and c1 is 160 where the other cases have 120.
    EXPECT_EQ(helpFor("goal plate 5"), "2 any any 160");
    // Three colours are more than t1 and t2 can hold, so neither is named.
    EXPECT_EQ(helpFor("goal blue 5\ngoal red 5\ngoal green 5"), "2 none none 120");
}

TEST_F(CompileLevelTest, namesTheLineOfAMistake) {
    const std::pair<const char*, const char*> cases[] = {
        {"\nmovse 20", "07-test.level:2: \"movse\" isn't expected"},
        {"moves many", "a number is missing"},
        {"board\n  . ?", "there is no sign \"?\""},
        {"board\n  . .\n  .", "the row in line 3"},
        {"board", "a level has one board"},
        {"goal gold 3", "there is no goalKind \"gold\""},
        {"board\n  .\ngoal ice all", "07-test.level:3: \"all\" finds nothing"},
        {"sign A {\"path\": \"go north 1\"}\nboard\n  A", "\"north\" isn't expected"},
        {"set {\"a\": }", "07-test.level:1: "},
        {"set img 3", "a JSON object is missing"},
    };
    for (const auto& [source, error] : cases) {
        // A plain variable for the lambda, because not every compiler lets one capture a
        // structured binding.
        const char* const text = source;
        EXPECT_THAT([&] { compile(text); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(error)));
    }
}

}  // namespace
}  // namespace game::tools
