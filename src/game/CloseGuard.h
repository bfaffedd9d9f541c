#pragma once

#include <string>

#include "platform/engine/Engine.h"

namespace game::app {

/// Answers the window's close button. In the middle of a level it first opens the question that "Exit" in the settings
/// asks, because leaving has a price. The game ends once the player has left the level, or presses the button again.
class CloseGuard : public engine::Component {
public:
    void update() override;

private:
    std::string _askedIn;  // the state in which the question is open for the sake of the button; else empty
};

}  // namespace game::app
