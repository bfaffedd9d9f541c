#pragma once

#include "assets/DovizudivCoreLoader.h"
#include "game/handshake/GameInitScenario.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"
#include "services/sound/SoundManager.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::app {

/// The application object. The preloader makes it after the first connectivity check, and from here on it leads: it
/// fills the application's context, runs the handshake, loads the libraries that all screens need, and has its subclass
/// open the first screen.
class AppBase : public Object {
public:
    void construct() override;

    /// Logs in again without a restart, behind the wait screen, and goes to the first screen. For a change of account.
    void reloadUser();

protected:
    /// The player, the configuration and the common libraries are there.
    virtual void startGame() = 0;
    /// To be called when the first screen stands: takes the preloader's picture away and offers a required update.
    static void onFirstStateStarted();

    context::AppContext& _context = context::AppContext::current();
    Ref<shell::ApplicationLayers> _layers;
    Ref<assets::DovizudivCoreLoader> _coreLoader;
    Ref<services::SoundManager> _soundManager;

private:
    void installShell();
    void installAdminTools();
    void onKeyUp(display::Event& event);
    void startHandshake();
    void onGameInited(events::Event& event);
    void onProgress(events::Event& event);
    void onCommonLibrariesLoaded(events::Event& event);
    void onReloaded(events::Event& event);
    void sceneryErrorHandler(display::Event& event);
    void onDownloadsFailed(const Delegate<void()>& onRetry, const Delegate<void()>& onCancel);
    void onDamagedLibrary(const std::string& description);
    void onFullDiskErrorHandler(const std::string& description);

    Ref<GameInitScenario> _scenario;
    Hold _waitScreen;
    double _percentAfterHandshake = 0;
    bool _isDiskFull = false;
};

}  // namespace game::app
