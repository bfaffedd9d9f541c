#pragma once

#include "app/FPSCounter.h"
#include "app/Ticker.h"
#include "app/layout/ApplicationLayers.h"
#include "assets/DovizudivCoreLoader.h"
#include "platform/context/Context.h"
#include "services/SoundManager.h"

namespace game::app {

/// The running game. The start makes it when the server was asked for the first time, and from here on it leads: it
/// loads what all screens need, and opens the first of them.
class AppBase : public Object {
public:
    void construct() override;
    void dispose() override;

protected:
    /// What all screens need is there.
    virtual void startGame() = 0;
    /// To be called when the first screen stands: the picture of the start goes.
    static void removePreloader();

    context::Context _context;
    const Ref<Ticker> _ticker = make<Ticker>();
    const Ref<FPSCounter> _fpsCounter = make<FPSCounter>();
    Ref<ApplicationLayers> _layers;
    Ref<assets::DovizudivCoreLoader> _coreLoader;
    Ref<services::SoundManager> _soundManager;

private:
    void onProgress(events::Event& event);
    void onLoaded(events::Event& event);
    void onDamagedLibrary(const std::string& description);
    void onFullDiskErrorHandler(const std::string& description);

    bool _isDiskFull = false;
};

}  // namespace game::app
