/*
 * Connects the engine's frame loop with a subclass that runs the game. construct() prepares error
 * reporting, the packaged settings and the check of the player's records, then hands over to
 * initialize(). From then on update() reads the engine's screen, keys and focus, and passes
 * changes on to the stage, the repository and the subclass. dispose() stops the error reporting
 * before it tears down the context.
 */
#include "game/start/NativePreloader.h"

#include <stdexcept>

#include "display/tree/KeyboardEvent.h"
#include "display/tree/Stage.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "game/start/StartParameters.h"
#include "platform/engine/Files.h"
#include "platform/engine/Input.h"
#include "platform/util/Cc.h"
#include "player/analytics/trackers/ZARAExtension.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "services/device/NativeAppHelper.h"
#include "services/device/VersionExtension.h"
#include "services/logs/FileLogExtension.h"
#include "services/text/ErrorT.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/MainThreadHelper.h"
#include "shell/layout/SafeAreaUtil.h"

namespace game::app {

using display::KeyboardEvent;
using display::Stage;
using engine::Engine;
using engine::Key;
using shell::BasePreloaderEvent;

namespace {

/// A game that went on without a part of the player would win, lose and upload what doesn't fit to that part later.
void requireSavedPlayer(const services::LocalDataUtil& store) {
    for (const char* const record : {player::LocalUserProcessor::STORE_KEY, player::M3LocalLevelsProcessor::STORE_KEY,
                                     player::InterruptedLevel::STORE_KEY, farm::LocalFarmProcessor::STORE_KEY}) {
        // One record without access is enough to stop the start. The message ends with the folder
        // that holds the files.
        if (store.isWithoutAccess(record)) {
            throw std::runtime_error(std::string(services::ErrorT::UNREADABLE_MARK) +
                                     Engine::current().files().folder().string());
        }
    }
}

}  // namespace

void NativePreloader::construct() {
    services::FileLogExtension::instance().init();
    // Comes before the steps below that can throw. The member holds the registration until
    // dispose() releases it.
    _hearingErrors = services::NativeAppHelper::configureUncaughtErrors({_repository, &shell::Repository::errorGame});
    Cc::log("Data path " + Engine::current().files().folder().string());
    Cc::log("Build version " + services::VersionExtension::buildVersion());
    StartParameters::loadVarsFromEmbedStartVars(_repository->localDataUtil());
    // Needs the line above: the packaged parameters set the store's mode, which has a part in how
    // saved files are named.
    requireSavedPlayer(_repository->localDataUtil());
    // followPauses() acts on changes, and _gamePaused starts as false, so the first activation has
    // to be made here.
    onActivate();
    initialize();
}

void NativePreloader::dispose() {
    // The handler calls into the repository, which the context owns, so it has to go first.
    _hearingErrors.release();
    _context.teardown();
}

void NativePreloader::update() {
    shell::MainThreadHelper::execute();
    followScreen();
    if (keysEnabled()) {
        dispatchKeys();
    }
    followPauses();
}

void NativePreloader::followScreen() {
    const engine::Screen& screen = Engine::current().screen();
    // _shape starts as all zeros, so the first frame with a real screen counts as a change too.
    if (_shape != Shape{screen.width(), screen.height(), screen.safeInsets()}) {
        resizeApp();
    }
}

void NativePreloader::resizeApp() {
    const engine::Screen& screen = Engine::current().screen();
    _shape = {screen.width(), screen.height(), screen.safeInsets()};
    Stage::globalStage->stageWidth = _shape.width;
    Stage::globalStage->stageHeight = _shape.height;

    engine::Camera& camera = Engine::current().mainCamera;
    camera.halfHeight = static_cast<float>(_shape.height) / 2;
    // The view then reaches from y 0 down to minus the height, with the stage's top left corner at
    // the origin: 1920 by 1080 gives a half height of 540 and the position 960, -540.
    camera.position = {static_cast<float>(_shape.width) / 2, -camera.halfHeight};

    // The resizer goes before the subclass, whose resize() can then build on the new layout.
    _repository->resizer()->resize(_shape.width, _shape.height, shell::SafeAreaUtil::safeArea());
    resize();
}

void NativePreloader::dispatchKeys() const {
    const engine::Input& input = Engine::current().input();
    const auto tell = [](display::EventOf<KeyboardEvent> type, bool ctrl, bool shift) {
        KeyboardEvent event(type, 0, 0, 0, ctrl, false, shift);
        Stage::globalStage->dispatchEvent(event);
    };
    if (input.wentDown(Key::Escape) && !input.textField()) {  // during an edit, Escape only ends that
        _repository->onEscapeButtonClicked();
    }
    if (input.wentDown(Key::Ctrl)) {
        tell(KeyboardEvent::KEY_DOWN, true, false);
    }
    if (input.wentDown(Key::Shift)) {
        tell(KeyboardEvent::KEY_DOWN, false, true);
    }
    // Letting go of both keys in one frame makes a single KEY_UP.
    if (input.wentUp(Key::Ctrl) || input.wentUp(Key::Shift)) {
        tell(KeyboardEvent::KEY_UP, false, false);
    }
}

void NativePreloader::followPauses() {
    const engine::Input& input = Engine::current().input();
    const bool paused = !input.isForeground();
    // The exchange stores the new state while comparing, so a pause or a return is handled once,
    // in the frame that notices it.
    if (paused != std::exchange(_gamePaused, paused)) {
        // Forgets the focus over a pause: a window still behind after the return is reported as
        // ON_FOCUS_LOST again, and one in front isn't reported.
        _isBehind = false;
        player::ZARAExtension::getInstance().onPause(paused);
        if (!paused) {
            onActivate();
        }
        onApplicationPause(paused);
    }
    // The order of the conditions matters: during a pause the exchange isn't reached, and
    // _isBehind stays false.
    if (const bool isBehind = !input.isInFront(); !paused && isBehind != std::exchange(_isBehind, isBehind)) {
        shell::AppStage::getInstance().dispatchEvent(
            events::Event(isBehind ? BasePreloaderEvent::ON_FOCUS_LOST : BasePreloaderEvent::ON_FOCUS_GAINED));
    }
}

void NativePreloader::onActivate() {
    _rotationLock.updateAndroidAutorotation(Engine::current().device());
    _repository->socialAcivateApp();
}

}  // namespace game::app
