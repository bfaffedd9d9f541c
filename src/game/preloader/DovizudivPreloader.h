#pragma once

#include "game/preloader/DovizudivPreloaderContainer.h"
#include "game/preloader/DovizudivProgressBar.h"
#include "game/start/BasePreloader.h"

namespace game::app {

/// What there is to see until the first screen is there: a farm in the morning, the game's name, and how far it is. A
/// part whose pictures are missing is left out.
class DovizudivPreloader : public BasePreloader {
public:
    using BasePreloader::BasePreloader;

    void updateProgress(double percent) override;
    void hideProgress() override;
    void complete() override;

    /// For who goes on with the picture. Null when it is gone already.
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
