/*
 * Sets up the layers, the ticker and the core loader, then loads in two rounds that end in the
 * same handler. After the first, the handler queues the language and the common data; after the
 * second, it starts the game and lets the preloader go.
 */
#include "app/AppBase.h"

#include "app/start/BasePreloader.h"
#include "services/Cc.h"
#include "services/LocalData.h"
#include "services/NativeAppHelper.h"

namespace game::app {

namespace {

// Where the bar stands when this loading begins. A progress of 0.5 then shows as 30 + 70 * 0.5 =
// 65.
constexpr double PERCENT_BEFORE_LOADING = 30;

}  // namespace

void AppBase::construct() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    services::LocalData::init(config.appId());
    services::NativeAppHelper::addDeviceInfo();

    _layers = make<ApplicationLayers>(Repository::getInstance()->resizer());
    display::Scenery::current->root()->addChild(_layers);
    _ticker->start();
    _fpsCounter->start();

    _coreLoader = _context.injector().build<assets::DovizudivCoreLoader>();
    // Both listeners are in place before the first load starts, so none of its events is missed.
    _coreLoader->loader()->addEventListener("progress", {this, &AppBase::onProgress});
    _coreLoader->addEventListener("complete", {this, &AppBase::onLoaded});
    _coreLoader->loadVersions();
}

void AppBase::dispose() {
    _coreLoader->dispose();
}

void AppBase::onProgress(events::Event& /*event*/) {
    const double loaded = _coreLoader->loader()->getProgress();
    BasePreloader::getInstance()->updateProgress(PERCENT_BEFORE_LOADING + (100 - PERCENT_BEFORE_LOADING) * loaded);
    BasePreloader::getInstance()->reserStateStackTimer();
}

/// First the versions, which all else depends on.
void AppBase::onLoaded(events::Event& /*event*/) {
    BasePreloader& preloader = *BasePreloader::getInstance();
    if (!_coreLoader->commonCoreReady()) {
        preloader.cancelStackCheck();
        _coreLoader->loadLanguage();
        _coreLoader->loadCommonData();
        _coreLoader->loader()->start();
        return;
    }
    services::Cc::logch("App", "The common libraries are loaded");
    // Without this, a later "complete" would start the game again.
    _coreLoader->removeEventListener("complete", {this, &AppBase::onLoaded});
    _coreLoader->loader()->removeEventListener("progress", {this, &AppBase::onProgress});
    startGame();
    preloader.cancelStateStackCheck();
    preloader.complete();
    Repository::getInstance()->gameStarted = true;
}

}  // namespace game::app
