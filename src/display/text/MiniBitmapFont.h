#pragma once

#include "display/text/BitmapFont.h"

namespace game::display {

/// The font that is always there: small letters for figures on the screen's edge.
struct MiniBitmapFont {
    MiniBitmapFont() = delete;

    static constexpr std::string_view NAME = "mini";

    static Ref<BitmapFont> create();
};

}  // namespace game::display
