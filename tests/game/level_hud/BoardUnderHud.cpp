#include "tests/game/level_hud/BoardUnderHud.h"

#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/createGraphics.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/InteractionController.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/random.h"
#include "services/sound/SoundManager.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/match3/BestMove.h"
#include "tests/match3/sampleLevels.h"

namespace game::test {

using assets::AssetManager;

BoardUnderHud::BoardUnderHud() {
    seedRandom(3);
    const auto loader = assets::CoreLoader::getInstance();
    loader->loadFieldBackground(0);
    loader->loadFieldSound();
    loader->loader()->start();
    loader->loadFieldGfxCore();
    waitUntil("the board's library", [&] {
        const Ref<assets::AssetsLibrary> library = AssetManager::getByName("GFX");
        return loader->levelSoundReady() && library && library->isReallyReady();
    });
    context::AppContext::current().add<board_view::StoneAssets>(AssetManager::getByName("GFX")->getFactory(), false);
}

void BoardUnderHud::open(const std::string& sample, const std::function<void(match3::DataSources&)>& change) {
    closeLevel();
    match3::DataSources data = match3::readLevel(match3::samplesNamed({sample}).front());
    if (change) {
        change(data);
    }
    const auto builderDO = std::make_shared<match3::FieldBuilderDO>(data);
    builderDO->hand = false;
    _level = make<match3::GameContextConfig>(context::AppContext::current());
    field = match3::FieldBuilder().create(builderDO, level());
    counter().mode = "modeMoves";
    counter().setCounterValue("has_moves", 40);

    hud = make<screens::GameFieldUI>();
    board = board_view::createGraphics(level(),
                                       {AssetManager::getTexture("misc/level_backgrounds/back_0"), "VURodEdar-Azuv"},
                                       *services::SoundManager::getInstance(), *hud);
    shell::ApplicationLayers::getInstance()->fieldLayer->addChild(board);
    level().injectInto(*hud);
    hud->updateGameMode();
    match3::LevelRequirements goals = builderDO->requirements;
    std::erase_if(goals, [](const auto& goal) { return goal->getType() == "moves" || goal->getType() == "scores"; });
    hud->updateAllCounters(goals);
    hud->scoresPanel().setMedalScores(data.starsData);
    hud->updateCounters();

    level().get<match3::FieldStates>()->setState("playState");
    level().get<match3::InteractionController>()->unlock();
    level().get<match3::GameTimeline>()->startGame();
    waitUntil("the board has a move", [this] { return isAtRest(); });
}

void BoardUnderHud::closeLevel() {
    if (_level) {
        level().get<match3::GameTimeline>()->destroy();
        field = nullptr;
        std::exchange(_level, nullptr)->dispose();
        board = nullptr;
        hud = nullptr;
    }
}

bool BoardUnderHud::isAtRest() const {
    return field->active && field->player && !level().get<match3::GameTimeline>()->cycleStarted() &&
           match3::findBestMove(*field);
}

void BoardUnderHud::move() {
    waitUntil("the board has a move", [this] { return isAtRest(); });
    const match3::BestMove best = *match3::findBestMove(*field);
    drag(board->cellToGlobal(best.from.x, best.from.y),
         board->cellToGlobal(best.from.x + best.direction->x, best.from.y + best.direction->y));
    player().frames(2);
}

void BoardUnderHud::playUntil(std::string_view what, const std::function<bool()>& condition) {
    while (!condition()) {
        waitUntil(what, [&] { return condition() || isAtRest(); });
        if (!condition()) {
            move();
        }
    }
}

void BoardUnderHud::settle() {
    waitUntil("the board rests", [this] { return isAtRest(); });
    player().seconds(3);
}

}  // namespace game::test
