/*
 * Sets up the stage that the board tests share: the constructor fits the camera and the stage to
 * the player's screen and loads particles, a font and the armatures before a test shows anything.
 * show() builds the views of a level and keeps them only weakly, and drag() asks those views where
 * a cell lies on the screen, so show() has to come first. The variable PICTURES decides between
 * recording with one-pixel textures and drawing offscreen with real ones. The destructor looks up
 * the sound ids that the silent library was asked for during the test.
 */
#include "tests/board_view/BoardViewTest.h"

#include <fmt/format.h>

#include <cstdlib>
#include <filesystem>

#include "assets/EmbedManager.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/createGraphics.h"
#include "display/text/TextField.h"
#include "display/textures/ConcreteTexture.h"
#include "match3/board/FieldTable.h"
#include "platform/engine/Files.h"
#include "platform/engine/Screen.h"
#include "tests/assets/readBoardSkeleton.h"
#include "tests/services/text/loadTexts.h"

namespace game::board_view {

using assets::EmbedManager;

namespace {

constexpr std::string_view FONT = "fonts/VURodEdar-Azuv";

// Null when the variable is unset, which the callers take as the mode without drawing.
const char* picturesFolder() {
    return std::getenv("PICTURES");
}

/// Reading a large picture takes longer than most tests.
Ref<display::SceneryTexture> textureOf(std::string_view path) {
    if (picturesFolder()) {
        return EmbedManager::getTexture(path);
    }
    // Four bytes make one pixel of a 1 by 1 picture. The path is not looked up at all in this
    // mode.
    return display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(4), 1, 1);
}

}  // namespace

BoardViewTest::BoardViewTest() : player({.recording = !picturesFolder(), .offscreen = picturesFolder() != nullptr}) {
    scenery->stage()->stageWidth = player.game().screen().width();
    scenery->stage()->stageHeight = player.game().screen().height();
    const Point middle =
        Point{static_cast<float>(player.game().screen().width()), static_cast<float>(player.game().screen().height())} *
        0.5F;
    // The camera's y grows upwards and the stage's downwards, hence the minus. A screen of 950 by
    // 640 puts the camera at (475, -320), and a half height of 320 makes one unit one pixel.
    player.game().mainCamera.position = {middle.x, -middle.y};
    player.game().mainCamera.halfHeight = middle.y;
    sounds->init();
    if (picturesFolder()) {
        test::loadTexts("en");
    }
    for (const char* particles : {"misc/particles/particle_horizontal", "misc/particles/particle_vertical"}) {
        assets::AssetManager::addObject(fmt::format("{}.pex", particles), *EmbedManager::getText(particles));
    }
    display::TextField::registerBitmapFont(EmbedManager::getFont(FONT), FONT);
    assets = player.context().add<StoneAssets>(test::readBoardSkeleton(picturesFolder() != nullptr));
}

BoardViewTest::~BoardViewTest() {
    namespace fs = std::filesystem;
    // The link leads to the running program, so the sounds are found beside it whatever the
    // working directory is.
    const fs::path folder = fs::read_symlink("/proc/self/exe").parent_path() / "content/libraries/sound";
    const auto exists = [&](const std::string& id) {
        return fs::exists(folder / (id + ".mp3")) ||  // music
               fs::exists(folder / "common_data_sounds.zip" / (id + ".mp3")) ||
               fs::exists(folder / "field_core_sounds.zip" / (id + ".mp3"));
    };
    for (const std::string& id : library.everAsked) {
        EXPECT_TRUE(id.empty() || exists(id)) << "there is no sound " << id;
    }
}

FieldWrapper& BoardViewTest::show(context::Injector& level, IGameFieldUI& ui) {
    const Ref<FieldWrapper> wrapper =
        createGraphics(level, {textureOf("misc/level_backgrounds/back_0"), std::string(FONT), forces}, *sounds, ui);
    scenery->root()->addChild(wrapper);
    const Rectangle cells = level.get<match3::FieldTable>()->getAreaRect();
    const engine::Screen& screen = player.game().screen();
    // The middle of the area is turned from cells into pixels: an area of 3 by 2 cells at (0, 0)
    // has its middle at (1.5, 1), which is (96, 64).
    wrapper->resize(cells.center() * CellsLayer::CELL, 1,
                    {static_cast<float>(screen.width()), static_cast<float>(screen.height())});
    view = wrapper;
    player.frames(2);
    return *wrapper;
}

void BoardViewTest::drag(int posX, int posY, const match3::Direction* direction) {
    // The view is gone once its level has ended, and lock() then gives null, so the board that was
    // shown last must still be alive here.
    const Point from = view.lock()->cellToGlobal(posX, posY);
    const Point to = view.lock()->cellToGlobal(posX + direction->x, posY + direction->y);
    player.drag({from.x, from.y}, {to.x, to.y});
}

void BoardViewTest::picture(std::string_view name) {
    if (const char* const folder = picturesFolder()) {
        engine::Files(folder).write(fmt::format("{}.png", name), player.picture().toPng());
    }
}

}  // namespace game::board_view
