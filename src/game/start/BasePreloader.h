#pragma once

#include <variant>

#include "display/textures/SceneryTexture.h"
#include "display/tree/Scenery.h"
#include "game/start/NativePreloader.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Tween.h"
#include "services/device/InternetExtension.h"
#include "shell/IPreloader.h"
#include "shell/config/ApplicationConfig.h"

namespace game::app {

/// Leads from the engine's first frame to the game's first screen: reads the start parameters, opens the display list,
/// shows the loading screen, checks the connection once, and then creates the application. It also reports starts that
/// never finish.
class BasePreloader : public NativePreloader, public shell::IPreloader {
public:
    /// The progress that is shown when the application object takes over.
    static constexpr double PERCENT_BEFORE_MAIN = 30;

    /// After a pause longer than this many seconds, the game restarts.
    double DELAY_BEFORE_RESTART_INACTIVE = 14400;

    /// Null while no preloader exists.
    static BasePreloader* getInstance() { return context::AppContext::find<BasePreloader>(); }

    /// Creates the application object, which lives as long as the scene.
    using ApplicationFactory = std::function<Ref<Object>()>;
    /// With the URL of a server, the game talks to that one and not to the one of its start parameters.
    explicit BasePreloader(ApplicationFactory createApplication, std::string server = {});
    ~BasePreloader() override;
    void dispose() override;

    /// Null until the connection has been checked.
    const Ref<Object>& application() const { return _application; }
    bool hasApplication() const override { return _application != nullptr; }

    /// The address of a picture on the resource server, past all caches; for a path that begins with "embed/", the
    /// picture that came with the game.
    std::variant<std::string, Ref<display::SceneryTexture>> getFullpathURLOrClassForTexture(
        std::string_view path) const;

    /// Seconds since the start, including time asleep.
    double timeFromStartup() const;

    void showNativeError(const std::string& text) override;
    /// Covers the game with a notice that there is no connection, while no dialog can say so. A tap retries.
    void showNativeConnect(const Delegate<void()>& onRetry);

    void updateProgress(double percent) override { _currentProgress = percent; }
    double currentProgress() const override { return _currentProgress; }

    /// Called when the game begins to load its first screen. From then on only a lack of progress is reported.
    void cancelStackCheck();
    void reserStateStackTimer() override;
    void cancelStateStackCheck() override;

protected:
    void initialize() override;
    /// Creates the loading screen.
    virtual void initPreloader() = 0;
    virtual uint32_t getStageColor() const { return 0; }

    bool keysEnabled() const override { return _application != nullptr; }
    void onApplicationPause(bool paused) override;
    void onExit() override;

    shell::ApplicationConfig* const _config = _context.add<shell::ApplicationConfig, assets::ResourcesConfig>().get();
    Ref<display::Scenery> _scenery;

private:
    void initScenery();
    void createMain();
    void sendStackEvent();
    void sendStateStackEvent();

    ApplicationFactory _createApplication;
    std::string _server;
    Ref<Object> _application;
    tween::Tween _fakeProgress;  // runs until the connection has been checked
    double _currentProgress = 0;
    double _loadTimer = 0;
    double _pauseTime = 0;
    bool _watchesState = false;
};

}  // namespace game::app
