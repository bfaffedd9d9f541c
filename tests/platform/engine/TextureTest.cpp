/*
 * Checks which sizes, formats and byte counts a texture accepts, and how the shared black texture
 * and the pool of temporary render textures behave. The graphics are replaced by
 * `RecordingGraphics`, which can be told what it doesn't support and asked what it holds.
 */
#include <gtest/gtest.h>

#include "platform/engine/RecordingGraphics.h"
#include "platform/engine/Texture.h"

namespace game::engine {
namespace {

TEST(Texture, takesOnlyWhatFits) {
    struct Case {
        int width;
        int height;
        TextureFormat format;
        size_t bytes;
        bool fits;
    };
    // Block formats round up to whole blocks: 5 by 4 in Dxt1 is two 4 by 4 blocks of 8 bytes, so
    // 16. The last three rows bring more than enough bytes, so it is the size itself that is
    // refused; -1 by -1 has a positive product, so each side counts.
    const Case cases[] = {
        {2, 3, TextureFormat::Rgba32, 24, true},       {2, 3, TextureFormat::Rgba32, 23, false},
        {2, 3, TextureFormat::Rgb24, 18, true},        {2, 3, TextureFormat::Alpha8, 5, false},
        {5, 4, TextureFormat::Dxt1, 16, true},         {5, 4, TextureFormat::Dxt1, 15, false},
        {8, 8, TextureFormat::Dxt5, 64, true},         {8, 8, TextureFormat::Etc2Rgba8, 63, false},
        {4, 4, TextureFormat::Pvrtc4Rgb, 32, true},    {4, 4, TextureFormat::Pvrtc4Rgb, 8, false},
        {0, 4, TextureFormat::Rgba32, 100, false},     {-1, -1, TextureFormat::Rgba32, 100, false},
        {8193, 1, TextureFormat::Alpha8, 9999, false},
    };
    for (const Case& each : cases) {
        const std::vector<std::byte> pixels(each.bytes);
        const auto create = [&] { Texture::create(each.width, each.height, each.format, pixels); };
        if (each.fits) {
            EXPECT_NO_THROW(create()) << each.width << " by " << each.height << ": " << each.bytes;
        } else {
            EXPECT_THROW(create(), std::invalid_argument) << each.width << " by " << each.height << ": " << each.bytes;
        }
    }
    RecordingGraphics graphics;
    graphics.unsupported = {TextureFormat::Dxt5};
    EXPECT_THROW(Texture::create(4, 4, TextureFormat::Dxt5), std::invalid_argument);
}

TEST(Texture, blackIsThereWhateverHappensToIt) {
    const Ref<Texture> first = Texture::black();
    EXPECT_EQ(Texture::black(), first);
    first->dispose();
    first->dispose();
    // A disposed black texture has to come back with a usable handle.
    EXPECT_NE(Texture::black()->handle(), 0u);
    const RecordingGraphics others;
    EXPECT_TRUE(others.has(*Texture::black()));
}

TEST(Texture, temporaryOnesAreUsedAgain) {
    const Ref<RenderTexture> first = RenderTexture::getTemporary(64, 32);
    EXPECT_NE(RenderTexture::getTemporary(64, 32), first);
    RenderTexture::releaseTemporary(first);
    RenderTexture::releaseTemporary(first);
    // The same area with the sides swapped is no match.
    EXPECT_NE(RenderTexture::getTemporary(32, 64), first);
    EXPECT_EQ(RenderTexture::getTemporary(64, 32), first);
    // The second release of `first` must not put it in the pool twice, or two users would share
    // one texture.
    EXPECT_NE(RenderTexture::getTemporary(64, 32), first);
}

}  // namespace
}  // namespace game::engine
