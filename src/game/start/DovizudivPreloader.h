#pragma once

#include "flow/start_screen/DovizudivPreloaderContainer.h"
#include "flow/start_screen/DovizudivProgressBar.h"
#include "flow/start_screen/GameLogo.h"
#include "game/start/BasePreloader.h"

namespace game::app {

/// The loading screen: a farm in the morning, the game's name, and the progress.
class DovizudivPreloader : public BasePreloader {
public:
    using BasePreloader::BasePreloader;

    void updateProgress(double percent) override;
    void complete() override;
    Ref<display::DisplayObject> removeAndGetContainer() override;

protected:
    void initPreloader() override;
    void resize() override;
    uint32_t getStageColor() const override { return 0xEDBCC7; }

private:
    Ref<display::Sprite> _container;  // holds the others
    Ref<flow::DovizudivPreloaderContainer> _preloaderContainer;
    Ref<flow::GameLogo> _logo;
    Ref<flow::DovizudivProgressBar> _progressBar;
};

}  // namespace game::app
