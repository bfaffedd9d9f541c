/*
 * Runs the start from the parameters to the creation of the application, and watches for starts
 * that hang. initialize() sets up the configuration, then the display list and the loading screen,
 * and then starts the connection check, whose callback creates the application. Two timers do the
 * watching: a single one from the start, and, once cancelStackCheck() has been called, one that is
 * restarted with progress. The pause handler decides whether a returning player goes on or the
 * game reloads.
 */
#include "game/start/BasePreloader.h"

#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "display/drawing/Color.h"
#include "game/start/NativeErrorLayer.h"
#include "game/start/StartParameters.h"
#include "platform/engine/Clock.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Property.h"
#include "platform/util/Cc.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/commands/SessionCommands.h"
#include "player/support/SupportUtil.h"
#include "services/storage/LocalData.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/layout/designSize.h"

namespace game::app {

using display::Scenery;
using services::InternetExtension;
using tween::Delayed;

namespace {

constexpr double FRAME_RATE = 60;

// Seconds without any progress after which the loading counts as stuck.
constexpr double STUCK = 20;
constexpr double STUCK_STATE = 25;

// The tween writes through the virtual updateProgress(), so a derived loading screen moves its bar
// with each step.
constexpr auto PROGRESS = tween::property<&BasePreloader::currentProgress, &BasePreloader::updateProgress>;

double now() {
    return static_cast<double>(engine::Engine::current().clock().utcMilliseconds()) / 1000;
}

}  // namespace

BasePreloader::BasePreloader(ApplicationFactory createApplication, std::string server)
    : NativePreloader(shell::DESIGN_WIDTH),
      _createApplication(std::move(createApplication)),
      _server(std::move(server)) {
    _context.addOwner<BasePreloader>(this);
    _context.addOwner<shell::IPreloader>(this);
}

BasePreloader::~BasePreloader() {
    BasePreloader::dispose();
}

void BasePreloader::dispose() {
    // The member is emptied before the application is disposed, so a second call, such as the
    // destructor's after an explicit dispose(), finds nothing left to dispose. The application
    // goes before the base class's part.
    if (const Ref<Object> application = std::exchange(_application, nullptr)) {
        application->dispose();
    }
    NativePreloader::dispose();
}

void BasePreloader::initialize() {
    Value parameters = StartParameters::getParamsDictionary(_repository->localDataUtil());
    if (!_server.empty()) {
        // The server has to be replaced in the parameters before init() reads them.
        StartParameters::useServer(parameters, _server);
    }
    _config->init(parameters);
    // The parameters have the last login's language, and before the first login the packed one.
    services::LocalData::init(_config->appId());
    _config->setServerLang(player::MethodMobileLogin::getDefaultLanguage());
    _loadTimer = player::CategoryCommon::getInstance().gameStartTime = now();
    engine::Engine::current().setFrameRate(FRAME_RATE);
    engine::Engine::current().mainCamera.clearColor = display::Color::toTarnColor(getStageColor(), 1);
    initScenery();
    Delayed::call(STUCK, this, &BasePreloader::sendStackEvent);

    // The bar creeps towards 30 for as long as a request may take, so it doesn't stand still
    // during the check. The loading screen must exist by now to show it.
    _fakeProgress = tween::to(this, InternetExtension::REQUEST_TIMEOUT, {{PROGRESS, PERCENT_BEFORE_MAIN}});
    InternetExtension::getInstance()->StartCheck({this, &BasePreloader::createMain});
}

void BasePreloader::initScenery() {
    _scenery = _context.add<Scenery>(make<display::Sprite>());
    _repository->socialUser = shell::SocialUser::placeholder();
    // The order matters: resizing lays out the parts that initPreloader() creates, and the first
    // progress goes to a bar that is already there.
    initPreloader();
    resizeApp();
    updateProgress(0);
}

void BasePreloader::createMain() {
    // Left running, the tween would go on writing its own values over the progress that the
    // application reports.
    _fakeProgress.kill();
    _application = _createApplication();
}

std::variant<std::string, Ref<display::SceneryTexture>> BasePreloader::getFullpathURLOrClassForTexture(
    std::string_view path) const {
    if (path.starts_with("embed/")) {
        return assets::EmbedManager::getTexture(path);
    }
    return _config->getFullPath(path, true);
}

double BasePreloader::timeFromStartup() const {
    return now() - _loadTimer;
}

void BasePreloader::showNativeError(const std::string& text) {
    _scenery->root()->addChild(make<NativeErrorLayer>(text, *_repository->resizer()));
}

void BasePreloader::showNativeConnect(const Delegate<void()>& onRetry) {
    // The text is built in, because the translations may be what has failed to load.
    const char* const text =
        _config->serverLang() == "ru" ? "Нет связи.\nНажмите, чтобы повторить." : "No connection.\nTap to try again.";
    const auto layer = make<NativeErrorLayer>(text, *_repository->resizer());
    layer->closeOnTap(onRetry);
    _scenery->root()->addChild(layer);
}

void BasePreloader::sendStackEvent() {
    // The timer may run out while the connection is still being checked; nothing is sent then, and
    // it isn't started again.
    if (_application) {
        player::SupportUtil::sendLog("stuck");
    }
}

void BasePreloader::cancelStackCheck() {
    Delayed::killCallsTo(this, &BasePreloader::sendStackEvent);
    // The flag must be set first, because reserStateStackTimer() does nothing without it.
    _watchesState = true;
    reserStateStackTimer();
}

void BasePreloader::reserStateStackTimer() {
    if (_watchesState) {
        // Dropping the pending call restarts the countdown. With calls at 0, 20 and 40 seconds and
        // none after, the report goes out at 65.
        Delayed::killCallsTo(this, &BasePreloader::sendStateStackEvent);
        Delayed::call(STUCK_STATE, this, &BasePreloader::sendStateStackEvent);
    }
}

void BasePreloader::cancelStateStackCheck() {
    _watchesState = false;
    Delayed::killCallsTo(this, &BasePreloader::sendStateStackEvent);
}

void BasePreloader::sendStateStackEvent() {
    // Later progress no longer restarts the timer, so one stall gives one report until
    // cancelStackCheck() turns the watch on again.
    _watchesState = false;
    player::SupportUtil::sendLog("stuck_state");
}

void BasePreloader::onApplicationPause(bool paused) {
    const double time = timeFromStartup();
    Cc::logch("App", fmt::format("Application {} at {}", paused ? "paused" : "unpaused", time));
    if (paused) {
        _pauseTime = time;
        shell::AppStage::getInstance().dispatchEvent(events::Event(shell::BasePreloaderEvent::ON_PAUSE));
    } else if (time - _pauseTime > DELAY_BEFORE_RESTART_INACTIVE) {
        // Listeners hear of the reload before it begins.
        shell::AppStage::getInstance().dispatchEvent(events::Event(shell::BasePreloaderEvent::ON_RELOAD_BY_TIMEOUT));
        _repository->reloadPage();
    } else {
        shell::AppStage::getInstance().dispatchEvent(events::Event(shell::BasePreloaderEvent::ON_RETURN_TO_GAME));
    }
}

void BasePreloader::onExit() {
    shell::AppStage::getInstance().dispatchEvent(events::Event(shell::BasePreloaderEvent::ON_EXIT));
}

}  // namespace game::app
