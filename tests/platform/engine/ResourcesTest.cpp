/*
 * Fills a fresh folder with small files and checks how Resources finds them by a path without
 * extension, the kind asked for deciding which file is meant. Textures and sounds can also be
 * asked for with a Later, whose take() hands over the result. The log is watched too, because a
 * missing file is passed over in silence while a broken one is reported.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "platform/engine/Audio.h"
#include "platform/engine/Resources.h"
#include "tests/support/FreshFolder.h"
#include "tests/support/LogLines.h"
#include "tests/support/testData.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ResourcesTest : public testing::Test {
protected:
    ResourcesTest() {
        const Picture picture{2, 1, Bytes(8, std::byte{255})};
        files.write("fonts/plain.png", picture.toPng());
        files.write("fonts/plain.fnt", "a font");
        files.write("fonts/plain.bold.fnt", "another");
        files.write("fonts/broken.png", "no picture");
        files.write("tone.ogg", test::dataFile("tone.ogg"));
    }

    // The order matters: files and resources are built from the path of the folder and are
    // destroyed before it.
    test::FreshFolder folder;
    Files files{folder.path()};
    Resources resources{folder.path()};
    const Audio silence{false};
    test::LogLines log;
};

TEST_F(ResourcesTest, areFoundByPathAndKind) {
    EXPECT_EQ(resources.text("fonts/plain"), "a font");
    // The extension must be added to the name. If it replaced ".bold", this would find "a font".
    EXPECT_EQ(resources.text("fonts/plain.bold"), "another");
    const Ref<Texture> texture = resources.texture("fonts/plain");
    EXPECT_EQ(texture->width(), 2);
    EXPECT_EQ(texture->name(), "fonts/plain");
    EXPECT_GT(resources.sound("tone")->length(), 0.4);
    EXPECT_THAT(log.lines, ElementsAre());
}

TEST_F(ResourcesTest, comeLaterWithoutWaiting) {
    Later<Ref<Texture>> first = resources.textureLater("fonts/plain");
    Later<Ref<Texture>> second = resources.textureLater("fonts/plain");
    // Nothing else is called here, so isReady() must become true without any help from a frame
    // loop.
    while (!first.isReady() || !second.isReady()) {
    }
    const Ref<Texture> texture = first.take();
    // Both requests were made before either was taken, and still they share one texture, as does
    // the direct call after them.
    EXPECT_EQ(texture, second.take());
    EXPECT_EQ(texture, resources.texture("fonts/plain"));

    texture->dispose();
    // A disposed texture must not be handed out again. The old one is still held here, so the new
    // one can't have the same address.
    EXPECT_NE(texture, resources.texture("fonts/plain"));
}

TEST_F(ResourcesTest, noWorkerThreadOpensTheSoundDevice) {
    resources.soundLater("nowhere/missing");
    // Checked without waiting for the result: audio must be initialised by the time soundLater()
    // returns, even for a path where nothing is found.
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_AUDIO));
}

TEST_F(ResourcesTest, whatIsMissingIsEmptyAndWhatIsBrokenIsReportedToo) {
    EXPECT_EQ(resources.text("fonts/missing"), std::nullopt);
    EXPECT_EQ(resources.texture("nowhere/missing"), nullptr);
    // A picture and a font have this name, but no sound does, so it counts as missing.
    EXPECT_EQ(resources.sound("fonts/plain"), nullptr);
    EXPECT_THAT(log.lines, ElementsAre());
    EXPECT_EQ(resources.textureLater("fonts/broken").take(), nullptr);
    // A path that leads out of the folder gives nothing, like a missing file, but is logged.
    EXPECT_EQ(resources.text("../outside"), std::nullopt);
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("fonts/broken"), HasSubstr("../outside")));
}

}  // namespace
}  // namespace game::engine
