/*
 * Decodes small PNG files given as bytes, writes pictures out and reads them back, and checks
 * which files are refused. Picture::decode() throws a std::runtime_error with a message, which
 * refusalOf() turns into a string to compare. decodePlainPng() reads a narrower kind of file and
 * answers with an empty optional when it can't. In both cases the pixels are four bytes each,
 * starting with the bottom row.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/engine/Picture.h"
#include "platform/engine/Texture.h"
#include "platform/engine/decodePlainPng.h"

using namespace game::engine;

namespace {

/// One red pixel over a blue one.
const std::string_view PNG(
    "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x01\0\0\0\x02\x08\x02\0\0\0\x16\xe3\x21\x70"
    "\0\0\0\rIDAT\x78\x9c\x63\xf8\xcf\0\x02\xff\x01\x08\0\x01\xff\xd9\x90\xbb\x35"
    "\0\0\0\0IEND\xae\x42\x60\x82",
    70);

/// The same as the build packs pictures, with the blue pixel half transparent.
const std::string_view PLAIN_PNG(
    "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x01\0\0\0\x02\x08\x06\0\0\0\x99\x81\xb6\x27"
    "\0\0\0\x01sRGB\0\xae\xce\x1c\xe9"
    "\0\0\0\x10IDAT\x78\x9c\x63\xf8\xcf\xc0\0\x44\x0c\xff\x1b\0\x11\x79\x03\x7e\xda\x0f\x18\xc8"
    "\0\0\0\0IEND\xae\x42\x60\x82",
    86);

std::vector<std::byte> pixelBytes(std::initializer_list<int> values) {
    std::vector<std::byte> result;
    for (const int value : values) {
        result.push_back(static_cast<std::byte>(value));
    }
    return result;
}

// Gives the message of the refusal, or "none" if the file was decoded. An exception of another
// type passes through and fails the test.
std::string refusalOf(std::span<const std::byte> file) {
    try {
        Picture::decode(file);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "none";
}

}  // namespace

TEST(Picture, beginsWithTheBottomRow) {
    const Picture picture = Picture::decode(std::as_bytes(std::span(PNG)));

    EXPECT_EQ(picture.width, 1);
    EXPECT_EQ(picture.height, 2);
    // Blue is the lower pixel and so comes first. The file has no alpha, which is filled in as
    // 255.
    EXPECT_EQ(picture.pixels, pixelBytes({0, 0, 255, 255, 255, 0, 0, 255}));
    EXPECT_EQ(picture.toTexture()->height(), 2);
}

TEST(Picture, readsPlainFilesByTheQuickWay) {
    const std::optional<Picture> picture = decodePlainPng(std::as_bytes(std::span(PLAIN_PNG)));

    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 1);
    EXPECT_EQ(picture->height, 2);
    EXPECT_EQ(picture->pixels, pixelBytes({0, 0, 255, 128, 255, 0, 0, 255}));
    EXPECT_FALSE(decodePlainPng(std::as_bytes(std::span(PNG)))) << "It has no alpha";
    // Tries every shorter length from 0 up; even a file that lacks just its last byte is refused.
    for (size_t length = 0; length < PLAIN_PNG.size(); ++length) {
        EXPECT_FALSE(decodePlainPng(std::as_bytes(std::span(PLAIN_PNG.substr(0, length))))) << length;
    }
    // Flips one bit in each byte after the 8 bytes of the signature. Whether it hits a length, a
    // chunk name, the data or a checksum, the file must be refused.
    for (size_t place = 8; place < PLAIN_PNG.size(); ++place) {
        std::string damaged(PLAIN_PNG);
        damaged[place] ^= 1;
        EXPECT_FALSE(decodePlainPng(std::as_bytes(std::span(damaged)))) << place;
    }
}

TEST(Picture, comesBackFromItsFiles) {
    // The second pixel has alpha 0 and still a colour, which must survive the round trip too.
    const Picture picture{2, 2, pixelBytes({1, 2, 3, 4, 5, 6, 7, 0, 250, 251, 252, 255, 9, 10, 11, 128})};
    EXPECT_EQ(Picture::decode(picture.toPng()).pixels, picture.pixels);

    Picture large{16, 32, std::vector(16 * 32 * 4, std::byte{200})};
    // The first half of the bytes is the lower half of the picture: 16 dark rows below 16 bright
    // ones.
    std::fill_n(large.pixels.begin(), large.pixels.size() / 2, std::byte{40});
    EXPECT_EQ(Picture::decode(large.toPng()).pixels, large.pixels);
    const Picture lossy = Picture::decode(large.toJpeg(90));
    EXPECT_EQ(lossy.height, 32);
    // JPEG changes values slightly, so only two far corners are compared, with some tolerance. If
    // the rows came back upside down, 40 and 200 would change places.
    EXPECT_NEAR(std::to_integer<int>(lossy.pixels.front()), 40, 3);
    EXPECT_NEAR(std::to_integer<int>(lossy.pixels[lossy.pixels.size() - 4]), 200, 3);
    // JPEG keeps no alpha: the 200 that went in comes back as 255.
    EXPECT_EQ(lossy.pixels.back(), std::byte{255});
}

TEST(Picture, refusesFilesThatAreCutOff) {
    const Picture picture{8, 8, std::vector(8 * 8 * 4, std::byte{99})};
    // The closing chunk is empty: four bytes each for its length, its name and its checksum.
    constexpr size_t END_OF_PNG = 12;  // says nothing about the picture
    const std::pair<std::vector<std::byte>, size_t> files[] = {{picture.toPng(), END_OF_PNG}, {picture.toJpeg(90), 0}};
    for (const auto& [file, needless] : files) {
        // The longest PNG tried ends one byte before that chunk, in the checksum of the one before
        // it; for a JPEG it lacks just the last byte.
        for (size_t length = 0; length < file.size() - needless; ++length) {
            const std::vector<std::byte> cut(file.begin(), file.begin() + static_cast<ptrdiff_t>(length));
            EXPECT_NE(refusalOf(cut), "none") << length << " of " << file.size();
        }
    }
}

TEST(Picture, refusesWhatCantBeATexture) {
    std::string tooWide(PNG);
    // The width takes bytes 16 to 19, high byte first, so the lower two make it 0x2001.
    tooWide.replace(18, 2, "\x20\x01");  // 8193 pixels
    // The header's checksum is exchanged along with the width, so that the refusal is about the
    // size and not about damage.
    tooWide.replace(29, 4, "\x90\x7f\xae\xa7");

    EXPECT_EQ(refusalOf(std::as_bytes(std::span(tooWide))), "The picture can't be used: its size is 8193 x 2 pixels");
    EXPECT_EQ(refusalOf(pixelBytes({'G', 'I', 'F', '8', '9', 'a'})),
              "The picture can't be used: only PNG and JPEG files are read");
}
