#pragma once

#include "game/preloader/DovizudivPreloaderContainer.h"
#include "game/preloader/DovizudivProgressBar.h"
#include "game/start/BasePreloader.h"

namespace game::app {

/// The loading screen: a farm in the morning, the game's name, and the progress. A part whose pictures are missing is
/// left out.
class DovizudivPreloader : public BasePreloader {
public:
    using BasePreloader::BasePreloader;

    void updateProgress(double percent) override;
    void hideProgress() override;
    void complete() override;

    /// Hands the picture over to the screen that keeps showing it. Null if it was already removed.
    Ref<DovizudivPreloaderContainer> removeAndGetContainer();

protected:
    void initPreloader() override;
    void resize() override;
    uint32_t getStageColor() const override { return 0xEDBCC7; }

private:
    Ref<display::Sprite> _container;  // holds the others
    Ref<DovizudivPreloaderContainer> _preloaderContainer;
    Ref<display::Image> _logo;
    Ref<DovizudivProgressBar> _progressBar;
};

}  // namespace game::app
