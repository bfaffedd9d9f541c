#pragma once

#include "display/text/BitmapFont.h"

namespace game::display {

/// The built-in font: small letters for statistics at the screen's edge.
struct MiniBitmapFont {
    MiniBitmapFont() = delete;

    static constexpr std::string_view NAME = "mini";

    static Ref<BitmapFont> create();
};

}  // namespace game::display
