#include <gmock/gmock.h>

#include "assets/libraries/AssetManager.h"
#include "assets/libraries/ZipAssetWrapper.h"
#include "platform/engine/ZipWriter.h"
#include "platform/util/Console.h"
#include "player/locations/LocationDownloader.h"
#include "player/locations/MailBoxInfo.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using assets::AssetManager;
using test::HeadlessPlayer;
using testing::ElementsAre;
using testing::HasSubstr;

LocationFactory::Group groupOf(int location) {
    return LocationFactory::getLocationGroupForLocationId(location);
}

TEST(LocationFactoryTest, namesTheFilesOfEachKindOfLocation) {
    HeadlessPlayer game({.config = R"({"events": []})"});
    LocationFactory& factory = LocationFactory::getInstance();
    const LocationConfiguration& cycled = factory.getLocationsConfig(groupOf(7));
    EXPECT_EQ(&cycled, &factory.getLocationsConfig(groupOf(2)));
    EXPECT_EQ(cycled.sceneryPath, "sceneryLocations/location2/location2.zip");
    EXPECT_THAT(cycled.locationResources,
                ElementsAre("locations/locationPosters/location_icon_2.jpg",
                            "locations/locationComplete/location_complete_2.jpg", "locations_zip/location_2.zip"));

    const LocationConfiguration& bonus = factory.getLocationsConfig(groupOf(1002));
    EXPECT_EQ(bonus.sceneryPath, "sceneryLocations/locationBonus/locationBonus.zip");
    EXPECT_THAT(bonus.locationResources,
                ElementsAre(HasSubstr("icon_bonus.jpg"), HasSubstr("complete_bonus.jpg"), HasSubstr("_1002.zip")));

    EXPECT_EQ(factory.getLocationsConfig(groupOf(2001)).sceneryPath, "sceneryLocations/location2001/location2001.zip");
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("check event params or something 2001"));
}

TEST(LocationFactoryTest, bonusLocationsShareTheirArtUntilTheLastHoldEnds) {
    HeadlessPlayer game;
    LocationFactory& factory = LocationFactory::getInstance();
    const std::string path = factory.getLocationZipInfo(groupOf(1002))->path;
    engine::ZipWriter art;
    art.add("notes.txt", {}, engine::ZipWriter::Packing::None);
    AssetManager::addAssetsFromAsset(path, make<assets::ZipAssetWrapper>(make<assets::LoadedBytes>(art.finish())));
    Hold first = factory.lockLocationAssets(groupOf(1002));
    Hold second = factory.lockLocationAssets(groupOf(1007));

    first.release();
    EXPECT_FALSE(factory.getLocationZipInfo(groupOf(1007)));
    second.release();
    EXPECT_TRUE(factory.getLocationZipInfo(groupOf(1007)));
}

TEST(LocationDownloaderTest, queuesWhatTheServerListsAndTheDeviceLacksForThreeLocations) {
    // Of these locations the game ships only the art that all bonus locations share.
    HeadlessPlayer game({.config = R"({"events": [], "levelCycle": {"enabled": false}, "locations": [
        {"location": 1, "levelBegin": 1, "levelEnd": 15, "exist": true},
        {"location": 71, "levelBegin": 16, "levelEnd": 30, "exist": true},
        {"location": 72, "levelBegin": 31, "levelEnd": 45, "exist": true, "bonusLocation": 1072},
        {"location": 73, "levelBegin": 46, "levelEnd": 60, "exist": true},
        {"location": 74, "levelBegin": 61, "levelEnd": 75, "exist": true},
        {"location": 1072, "levelBegin": 107201, "levelEnd": 107205, "exist": true, "isBonus": true}]})"});
    shell::ApplicationConfig::getInstance().versionsFactory.setConfiguration(test::json(R"({
        "sceneryLocations/location74/location74.zip": "1", "sceneryLocations/location73/location73.zip": "1",
        "sceneryLocations/locationBonus/locationBonus.zip": "1", "locations_zip/location_1072.zip": "1",
        "locations/locationPosters/location_icon_71.jpg": "1"})"));
    Console::instance().write({Console::Level::Log, "LocationDownloader", "from here"});
    LocationDownloader::getInstance().checkSilentDownload(groupOf(71));

    std::vector<std::string> queued;
    for (const Console::Line& line : Console::instance().lines()) {
        if (line.text == "from here") {
            queued.clear();
        } else if (line.channel == "LocationDownloader") {
            queued.push_back(line.text);
        }
    }
    EXPECT_THAT(queued,
                ElementsAre(HasSubstr("location_icon_71"), HasSubstr("location_1072"), HasSubstr("location73")));
}

TEST(MailBoxInfoTest, takesThePlayersGroupElseGroupZero) {
    HeadlessPlayer game({.config = R"({"testAB": 2})"});
    const std::pair<const char*, int> cases[] = {
        {R"({"needStars": 1, "2": {"needStars": 9}})", 1},
        {R"({"0": {"needStars": 9}, "2": {"needStars": 2}})", 2},
        {R"({"0": {"needStars": 3}, "1": {"needStars": 9}})", 3},
        {"{broken", 0},
    };
    for (const auto& [text, needStars] : cases) {
        EXPECT_EQ(MailBoxInfo(text).needStars, needStars) << text;
    }
    EXPECT_THAT(game.log.lines, testing::Each(testing::Not(HasSubstr("MailBoxInfo"))));
    EXPECT_FALSE(MailBoxInfo(R"({"1": {"rewards": [{"name": "coins"}]}})").hasRewards());
    EXPECT_THAT(game.log.lines, testing::Contains(HasSubstr("MailBoxInfo current ab-group 2")));
}

}  // namespace
}  // namespace game::player
