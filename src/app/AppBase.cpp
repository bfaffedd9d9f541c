#include "app/AppBase.h"

#include "app/start/BasePreloader.h"
#include "services/LocalData.h"
#include "services/NativeAppHelper.h"

namespace game::app {

namespace {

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
    _coreLoader->loader()->addEventListener("progress", {this, &AppBase::onProgress});
    _coreLoader->addEventListener("complete", {this, &AppBase::onLoaded});
    _coreLoader->loadLanguage();
    _coreLoader->loadCommonData();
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

void AppBase::onLoaded(events::Event& /*event*/) {
    if (std::exchange(_isLoaded, true)) {
        return;
    }
    BasePreloader& preloader = *BasePreloader::getInstance();
    startGame();
    preloader.cancelStateStackCheck();
    preloader.complete();
    Repository::getInstance()->gameStarted = true;
}

}  // namespace game::app
