#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/levels/LevelArchives.h"
#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsManager.h"
#include "match3/levels/LevelsSettings.h"
#include "platform/base/Json.h"
#include "platform/context/Injector.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

class Archives : public LevelArchives {
public:
    bool hasArchive(std::string_view archive) const override { return files.contains(archive); }
    bool hasFile(std::string_view archive, std::string_view file) const override {
        const auto found = files.find(archive);
        return found != files.end() && found->second.contains(file);
    }
    std::string getText(std::string_view archive, std::string_view file) const override {
        ++reads;
        return files.at(std::string(archive)).at(std::string(file));
    }

    using Files = std::map<std::string, std::string, std::less<>>;
    std::map<std::string, Files, std::less<>> files;
    mutable int reads = 0;
};

/// A game with one chapter of 15 levels, which comes again as levels 151 to 165.
class LevelsManagerTest : public testing::Test {
protected:
    LevelsManagerTest() {
        injector.map<LevelArchives>().toSingleton<Archives>();
        injector.map<LocationManager>().toSingleton();
        injector.map<LevelsSettings>().toSingleton();
        M3LevelCycleConfig cycle{true, 1, 2, 10};
        injector.get<LocationManager>()->parseLocations(
            readJson(R"([{"location": 1, "levelBegin": 1, "levelEnd": 15, "exist": true},
                         {"location": 10, "levelBegin": 136, "levelEnd": 150, "exist": true}])")
                ->items(),
            cycle);
        manager = injector.get<LevelsManager>();
    }

    Archives::Files& files() { return static_cast<Archives&>(*injector.get<LevelArchives>()).files[ARCHIVE]; }
    int reads() { return static_cast<Archives&>(*injector.get<LevelArchives>()).reads; }
    LevelsSettings& settings() { return *injector.get<LevelsSettings>(); }

    /// Adds a level with more sections.
    void add(int number, const std::string& sections = "\"img\": 0", int group = 0) {
        const std::string body =
            R"({"schema": {"width": 9, "height": 9, "activeWidth": 9, "activeHeight": 9, "cells": []}, "balance": {},)"
            R"("requirements": [],)" +
            sections + "}";
        files()[fmt::format("level_{}_ab{}.xml", number, group)] = LevelFile::pack(number, body, settings().levelSalt);
    }

    static constexpr const char* ARCHIVE = "locations_zip/location_1.zip";
    context::Injector injector;
    Ref<LevelsManager> manager;
};

}  // namespace

TEST_F(LevelsManagerTest, findsTheFileOfALevel) {
    EXPECT_FALSE(manager->hasLevel(12));
    add(12);
    add(15);
    settings().testAB = 3;
    EXPECT_TRUE(manager->hasLevel(12));
    EXPECT_EQ(manager->getLevelFilenName(12), "level_12_ab0.xml");
    EXPECT_EQ(manager->getLevelFilenName(165), "level_15_ab0.xml");
    EXPECT_EQ(manager->selectLibForLevel(165), ARCHIVE);
    add(12, "\"img\": 3", 3);
    EXPECT_EQ(manager->getLevelFilenName(12), "level_12_ab3.xml");
    EXPECT_EQ(manager->getLevelDataSources(12).backgroundId, 3);
}

TEST_F(LevelsManagerTest, refusesAChangedFile) {
    add(15);
    std::string& file = files()["level_15_ab0.xml"];
    const std::string sound = file;
    const std::string body = sound.substr(32);
    EXPECT_EQ(manager->getLevelData(165, true), body);

    std::string shouting = sound;
    std::ranges::transform(shouting.begin(), shouting.begin() + 32, shouting.begin(), ::toupper);
    for (const std::string& changed : {sound + " ", shouting, std::string("short"), std::string()}) {
        file = changed;
        try {
            manager->getLevelData(165, true);
            ADD_FAILURE() << changed;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), "level 165: Level hash mistmatch!");
        }
        EXPECT_EQ(manager->getLevelData(165, false), body) << "the last good one is kept";
    }
}

TEST_F(LevelsManagerTest, readsALevelOnceUnlessItIsChecked) {
    add(1);
    manager->getLevelDataSources(1);
    manager->getLevelStartBoosters(1);
    EXPECT_EQ(reads(), 1);
    manager->getLevelData(1, true);
    EXPECT_EQ(reads(), 2);
}

TEST_F(LevelsManagerTest, knowsTheUsualBoosters) {
    add(1);
    add(2, R"("startBoosters": {"startBoosters": []})");
    EXPECT_EQ(manager->getLevelStartBoosters(1).getData("explodeSquare")->count, 4);
    EXPECT_FALSE(manager->getLevelStartBoosters(2).isAvailableOnLevel());
}

TEST_F(LevelsManagerTest, tellsTheKindsOfLevels) {
    EXPECT_EQ(manager->getLevelDifficulty(1), 0) << "no archive yet";
    add(1, R"("hardLevel": 2)");
    add(2, R"("requirements": [{"type": "boss_fight"}])");
    files()["level_3_ab0.xml"] = "broken";

    test::LogLines log;
    EXPECT_EQ(manager->getLevelDifficulty(1), 2);
    EXPECT_TRUE(manager->isBossLevel(2));
    EXPECT_FALSE(manager->isBossAILevel(2));
    EXPECT_FALSE(manager->isBossLevel(3));
    EXPECT_EQ(manager->getLevelDifficulty(3), 0);
    ASSERT_EQ(log.lines.size(), 1u);
    EXPECT_THAT(log.lines[0], testing::HasSubstr("level 3: not a level in JSON"));
    EXPECT_EQ(log.takeErrors(), "") << "An uncaught error ends the game.";

    files()["location_details.json"] = R"({"level_1_ab0": {"type": "hard"}, "level_2_ab0": {"type": "boss_ai"}})";
    manager->removeLibForLocation(*injector.get<LocationManager>()->getLocationById(1));
    EXPECT_EQ(manager->getLevelDifficulty(1), 1);
    EXPECT_TRUE(manager->isBossAILevel(2));
    EXPECT_EQ(manager->getLevelDifficulty(3), 0);
}

}  // namespace game::match3
