#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstdlib>
#include <sstream>

#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsSettings.h"
#include "platform/base/Json.h"
#include "platform/engine/Files.h"
#include "platform/engine/Picture.h"
#include "platform/engine/ZipReader.h"
#include "tests/support/FreshFolder.h"

namespace game::tools {
namespace {

using engine::Picture;
using engine::ZipReader;
using testing::ElementsAre;
using testing::HasSubstr;

std::string svg(std::string_view body, int width = 300, int height = 300) {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}">{}</svg>)", width, height,
                       body);
}

/// Runs the real program: librsvg stays out of the sanitizers' sight, and the command line is tested too.
class MakeLibrariesTest : public testing::Test {
protected:
    MakeLibrariesTest() {
        content.write("libraries/ui/buttons.zip/atlas/red.svg",
                      svg(R"(<rect width="3" height="2" fill="red"/>)", 3, 2));
        content.write("libraries/ui/buttons.zip/notes.txt", "some notes");
        content.write("libraries/sound/common.zip/click.mp3", "a click");
        content.write("libraries/misc/sparks.pex", "sparks");
        content.write("levels/02-second.json", "{\"a\":  1}");
        content.write("levels/16-late.json", "{}");
        content.write("replies/config.start/all.json", "{}");
    }

    /// The lines that it printed.
    std::vector<std::string> pack(bool shouldSucceed = true) {
        const std::string command = fmt::format(
            "umask 022; GAME_ART_CACHE='{0}/cache' '{1}/makeLibraries' '{2}' '{3}' >'{0}/printed' 2>&1",
            scratch.folder().string(), std::filesystem::read_symlink("/proc/self/exe").parent_path().string(),
            content.folder().string(), libraries.folder().string());
        EXPECT_EQ(std::system(command.c_str()) == 0, shouldSucceed) << scratch.readText("printed");
        std::vector<std::string> lines;
        std::istringstream printed(scratch.readText("printed"));
        for (std::string line; std::getline(printed, line);) {
            lines.push_back(line);
        }
        return lines;
    }
    ZipReader open(std::string_view library) const {
        return ZipReader(std::make_shared<const Bytes>(libraries.read(library)));
    }
    Value list(std::string_view file) const { return readJson(libraries.readText(file)).value(); }

    test::FreshFolder contentFolder;
    test::FreshFolder librariesFolder;
    test::FreshFolder scratchFolder;
    engine::Files scratch{scratchFolder.path()};
    engine::Files content{contentFolder.path()};
    engine::Files libraries{librariesFolder.path()};
};

TEST_F(MakeLibrariesTest, packsArchivesWithAtlases) {
    pack();
    const ZipReader archive = open("ui/buttons.zip");
    EXPECT_THAT(archive.names(), ElementsAre("atlas.png", "atlas.xml", "notes.txt"));
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr("name=\"red\""));
    const Value entry = list("Embed/embed_resources.json")["ui/buttons.zip"];
    EXPECT_EQ(entry, Value::map({{"type", "file"}, {"resource_path", "ui/buttons"}}));
}

TEST_F(MakeLibrariesTest, leavesSoundsAsFiles) {
    pack();
    EXPECT_EQ(libraries.readText("sound/common/click.mp3"), "a click");
    EXPECT_EQ(list("Embed/embed_resources.json")["sound/common.zip"],
              Value::map({{"resource_path", "sound/common/"}, {"files", Value::map({{"click.mp3", "click"}})}}));
}

TEST_F(MakeLibrariesTest, signsLevelsAndReplies) {
    pack();
    const std::string salt = match3::LevelsSettings().levelSalt;
    EXPECT_THAT(open("locations_zip/location_2.zip").names(), ElementsAre("level_16_ab0.xml"));
    const Bytes level = open("locations_zip/location_1.zip").read("level_2_ab0.xml");
    EXPECT_EQ(match3::LevelFile::body(asText(level)), "{\"a\":1}");
    EXPECT_TRUE(match3::LevelFile::isUnchanged(2, asText(level), salt));
    EXPECT_EQ(libraries.readText("Dynamic/commands/config.start.bytes").substr(32), "{\"response\":{}}");
}

TEST_F(MakeLibrariesTest, putsALevelIntoTheArchiveOfTheLocationThatHasItsNumber) {
    content.write("replies/config.game/map.json",
                  R"({"locations": [{"location": 1002, "levelBegin": 100201, "levelEnd": 100205}]})");
    content.write("levels/100205-bonus.json", "{}");
    pack();
    EXPECT_THAT(open("locations_zip/location_1002.zip").names(), ElementsAre("level_100205_ab0.xml"));
}

TEST_F(MakeLibrariesTest, mergesAReplyFromItsFiles) {
    content.write("replies/config.start/a.json", R"({"// why": "", "items": [1], "prices": {"a": 1}})");
    content.write("replies/config.start/b.json", R"({"items": [{"rewards@json": [2]}], "prices": {"b": 2}})");
    pack();
    EXPECT_EQ(libraries.readText("Dynamic/commands/config.start.bytes").substr(32),
              R"({"response":{"items":[1,{"rewards":"[2]"}],"prices":{"a":1,"b":2}}})");

    content.write("replies/config.start/c.json", R"({"prices": {"b": 3}})");
    EXPECT_THAT(pack(false), testing::Contains(HasSubstr("config.start/c.json: \"b\" is already set")));
}

TEST_F(MakeLibrariesTest, packsOnlyWhatHasChanged) {
    EXPECT_EQ(pack().size(), 6U);
    const Bytes before = libraries.read("ui/buttons.zip");
    const Value versions = list("static_files.json");
    EXPECT_THAT(pack(), ElementsAre());

    content.write("libraries/misc/sparks.pex", "other sparks");
    content.remove("levels/16-late.json");
    EXPECT_THAT(pack(), ElementsAre("-- made misc/sparks.pex"));
    EXPECT_FALSE(libraries.exists("locations_zip/location_2.zip"));
    EXPECT_NE(list("static_files.json")["misc/sparks.pex"], versions["misc/sparks.pex"]);

    // From the beginning, the same content gives the same bytes.
    libraries.remove("built.json");
    EXPECT_EQ(pack().size(), 5U);
    EXPECT_EQ(libraries.read("ui/buttons.zip"), before);
    EXPECT_EQ(list("static_files.json")["ui/buttons.zip"], versions["ui/buttons.zip"]);
}

TEST_F(MakeLibrariesTest, outputIsReadableByOtherUsers) {
    pack();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(libraries.folder())) {
        EXPECT_EQ(entry.status().permissions(), std::filesystem::perms(entry.is_directory() ? 0755 : 0644)) << entry;
    }
}

TEST_F(MakeLibrariesTest, rendersOnlyTheElementsThatAChangeConcerns) {
    const auto writeSheet = [&](std::string_view colour) {
        content.write("libraries/icons.zip/atlas/a.sheet.svg", svg(fmt::format(R"x(
            <linearGradient id="paint"><stop stop-color="{}"/></linearGradient>
            <defs><rect id="shape" width="20" height="10" fill="url(#paint)"/></defs>
            <g id="coin" transform="translate(100 100)"><use href="#shape"/></g>
            <g id="star"><rect width="8" height="8"/></g>)x",
                                                                               colour)));
    };
    writeSheet("red");
    pack();
    const size_t cached = scratch.list("cache").size();
    writeSheet("blue");
    pack();
    EXPECT_EQ(scratch.list("cache").size(), cached + 1);
    const ZipReader archive = open("icons.zip");
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr(R"(name="coin" x="2" y="2" width="20" height="10")"));
    const Picture page = Picture::decode(archive.read("atlas.png"));
    EXPECT_EQ(asText(page.pixels).substr(4 * (5 * page.width + 5), 4), std::string_view("\0\0\xFF\xFF", 4));
}

TEST_F(MakeLibrariesTest, keepsAShadowThatFallsFarFromItsShape) {
    content.write("libraries/icons.zip/atlas/a.sheet.svg", svg(R"x(
        <filter id="far" filterUnits="userSpaceOnUse" x="0" y="0" width="300" height="300"><feOffset dx="100"/>
            <feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>
        <g id="bar"><rect x="60" y="60" width="110" height="10" filter="url(#far)"/></g>)x"));
    pack();
    EXPECT_THAT(asText(open("icons.zip").read("atlas.xml")), HasSubstr(R"(width="210" height="10")"));
}

TEST_F(MakeLibrariesTest, makesASkeletonOfAllFilesInItsFolderOnSeveralPages) {
    for (const std::string name : {"cow", "hen"}) {
        content.write(fmt::format("libraries/zoo.zip/skeleton/{}.svg", name),
                      svg(fmt::format(R"(<rect id="{}" width="1030" height="1030"/>)", name), 1030, 1030));
        content.write(fmt::format("libraries/zoo.zip/skeleton/{}.motion", name),
                      fmt::format("pool zoo\narmature {0}\n  part body {0}\n  animation {0}Idle 10\n", name));
    }
    pack();
    EXPECT_THAT(open("zoo.zip").names(),
                ElementsAre("skeleton.amf3", "texture.amf3", "texture.png", "texture2.amf3", "texture2.png"));
    EXPECT_EQ(list("zooStones.json")["henIdle"]["armature"], Value("hen"));
}

TEST_F(MakeLibrariesTest, namesTheSourceThatIsWrongAndMakesTheRest) {
    const std::string dot = svg(R"(<rect id="dot" width="2" height="2"/>)");
    content.write("libraries/zoo.zip/skeleton/a.svg", dot);
    content.write("libraries/zoo.zip/skeleton/a.motion", "armature a\n  part body dot\n  animation idle 1\n");
    const struct {
        std::string file, text, message;
    } cases[] = {
        {"levels/03-broken.json", "{", "03-broken.json"},
        {"levels/02-again.json", "{}", "two files are level 2"},
        {"libraries/ui/buttons.zip/atlas/open.svg", "<svg", "open.svg"},
        {"libraries/zoo.zip/skeleton/b.svg", dot, "both a.svg and b.svg have an element \"dot\""},
        {"libraries/zoo.zip/skeleton/b.motion", "picture spot", "no drawing has an element \"spot\""},
        {"libraries/zoo.zip/skeleton/b.motion", "armature b\n  animation idle 1",
         "b.motion, line 2: the clip \"idle\""},
    };
    for (const auto& [file, text, message] : cases) {
        content.write(file, text);
        EXPECT_THAT(pack(false), testing::Contains(HasSubstr(message)));
        EXPECT_TRUE(list("static_files.json").has("misc/sparks.pex"));
        content.remove(file);
    }
    pack();
}

}  // namespace
}  // namespace game::tools
