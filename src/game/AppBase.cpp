/*
 * Builds the application's services, runs the handshake and enters the first state. After the
 * shell, the player's services and the farm are installed, startHandshake creates the scenario,
 * whose COMPLETE event leads through onGameInited and startGame to startState. A change of account
 * runs the same scenario again through reloadUser, and onReloaded then goes straight to
 * startState, without the setup that is done once. The remaining handlers turn errors of drawing,
 * downloading and saving into something the player sees.
 */
#include "game/AppBase.h"

#include <fmt/format.h>

#include "assets/ResourceLoaders.h"
#include "assets/libraries/AssetManager.h"
#include "devtools/ConsoleManager.h"
#include "display/tree/KeyboardEvent.h"
#include "farm/field/scenes/tasks/DovizudivTasksScenarios.h"
#include "farm/model/FarmModuleHelper.h"
#include "flow/FriendFaces.h"
#include "flow/StateManager.h"
#include "flow/enterGame.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "game/CloseGuard.h"
#include "game/handshake/GameInitScenarioMobile.h"
#include "game/installUI.h"
#include "game/start/BasePreloader.h"
#include "game/states/registerStates.h"
#include "lessons/createStep.h"
#include "match3/levels/DovizudivConfiguration.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/commands/M3AnalyticsExtension.h"
#include "player/analytics/vocabulary/CategoryInitialization.h"
#include "player/config/RemoteConfigController.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/installPlayer.h"
#include "player/offline/InterruptedLevel.h"
#include "player/quests/QuestManager.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/speech/ScenarioManager.h"
#include "player/support/SupportUtil.h"
#include "services/device/InternetExtension.h"
#include "services/device/JSCallbackManagerCS.h"
#include "services/device/NativeAppHelper.h"
#include "services/device/VersionExtension.h"
#include "services/storage/FullDiskManager.h"
#include "services/storage/LocalData.h"
#include "services/storage/LocalDataUtil.h"
#include "services/text/T.h"
#include "shell/AppStage.h"
#include "shell/DisplayState.h"
#include "shell/FPSCounter.h"
#include "shell/LevelLibraries.h"
#include "shell/Ticker.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "shell/states/StateIds.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/farm/UIMessage.h"

namespace game::app {

using events::Event;
using player::Analytics;
using player::CategoryInitialization;
using services::VersionExtension;
using shell::ApplicationConfig;
using shell::Repository;

namespace {

void setRestartDelay(double seconds) {
    // The console gets this function by pointer, as one of the two hooks in its Host.
    BasePreloader::getInstance()->DELAY_BEFORE_RESTART_INACTIVE = seconds;
}

void offerRequiredUpdate() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    Cc::logch("App", "Checking game updates");
    Cc::logch("App", fmt::format("current version: {}", VersionExtension::bundleVersion()));
    Cc::logch("App", fmt::format("actual version: {}", config.actualBundleVersion()));
    shell::IDialogManager* const dialogs = Repository::getInstance()->dialogManager;
    // No dialog is opened if the installed version equals or exceeds the configured one, or if
    // there is no dialog manager. The forceUpdate setting has no part in this decision and is only
    // handed to the dialog.
    if (VersionExtension::bundleVersion() >= config.actualBundleVersion() || !dialogs) {
        return;
    }
    Cc::logch("App",
              fmt::format("Game requires update, showing update windows with forceUpdate = {}", config.forceUpdate()));
    const auto params = make<shell::GameUpdateParams>();
    params->forceUpdate = config.forceUpdate();
    params->title = services::T::domainText("softUpdate", "title_mob");
    params->message = services::T::domainText("softUpdate", "message_mob");
    params->updateBtnText = services::T::domainText("softUpdate", "update_mob");
    dialogs->createWindow(shell::GAME_UPDATE_DIALOG, params, {.top = true});
}

// Shows a notice that needs no decision: it has a text for OK and no callback. Both the lost life
// and the failed save are told this way.
void tell(const std::string& title, const std::string& text) {
    const auto alert = make<shell::AlertDialogParams>();
    alert->title = title;
    alert->message = text;
    alert->textOk = services::T::text("common_ok");
    player::openDialog(shell::ALERT_DIALOG, alert, {.top = true});
}

}  // namespace

void AppBase::construct() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    services::LocalData::init(config.appId());
    services::NativeAppHelper::addDeviceInfo();
    services::NativeAppHelper::configureConsole(config.isAdmin());
    // Cc masks the token and the keys.
    Cc::logch("App", config.isMobile() ? "initialization flashVars => " + config.config().toText()
                                       : "version: " + VersionExtension::buildVersion());
    installShell();
    player::installPlayer(_context);
    farm::FarmModuleHelper::installFarmModules(_context);
    CategoryInitialization::sendEvent("PreloaderCreateMainClass");
    Analytics::getInstance().configureFullscreenAnalitics(shell::AppStage::getInstance());
    _context.add<flow::FriendFaces>();
    // The closure drops the event, because reloadUser takes none: the console calls it too.
    player::SocialNetworkConnectManager::getInstance().addEventListener(
        player::SocialNetworkConnectManager::ACCOUNT_CHANGED,
        events::Listener::closure(this, [this](Event&) { reloadUser(); }));
    _context.add<player::ScenarioManager>();
    _context.add<farm::DovizudivTasksScenarios, farm::FarmTasksScenarios>();
    if (config.isAdmin()) {
        installAdminTools();
    }
    shell::PlatformInfo::getInstance().game = "DOVIZUDIV";

    net::ApiConnector::getInstance().setup();
    player::SupportUtil::getInstance().sendPostponedLogs();
    // This comes last, because the completed handshake goes on to use the services installed
    // above, and the API connector has to be set up before initApi is called.
    startHandshake();
}

void AppBase::installShell() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    // The layers have to be in the context and on the root before a state is shown, because views
    // such as the curtain of clouds find them through getInstance and add their objects to them.
    _layers = _context.add<shell::ApplicationLayers>(Repository::getInstance()->resizer());
    display::Scenery::current->root()->addChild(_layers);
    display::Scenery::current->stage()->availableInflateClickRect = config.isMobileOrMobileCanvas();
    display::Scenery::current->root()->addEventListener(display::Event::FATAL_ERROR,
                                                        {this, &AppBase::sceneryErrorHandler});
    _context.add<shell::DisplayState>();
    _context.add<shell::Ticker>()->start();
    _context.add<shell::FPSCounter>()->start();

    _context.add<assets::AssetManager>();  // before all that uses its assets, so that it is disposed after that
    const auto loaders = _context.add<assets::ResourceLoaders>();
    // A fatal error goes through onDamagedLibrary to errorGame, whereas a decoder error only sends
    // a log from here.
    loaders->onFatalError = {this, &AppBase::onDamagedLibrary};
    loaders->onDecoderError = Delegate<void()>::closure(this, [] { player::SupportUtil::sendLog("errCatched"); });
    _coreLoader = _context.add<assets::DovizudivCoreLoader, assets::CoreLoader, assets::CoreLoaderBase>();
    _coreLoader->checkLevels = &shell::LevelLibraries::check;
    // The sound manager is built on the core loader, so the loader has to be created first.
    _soundManager = _context.add<services::SoundManager>(*_coreLoader, config.isAdmin());
    _soundManager->init();
    installUI(_context);
}

void AppBase::installAdminTools() {
    ApplicationConfig::getInstance().disableLiderboardRawardForAdmins();
    display::Scenery::current->showStatsAt("right", "bottom", -1);
    display::Scenery::current->stage()->addEventListener(display::KeyboardEvent::KEY_UP, {this, &AppBase::onKeyUp});
}

// Called from onGameInited only if the console opens by a gesture. The host gives the console two
// ways back into the game: reloading the user, which needs this object, and changing the restart
// delay, which doesn't.
void AppBase::installConsole() {
    _context.add<devtools::ConsoleManager>(devtools::ConsoleManager::Host{.reloadUser = {this, &AppBase::reloadUser},
                                                                          .setRestartDelay = &setRestartDelay});
}

/// An administrator's Escape closes the top dialog, also one that ignores the Back key.
void AppBase::onKeyUp(display::KeyboardEvent& event) {
    constexpr uint32_t ESCAPE = 27;
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    const auto* const top = dialogs.currentWindow();
    if (event.keyCode() != ESCAPE || !top) {
        return;
    }
    // The name is copied, because closing may destroy the window that owns it while the name is
    // still in use.
    const std::string name = top->name();
    if (top->canAutoClose()) {
        Cc::log("Close window => " + name);
        dialogs.closeWindow(name);
    } else {
        Cc::warn("Can't close " + name);
    }
}

void AppBase::startHandshake() {
    Analytics::track("init", "5.preloader complete");
    CategoryInitialization::sendEvent("PreloaderInitApi");
    if (ApplicationConfig::getInstance().isMobile()) {
        // Both kinds of scenario are kept as a GameInitScenario, so the handshake and later
        // reloads work the same way on each platform.
        _scenario = _context.add<GameInitScenarioMobile, GameInitScenario, flow::InitScenario>();
    } else {
        _scenario = _context.add<GameInitScenario, flow::InitScenario>();
    }
    // The listener is added before the call, so that it can't miss a handshake that completes at
    // once.
    _scenario->addEventListener(Event::COMPLETE, {this, &AppBase::onGameInited});
    _scenario->initApi();
}

void AppBase::onGameInited(Event& /*event*/) {
    // The same scenario dispatches COMPLETE again after each reload. If this listener stayed, a
    // reload would repeat the whole setup below and start the game a second time.
    _scenario->removeEventListener(Event::COMPLETE, {this, &AppBase::onGameInited});
    player::QuestManager::getInstance().initialize();
    Cc::logch("App", "----- Scenario inited -----");
    CategoryInitialization::sendEvent("PreloaderInitApiServer");
    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
        Event(player::M3AnalyticsExtension::SCENARIO_LOADED));
    player::RemoteConfigController::getInstance().initialize();
    player::VideoAdManager::getInstance().initialize();
    Cc::logch("App", "<< configure state manager");
    // Code that asks for the base configuration gets this game's one, as a single shared object.
    _context.injector().map<match3::M3GameConfigurationBase>().toSingleton<match3::DovizudivConfiguration>();
    // The state manager and the tutorial constructor have to be in the context before startGame,
    // because startState and startStateInternal reach them through getInstance.
    registerStates(*_context.add<flow::StateManager>());
    _context.add<flow::TutorialView>();
    _context.add<flow::TutorialConstructor, shell::ITutorialGate>(lessons::createStep);
    if (Console::instance().opensByGesture) {
        installConsole();
    }
    assets::ResourceLoaders::getInstance().askToRetry = {this, &AppBase::onDownloadsFailed};
    player::M3Repository::getInstance().eventDispatcher().addEventListener(player::UIEvent::FRIENDS_MESSAGE_ANSWERED,
                                                                           {this, &AppBase::onFriendsMessageAnswered});
    engine::Engine::current().add(make<CloseGuard>());
    // A win from an interrupted level is reported before the first state is requested. A lost life
    // is handled only in onFirstStateStarted, because the player is told about it in a dialog.
    player::InterruptedLevel::instance().reportWin();
    startGame();
}

// Belongs to the first start only. A reload calls startState directly, so the loading steps and
// the loading time aren't tracked again.
void AppBase::startGame() {
    Cc::logch("App", "<< startGame");
    BasePreloader::getInstance()->cancelStackCheck();
    Analytics::track("init", "7.game loaded");
    CategoryInitialization::sendEvent("PreloaderStartState");
    startState();
    Analytics::track("init", "8.start state (map | tutor)");
    Analytics::track("Timing", "LoadGame", Analytics::loadLabel(services::JSCallbackManagerCS::getLoadTime()));
}

void AppBase::startState() {
    flow::TutorialConstructor::getInstance().start();
    Cc::logch("App", "<< startState");
    // The listener is added before the state is requested, so that a quick start isn't missed. The
    // handler removes it again and each call of startState adds it anew, so the handler runs after
    // the first start and also after each completed reload.
    player::M3Repository::getInstance().eventDispatcher().addEventListener(flow::StateEvent::STATE_STARTED,
                                                                           {this, &AppBase::onFirstStateStarted});
    startStateInternal();
}

void AppBase::startStateInternal() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    // Only a mobile player who isn't logged in gets the main menu. Everyone else enters the game
    // directly, and the setting for starting a level at once is handed on.
    if (config.isMobile() && !player::SocialApi::getInstance().isLoginedIn()) {
        flow::StateManager::getInstance().manualStateRequest(shell::StateIds::MAIN_MENU, {});
    } else {
        flow::enterGame(config.autostartLevelFromPreloader());
    }
}

void AppBase::onFirstStateStarted(Event& /*event*/) {
    Cc::logch("App", "<< onFirstStateStarted");
    player::M3Repository& repository = player::M3Repository::getInstance();
    repository.gameStarted = true;
    // Later states dispatch the same event, and without this the notices and checks below would be
    // repeated at each switch.
    repository.eventDispatcher().removeEventListener(flow::StateEvent::STATE_STARTED,
                                                     {this, &AppBase::onFirstStateStarted});
    if (player::InterruptedLevel::instance().takeLostLife()) {
        tell(services::T::text("interruptedLevel_title"), services::T::text("interruptedLevel_text"));
    }
    // What follows is for mobile only: the offer of an update, which also needs a connection, and
    // the alerts about storage.
    if (!ApplicationConfig::getInstance().isMobile()) {
        return;
    }
    if (services::InternetExtension::isConnectionAvaliable()) {
        offerRequiredUpdate();
    }
    // This is registered so late because the alert needs the dialogs' libraries.
    services::FullDiskManager::registerFullDiskErrorCallback({this, &AppBase::onFullDiskErrorHandler});
    // This handler opens a dialog too, so it is set just as late as the one for the full disk.
    repository.localDataUtil().onWriteFailed = {this, &AppBase::onWriteFailed};
    // The check comes after the registration, so that the callback is already in place if it finds
    // the disk full.
    services::FullDiskManager::checkFreeSpace(0);
}

// Needs the scenario that startHandshake creates. The wait screen stays for as long as _waitScreen
// holds it, which is until onReloaded; without a dialog manager the reload runs with no wait
// screen.
void AppBase::reloadUser() {
    Cc::log("AppBase.reloadUser()");
    if (shell::IDialogManager* dialogs = Repository::getInstance()->dialogManager) {
        _waitScreen = dialogs->showWaitScreen(shell::WaitScreen::WithLoader);
    }
    _scenario->addEventListener(Event::COMPLETE, {this, &AppBase::onReloaded});
    _scenario->reload();
}

void AppBase::onReloaded(Event& /*event*/) {
    Cc::log("AppBase.onReloaded()");
    // Removed for the next reload, which adds the listener again. Since this handler isn't
    // onGameInited, a reload ends in startState and installs nothing anew.
    _scenario->removeEventListener(Event::COMPLETE, {this, &AppBase::onReloaded});
    _waitScreen.release();
    startState();
}

void AppBase::sceneryErrorHandler(display::Event& event) {
    Repository::getInstance()->errorGame(event.data().toText(), "Scenery Error");
}

void AppBase::onDownloadsFailed(const Delegate<void()>& onRetry, const Delegate<void()>& onCancel) {
    // If the dialog can't be shown, the preloader's native prompt takes its place. That one gets
    // only the retry, so onCancel isn't called from there.
    if (!player::ConnectDialog::show(onRetry, onCancel)) {
        BasePreloader::getInstance()->showNativeConnect(onRetry);
    }
}

void AppBase::onDamagedLibrary(const std::string& description) {
    Repository::getInstance()->errorGame(description, "");
}

/// The dialog that has sent the message is often gone by now.
void AppBase::onFriendsMessageAnswered(Event& event) {
    const bool isSent = event.data().asBool();
    widgets::UIMessage::showInTheMiddle(services::T::text(isSent ? "friendsMessage_sent" : "friendsMessage_notSent"));
}

/// Alerts the player only once, because from then on every save fails.
void AppBase::onFullDiskErrorHandler(const std::string& description) {
    // The exchange sets the flag and returns its old value: the first call gets false and goes on,
    // and each later one gets true and leaves.
    if (std::exchange(_isDiskFull, true)) {
        return;
    }
    Cc::error("onFullDiskErrorHandler : " + description);
    const auto params = make<shell::ErrorDialogWindowParams>();
    // The callback ends the game, whereas onWriteFailed leaves it running.
    params->callback = Delegate<void()>::closure(this, [] { engine::Engine::current().quit(); });
    params->title = services::T::text("disk_full_error_title");
    params->message = services::T::text("disk_full_error_message");
    params->button = services::T::text("disk_full_error_button");
    Repository::getInstance()->alert(params);
}

/// As with a read-only folder. The game goes on, because the folder may be writable again before it ends.
void AppBase::onWriteFailed() {
    // This flag is separate from _isDiskFull, so one alert doesn't suppress the other, and a
    // player may see each of them once.
    if (std::exchange(_isWriteFailureKnown, true)) {
        return;
    }
    tell(services::T::text("saveFailed_title"), services::T::text("saveFailed_text"));
}

}  // namespace game::app
