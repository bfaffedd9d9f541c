#pragma once

#include <string>

namespace game::assets {

/// A library that belongs to a place on the map.
struct LocationPartData {
    std::string id;
    std::string path;
    std::string type;  ///< "zip" for graphics, all else is JSON
};

}  // namespace game::assets
