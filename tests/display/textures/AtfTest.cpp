/*
 * Builds small ATF files byte by byte and checks how they are read and turned into bitmaps. A test
 * joins a header and length-prefixed blocks, hands them to AtfReader for the raw texture data or
 * to AtfToBitmapData::decode for pixels, and compares sizes, formats, messages or colours. The
 * lengths are written high byte first, whereas the two colours inside a DXT block are written low
 * byte first.
 */
#include <gmock/gmock.h>

#include "display/textures/AtfReader.h"
#include "display/textures/AtfToBitmapData.h"

using namespace game;
using namespace game::display;
using engine::TextureFormat;
using testing::ElementsAre;

namespace {

using Bytes = std::vector<std::byte>;

// The left side is taken by value, so a chain of + grows a copy and named pieces such as
// EMPTY_BLOCK can be used again.
Bytes operator+(Bytes a, const Bytes& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

Bytes bytes(std::initializer_list<int> values) {
    Bytes result;
    for (const int value : values) {
        result.push_back(static_cast<std::byte>(value));
    }
    return result;
}

// A file of version 3 whose blocks follow.
Bytes header(int format, int widthLog2, int heightLog2, int mipCount = 1) {
    // The 0xFF in the seventh place announces the longer header, in which a version and a
    // four-byte length come before the format. Sides are powers of two: 2 and 3 mean 4 by 8
    // pixels.
    return bytes({'A', 'T', 'F', 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, format, widthLog2, heightLog2, mipCount});
}

// From the top-left corner.
std::array<int, 4> pixel(const engine::Picture& picture, int x, int y) {
    std::array<int, 4> channels;
    for (size_t i = 0; i < 4; ++i) {
        // Rows are stored from the bottom up, four bytes to a pixel. In a picture of 8 by 4, pixel
        // (0, 0) lies in row 3 and starts at byte (3 * 8 + 0) * 4 = 96.
        channels[i] = std::to_integer<int>(
            picture.pixels[static_cast<size_t>((picture.height - 1 - y) * picture.width + x) * 4 + i]);
    }
    return channels;
}

std::string errorOf(const std::function<void()>& action) {
    try {
        action();
    } catch (const std::invalid_argument& error) {
        // An exception of another type passes through and fails the test. If nothing is thrown,
        // the empty result matches none of the expected messages.
        return error.what();
    }
    return "";
}

// A length of 0 with no data: the block keeps its place in the order, and the reader goes on to
// the next.
const Bytes EMPTY_BLOCK = bytes({0, 0, 0, 0});

}  // namespace

TEST(Atf, readsBothHeadersAndTheFirstPictureThereIs) {
    struct Case {
        Bytes file;
        int width, height;
        TextureFormat format;
        size_t length;
    };
    const Bytes twoBytes = bytes({0, 0, 0, 2, 7, 7});
    // The first file has the short header, with the format in the seventh place and lengths of
    // three bytes. In the others the number of empty blocks before the data decides the format:
    // none gives DXT, two give Etc1Rgb4, three give Etc2Rgb. 0x85 is read like format 5.
    const Case cases[] = {
        {bytes({'A', 'T', 'F', 0, 0, 0, 5, 10, 9, 1, 0, 0, 1, 9}), 1024, 512, TextureFormat::Dxt5, 1},
        {header(0x85, 2, 3) + twoBytes, 4, 8, TextureFormat::Dxt5, 2},
        {header(3, 2, 3) + twoBytes, 4, 8, TextureFormat::Dxt1, 2},
        {header(5, 2, 3) + EMPTY_BLOCK + EMPTY_BLOCK + twoBytes, 4, 8, TextureFormat::Etc1Rgb4, 2},
        {header(3, 2, 3) + EMPTY_BLOCK + EMPTY_BLOCK + EMPTY_BLOCK + twoBytes, 4, 8, TextureFormat::Etc2Rgb, 2},
    };
    for (const Case& c : cases) {
        const AtfReader atf(c.file);
        EXPECT_EQ(atf.width(), c.width);
        EXPECT_EQ(atf.height(), c.height);
        const auto texture = atf.getTextureData();
        ASSERT_TRUE(texture);
        EXPECT_EQ(texture->format, c.format);
        EXPECT_EQ(texture->data.size(), c.length);
        // Equal ends show that the data is a view into the file, not a copy, so the file must
        // outlive it.
        EXPECT_EQ(texture->data.end(), std::span(c.file).end());
    }
    EXPECT_FALSE(AtfReader(header(5, 2, 3, 0)).getTextureData()) << "no level";
}

TEST(Atf, refusesWhatItCannotShow) {
    // A side of 2 to the power of 31 doesn't fit an int. 13 and 13 mean 8192 by 8192 pixels, which
    // need 67108864 bytes of DXT5 but get one. In the last two cases the data sits in the second
    // and the fifth block, and neither counts as DXT data, even with nine levels announced.
    const std::pair<Bytes, std::string> cases[] = {
        {{}, "ATF signature not found"},
        {bytes({'A', 'T', 'F'}), "ATF file is cut short"},
        {header(5, 2, 2) + bytes({0, 0}), "ATF file is cut short"},
        {header(5, 31, 2), "ATF picture with a side of 2147483648 pixels"},
        {header(5, 2, 2) + bytes({0xFF, 0xFF, 0xFF, 0xFF, 1}), "Block length exceeds ATF file length"},
        {header(2, 2, 2) + bytes({0, 0, 0, 1, 1}), "ATF format 2 is not supported"},
        {header(5, 13, 13) + bytes({0, 0, 0, 1, 1}), "ATF picture is cut short"},
        {header(5, 2, 2) + EMPTY_BLOCK + bytes({0, 0, 0, 1, 1}), "Atf doesn't contains DXT data"},
        {header(5, 2, 2, 9) + EMPTY_BLOCK + EMPTY_BLOCK + EMPTY_BLOCK + EMPTY_BLOCK + bytes({0, 0, 0, 1, 1}),
         "Atf doesn't contains DXT data"},
    };
    for (const auto& [file, message] : cases) {
        EXPECT_EQ(errorOf([&] { AtfToBitmapData::decode(file); }), message);
    }
}

TEST(Atf, unpacksDxt5) {
    // The 16-bit colours 0xF800 and 0x001F. Five bits of full red become 31 * 8 = 248, which is
    // why 255 is not expected below.
    const Bytes redToBlue = bytes({0x00, 0xF8, 0x1F, 0x00});
    const Bytes clearToOpaque = bytes({0xFF, 0, 0, 0, 0, 0, 0, 0});
    const Bytes twoBlocks = bytes({0, 0, 0, 32}) + clearToOpaque + redToBlue + bytes({0, 0, 0, 0}) + clearToOpaque +
                            redToBlue + bytes({0x55, 0x55, 0x55, 0x55});
    const auto bitmap = AtfToBitmapData::decode(header(5, 3, 2) + twoBlocks);
    for (int y = 0; y < 4; ++y) {
        for (int x = 0; x < 8; ++x) {
            EXPECT_THAT(pixel(bitmap, x, y), x < 4 ? ElementsAre(248, 0, 0, 255) : ElementsAre(0, 0, 248, 255));
        }
    }

    // Each index in turn: 3 bits of alpha and 2 of colour for a pixel.
    const Bytes allIndices = bytes({0x88, 0xC6, 0xFA, 0x88, 0xC6, 0xFA}) + redToBlue + bytes({0xE4, 0xE4, 0xE4, 0xE4});
    // If the first end is greater, six values lie between the ends: index 2 is (6 * 255 + 0) / 7 =
    // 218. Otherwise there are four, index 2 being (4 * 0 + 255) / 5 = 51, and indices 6 and 7 are
    // fixed at 0 and 255.
    const std::pair<Bytes, std::array<int, 8>> palettes[] = {
        {bytes({255, 0}), {255, 0, 218, 182, 145, 109, 72, 36}},
        {bytes({0, 255}), {0, 255, 51, 102, 153, 204, 0, 255}},
    };
    for (const auto& [ends, alphas] : palettes) {
        const auto mixed = AtfToBitmapData::decode(header(5, 2, 2) + bytes({0, 0, 0, 16}) + ends + allIndices);
        for (int i = 0; i < 8; ++i) {
            EXPECT_EQ(pixel(mixed, i % 4, i / 4)[3], alphas[static_cast<size_t>(i)]);
        }
        // Two thirds of the nearer end and one third of the other, rounded down: 2 * 248 / 3 = 165
        // and 248 / 3 = 82.
        EXPECT_THAT(pixel(mixed, 2, 0), ElementsAre(165, 0, 82, alphas[2]));
        EXPECT_THAT(pixel(mixed, 3, 0), ElementsAre(82, 0, 165, alphas[3]));
    }
}

TEST(Atf, unpacksDxt1) {
    // 0xE4 is 11 10 01 00 in bits, read from the low end: a row shows indices 0, 1, 2, 3 from left
    // to right.
    const Bytes allIndices = bytes({0xE4, 0xE4, 0xE4, 0xE4});
    const auto fourColors =
        AtfToBitmapData::decode(header(3, 2, 2) + bytes({0, 0, 0, 8, 0x00, 0xF8, 0x1F, 0x00}) + allIndices);
    EXPECT_THAT(pixel(fourColors, 2, 0), ElementsAre(165, 0, 82, 255));
    // The same colours swapped. Now the first is the smaller number, so index 2 is the plain mean,
    // 248 / 2 = 124, and index 3 is black, which stays opaque here.
    const auto threeColors =
        AtfToBitmapData::decode(header(3, 2, 2) + bytes({0, 0, 0, 8, 0x1F, 0x00, 0x00, 0xF8}) + allIndices);
    EXPECT_THAT(pixel(threeColors, 2, 3), ElementsAre(124, 0, 124, 255));
    EXPECT_THAT(pixel(threeColors, 3, 3), ElementsAre(0, 0, 0, 255));
}
