#pragma once

#include <string>

#include "ui/templates/UIConstructor.h"

namespace game::screens {

/// The heroine's speech bubble, which stands on its origin. A tap on it dispatches Event::TRIGGERED.
class MainCharactertSpeechBubble : public ui::UIConstructor {
public:
    explicit MainCharactertSpeechBubble(std::string messageText) : _messageText(std::move(messageText)) {}
    void construct() override;
    void dispose() override;

    /// Grows from nothing to the horizontal scale that it has.
    void start();
    /// Shrinks, and then removes and disposes itself.
    void end();

private:
    std::string _messageText;
};

}  // namespace game::screens
