/*
 * Shows a logo for a set time, then changes the scene. construct() requests the next pictures at
 * once, so they can load while update() adds up the frame times and sets the logo's alpha from
 * them. When the time is up, loadGame() collects the pictures and keeps them alive through the new
 * scene's start.
 */
#include "game/start/Splash.h"

#include <cmath>

#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Screen.h"

namespace game::app {

using Pictures = flow::DovizudivPreloaderEmbedManagerCS;

namespace {

constexpr double SHOWN = 0.2;  // fraction of the logo's time at which it is fully visible; from LEAVES on it fades
constexpr double LEAVES = 0.6;
constexpr float SIZE = 0.45F;  // of the screen's shorter side

/// What the loading screen shows in any language.
constexpr const char* NEXT_PICTURES[] = {Pictures::PRELOADER_BACK, Pictures::PRELOADER_ANIMATION_LIB,
                                         Pictures::PROGRESS_BAR_FONT};

}  // namespace

void Splash::construct() {
    _scenery = make<display::Scenery>(make<display::Sprite>());
    _logo = make<display::Image>(Pictures::texture(Pictures::SPLASH_LOGO));
    _logo->alignPivot();
    _scenery->root()->addChild(_logo);
    for (const char* path : NEXT_PICTURES) {
        _nextPictures.push_back(engine::Engine::current().resources().textureLater(path));
    }
}

void Splash::dispose() {
    _scenery->dispose();
}

void Splash::update() {
    engine::Engine& game = engine::Engine::current();
    _time += game.clock().frameTime();
    if (_time >= _logoTime) {
        // Disabled first, so that no further update() collects the pictures a second time. The
        // branch also returns before the division by _logoTime below, so a logo time of 0 works.
        setEnabled(false);
        loadGame();
        return;
    }
    const auto width = static_cast<float>(game.screen().width());
    const auto height = static_cast<float>(game.screen().height());
    game.mainCamera.position = {width / 2, -height / 2};
    game.mainCamera.halfHeight = height / 2;
    _logo->setX(width / 2);
    _logo->setY(height / 2);
    // The logo's width becomes 45% of the shorter side: at 1920 by 1080 that is 486, so a texture
    // 972 wide is scaled by 0.5.
    _logo->setScale(SIZE * std::min(width, height) / _logo->texture()->width());
    _logo->setAlpha(alphaAt(_time / _logoTime));
}

/// Keeps the pictures until the loading screen has taken them.
void Splash::loadGame() {
    const auto pictures = std::make_shared<std::vector<Ref<engine::Texture>>>();
    for (engine::Later<Ref<engine::Texture>>& picture : _nextPictures) {
        pictures->push_back(picture.take());
    }
    // The closure has its own captures, as this component may be gone when it runs. Clearing the
    // vector after scene() drops the references even if the closure itself is kept.
    engine::Engine::current().loadScene([pictures, scene = _gameScene] {
        scene();
        pictures->clear();
    });
}

float Splash::alphaAt(double part) {
    if (part >= 1) {
        return 0;
    }
    // Computes how faded the logo is, on a cubic curve: 0.875 at 0.1, so the alpha is 0.125, and
    // 0.125 at 0.8, so the alpha is 0.875. Between SHOWN and LEAVES the cube is negative, and
    // max() turns that into full alpha.
    const double faded = part < SHOWN ? 1 - std::pow(part / SHOWN, 3) : std::pow((part - LEAVES) / (1 - LEAVES), 3);
    return static_cast<float>(1 - std::max(faded, 0.0));
}

}  // namespace game::app
