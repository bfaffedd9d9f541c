#pragma once

#include "assets/DovizudivCoreLoader.h"
#include "platform/context/AppContext.h"
#include "services/sound/SoundManager.h"
#include "shell/FPSCounter.h"
#include "shell/Ticker.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::app {

/// The running game. The start makes it when the server was asked for the first time, and from here on it leads: it
/// loads what all screens need, and opens the first of them.
class AppBase : public Object {
public:
    void construct() override;

protected:
    /// What all screens need is there.
    virtual void startGame() = 0;
    /// To be called when the first screen stands: the picture of the start goes.
    static void removePreloader();

    context::AppContext& _context = context::AppContext::current();
    Ref<shell::ApplicationLayers> _layers;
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
