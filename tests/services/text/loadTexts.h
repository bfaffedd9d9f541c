#pragma once

#include <string>

namespace game::test {

/// Gives T the game's real texts, from the library that the build has made. Needs an engine, and no loader.
void loadTexts(const std::string& language);

}  // namespace game::test
