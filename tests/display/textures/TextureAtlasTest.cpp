/*
 * Reads atlas descriptions in XML and checks the named regions that come out of them. The helper
 * page supplies a blank picture, and atlas wraps the given elements in a root before handing them
 * to TextureAtlas. Regions are added while the text is read and are found by name afterwards, so
 * the tests also fix the order of names and what remains after an error.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/TextureAtlas.h"

using namespace game;
using namespace game::display;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

Ref<SceneryTexture> page() {
    return SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(64, 64, engine::TextureFormat::Rgba32)));
}

// The elements may be several, as the root added here keeps the XML well formed.
Ref<TextureAtlas> atlas(std::string_view elements) {
    return make<TextureAtlas>(page(), fmt::format("<TextureAtlas imagePath='a.png'>{}</TextureAtlas>", elements));
}

}  // namespace

TEST(TextureAtlas, readsItsDescription) {
    // A comment and a nested group must not hide a region. x and y that are left out are 0.
    const auto a = atlas(
        "<!-- by hand --><group><SubTexture name='plain' x='2' y='4' width='10' height='20.5' frameWidth='16'/></group>"
        "<SubTexture name='turned' width='10' height='20' rotated='true'/>"
        "<SubTexture name='trimmed' x='50' width='10' height='20' rotated='True' frameX='-3' frameY='-1' "
        "frameWidth='16' frameHeight='24'/>"
        "<SubTexture name='twice' width='1'/><SubTexture name='twice' width='2'/>");
    // Sorted by name, not in the order of the text, and a repeated name is listed once.
    EXPECT_THAT(a->getNames(), ElementsAre("plain", "trimmed", "turned", "twice"));
    EXPECT_EQ(a->getRegion("plain"), (Rectangle{2, 4, 10, 20.5f}));
    // A frame needs its height too; frameWidth alone gives none.
    EXPECT_EQ(a->getFrame("plain"), std::nullopt);
    // The texture stands upright again, 20 wide, while the region keeps the stored 10 by 20.
    EXPECT_EQ(a->getTexture("turned")->width(), 20);
    EXPECT_EQ(a->getRegion("turned"), (Rectangle{0, 0, 10, 20}));
    EXPECT_EQ(a->getFrame("trimmed"), (Rectangle{-3, -1, 16, 24}));
    // Only a lower-case true turns a region: with True the width remains 10.
    EXPECT_EQ(a->getTexture("trimmed")->width(), 10);
    // The later of two equal names wins.
    EXPECT_EQ(a->getTexture("twice")->width(), 2);
    EXPECT_EQ(a->getTexture("absent"), nullptr);
    EXPECT_EQ(a->getRegion("absent"), std::nullopt);
}

TEST(TextureAtlas, givesTheFramesOfAnAnimationInOrder) {
    const auto a = atlas("<SubTexture name='run_0002'/><SubTexture name='run_0001'/><SubTexture name='idle_0001'/>");
    // Frames follow their names although 0002 is described first, and idle_0001 is left out as it
    // has another beginning.
    EXPECT_THAT(a->getTextures("run_"), ElementsAre(a->getTexture("run_0001"), a->getTexture("run_0002")));
    EXPECT_THAT(a->getTextures("walk"), IsEmpty());
    a->removeRegion("run_0001");
    // Removing an unknown name is allowed and changes nothing.
    a->removeRegion("absent");
    EXPECT_THAT(a->getNames("run_"), ElementsAre("run_0002"));
}

TEST(TextureAtlas, onAPageThatIsItselfARegion) {
    const TextureAtlas a(make<SubTexture>(page(), Rectangle{10, 5, 30, 30}), "<SubTexture name='a' x='2' y='4'/>");
    // Places are counted from the page's own corner and stored for the whole picture: 10 + 2 and 5
    // + 4. The root element itself may be the region.
    EXPECT_EQ(a.getRegion("a"), (Rectangle{12, 9, 0, 0}));
}

TEST(TextureAtlas, refusesBrokenDescriptions) {
    // After the broken XML and the missing name come numbers that are empty, unfinished, not
    // finite or far too large.
    for (const char* xml : {"<a", "<SubTexture x='1'/>", "<SubTexture name='a' x=''/>", "<SubTexture name='a' x='1e'/>",
                            "<SubTexture name='a' x='nan'/>", "<SubTexture name='a' width='1e30'/>"}) {
        EXPECT_THROW(TextureAtlas(page(), xml), std::invalid_argument) << xml;
    }
    TextureAtlas a(page());
    EXPECT_THROW(a.parseAtlasXmlString("<t><SubTexture name='a'/><SubTexture/><SubTexture name='b'/></t>"),
                 std::invalid_argument);
    // Reading stops at the element without a name: a stays, and b is never reached.
    EXPECT_THAT(a.getNames(), ElementsAre("a"));
}
