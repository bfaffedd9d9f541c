/*
 * Runs the makeLibraries program as a separate process on small source trees, and checks the
 * archives, loose files, lists and messages that it leaves. The fixture's constructor writes a
 * minimal tree into one folder. A test adds or overwrites sources, calls pack() to run the program
 * and get its printed lines, then reads the results from a second folder through open() and
 * list(). A third folder holds the cache and the captured output. The folders last for the whole
 * test, so a second pack() in it is an incremental run. A derived fixture adds pictures and screen
 * components, and turns compiled screens into text that can be compared.
 */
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

// The root gets no viewBox, so one unit of the body is one pixel of the drawing. Tests that need
// another scale write the root element themselves.
std::string svg(std::string_view body, int width = 300, int height = 300) {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}">{}</svg>)", width, height,
                       body);
}

/// Runs the real program: librsvg stays out of the sanitizers' sight, and the command line is tested too.
class MakeLibrariesTest : public testing::Test {
protected:
    // A source folder whose name ends in .zip stands for one library. packsOnlyWhatHasChanged
    // counts what is made of this tree, so a source added here changes its numbers.
    MakeLibrariesTest() {
        content.write("libraries/ui/buttons.zip/atlas/red.svg",
                      svg(R"(<rect width="3" height="2" fill="red"/>)", 3, 2));
        content.write("libraries/ui/buttons.zip/notes.txt", "some notes");
        content.write("libraries/sound/common.zip/click.mp3", "a click");
        content.write("libraries/misc/sparks.pex", "sparks");
        // The two spaces after the colon matter: signsRepliesAndTheLevelsOfEachLocation expects
        // the compact body {"a":1}.
        content.write("levels/02-second.level", "set {\"a\":  1}");
        // An empty source is still a level. It is the sole level of location 1002, so removing it
        // must make that location's archive vanish.
        content.write("levels/16-late.level", "");
        content.write("replies/config.start/all.json", "{}");
        // Both ends of a range belong to it: level 2 falls into location 1, level 16 is the first
        // of location 1002, and 21 is in neither.
        content.write("replies/config.game/locations.json",
                      R"({"locations": [{"location": 1, "levelBegin": 1, "levelEnd": 15},
                                        {"location": 1002, "levelBegin": 16, "levelEnd": 20}]})");
    }

    /// The lines that it printed.
    std::vector<std::string> pack(bool shouldSucceed = true) {
        // The program is taken from the folder of the running test, so both must be built into the
        // same place. The umask makes the permissions independent of the caller's, which
        // outputIsReadableByOtherUsers relies on. The cache lies in this test's own folder, so no
        // drawing from another test is found there. Errors go into the same file as normal output,
        // because 2>&1 comes after the redirection.
        const std::string command = fmt::format(
            "umask 022; GAME_ART_CACHE='{0}/cache' '{1}/makeLibraries' '{2}' '{3}' >'{0}/printed' 2>&1",
            scratch.folder().string(), std::filesystem::read_symlink("/proc/self/exe").parent_path().string(),
            content.folder().string(), libraries.folder().string());
        // An EXPECT, since an ASSERT can't be used in a function that returns a value. After a
        // mismatch the lines are still returned, and the whole output is shown with the failure.
        EXPECT_EQ(std::system(command.c_str()) == 0, shouldSucceed) << scratch.readText("printed");
        std::vector<std::string> lines;
        std::istringstream printed(scratch.readText("printed"));
        // The line break at the end adds no empty line, so a silent run gives an empty vector,
        // which ElementsAre() matches.
        for (std::string line; std::getline(printed, line);) {
            lines.push_back(line);
        }
        return lines;
    }
    // The bytes are read into memory first, so the reader shows the archive as it was at this
    // call, even if a later pack() replaces the file.
    ZipReader open(std::string_view library) const {
        return ZipReader(std::make_shared<const Bytes>(libraries.read(library)));
    }
    Value list(std::string_view file) const { return readJson(libraries.readText(file)).value(); }

    // The folders must be declared before the Files below: members are initialized in the order of
    // declaration, and each Files takes the path of its folder.
    test::FreshFolder contentFolder;
    test::FreshFolder librariesFolder;
    test::FreshFolder scratchFolder;
    engine::Files scratch{scratchFolder.path()};
    engine::Files content{contentFolder.path()};
    engine::Files libraries{librariesFolder.path()};
};

// The folder atlas turns into atlas.png and atlas.xml, in which red.svg is known by its name
// without the extension. Other files keep their names.
TEST_F(MakeLibrariesTest, packsArchivesWithAtlases) {
    pack();
    const ZipReader archive = open("ui/buttons.zip");
    EXPECT_THAT(archive.names(), ElementsAre("atlas.png", "atlas.xml", "notes.txt"));
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr("name=\"red\""));
    const Value entry = list("Embed/embed_resources.json").edit("ui/buttons.zip");
    // The key keeps .zip and the path drops it. Comparing the whole map also rules out further
    // keys, such as the "files" that a library of sounds has.
    EXPECT_EQ(entry, Value::map({{"type", "file"}, {"resource_path", "ui/buttons"}}));
}

TEST_F(MakeLibrariesTest, turnsAMapIntoItsTextureAndLayout) {
    // The box's origin is the middle of its lower edge, so "at" tells where it stands. At 50,55
    // the red one covers x 40 to 60 and y 35 to 55. At 50,50 with a scale of 2 the green one
    // covers x 30 to 70 and y 10 to 50.
    content.write("art/props.svg", svg(R"(<rect id="box" x="-10" y="-20" width="20" height="20"/>)"));
    // The viewBox halves the units: 100 of them span 200 pixels. On the curve, the points with a
    // star are the places of levels, numbered from first-level, so 20,80 is level 16 and 40,60 is
    // level 17.
    content.write("libraries/meadow.zip/map.svg", R"(
        <svg xmlns="http://www.w3.org/2000/svg" width="200" height="200" viewBox="0 0 100 100">
          <include file="art/props.svg"/>
          <layout first-level="16">
            <layer name="gate" clip="swing" at="7,8"/>
            <layer name="reward_16" picture="flag"><layer clip="wave" at="5,6"/></layer>
          </layout>
          <curve id="road" through="0,90 20,80* 50,70 40,60*" fill="none"/>
          <props><use href="#box" fill="red" at="50,55"/><use href="#box" fill="lime" at="50,50,2"/></props>
          <g id="flag"><rect x="70" y="10" width="20" height="20" fill="red"/></g>
        </svg>)");
    pack();
    const ZipReader archive = open("meadow.zip");
    std::vector<std::string> layers;
    const Value layout = readJson(asText(archive.read("ui.json"))).value();
    for (const Value& layer : layout["layers"].items()) {
        layers.push_back(
            fmt::format("{} {},{}", layer["instanceName"].asString(), layer["x"].asInt(), layer["y"].asInt()));
    }
    // The written layers come between the background and the levels. Each checkpoint is 88 units
    // beside its level and 5 below: level 16 at 20,80 gives -68,85 to the left, and level 17 at
    // 40,60 gives 128,65 to the right.
    EXPECT_THAT(layers,
                ElementsAre("back 0,0", "pivot 0,0", "gate 7,8", "reward_16 0,0", "lvl16 20,80",
                            "mainCharacterCheckpoint16 -68,85", "lvl17 40,60", "mainCharacterCheckpoint17 128,65"));
    // The layout counts in units of the viewBox, though the picture is 200 pixels wide.
    EXPECT_EQ(layout["layers"].items()[0]["width"].asInt(), 100);

    // The red box is written first but stands lower, so it covers the foot of the larger green one.
    const Picture back = Picture::decode(archive.read("back.jpg"));
    // Takes units of the viewBox, two pixels each. The picture's rows begin at the bottom, hence
    // 199 - 2 * y: for 50,44 that is row 111, column 100. Four bytes make a pixel.
    const auto pixelAt = [&](int x, int y) {
        return &back.pixels[static_cast<size_t>(((199 - 2 * y) * 200 + 2 * x) * 4)];
    };
    // The point 50,44 lies in both boxes and must be red, while 35,20 lies in the green one alone.
    // The limit is 200 and not 255 because JPEG doesn't keep colours exactly.
    EXPECT_GT(pixelAt(50, 44)[0], std::byte{200});
    EXPECT_GT(pixelAt(35, 20)[1], std::byte{200});

    // A top-level group with an id is no part of the background, but a picture that stays where it was drawn.
    EXPECT_EQ(pixelAt(80, 20)[0], pixelAt(80, 20)[1]);
    // Index 3 is reward_16 in the order checked above. Its own picture comes first, at the x of 70
    // where the flag was drawn, and then the layer written inside it, whose clip "wave" becomes an
    // inner layer animation_wave.
    const Value& reward = layout["layers"].items()[3]["layers"];
    EXPECT_EQ(reward.items()[0]["textureName"].asString(), "flag");
    EXPECT_EQ(reward.items()[0]["x"].asInt(), 70);
    EXPECT_EQ(reward.items()[1]["layers"].items()[0]["instanceName"].asString(), "animation_wave");
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr("name=\"flag\""));

    // The change is in an included file outside the library's folder. The library must be made
    // again because of it, and nothing else may be. The id stays "box", so that the references
    // still resolve.
    content.write("art/props.svg", svg(R"(<circle id="box" r="9"/>)"));
    EXPECT_THAT(pack(), ElementsAre("-- made meadow.zip"));
}

TEST_F(MakeLibrariesTest, scalesEachIconAloneToEachOfItsWidths) {
    // "files" holds pairs of a path and a width, and the % stands for the part of the id after the
    // hyphen: good-right gives small/right.png, 4 pixels wide, and big/right_big.png, 40 wide. The
    // two icons share one square and fill opposite halves of it.
    content.write("libraries/icons/goods.icons.svg", R"(
        <svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" viewBox="-5 -5 10 10">
          <g files="small/%.png 4 big/%_big.png 40">
            <g id="good-left"><rect x="-5" y="-5" width="5" height="10"/></g>
            <g id="good-right"><rect y="-5" width="5" height="10"/></g>
          </g>
        </svg>)");
    pack();
    for (const auto& [path, width] : {std::pair{"icons/small/right.png", 4}, {"icons/big/right_big.png", 40}}) {
        const Picture icon = Picture::decode(libraries.read(path));
        // An ASSERT, because the indices below are valid only for a square picture of this width
        // with four bytes in each pixel.
        ASSERT_EQ(icon.pixels.size(), 4U * width * width);
        // The fourth byte of a pixel is its opacity. In the first row, the pixel left of the
        // middle must be clear, or else the neighbour good-left was drawn too, and the one right
        // of it must be solid. For a width of 4 these are pixels 1 and 2, bytes 7 and 11.
        EXPECT_EQ(icon.pixels[4 * (width / 2 - 1) + 3], std::byte{0}) << path;
        EXPECT_EQ(icon.pixels[4 * (width / 2) + 3], std::byte{255}) << path;
        EXPECT_EQ(icon.pixels.back(), std::byte{255}) << path;
    }
}

// A library of sounds becomes a folder named without .zip, and its entry maps each file to its
// name without the extension.
TEST_F(MakeLibrariesTest, leavesSoundsAsFiles) {
    pack();
    EXPECT_EQ(libraries.readText("sound/common/click.mp3"), "a click");
    EXPECT_EQ(list("Embed/embed_resources.json")["sound/common.zip"],
              Value::map({{"resource_path", "sound/common/"}, {"files", Value::map({{"click.mp3", "click"}})}}));
}

TEST_F(MakeLibrariesTest, signsRepliesAndTheLevelsOfEachLocation) {
    pack();
    // The salt comes from the game's own settings, so the test fails if the program signs with a
    // different one.
    const std::string salt = match3::LevelsSettings().levelSalt;
    // Location 1002 reaches up to level 20, but levels without a source are simply not in the
    // archive.
    EXPECT_THAT(open("locations_zip/location_1002.zip").names(), ElementsAre("level_16_ab0.xml"));
    // The number in the file name 02-second.level loses its leading zero and the words after it.
    const Bytes level = open("locations_zip/location_1.zip").read("level_2_ab0.xml");
    EXPECT_EQ(match3::LevelFile::body(asText(level)), "{\"a\":1}");
    EXPECT_TRUE(match3::LevelFile::isUnchanged(2, asText(level), salt));
    // The JSON of a reply begins after 32 other characters, which are skipped here. The empty
    // source is still wrapped in "response".
    EXPECT_EQ(libraries.readText("Dynamic/commands/config.start.bytes").substr(32), "{\"response\":{}}");
}

TEST_F(MakeLibrariesTest, mergesAReplyFromItsFiles) {
    // The files of a reply's folder are merged in the order of their names: lists are joined end
    // to end and maps key by key. A key that begins with // is dropped, and the suffix @json turns
    // the value into text, so [2] becomes "[2]". The fixture's all.json adds nothing.
    content.write("replies/config.start/a.json", R"({"// why": "", "items": [1], "prices": {"a": 1}})");
    content.write("replies/config.start/b.json", R"({"items": [{"rewards@json": [2]}], "prices": {"b": 2}})");
    pack();
    EXPECT_EQ(libraries.readText("Dynamic/commands/config.start.bytes").substr(32),
              R"({"response":{"items":[1,{"rewards":"[2]"}],"prices":{"a":1,"b":2}}})");

    // Both b.json and c.json set prices.b. Neither value may win silently, and the message names
    // the file that came second.
    content.write("replies/config.start/c.json", R"({"prices": {"b": 3}})");
    EXPECT_THAT(pack(false), testing::Contains(HasSubstr("config.start/c.json: \"b\" is already set")));
}

TEST_F(MakeLibrariesTest, refusesAFarmThatNamesWhatDoesNotExist) {
    content.write("replies/config.game/rules.json", "{}");
    content.write("replies/user.template/farm.json", R"({"builder": {"inventory": {"gold": 1}}})");
    // The name of the mill has a text in both languages, so farm_mill_description is the one text
    // of it that must be reported.
    content.write("texts/farm.txt", "farm_mill\n    en Mill\n    ru Mill\n");
    // Apart from the names that are wrong on purpose, the references here are valid. The mill has
    // one level, so a task that wants level 2 asks for an upgrade that doesn't exist.
    content.write("farm/all.json", R"({
        "goods": [{"id": 1, "name": "flour", "from": {"whaet": 2}, "effects": ["haste"]}],
        "buildings": [{"tag": "mill", "at": [1, 1], "size": [1, 1], "params": {"parentId": "shed"},
                       "levels": [{"makes": ["flour", "sugar"]}]}],
        "tasks": [{"name": "grow", "after": ["dig"], "build": {"mill": 2}, "produce": {"flour": 1}}]})");
    // One run must report all eight mistakes, across both files, instead of stopping at the first.
    const std::vector<std::string> printed = pack(false);
    for (const char* error :
         {R"(all.json: flour: there is no item "whaet")", R"(all.json: flour: there is no effect "haste")",
          R"(all.json: mill: there is no contract "sugar")", R"(all.json: mill: there is no tag "shed")",
          R"(all.json: mill: there is no text "farm_mill_description")", R"(all.json: grow: there is no task "dig")",
          R"(all.json: grow: there is no upgrade "mill, level 2")", R"(farm.json: there is no item "gold")"}) {
        EXPECT_THAT(printed, testing::Contains(HasSubstr(error)));
    }
    // Names that do exist mustn't be reported. The pattern needs a quote on both sides, so the
    // expected message about "farm_mill_description" doesn't match it.
    EXPECT_THAT(printed, testing::Each(testing::Not(testing::ContainsRegex("\"(flour|farm_mill)\""))));

    const std::pair<const char*, const char*> malformed[] = {
        {R"({"goods": [{"id": 1, "name": "a"}, {"id": 1, "name": "b"}]})", R"(b: the id "1" is defined twice)"},
        {R"({"goods": [{"name": "a", "secnods": 5}]})", R"(a: "secnods" is none of the keys)"},
        {R"({"goods": [{"name": "a", "like": "b"}]})", R"(a: there is no earlier record "b")"},
        {R"({"buildings": [{"tag": "a", "at": [1, 1], "size": [1, 1], "levels": [{"cost": {"wool": 2}}]}]})",
         R"(a: "wool" is none of the keys farmStars farmMoney)"},
        {R"({"levels": [{"farmLevel": 2, "presents": [{}, {}, {}, {}]}]})", "a level has at most 3 presents"},
        {R"({"godos": []})", R"(all.json: "godos" is none of the keys)"},
    };
    // Each source replaces the whole farm/all.json. The mistake in farm.json stays, so other
    // messages may be printed too, and the expected one is merely looked for among them.
    for (const auto& [source, error] : malformed) {
        content.write("farm/all.json", source);
        EXPECT_THAT(pack(false), testing::Contains(HasSubstr(error)));
    }
}

TEST_F(MakeLibrariesTest, packsOnlyWhatHasChanged) {
    // Seven things are made of the fixture's tree: the archive, the sounds, the loose file, two
    // locations and two replies.
    EXPECT_EQ(pack().size(), 7U);
    const Bytes before = libraries.read("ui/buttons.zip");
    const Value versions = list("static_files.json");
    // Nothing has changed, so nothing is made and no line is printed.
    EXPECT_THAT(pack(), ElementsAre());

    content.write("libraries/misc/sparks.pex", "other sparks");
    // Location 1002 loses its only level. Its archive must disappear, though no line tells of
    // that.
    content.remove("levels/16-late.level");
    EXPECT_THAT(pack(), ElementsAre("-- made misc/sparks.pex"));
    EXPECT_FALSE(libraries.exists("locations_zip/location_1002.zip"));
    EXPECT_NE(list("static_files.json")["misc/sparks.pex"], versions["misc/sparks.pex"]);

    // From the beginning, the same content gives the same bytes.
    libraries.remove("built.json");
    // Without built.json the program doesn't know what it has made, and makes everything again.
    // Location 1002 has no level any more, so six are left of the seven.
    EXPECT_EQ(pack().size(), 6U);
    // Equal bytes mean that nothing that differs between runs, such as the time, gets into an
    // archive.
    EXPECT_EQ(libraries.read("ui/buttons.zip"), before);
    EXPECT_EQ(list("static_files.json")["ui/buttons.zip"], versions["ui/buttons.zip"]);
}

TEST_F(MakeLibrariesTest, outputIsReadableByOtherUsers) {
    pack();
    // These are the permissions that the umask of 022 leaves of 0777 and 0666. A file first
    // written under a private temporary name, as by mkstemp, would keep 0600 and fail here. The
    // iterator doesn't visit the output folder itself.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(libraries.folder())) {
        EXPECT_EQ(entry.status().permissions(), std::filesystem::perms(entry.is_directory() ? 0755 : 0644)) << entry;
    }
}

TEST_F(MakeLibrariesTest, rendersOnlyTheElementsThatAChangeConcerns) {
    // The coin depends on the colour through two steps: it uses the shape, which is filled with
    // the paint. The star uses neither. The raw string needs its delimiter x, since the )" after
    // #paint would end a plain one.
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
    // The coin in its new colour is the one new entry. The star's is used again, and the entry of
    // the red coin stays, so the number grows by one.
    EXPECT_EQ(scratch.list("cache").size(), cached + 1);
    const ZipReader archive = open("icons.zip");
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr(R"(name="coin" x="2" y="2" width="20" height="10")"));
    const Picture page = Picture::decode(archive.read("atlas.png"));
    // The colour expected at row 5, column 5 is opaque blue. The view needs its length of 4,
    // because its first byte is zero and it would otherwise end there.
    EXPECT_EQ(asText(page.pixels).substr(static_cast<size_t>(4 * (5 * page.width + 5)), 4),
              std::string_view("\0\0\xFF\xFF", 4));
}

TEST_F(MakeLibrariesTest, keepsAShadowThatFallsFarFromItsShape) {
    // The bar covers x 60 to 170 and its shadow, 100 further right, x 160 to 270. Together that is
    // 60 to 270, a width of 210. Cutting by the shape's own bounds would leave 110.
    content.write("libraries/icons.zip/atlas/a.sheet.svg", svg(R"x(
        <filter id="far" filterUnits="userSpaceOnUse" x="0" y="0" width="300" height="300"><feOffset dx="100"/>
            <feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>
        <g id="bar"><rect x="60" y="60" width="110" height="10" filter="url(#far)"/></g>)x"));
    pack();
    EXPECT_THAT(asText(open("icons.zip").read("atlas.xml")), HasSubstr(R"(width="210" height="10")"));
}

TEST_F(MakeLibrariesTest, projectsABlockOntoTheFarmsTilesAndCutsTheGroundIntoLibraries) {
    // An empty drawing is enough, as the test looks at the names of what it is cut into and not at
    // the pixels.
    content.write("libraries/farm/ground.tiles.svg", svg("", 2048, 1024));
    // The sides of 200 and 100 are two and one half tiles, three in all. That gives 3 * 75 = 225
    // pixels of width, and 3 * 25 = 75 of height plus 40 for the walls, which is 115.
    content.write(
        "libraries/farm/shed.zip/atlas/shed.sheet.svg",
        svg(R"svg(<g id="shed" transform="translate(200 200)"><block at="0,0,10" size="200,100,40"/></g>)svg"));
    pack();
    // Three half tiles of 75 x 25 pixels, and the walls.
    EXPECT_THAT(asText(open("farm/shed.zip").read("atlas.xml")), HasSubstr(R"(width="225" height="115")"));
    EXPECT_THAT(open("farm/ground_1_0/ground.zip").names(), ElementsAre("ground.jpg"));

    // The matchers are joined inside Contains, so a single line must name both the file and the
    // value that is no number.
    content.write("libraries/farm/shed.zip/atlas/shed.sheet.svg", svg(R"(<block size="wide"/>)"));
    EXPECT_THAT(pack(false), testing::Contains(testing::AllOf(HasSubstr("shed.sheet.svg"), HasSubstr("wide"))));
}

TEST_F(MakeLibrariesTest, makesASkeletonOfAllFilesInItsFolderOnSeveralPages) {
    // Two squares of 1030 need 2060 pixels side by side, more than one page takes, so a second
    // texture must appear. The skeleton remains a single file for both animals.
    for (const std::string name : {"cow", "hen"}) {
        content.write(fmt::format("libraries/zoo.zip/skeleton/{}.svg", name),
                      svg(fmt::format(R"(<rect id="{}" width="1030" height="1030"/>)", name), 1030, 1030));
        content.write(fmt::format("libraries/zoo.zip/skeleton/{}.motion", name),
                      fmt::format("pool zoo\narmature {0}\n  part body {0}\n  animation {0}Idle 10\n", name));
    }
    pack();
    EXPECT_THAT(open("zoo.zip").names(),
                ElementsAre("skeleton.amf3", "texture.amf3", "texture.png", "texture2.amf3", "texture2.png"));
    // The animation henIdle must lead to the armature that defines it, even though another file of
    // the folder has an armature as well.
    EXPECT_EQ(list("zooStones.json")["henIdle"]["armature"], Value("hen"));
}

TEST_F(MakeLibrariesTest, namesTheLineOfAMistakeInAScene) {
    content.write("libraries/zoo.zip/skeleton/hen.svg", svg(R"(<rect id="hen" width="9" height="9"/>)"));
    const std::pair<const char*, const char*> cases[] = {
        {"-H -H\n  clear c1", "farm.scenes, line 4: there is no cell \"c1\""},
        {"-H -Q", "line 3: there is no sign \"Q\""},
        {"-H -H / -H", "line 3: the rows differ"},
        {"-H\n  play cow a1", "line 4: there is no animation and no element \"cow\""},
    };
    for (const auto& [scene, message] : cases) {
        content.write("libraries/zoo.zip/skeleton/farm.scenes", fmt::format("sign H hen\nscene yard\n  {}\n", scene));
        EXPECT_THAT(pack(/*shouldSucceed=*/false), testing::Contains(HasSubstr(message)));
    }
}

// Adds what screens need: pictures drawn as symbols, and components that screens can use by name.
class ScreenSourcesTest : public MakeLibrariesTest {
protected:
    ScreenSourcesTest() {
        // The square is defined in another file and folder than the symbols that use it, so these
        // tests also need references to work across *.symbols.svg files.
        content.write("libraries/ui/buttons.zip/atlas/kit/paints.symbols.svg",
                      svg(R"(<defs><rect id="square" width="20" height="20" fill="red"/></defs>)"));
        // Wide has a viewBox of 20 x 10 and a width of 40, so its natural size is 40 x 20. The
        // slices of Frame are in the order left, top, right, bottom.
        content.write("libraries/ui/buttons.zip/atlas/own.symbols.svg", svg(R"(
            <symbol id="Wide" viewBox="0 0 20 10" width="40"><use href="#square"/></symbol>
            <symbol id="Frame" viewBox="0 0 20 20" data-slice="4 5 6 7"><use href="#square"/></symbol>)"));
        content.write("screens/kit/parts.screen", R"(
component card color=112233 title=
    column back=Frame pad=10 gap=5
        text $title font=20 color=$color if=$title
        children
component redCard
    card color=ff0000
        children)");
    }

    // All screens below screens/lib go into one archive named after that folder. A subfolder such
    // as feature leaves no trace in the name.
    Value compiled(const std::string& name) {
        return readJson(asText(open("sceneryLibs/lib.zip").read(name + ".json"))).value();
    }

    /// "name type x,y widthxheight" for each layer, with those inside of it in braces.
    static std::string outline(const Value& parent) {
        std::string text;
        for (const Value& layer : parent["layers"].items()) {
            // A layer without a name is shown as "-". asInt() drops the fraction, so a y of -42.5
            // appears here as -42.
            text += fmt::format("{} {} {},{} {}x{}{}; ", layer["instanceName"].asString("-"), layer["type"].asString(),
                                layer["x"].asInt(), layer["y"].asInt(), layer["width"].asInt(), layer["height"].asInt(),
                                layer["layers"].isNull() ? "" : " {" + outline(layer) + "}");
        }
        return text;
    }
};

TEST_F(ScreenSourcesTest, layOutBothOrientationsWithTheirPathsAndAnchors) {
    // In "a|b" the first part is for landscape and the second for portrait. The card is thus 200
    // or 100 wide, and its content is a row or a column.
    content.write("screens/lib/feature/a.screen", R"(
screen Popup both
    redCard Canvas width=200|100 title=Head.tfTitle
        row|column gap=10
            image picture=Wide width=20
            slot Icon size=30
                tween open delay=0.5 time=1 move=0,-40
    group ButtonClose size=50 align=top-right at=-10,20
item Row width=100
    row width=fill
        image Wide
        slot Rest size=fill origin=top-left
        image Upright picture=Wide only=portrait
item Table
    grid columns=2 gap=2,4 content=top-left
        slot A size=10
        slot B size=20
        slot C size=30)");
    pack();
    const Value landscape = compiled("Popup_landscape");
    // The height is 10 + 30 + 5 + 30 + 10 = 85: padding, title, gap, row, padding. The row of 20 +
    // 10 + 30 = 60 is centred, so the image begins at -30 and the middle of Icon is at 15. Images
    // are placed by their corner and slots by their middle. The button's middle would be at -25,25
    // from the top right corner, and moved by -10,20 it is at -35,45.
    EXPECT_EQ(
        outline(landscape),
        "Canvas_CC sprite 0,0 200x85 {- image -100,-42 200x85; Head sprite 0,-17 0x0 {tfTitle text -90,-15 180x30; }; "
        "- image -30,12 20x10; Icon sprite 15,17 30x30; }; ButtonClose_TR button -35,45 50x50; ");
    EXPECT_THAT(outline(compiled("Popup_portrait")), HasSubstr("- image -10,-7 20x10; Icon sprite 0,27 30x30; "));
    // Wide takes 40 of the 100, so Rest fills 60. Upright is for portrait alone and is missing
    // from the item, which is compiled once.
    EXPECT_EQ(outline(compiled("Row")), "Wide image 0,0 40x20; Rest sprite 40,0 60x20; ");
    // A column is as wide as its widest cell: 30 because of C, so the second one begins at 32 and
    // the middle of B is at 42. The first row is 20 high, the second begins at 24, and the middle
    // of C is at 39.
    EXPECT_EQ(outline(compiled("Table")), "A sprite 5,5 10x10; B sprite 42,10 20x20; C sprite 15,39 30x30; ");

    const Value& inside = landscape["layers"][0]["layers"];
    // The part of the 20 x 20 frame that stretches is what the slices leave: 20 - 4 - 6 = 10 by 20
    // - 5 - 7 = 8.
    EXPECT_EQ(writeJson(inside[0]["scalingGridRect"]), R"({"x":4,"y":5,"width":10,"height":8})");
    EXPECT_EQ(inside[1]["layers"][0]["fontColor"].asString(), "0xff0000");
    // The source gives a move, the result a position: the middle of Icon is at 17.5, and 40 higher
    // is -22.5.
    EXPECT_EQ(inside[3]["tweenParams"]["open"][0]["y"].toText(), "-22.5");
    // Wide is 40 x 20 in the layout, and drawn at a density of 1.5 it takes 60 x 30 pixels.
    EXPECT_THAT(asText(open("ui/buttons.zip").read("atlas.xml")), HasSubstr(R"(width="60" height="30" density="1.5")"));
}

TEST_F(ScreenSourcesTest, failWithTheLineThatIsWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {"cart", "a.screen:2: \"cart\" is neither"},
        {"slot A colour=red", "a.screen:2: slot has no attribute \"colour\""},
        {"card Big width=wide", "parts.screen:3: width=wide is not a number"},
        {"image Missing", "a.screen:2: no *.symbols.svg file has the picture \"Missing\""},
        {"image ButtonBack picture=Wide", "would make the game build this as a button"},
        {"slot Icon_TL", "contains an alignment code"},
        {"slot A\n    slot A", "a.screen:3: the name \"A\" is already used"},
        {"row width=30\n        image Wide", "a.screen:2: the content needs a width of 40, and has only 30"},
        {"image Back picture=Wide|Frame", "must have the same kind and picture in both orientations"},
    };
    for (const auto& [lines, error] : cases) {
        content.write("screens/lib/a.screen", fmt::format("screen Popup both\n    {}\n", lines));
        EXPECT_THAT(pack(false), testing::Contains(HasSubstr(error)));
    }
}

TEST_F(MakeLibrariesTest, mergesTextsThatHaveEveryLanguage) {
    // The // after the key begins a comment, but the one inside the address belongs to the text
    // and must survive.
    content.write("texts/a.txt", "a_link // a comment\n    en See http://farm $1\n    ru Смотри $1\n");
    content.write("texts/b.txt", "b_yes\n    en Yes\n    ru Да\n");
    pack();
    EXPECT_EQ(writeJson(readJson(asText(open("locale/en.zip").read("en.json"))).value()["translations"]),
              writeJson(Value::map({{"a_link", "See http://farm $1"}, {"b_yes", "Yes"}})));

    // Each source replaces b.txt while a.txt stays, so a_link is then defined in both files. The
    // last case has a hyphen in one language and the longer minus sign in the other.
    const std::pair<const char*, const char*> cases[] = {
        {"b_yes\n    en Yes\n", "b.txt:1: the text \"b_yes\" has no line that begins with \"ru\""},
        {"b_yes\n    en Yes $1\n    ru Да\n", "different placeholders"},
        {"a_link\n    en Yes\n    ru Да\n", "is also at"},
        {"b_sale\n    en -$1%\n    ru −$1%\n", "has the character −, which the font plain lacks"},
    };
    // The font has the characters from the space up to U+044F, enough for the English and Russian
    // letters used here but not for the minus sign U+2212. It is written after the first pack(),
    // which ran without a font.
    std::string letters;
    for (int letter = ' '; letter < 0x450; ++letter) {
        letters += fmt::format(R"(<char id="{}"/>)", letter);
    }
    content.write("fonts/plain.xml", "<font><chars>" + letters + "</chars></font>");
    for (const auto& [source, error] : cases) {
        content.write("texts/b.txt", source);
        EXPECT_THAT(pack(false), testing::Contains(HasSubstr(error)));
    }
}

TEST_F(MakeLibrariesTest, namesTheSourceThatIsWrongAndMakesTheRest) {
    const std::string dot = svg(R"(<rect id="dot" width="2" height="2"/>)");
    // A correct skeleton, with which the files b.svg and b.motion of the cases below clash: it
    // already has the element "dot" and the clip "idle".
    content.write("libraries/zoo.zip/skeleton/a.svg", dot);
    content.write("libraries/zoo.zip/skeleton/a.motion", "armature a\n  part body dot\n  animation idle 1\n");
    const struct {
        std::string file, text, message;
    } cases[] = {
        {"levels/03-broken.level", "{", "03-broken.level"},
        {"levels/02-again.level", "", "two files are level 2"},
        {"levels/21-stray.level", "", "21-stray.level: no location of locations.json has level 21"},
        {"libraries/ui/buttons.zip/atlas/open.svg", "<svg", "open.svg"},
        {"libraries/zoo.zip/skeleton/b.svg", dot, "both a.svg and b.svg have an element \"dot\""},
        {"libraries/zoo.zip/skeleton/b.motion", "picture spot", "no drawing has an element \"spot\""},
        {"libraries/zoo.zip/skeleton/b.motion", "armature b\n  animation idle 1",
         "b.motion, line 2: the clip \"idle\""},
    };
    // A source that is wrong fails the run but mustn't hold up the others. In the first round no
    // earlier run has written static_files.json, so the list must come from the failing run
    // itself. The file is then removed, so that the next case has a single mistake.
    for (const auto& [file, text, message] : cases) {
        content.write(file, text);
        EXPECT_THAT(pack(false), testing::Contains(HasSubstr(message)));
        EXPECT_TRUE(list("static_files.json").has("misc/sparks.pex"));
        content.remove(file);
    }
    // With the wrong files gone the run must succeed again, so a failed run leaves nothing behind
    // that spoils the next.
    pack();
}

}  // namespace
}  // namespace game::tools
