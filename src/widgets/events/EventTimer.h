#pragma once

#include "ui/elements/UIElement.h"

namespace game::widgets {

/// Shows the time that an event has left, in its two largest units. It is hidden while there is none.
class EventTimer : public ui::UIElement {
public:
    void setTimeSeconds(int seconds);
};

}  // namespace game::widgets
