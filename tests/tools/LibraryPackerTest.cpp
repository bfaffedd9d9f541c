/*
 * Checks how a content folder is packed into libraries, with both folders fresh for each test. The
 * fixture writes a small content tree, pack() runs a new packer over it, and open() and list()
 * read the results back. As each call makes its own packer, a later run can know of an earlier one
 * only by what lies in the folders. The last test checks packAtlas() alone, by counting pixels.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsSettings.h"
#include "packing/AtlasPacker.h"
#include "packing/LibraryPacker.h"
#include "platform/base/Json.h"
#include "platform/engine/Picture.h"
#include "platform/engine/ZipReader.h"
#include "tests/support/FreshFolder.h"

namespace game::tools {
namespace {

using engine::Picture;
using engine::ZipReader;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

// All four bytes of a pixel have the same value, so any one of them tells which picture it belongs
// to.
Picture picture(int width, int height, int colour) {
    return {width, height, Bytes(static_cast<size_t>(width) * height * 4, static_cast<std::byte>(colour))};
}

class LibraryPackerTest : public testing::Test {
protected:
    LibraryPackerTest() {
        // A folder named like an archive becomes that archive, and the folder atlas in it becomes
        // a picture with a list of names.
        content.write("libraries/ui/buttons.zip/atlas/red.png", picture(3, 2, 200).toPng());
        content.write("libraries/ui/buttons.zip/notes.txt", "some notes");
        content.write("libraries/sound/common.zip/click.mp3", "a click");
        content.write("libraries/misc/sparks.pex", "sparks");
        content.write("levels/02-second.json", "{\"a\":  1}");
        content.write("levels/16-late.json", "{}");
        content.write("replies/config.start.json", "{\"response\": {}}");
    }

    std::vector<std::string> pack() { return LibraryPacker(contentFolder.path(), librariesFolder.path()).pack(); }
    ZipReader open(std::string_view library) const {
        return ZipReader(std::make_shared<const Bytes>(libraries.read(library)));
    }
    Value list(std::string_view file) const { return readJson(libraries.readText(file)).value(); }

    test::FreshFolder contentFolder;
    test::FreshFolder librariesFolder;
    engine::Files content{contentFolder.path()};
    engine::Files libraries{librariesFolder.path()};
};

TEST_F(LibraryPackerTest, packsArchivesWithAtlases) {
    pack();
    const ZipReader archive = open("ui/buttons.zip");
    EXPECT_THAT(archive.names(), ElementsAre("atlas.png", "atlas.xml", "notes.txt"));
    EXPECT_THAT(asText(archive.read("atlas.xml")), HasSubstr("name=\"red\""));
    const Value entry = list("Embed/embed_resources.json")["ui/buttons.zip"];
    EXPECT_EQ(entry, Value::map({{"type", "file"}, {"resource_path", "ui/buttons"}}));
}

TEST_F(LibraryPackerTest, leavesSoundsAsFiles) {
    pack();
    EXPECT_EQ(libraries.readText("sound/common/click.mp3"), "a click");
    // The entry keeps the name with .zip, although the sounds lie in a plain folder, and maps each
    // file to its name without the extension.
    EXPECT_EQ(list("Embed/embed_resources.json")["sound/common.zip"],
              Value::map({{"resource_path", "sound/common/"}, {"files", Value::map({{"click.mp3", "click"}})}}));
}

TEST_F(LibraryPackerTest, signsLevelsAndReplies) {
    pack();
    const std::string salt = match3::LevelsSettings().levelSalt;
    // Levels 2 and 16 are expected in different archives, each under its number without the
    // leading zero.
    EXPECT_THAT(open("locations_zip/location_2.zip").names(), ElementsAre("level_16_ab0.xml"));
    const Bytes level = open("locations_zip/location_1.zip").read("level_2_ab0.xml");
    // The source has two spaces after the colon; the packed body has none.
    EXPECT_EQ(match3::LevelFile::body(asText(level)), "{\"a\":1}");
    EXPECT_TRUE(match3::LevelFile::isUnchanged(2, asText(level), salt));
    // The body of a reply begins after 32 characters, and it loses its spaces too.
    EXPECT_EQ(libraries.readText("Dynamic/commands/config.start.bytes").substr(32), "{\"response\":{}}");
}

TEST_F(LibraryPackerTest, packsOnlyWhatHasChanged) {
    // One each for the buttons, the click, the sparks, the two archives of levels and the reply.
    EXPECT_EQ(pack().size(), 6U);
    const Bytes before = libraries.read("ui/buttons.zip");
    const Value versions = list("static_files.json");
    EXPECT_THAT(pack(), ElementsAre());

    content.write("libraries/misc/sparks.pex", "other sparks");
    // This was the only level of location_2.zip, so the archive must disappear. The next run
    // doesn't list it, since it names only what was packed.
    content.remove("levels/16-late.json");
    EXPECT_THAT(pack(), ElementsAre("misc/sparks.pex"));
    EXPECT_FALSE(libraries.exists("locations_zip/location_2.zip"));
    EXPECT_NE(list("static_files.json")["misc/sparks.pex"], versions["misc/sparks.pex"]);

    // From the beginning, the same content gives the same bytes.
    libraries.remove("built.json");
    // Without built.json all is packed again, but that is one less than the six at first, because
    // location_2.zip is gone.
    EXPECT_EQ(pack().size(), 5U);
    EXPECT_EQ(libraries.read("ui/buttons.zip"), before);
    EXPECT_EQ(list("static_files.json")["ui/buttons.zip"], versions["ui/buttons.zip"]);
}

TEST_F(LibraryPackerTest, saysWhichFileIsWrong) {
    // Level 3 goes into the same archive as level 2, and the error is expected to name that
    // archive.
    content.write("levels/03-broken.json", "{");
    EXPECT_THAT([&] { pack(); }, testing::ThrowsMessage<std::runtime_error>(HasSubstr("location_1.zip")));
}

TEST(AtlasPacker, laysPicturesSideBySideWithoutTouching) {
    std::map<std::string, Picture> pictures;
    for (int i = 1; i <= 12; ++i) {
        // The values 1 to 12 mark the pictures, which leaves 0 for empty pixels.
        pictures[fmt::format("p{:02}", i)] = picture(i * 5, 70 - i * 3, i);
    }
    const std::vector<AtlasPage> pages = packAtlas(pictures, 128);
    EXPECT_GT(pages.size(), 1U);
    std::map<std::byte, size_t> pixels;
    for (const AtlasPage& page : pages) {
        EXPECT_LE(std::max(page.picture.width, page.picture.height), 128);
        for (size_t i = 0; i < page.picture.pixels.size(); i += 4) {
            const std::byte colour = page.picture.pixels[i];
            ++pixels[colour];
            // After the last pixel of a row, the next one in memory begins the row below and is no
            // neighbour, so 0 takes its place.
            const bool isLastInRow = i / 4 % page.picture.width + 1 == static_cast<size_t>(page.picture.width);
            const std::byte next = isLastInRow ? std::byte{0} : page.picture.pixels[i + 4];
            // Two different values other than 0 next to each other would mean that two pictures
            // touch in this row.
            EXPECT_TRUE(next == colour || next == std::byte{0} || colour == std::byte{0});
        }
    }
    for (int i = 1; i <= 12; ++i) {
        // Each picture must be there whole and once: number 2 is 10 by 64, so 640 pixels have the
        // value 2.
        EXPECT_EQ(pixels[static_cast<std::byte>(i)], static_cast<size_t>(i * 5 * (70 - i * 3))) << i;
    }
    // The first picture is 5 by 67, too high for a page of 64.
    EXPECT_THROW(packAtlas(pictures, 64), std::invalid_argument);
}

}  // namespace
}  // namespace game::tools
