// A board that is seen and played, without a window.
#pragma once

#include <gmock/gmock.h>

#include "assets/ExtSceneryFactory.h"
#include "board_view/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "display/textures/ConcreteTexture.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Screen.h"
#include "tests/display/SceneryTest.h"
#include "tests/match3/TestBoard.h"
#include "tests/support/Player.h"

namespace game::board_view {

/// With the game's own figures, in black.
class BoardViewTest : public testing::Test {
protected:
    BoardViewTest() {
        scenery->stage()->stageWidth = player.game().screen().width();
        scenery->stage()->stageHeight = player.game().screen().height();
        const auto factory = make<assets::ExtSceneryFactory>();
        factory->gfxParseFiles(
            packed("skeleton.amf3"), packed("texture.amf3"), page());
        assets = make<StoneAssets>(factory);
    }

    static Ref<assets::LoadedBytes> packed(const std::string& name) {
        const engine::Files content(engine::Engine::current().resources().folder());
        return make<assets::LoadedBytes>(content.read("libraries/libs/Gfx.zip/" + name));
    }
    static Ref<display::SceneryTexture> page() {
        return display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(4), 1, 1);
    }

    struct NoSounds : services::ISoundLibrary {
        void loadMusic(const std::string&, Delegate<void()>) override {}
        void unloadMusic(const std::string&) override {}
        void useSound(const std::string&) override {}
        Ref<services::SoundExt> getSound(const std::string&) override { return nullptr; }
    };

    test::Player player;
    NoSounds library;
    services::SoundManager sounds{library};
    Ref<display::Scenery> scenery = make<display::Scenery>(make<display::Sprite>());
    Ref<StoneAssets> assets;
};

}  // namespace game::board_view
