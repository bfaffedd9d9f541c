#pragma once

#include "assets/DovizudivCoreLoader.h"
#include "game/handshake/GameInitScenario.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"
#include "services/sound/SoundManager.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::app {

/// The application object. The preloader makes it after the first connectivity check, and from here on it leads: it
/// fills the application's context, runs the handshake, and asks for the first state.
class AppBase : public Object {
public:
    void construct() override;

    /// Logs in again without a restart, behind the wait screen, and goes to the first screen. For a change of account.
    void reloadUser();

protected:
    /// Requests the first state after a login: the main menu, the map or the first level.
    virtual void startStateInternal();

    context::AppContext& _context = context::AppContext::current();
    Ref<shell::ApplicationLayers> _layers;
    Ref<assets::DovizudivCoreLoader> _coreLoader;
    Ref<services::SoundManager> _soundManager;

private:
    void installShell();
    void installAdminTools();
    void installConsole();
    void onKeyUp(display::KeyboardEvent& event);
    void startHandshake();
    void onGameInited(events::Event& event);
    void startGame();
    void startState();
    void onFirstStateStarted(events::Event& event);
    void onReloaded(events::Event& event);
    void sceneryErrorHandler(display::Event& event);
    void onDownloadsFailed(const Delegate<void()>& onRetry, const Delegate<void()>& onCancel);
    void onDamagedLibrary(const std::string& description);
    void onFriendsMessageAnswered(events::Event& event);
    void onFullDiskErrorHandler(const std::string& description);
    void onWriteFailed();

    Ref<GameInitScenario> _scenario;
    Hold _waitScreen;
    bool _isDiskFull = false;
    bool _isWriteFailureKnown = false;
};

}  // namespace game::app
