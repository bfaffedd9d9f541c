#pragma once

#include <string>

namespace game::assets {

/// A library that the server may have in several variants, for the graphics of different devices.
struct CoreLoadLibrary {
    /// Where "{postfix}" stands for the variant.
    std::string urlTemplate;
    /// There is one for each format of packed textures.
    bool supportGPU = false;

    /// The path of the right one for this device.
    std::string url() const;
};

}  // namespace game::assets
