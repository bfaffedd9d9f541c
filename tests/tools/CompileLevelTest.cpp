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
        levels.write("hills/common.txt", R"(set {"img": 2})");
    }

    Value compile(std::string_view source) {
        levels.write("hills/07-test.level", source);
        return compileLevel(levels.folder() / "hills/07-test.level");
    }

    test::FreshFolder folder;
    engine::Files levels{folder.path()};
};

TEST_F(CompileLevelTest, turnsADrawnBoardIntoTheLevelFormat) {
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
        "balance": {"stones": [{"level": 1, "startFall": 1, "type": "red", "percent": 20, "onStart": true},
                               {"level": 2, "startFall": 1, "type": "blue"}]},
        "requirements": [{"type": "ice", "count": 2}, {"type": "puddle", "count": 4, "damage": 2},
                         {"type": "moves", "count": 20}],
        "stars": {"bronze": 1, "silver": 2, "gold": 3}})")
                                              .value()));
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
        const char* const text = source;
        EXPECT_THAT([&] { compile(text); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(error)));
    }
}

}  // namespace
}  // namespace game::tools
