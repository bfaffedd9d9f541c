// The course of a played level as text, to prove that two versions of the rules play the same.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>

#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "tests/match3/TestLevel.h"

namespace game::match3 {

/// Holds the board, all counters and the next random number after each cycle of a level.
///
/// With BOARDS=FOLDER, each history of a test becomes a file in that folder: run the tests of whole levels before and
/// after a change, each with a folder of its own, and compare the two with diff -r.
class BoardHistory : public Object {
public:
    explicit BoardHistory(TestLevel& level) : _level(level) {}

    void construct() override {
        if (const char* folder = std::getenv("BOARDS")) {
            std::filesystem::create_directories(folder);
            _file.open(std::filesystem::path(folder) / nextFileName());
        }
        _level.get<events::EventDispatcher>().addEventListener(M3GameEvent::CASCADE_COMPLETE,
                                                               {this, &BoardHistory::note});
    }

    static bool isWanted() { return std::getenv("BOARDS") != nullptr; }

    std::string text;

private:
    static std::string nextFileName() {
        static std::map<std::string, int> games;
        const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
        std::string name = test ? fmt::format("{}.{}", test->test_suite_name(), test->name()) : "game";
        std::ranges::replace(name, '/', '-');
        return fmt::format("{}-{}.txt", name, ++games[name]);
    }

    void note(events::Event&) {
        MathRandomStone next = _level.get<RandomGenerator>().seedRandom;
        const std::string now = fmt::format("{}{}{}\n", testing::PrintToString(_level.rows()),
                                            _level.field().getCounter()->toString(), next.nextInt(1000));
        text += now;
        _file << now;
    }

    TestLevel& _level;
    std::ofstream _file;
};

}  // namespace game::match3
