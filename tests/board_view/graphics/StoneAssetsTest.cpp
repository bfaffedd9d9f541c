#include <gmock/gmock.h>

#include "assets/EmbedManager.h"
#include "display/text/TextField.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/support/LogLines.h"

namespace game::board_view {
namespace {

using StoneAssetsTest = BoardViewTest;

TEST_F(StoneAssetsTest, aMissingPictureOrFontIsReplacedAndLogged) {
    using display::TextField;
    test::LogLines heard;
    EXPECT_EQ(assets->getTexture("no_plate"), assets::EmbedManager::getMissingTexture());
    EXPECT_THAT(heard.takeErrors(), testing::HasSubstr("no_plate"));
    // There is a picture of this name, but no description of a font.
    EXPECT_EQ(assets::EmbedManager::getFont("Textures/missing"), TextField::getBitmapFont(TextField::FALLBACK_FONT));
    EXPECT_THAT(heard.takeErrors(), testing::HasSubstr("Font Textures/missing"));
}

}  // namespace
}  // namespace game::board_view
