#pragma once

#include <string>

namespace game::assets {

/// A library that the server may have in several variants, for the graphics of different devices.
struct CoreLoadLibrary {
    /// The URL, with "{postfix}" in place of the variant.
    std::string urlTemplate;
    /// Whether there is a variant for each compressed texture format.
    bool supportGPU = false;

    /// The path of the variant for this device.
    std::string url() const;
};

}  // namespace game::assets
