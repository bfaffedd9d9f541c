#pragma once

#include "ui/images/ImageByURL.h"

namespace game::flow {

/// The game's name, on the loading screen and in the main menu.
class GameLogo : public ui::ImageByURL {
public:
    explicit GameLogo(std::string_view language);

    /// At the top of the area: on its right if it is wide, else in its middle.
    void place(const Rectangle& area, float scale);
};

}  // namespace game::flow
