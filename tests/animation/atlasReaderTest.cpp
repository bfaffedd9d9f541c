/*
 * Writes texture atlases as JSON, passes them through the AMF writer into the atlas reader, and
 * checks the regions, frames and rotation that come out. A separate test checks how a file's kind
 * is told from its first bytes.
 */
#include "animation/reading/BytesType.h"
#include "animation/reading/atlasReader.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

struct AtlasReaderTest : AnimationTest {};

TEST_F(AtlasReaderTest, eachPictureHasItsOwnPlace) {
    const auto atlas = readTextureAtlas(*amfFile(R"({"name": "zoo", "SubTexture": [
        {"name": "cat", "x": 1, "y": 2, "width": 3, "height": 4.0, "rotated": "true",
         "frameX": -1, "frameY": -2, "frameWidth": 8, "frameHeight": 9},
        {"name": "dog", "width": 5, "height": 6, "frameWidth": 0, "frameHeight": 9, "rotated": null}]})"),
                                        page());
    EXPECT_EQ(atlas->getRegion("cat"), (Rectangle{1, 2, 3, 4}));
    EXPECT_EQ(atlas->getFrame("cat"), (Rectangle{-1, -2, 8, 9}));
    EXPECT_TRUE(atlas->getTexture("cat")->rotated());
    // The dog leaves out x and y, which count as 0.
    EXPECT_EQ(atlas->getRegion("dog"), (Rectangle{0, 0, 5, 6}));
    // A frame width of 0 means no frame, even with a height of 9.
    EXPECT_EQ(atlas->getFrame("dog"), std::nullopt);
    EXPECT_FALSE(atlas->getTexture("dog")->rotated());
    // Text and null are accepted for "rotated" above, but a number is refused.
    EXPECT_THROW(readTextureAtlas(*amfFile(R"({"SubTexture": [{"rotated": 1}]})"), page()), std::runtime_error);
}

TEST(BytesType, knowsFilesByTheirBeginning) {
    // The last three are too short or only begin like a known kind, which gives an empty text and
    // no error.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"\x89PNG", "png"},          {"PK\x03\x04", "zip"}, {"CWS\x09", "swf"}, {"ATF\x01", "atf"},
        {"\xFF\xD8\xFF\xE0", "jpg"}, {"C...", ""},          {"PK", ""},         {"", ""},
    };
    for (const auto& [bytes, kind] : cases) {
        EXPECT_EQ(BytesType::getType(asBytes(bytes)), kind);
    }
}

}  // namespace
}  // namespace game::animation
