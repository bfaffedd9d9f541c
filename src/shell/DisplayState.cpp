/*
 * Takes requests for a display state from the Repository, switches the window and announces the
 * result on the AppStage.
 */
#include "shell/DisplayState.h"

#include <stdexcept>
#include <string>

#include "platform/context/AppContext.h"
#include "platform/engine/Window.h"
#include "platform/util/Cc.h"
#include "shell/AppStage.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::shell {

DisplayState& DisplayState::getInstance() {
    return context::AppContext::get<DisplayState>();
}

void DisplayState::construct() {
    for (const char* state : {NORMAL, FULL_SCREEN, FULL_SCREEN_INTERACTIVE}) {
        Repository::getInstance()->addEventListener(state, {this, &DisplayState::onScreenSize});
    }
}

bool DisplayState::isFullScreen() const {
    return _isFullScreen || ApplicationConfig::getInstance().isMobile();
}

void DisplayState::onScreenSize(events::Event& request) {
    // Both full-screen states are treated alike.
    const bool wantsFullScreen = request.type() != NORMAL;
    if (wantsFullScreen == _isFullScreen) {
        return;
    }
    try {
        // If the window refuses, the state is unchanged and no event goes out, so the same request
        // can be tried again.
        engine::Window::setFullScreen(wantsFullScreen);
    } catch (const std::runtime_error& refusal) {
        Cc::error(std::string("changeDisplayState error: ") + refusal.what());
        return;
    }
    // Set before the event, so that listeners calling isFullScreen() get the new state.
    _isFullScreen = wantsFullScreen;
    AppStage::getInstance().dispatchEvent(events::Event(CHANGED, false, false, _isFullScreen));
}

}  // namespace game::shell
