// Textures as they come out on the screen: upright, whole, and from every kind of data alike.
#include <gmock/gmock.h>

#include "display/drawing/Image.h"
#include "display/textures/AtfToBitmapData.h"
#include "display/textures/ConcreteTexture.h"
#include "display/textures/SubTexture.h"
#include "display/tree/Scenery.h"
#include "tests/support/Player.h"

namespace game::display {
namespace {

using Rgb = std::array<int, 3>;
// Channels are either 0 or 255, as shown rounds what it reads to one of the two.
constexpr Rgb RED{255, 0, 0};
constexpr Rgb GREEN{0, 255, 0};
constexpr Rgb BLUE{0, 0, 255};
constexpr Rgb WHITE{255, 255, 255};

std::vector<std::byte> bytes(std::initializer_list<int> values) {
    std::vector<std::byte> result;
    std::ranges::transform(values, std::back_inserter(result), [](int value) { return static_cast<std::byte>(value); });
    return result;
}

// Gives the pixels in the order listed and makes them opaque. Which row comes first is up to the
// one who takes the bytes.
std::vector<std::byte> rgba(std::initializer_list<Rgb> pixels) {
    std::vector<std::byte> result;
    for (const Rgb& pixel : pixels) {
        for (const int channel : {pixel[0], pixel[1], pixel[2], 255}) {
            result.push_back(static_cast<std::byte>(channel));
        }
    }
    return result;
}

struct TexturePictureTest : testing::Test {
    // Declared before the scenery, so that it is set up first and torn down last.
    test::Player player{{.width = 64, .height = 64, .offscreen = true}};
    Ref<Scenery> scenery = make<Scenery>(make<Sprite>());

    TexturePictureTest() {
        // Half the height of the 64-pixel picture, so one unit of the scene is one pixel.
        player.game().mainCamera.halfHeight = 32;
        // The engine's y points up. With its middle at (32, -32) the camera sees x from 0 to 64
        // and y from 0 down to -64, which puts the scene's origin in the top-left corner.
        player.game().mainCamera.position = {32, -32};
    }

    /// The colours of a texture's pixels on the screen, row by row from the top. Packed ones may be off by a little.
    std::vector<Rgb> shown(const Ref<SceneryTexture>& texture) {
        const auto image = make<Image>(texture);
        scenery->root()->addChild(image);
        player.frames();
        const engine::Picture screen = player.picture();
        // The image goes away before the next call, which would otherwise draw over it. The
        // texture stays usable for the caller.
        scenery->root()->removeChild(image.get(), true);

        std::vector<Rgb> pixels;
        // The size is the texture's own, so it may not exceed the 64 by 64 pixels of the screen.
        for (int y = 0; y < static_cast<int>(texture->height()); ++y) {
            for (int x = 0; x < static_cast<int>(texture->width()); ++x) {
                // The picture's rows run from the bottom up: row 0 of the texture is row 63 of the
                // screen.
                const size_t place = static_cast<size_t>((screen.height - 1 - y) * screen.width + x) * 4;
                Rgb& pixel = pixels.emplace_back();
                for (size_t i = 0; i < 3; ++i) {
                    // Packed red has five bits and comes back as something like 248, which counts
                    // as 255 here.
                    pixel[i] = std::to_integer<int>(screen.pixels[place + i]) >= 128 ? 255 : 0;
                }
            }
        }
        return pixels;
    }
};

TEST_F(TexturePictureTest, standsUpright) {
    // These bytes start with the top row.
    const auto fromTop = SceneryTexture::fromBitmapDataBytes(rgba({RED, GREEN, BLUE, WHITE}), 2, 2);
    EXPECT_EQ(shown(fromTop), (std::vector{RED, GREEN, BLUE, WHITE}));
    // The engine's own textures start with the bottom row, so the two rows are swapped here to
    // give the same picture.
    const auto fromBottom = SceneryTexture::fromBitmapData(NativeTextureWrapper::getTextureWrapper(
        engine::Texture::create(2, 2, engine::TextureFormat::Rgba32, rgba({BLUE, WHITE, RED, GREEN}))));
    EXPECT_EQ(shown(fromBottom), (std::vector{RED, GREEN, BLUE, WHITE}));

    // The right-hand column, from top to bottom.
    EXPECT_EQ(shown(make<SubTexture>(fromTop, Rectangle{1, 0, 1, 2})), (std::vector{GREEN, WHITE}));
    // The whole picture taken as stored turned. Shown, it is a quarter turn anticlockwise: the
    // right column, green over white, becomes the top row.
    const auto storedTurned = make<SubTexture>(fromTop, std::nullopt, false, std::nullopt, true);
    EXPECT_EQ(shown(storedTurned), (std::vector{GREEN, WHITE, RED, BLUE}));
    // The part is measured in the turned picture as it is seen, so its top row is green and white
    // and not red and green.
    EXPECT_EQ(shown(SceneryTexture::fromTexture(storedTurned, Rectangle{0, 0, 2, 1})), (std::vector{GREEN, WHITE}));

    fromTop->dispose();
    // The size survives dispose, so there are still four pixels to look at, but they are black.
    EXPECT_EQ(shown(fromTop), std::vector(4, Rgb{}));
}

TEST_F(TexturePictureTest, packedPicturesLookAlikeUnpackedOrNot) {
    // A file with two blocks side by side, one red and one blue. The first row of both is white.
    const auto file = bytes({'A', 'T', 'F', 0, 0, 0, 0xFF, 3, 0,    0, 0,    0,    5,    3,    2,    1, 0, 0,
                             0,   32,  255, 0, 0, 0, 0,    0, 0,    0, 0,    0xF8, 0xFF, 0xFF, 0x55, 0, 0, 0,
                             255, 0,   0,   0, 0, 0, 0,    0, 0x1F, 0, 0xFF, 0xFF, 0x55, 0,    0,    0});
    // The first row is 8 white pixels; the other three have 4 red ones on the left and 4 blue ones
    // on the right.
    std::vector<Rgb> expected(8, WHITE);
    for (int row = 1; row < 4; ++row) {
        expected.insert(expected.end(), 4, RED);
        expected.insert(expected.end(), 4, BLUE);
    }
    // Once unpacked into a bitmap first, and below made straight from the file. The same result
    // shows that both ways agree on which row is at the top.
    EXPECT_EQ(shown(SceneryTexture::fromBitmapData(AtfToBitmapData::convertToBitmap(file))), expected);
    // Stops here if the device lacks the format, so that this isn't mistaken for a wrong picture.
    ASSERT_TRUE(engine::Texture::isSupported(engine::TextureFormat::Dxt5));
    EXPECT_EQ(shown(SceneryTexture::fromAtfData(file)), expected);
}

}  // namespace
}  // namespace game::display
