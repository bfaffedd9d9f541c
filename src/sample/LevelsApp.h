#pragma once

#include "assets/libraries/AssetsLibrary.h"
#include "board_view/graphics/StoneAssets.h"
#include "game/AppBase.h"
#include "sample/LevelScreen.h"

namespace game::sample {

/// Plays the levels that come with the game, one after the other, until there is a map.
class LevelsApp : public app::AppBase {
public:
    /// So many teach the game. The bosses follow them, then the samples of all mechanics, and then the first again.
    static constexpr size_t LEVELS = 15;

    void dispose() override;

    /// Null while the level is loading.
    LevelScreen* screen() { return _screen.get(); }

    /// Leaves the running level for the one with that file name, which is given without its ending.
    void goTo(std::string_view name);

protected:
    void startGame() override;

private:
    /// `waited` is in seconds.
    void waitForGraphics(double waited);
    void configure(const assets::AssetsLibrary& library);
    void onResize(events::Event& event);
    void warmUp();
    void onLevelEnd();
    void openLevel();
    void fit();

    Ref<board_view::StoneAssets> _stoneAssets;
    Ref<LevelScreen> _screen;
    std::vector<std::string> _levels;
    size_t _level = 0;
};

}  // namespace game::sample
