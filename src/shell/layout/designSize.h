#pragma once

namespace game::shell {

/// The size, in pixels, that all screens are drawn for.
inline constexpr int DESIGN_WIDTH = 950;
inline constexpr int DESIGN_HEIGHT = 640;

}  // namespace game::shell
