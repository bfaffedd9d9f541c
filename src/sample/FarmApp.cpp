/*
 * Puts one FarmScreen on the game layer and fits it to the stage, once at the start and again
 * after each resize event.
 */
#include "sample/FarmApp.h"

#include "app/Repository.h"

namespace game::sample {

using app::GameResizer;
using app::Repository;

void FarmApp::startGame() {
    _screen = make<FarmScreen>();
    _layers->gameLayer->addChild(_screen);
    Repository::getInstance()->resizer()->addEventListener(GameResizer::GAME_RESIZE, {this, &FarmApp::onResize});
    fit();
    _soundManager->playMusic("music");
}

void FarmApp::onResize(events::Event& /*event*/) {
    fit();
}

void FarmApp::fit() {
    const auto width = static_cast<float>(Repository::getInstance()->stageWidth());
    const auto height = static_cast<float>(Repository::getInstance()->stageHeight());
    // The smaller ratio keeps both sides in sight: a stage of 1280 by 640 gives scale 1, x 165 and
    // y 0.
    const float scale = std::min(width / FarmScreen::WIDTH, height / FarmScreen::HEIGHT);
    _screen->setScale(scale);
    _screen->setX((width - FarmScreen::WIDTH * scale) / 2);
    _screen->setY((height - FarmScreen::HEIGHT * scale) / 2);
}

}  // namespace game::sample
