#pragma once

#include <vector>

#include "platform/events/Event.h"
#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// A line of text that rises and fades above everything else, and then removes itself.
class UIMessage : public ui::UIConstructor {
public:
    /// The point is in the coordinates of `targetSpace`, or of the stage. A message stays on the screen, and goes below
    /// those that are still there. None is shown over the clouds of a loading state.
    static void show(std::string_view text, Point point, const DisplayObject* targetSpace = nullptr,
                     std::string_view templateName = "LockedItemText");
    static void showInTheMiddle(std::string_view text);

private:
    void place(Point point, const Rectangle& text);
    void giveWay(events::Event& event);

    std::vector<Hold> _interruptions;
};

}  // namespace game::widgets
