#pragma once

#include "display/drawing/Image.h"
#include "display/tree/Scenery.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Later.h"

namespace game::app {

/// The splash screen: the maker's logo fades in and out, then the game begins. Meanwhile the pictures of the loading
/// screen are read.
class Splash : public engine::Component {
public:
    explicit Splash(std::function<void()> gameScene, double logoTime = 2)
        : _gameScene(std::move(gameScene)), _logoTime(logoTime) {}

    void construct() override;
    void dispose() override;
    void update() override;

    /// The logo's alpha at a fraction of its time, from 0 to 1.
    static float alphaAt(double part);

private:
    void loadGame();

    std::function<void()> _gameScene;
    double _logoTime;
    double _time = 0;
    Ref<display::Scenery> _scenery;
    Ref<display::Image> _logo;
    std::vector<engine::Later<Ref<engine::Texture>>> _nextPictures;
};

}  // namespace game::app
