#pragma once

#include <string>
#include <string_view>

namespace game::lessons {

/// The text "tutorial_groupG_NAME" for the A/B group of a lesson. On a phone the id with "_mobile" at its end is tried
/// first, and where the group has no text, that of group 0 is used.
std::string lessonText(int group, std::string_view name);

}  // namespace game::lessons
