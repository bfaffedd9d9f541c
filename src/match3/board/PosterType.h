#pragma once

#include <string_view>

#include "match3/board/Position.h"

namespace game::match3 {

/// The rectangles that a level may cover with a poster. One object for each, compared by its address.
class PosterType {
public:
    std::string_view name;
    Size size;

    /// Null for an unknown name.
    static const PosterType* getPosterType(std::string_view name);
};

}  // namespace game::match3
