// Finds faults that a player would notice on a screen, for the tests of templates and dialogs.
#pragma once

#include <string>
#include <vector>

#include "display/tree/DisplayObject.h"
#include "tests/support/Player.h"

namespace game::ui {

/// The smallest font as a part of the window's shorter side, for small panels and for dialogs. In the smallest window,
/// whose shorter side is 540, a dialog's capitals are then 10 pixels high.
inline constexpr float SMALLEST_FONT = 12.0F / 540;
inline constexpr float SMALLEST_FONT_OF_DIALOGS = 14.0F / 540;

/// One line for each visible element below `screen` that
///
/// - lies off the window, unless a clip rectangle hides it or it is a background that covers a whole side;
/// - is a text that shows a translation's key, is cut off, or has shrunk below two thirds of its font or past reading.
std::vector<std::string> inspectScreen(display::DisplayObject& screen, float smallestFont = SMALLEST_FONT);

/// A visible picture or text, where it stands in the window. A text's digits are zeros, because clocks run.
struct Sight {
    std::string name;
    Rectangle place;
};

/// What can be seen below `screen`, without what moves by itself: it is looked for twice, more than a second apart.
std::vector<Sight> lookAt(display::DisplayObject& screen, test::Player& player);

/// One line for each sight that only one of the two has.
std::vector<std::string> compareSights(const std::vector<Sight>& before, const std::vector<Sight>& after);

/// Builds the screen, and each screen within it, from every template that it names for any shape of window, and then
/// from its own again. Returns the errors: required elements that a template lacks or has of another type.
std::vector<std::string> checkBindingsInEveryVariant(display::DisplayObject& screen);

/// Switches the language as the settings dialog does, and runs frames until its texts are loaded.
void switchLanguage(test::Player& player, const std::string& language);

}  // namespace game::ui
