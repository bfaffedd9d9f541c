/*
 * Loads the board's graphics and sounds, then plays the level files one after another. Control
 * passes from startGame() through repeated waitForGraphics() calls to configure(), then to
 * warmUp(), which repeats until the figures are ready and opens the first level. From then on a
 * level's end leads through onLevelEnd() back to openLevel(), which replaces the screen. _screen
 * is null until a level has opened and after one has failed to, so code that runs at other times
 * has to check it.
 */
#include "sample/LevelsApp.h"

#include "assets/EmbedManager.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/checkGraphics.h"
#include "display/text/TextField.h"
#include "game/FriendFaces.h"
#include "match3/levels/DovizudivConfiguration.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/tween/Delayed.h"
#include "sample/panelParts.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::sample {

using assets::EmbedManager;
using shell::GameResizer;
using shell::Repository;

namespace {

constexpr int BACKGROUNDS = 4;

std::vector<std::string> findLevels() {
    std::vector<std::string> names;
    for (const auto& file :
         std::filesystem::directory_iterator(engine::Engine::current().resources().folder() / "levels")) {
        if (file.path().extension() == ".json") {
            names.push_back("levels/" + file.path().stem().string());
        }
    }
    std::ranges::sort(names);
    // The first LEVELS names keep their sorted places. Behind them the names with "-boss-" move to
    // the front, and as the partition is stable, both groups stay sorted.
    std::stable_partition(names.begin() + LevelsApp::LEVELS, names.end(),
                          [](const std::string& name) { return name.find("-boss-") != std::string::npos; });
    return names;
}

}  // namespace

void LevelsApp::startGame() {
    _levels = findLevels();
    _context.injector().map<match3::M3GameConfigurationBase>().toSingleton<match3::DovizudivConfiguration>();
    for (int i = 0; i < BACKGROUNDS; ++i) {
        _coreLoader->loadFieldBackground(i);
    }
    _coreLoader->loadFieldSound();
    _coreLoader->loader()->start();
    _coreLoader->loadFieldGfxCore();
    waitForGraphics(0);
    Repository::getInstance()->resizer()->addEventListener(GameResizer::GAME_RESIZE, {this, &LevelsApp::onResize});
}

void LevelsApp::waitForGraphics(double waited) {
    constexpr double PAUSE = 0.015;
    // The limit counts the pauses asked for and not the clock: about 60 / 0.015 = 4000 looks are
    // made before the error, which can take longer than a minute when frames are slow.
    constexpr double PATIENCE = 60;
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("GFX");
    if (_coreLoader->levelSoundReady() && library && library->isReallyReady()) {
        configure(*library);
    } else if (waited < PATIENCE) {
        tween::Delayed::call(PAUSE, this, &LevelsApp::waitForGraphics, waited + PAUSE);
    } else {
        Repository::getInstance()->errorGame("The board's graphics and sounds did not load", "LevelsApp");
    }
}

void LevelsApp::configure(const assets::AssetsLibrary& library) {
    try {
        // A missing skeleton is thrown only to reach the catch below, so that it is reported like
        // the other failures here. After an error warmUp() is not called, and no level opens.
        if (!library.getFactory()) {
            throw std::runtime_error("The board's graphics have no skeleton");
        }
        _stoneAssets = _context.add<board_view::StoneAssets>(library.getFactory(),
                                                             shell::ApplicationConfig::getInstance().isMobileCanvas());
        board_view::checkGraphics(*_stoneAssets->armatures());
        app::FriendFaces::giveToBoard();
    } catch (const std::exception& error) {
        Repository::getInstance()->errorGame(error.what(), "LevelsApp");
        return;
    }
    warmUp();
}

/// A little in each frame, so that the player sees that the game lives.
void LevelsApp::warmUp() {
    constexpr int FIGURES_A_FRAME = 300;
    _stoneAssets->armatures()->warmUpNext(FIGURES_A_FRAME);
    // Readiness is checked right after the work, so the last portion opens the level without
    // waiting for another call.
    if (_stoneAssets->armatures()->ready()) {
        openLevel();
        onFirstStateStarted();
    } else {
        tween::Delayed::call(0, this, &LevelsApp::warmUp);
    }
}

void LevelsApp::onLevelEnd() {
    // A lost level is opened again. With 20 levels, a win at index 14 leads to 15, and a win at 19
    // back to 0.
    if (_screen->isWon()) {
        _level = (_level + 1) % _levels.size();
    }
    openLevel();
}

void LevelsApp::goTo(std::string_view name) {
    // An unknown name gives an index equal to the number of levels; at() in openLevel() then
    // throws, and the error is reported there.
    _level = static_cast<size_t>(std::ranges::find(_levels, fmt::format("levels/{}", name)) - _levels.begin());
    openLevel();
}

void LevelsApp::openLevel() {
    if (_screen) {
        // _screen is emptied before the new level is built. If that throws, it stays null, and
        // onResize() has nothing to fit.
        std::exchange(_screen, nullptr)->removeFromParent(true);
    }
    try {
        match3::DataSources level;
        level.parseData(EmbedManager::getText(_levels.at(_level)).value_or(""));
        // The index starts at 0 and the number shown to the player at 1.
        _screen = make<LevelScreen>(level, static_cast<int>(_level) + 1, _context, *_soundManager,
                                    Delegate<void()>(this, &LevelsApp::onLevelEnd));
    } catch (const std::exception& error) {
        Repository::getInstance()->errorGame(fmt::format("Level {}: {}", _level + 1, error.what()), "LevelsApp");
        return;
    }
    _layers->fieldLayer->addChild(_screen);
    fit();
}

void LevelsApp::onResize(events::Event& /*event*/) {
    // The listener is added while the graphics still load, so a resize can come before there is a
    // screen. openLevel() fits the new screen itself.
    if (_screen) {
        fit();
    }
}

void LevelsApp::fit() {
    _screen->resize({static_cast<float>(Repository::getInstance()->stageWidth()),
                     static_cast<float>(Repository::getInstance()->stageHeight())});
}

void LevelsApp::dispose() {
    if (_screen) {
        _screen->removeFromParent(true);
    }
    AppBase::dispose();
}

}  // namespace game::sample
