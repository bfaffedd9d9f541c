#pragma once

#include "platform/events/EventDispatcher.h"

namespace game::shell {

/// Switches between a window and the full screen. The settings ask for a state by dispatching its name as an event on
/// the Repository.
class DisplayState : public Object {
public:
    static constexpr const char* NORMAL = "normal";
    static constexpr const char* FULL_SCREEN = "fullScreen";
    static constexpr const char* FULL_SCREEN_INTERACTIVE = "fullScreenInteractive";
    /// Dispatched on the AppStage after a switch. Its data is whether the game fills the screen now.
    static constexpr const char* CHANGED = "fullScreen";

    static DisplayState& getInstance();

    void construct() override;

    /// Always true on a phone.
    bool isFullScreen() const;

private:
    void onScreenSize(events::Event& request);

    bool _isFullScreen = false;
};

}  // namespace game::shell
