/*
 * Carries a fatal error from errorGame through reporting to a dialog, and from the dialog's button
 * to a delayed restart or, for a damaged installation, to quitting. Each stage runs in its own
 * guard, so a failing report can't keep the dialog from the player. alert is the common end of
 * both error paths and falls back to the preloader's plain screen when no dialog opens. The
 * remaining methods announce changes of panels and speed as events and route the Back key.
 */
#include "shell/Repository.h"

#include "display/tree/Scenery.h"
#include "platform/base/Log.h"
#include "platform/engine/Engine.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/device/NativeAppHelper.h"
#include "services/text/ErrorT.h"
#include "services/text/T.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/IPreloader.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/GameUpdateParams.h"

namespace game::shell {

using services::ErrorT;
using services::NativeAppHelper;
using services::T;

namespace {

constexpr double BEFORE_RESTART = 0.1;  // seconds
constexpr float SHAPE_4X3 = 0.74F;
// The lowest time scale: a requested speed of 0 or less becomes 0.001.
constexpr double SLOWEST = 0.001;

/// For the screen that stands in for the dialog. What keeps the dialog from opening may be the error itself, as with a
/// damaged installation, so the player is told the reason too.
std::string plainText(const ErrorDialogWindowParams& params) {
    // Keeps the first line of the error only. Without a line break find gives npos, and substr
    // takes the whole text.
    const std::string reason = params.error.substr(0, params.error.find('\n'));
    std::string text = params.title;
    for (const std::string& line : {params.message, reason}) {
        // An empty part adds no blank line: title "Error", no message and error "Bad file\nmore"
        // give "Error\nBad file".
        text += line.empty() ? "" : "\n" + line;
    }
    return text;
}

/// Another start would end in the same way.
void showDamagedInstallation(Repository& repository) {
    const ErrorT::Texts& texts = ErrorT::in(ApplicationConfig::getInstance().serverLang(), ErrorT::DAMAGED);
    const auto params = make<ErrorDialogWindowParams>();
    // The button quits here, where showError's own dialog restarts.
    params->callback = Delegate<void()>::closure(&repository, [] { engine::Engine::current().quit(); });
    params->title = texts.title;
    params->message = texts.message;
    params->button = texts.button;
    repository.alert(params);
}

}  // namespace

Repository::Repository(int designWidth) : _resizer(make<GameResizer>(designWidth)) {}

bool Repository::is4x3() const {
    // Sorting the sides makes the result independent of orientation: 1024x768 and 768x1024 both
    // give 0.75, which passes, while 1280x720 gives about 0.56 and doesn't.
    const auto [smaller, larger] = std::minmax({stageWidth(), stageHeight()});
    return static_cast<float>(static_cast<double>(smaller) / larger) >= SHAPE_4X3;
}

void Repository::onEscapeButtonClicked() const {
    IGameState* const state = currentState();
    // An inactive state is passed as null, so the key can't reach it.
    services::MobileButtonHelper::escapeButtonClicked({dialogManager, state && state->active() ? state : nullptr});
}

Hold Repository::freezePanels(const Value& source) {
    dispatchEvent(events::Event(FREEZE_PANELS, false, false, source));
    // The closure holds its own copy of the source, so both events name the same one. The caller
    // has to keep the Hold for as long as the panels should stay frozen.
    return Hold(this, [this, source] { dispatchEvent(events::Event(UNFREEZE_PANELS, false, false, source)); });
}

void Repository::setGameSpeed(double speed) {
    const auto scale = static_cast<float>(std::max(speed, SLOWEST));
    // Stores the new scale and compares it with the old one in a single step, so setting the same
    // speed twice dispatches one event. The event carries the limited value, not the requested
    // one.
    if (std::exchange(display::Scenery::current->globalTimeScale, scale) != scale) {
        dispatchEvent(events::Event(SPEED_CHANGED, false, false, scale));
    }
}

void Repository::reloadPage() {
    Cc::logch("App", "restart");
    const IPreloader* preloader = IPreloader::getInstance();
    if (!preloader || !preloader->hasApplication()) {
        Cc::warnch("App", "Can't restart, app not inited");
        return;
    }
    // Listeners of ON_RESTART are told before restartGame is called, so they can still act on the
    // game that is ending.
    tween::Delayed::call(BEFORE_RESTART, this, [] {
        AppStage::getInstance().dispatchEvent(events::Event(BasePreloaderEvent::ON_RESTART));
        NativeAppHelper::restartGame();
    });
}

void Repository::errorGame(const std::string& error, const std::string& place) {
    if (_errorSent) {
        return;
    }
    // A skipped error returns before the flag is set, so a later fatal error is still reported.
    if (NativeAppHelper::isSkipError(error)) {
        Cc::error("Skipping error: " + error);
        return;
    }
    // An empty error at place "Map" becomes "UnknownError:Map".
    const std::string text = error.empty() ? "UnknownError:" + place : error;
    _errorSent = true;  // set first, because reporting may fail as well
    log::contained("report of an error", [&] { report(text, place); });
    // In the editor the error is reported but no dialog opens.
    if (PlatformInfo::getSocialPlatform() != PlatformInfo::EDITOR) {
        log::contained("error dialog", [&] { showError(text, place); });
    }
}

void Repository::report(const std::string& error, const std::string& place) const {
    Cc::explode(error);
    // Has its own guard, so that the user id is logged and the logs are sent even if the analytics
    // throw.
    log::contained("analytics of an error", [&] { trackError(error, place); });
    Cc::log("User id: " + socialUser.userId);
    sendErrorLog();
}

void Repository::showError(const std::string& error, const std::string& place) {
    // The mark may stand anywhere in the text. This case comes first because it needs another
    // dialog, without a restart.
    if (error.find(ErrorT::DAMAGED_MARK) != std::string::npos) {
        showDamagedInstallation(*this);
        return;
    }
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    const auto params = make<ErrorDialogWindowParams>();
    params->callback = {this, &Repository::reloadPage};
    params->title = T::domainText("error", "title");
    params->message = T::domainText("error", config.isMobile() ? "message_mob" : "message");
    // With no language loaded, T has no texts to offer, so the title comes from ErrorT by the
    // server's language. The message is left empty, and plainText skips it.
    if (!T::currentLang()) {
        params->title = ErrorT::in(config.serverLang(), ErrorT::ERROR).title;
        params->message = "";
    }
    params->error = error;
    params->place = place;
    alert(params);
}

void Repository::alert(const Ref<ErrorDialogWindowParams>& params) {
    if (canShowDialogs()) {
        clearDialogs();
        dialogManager->createWindow(ERROR_DIALOG, params, {.top = true});
    }
    // Asks the manager whether the window is really open instead of relying on createWindow. If it
    // isn't, the preloader gets the text alone, without the callback; with no preloader either,
    // nothing is shown.
    const bool isShown = canShowDialogs() && dialogManager->isWindowOpened(ERROR_DIALOG.id);
    if (IPreloader* const preloader = isShown ? nullptr : IPreloader::getInstance()) {
        Cc::log("Show native error");
        preloader->showNativeError(plainText(*params));
    }
}

bool Repository::openSoftUpdate(std::string_view updateType) {
    if (!canShowDialogs()) {
        return false;
    }
    const auto params = make<GameUpdateParams>();
    params->type = updateType;
    // The type is part of the text ids: "flash_reload" looks up "title_flash_reload" and
    // "message_flash_reload".
    params->title = T::domainText("softUpdate", fmt::format("title_{}", updateType));
    params->message = T::domainText("softUpdate", fmt::format("message_{}", updateType));
    params->updateBtnText = T::domainText("softUpdate", "update");
    params->forceUpdate = updateType == "flash_reload";
    clearDialogs();
    dialogManager->createWindow(GAME_UPDATE_DIALOG, params, {.force = true});
    return true;
}

// Requires a dialogManager; both callers check canShowDialogs first.
void Repository::clearDialogs() {
    dialogManager->closeAll();
    dialogManager->dropWaitScreen();
}

}  // namespace game::shell
