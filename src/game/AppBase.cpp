#include "game/AppBase.h"

#include "game/start/BasePreloader.h"
#include "platform/util/Cc.h"
#include "services/device/NativeAppHelper.h"
#include "services/storage/FullDiskManager.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"

namespace game::app {

namespace {

constexpr double PERCENT_BEFORE_LOADING = 30;

/// The player's own, or that of the machine; English where the game doesn't speak it.
std::string preferredLanguage(const assets::EmbedResourceManager& libraries) {
    const std::string stored = services::LocalData::getInstance().getString("language");
    const std::string language = stored.empty() ? services::NativeAppHelper::getDeviceLang() : stored;
    return libraries.hasLib(fmt::format("locale/{}.zip", language)) ? language : "en";
}

}  // namespace

void AppBase::construct() {
    shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    services::LocalData::init(config.appId());
    config.setServerLang(preferredLanguage(config.embedResources));
    services::NativeAppHelper::addDeviceInfo();

    _layers = _context.add<shell::ApplicationLayers>(shell::Repository::getInstance()->resizer());
    display::Scenery::current->root()->addChild(_layers);
    _context.add<shell::Ticker>()->start();
    _context.add<shell::FPSCounter>()->start();

    assets::CoreResourceLoader::onFatalError = {this, &AppBase::onDamagedLibrary};
    _coreLoader = _context.add<assets::DovizudivCoreLoader, assets::CoreLoader, assets::CoreLoaderBase>();
    _coreLoader->loader()->addEventListener("progress", {this, &AppBase::onProgress});
    _coreLoader->addEventListener("complete", {this, &AppBase::onLoaded});
    _soundManager = _context.add<services::SoundManager>(*_coreLoader, config.isAdmin());
    _soundManager->init();
    _coreLoader->loadVersions();
}

void AppBase::onProgress(events::Event& /*event*/) {
    const double loaded = _coreLoader->loader()->getProgress();
    BasePreloader::getInstance()->updateProgress(PERCENT_BEFORE_LOADING + (100 - PERCENT_BEFORE_LOADING) * loaded);
    BasePreloader::getInstance()->reserStateStackTimer();
}

/// First the versions, which all else depends on.
void AppBase::onLoaded(events::Event& /*event*/) {
    if (!_coreLoader->commonCoreReady()) {
        BasePreloader::getInstance()->cancelStackCheck();
        _coreLoader->loadLanguage();
        _coreLoader->loadCommonData();
        _coreLoader->loader()->start();
        return;
    }
    Cc::logch("App", "The common libraries are loaded");
    _coreLoader->removeEventListener("complete", {this, &AppBase::onLoaded});
    _coreLoader->loader()->removeEventListener("progress", {this, &AppBase::onProgress});
    startGame();
    shell::Repository::getInstance()->gameStarted = true;
    services::FullDiskManager::registerFullDiskErrorCallback({this, &AppBase::onFullDiskErrorHandler});
    services::FullDiskManager::checkFreeSpace(0);
}

void AppBase::removePreloader() {
    Cc::logch("App", "The first screen stands");
    BasePreloader::getInstance()->cancelStateStackCheck();
    BasePreloader::getInstance()->complete();
}

void AppBase::onDamagedLibrary(const std::string& description) {
    shell::Repository::getInstance()->errorGame(description, "");
}

/// Once: from then on every save fails.
void AppBase::onFullDiskErrorHandler(const std::string& description) {
    if (std::exchange(_isDiskFull, true)) {
        return;
    }
    Cc::error("onFullDiskErrorHandler : " + description);
    const auto params = make<shell::ErrorDialogWindowParams>();
    params->callback = Delegate<void()>::closure(this, [] { engine::Engine::current().quit(); });
    params->title = services::T::text("disk_full_error_title");
    params->message = services::T::text("disk_full_error_message");
    shell::Repository::getInstance()->alert(params);
}

}  // namespace game::app
