#pragma once

#include <string_view>

#include "display/text/TextField.h"
#include "display/tree/Sprite.h"

namespace game::screens {

/// A speech bubble beside a character of the map. It closes after ten seconds, or at the next touch anywhere.
class BubbleCatPanel : public display::Sprite {
public:
    void construct() override;
    void dispose() override;

    /// Shows the text above the character, or else below or beside it. `box` is the character in this panel's space,
    /// and `stagePoint` its place on the stage.
    void update(std::string_view text, const Rectangle& box, Point stagePoint, float stageHeight = 0);
    /// Begins to listen for the touch, after the one that is being handled.
    void show();
    /// Leaves the parent, and can be shown again.
    void close();

private:
    void listenToTheStage();
    void closeBubbleHandler(display::TouchEvent& event);

    Ref<display::Sprite> _content;
    Ref<display::TextField> _text;
    Hold _hearingTheStage;
};

}  // namespace game::screens
