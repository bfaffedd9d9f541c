#include <gtest/gtest.h>

#include "assets/libraries/AssetManager.h"
#include "board_view/heroes/CharacterAnimationView.h"
#include "display/drawing/Image.h"
#include "platform/base/Json.h"
#include "tests/game/EmptyGame.h"
#include "widgets/characters/BalconyAnimationView.h"
#include "widgets/characters/CharacterSkinController.h"

namespace game::widgets {
namespace {

using board_view::CharacterAnimationView;

/// Any library with an atlas will do for the pictures.
farm::BuildingDO clothes(const char* slots, const char* library = "UI_ATLAS") {
    farm::BuildingDO item(Value::map({{"name", "sample"}}));
    item.lib = library;
    item.params = farm::EntityParams(Value::map({{"el", *readJson(slots)}}));
    return item;
}

TEST(CharacterSkin, theFirstPieceOnASlotWinsAnyMayHideItAndTheLookChangesOnlyWhenAllHaveLoaded) {
    test::EmptyGame game;
    const Hold keepingTheAtlas = assets::AssetManager::hold("UI_ATLAS");
    const auto heroine = CharacterAnimationView::create(CharacterAnimationView::MAIN_CHARACTER);
    const auto shownOn = [&](const char* slot) { return heroine->armature()->getSlot(slot)->display(); };
    const auto ownBody = shownOn("body");
    const auto ownHead = shownOn("head");
    const auto skin = make<CharacterSkinController>(*heroine, "el");

    const auto shirt =
        clothes(R"([{"slot": "body", "tex": "IconHeart", "pX": 10}, {"slot": "head", "tex": "IconCoin"}])");
    const auto coat = clothes(R"([{"slot": "body", "tex": "IconCoin"}, {"slot": "head", "tex": "EMPTY"},
                                  {"slot": "tail", "tex": "IconCoin"}])");
    skin->wearItems({&shirt, &coat});
    const auto body = std::dynamic_pointer_cast<display::Image>(shownOn("body"));
    ASSERT_TRUE(body && body != ownBody);
    EXPECT_FLOAT_EQ(body->pivotX(), 64 - 10);
    EXPECT_EQ(shownOn("head")->width(), 0);
    const std::string errors = game.log.takeErrors();
    EXPECT_NE(errors.find("slot body is already used buy other item"), std::string::npos);
    EXPECT_NE(errors.find("Can't replace slot tail"), std::string::npos);

    const auto neverLoaded = clothes("[]", "clothes/none.zip");
    skin->wearItems({&shirt, &neverLoaded});
    EXPECT_EQ(shownOn("body"), body);

    skin->wearItems({});
    EXPECT_EQ(shownOn("body"), ownBody);
    EXPECT_EQ(shownOn("head"), ownHead);
    EXPECT_FALSE(assets::AssetManager::hasLocks("clothes/none.zip"));
    skin->dispose();
    heroine->dispose();
    game.log.takeErrors();
}

}  // namespace
}  // namespace game::widgets
