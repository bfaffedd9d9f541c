#pragma once

#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Picture.h"

namespace game::display {

/// Unpacks the DXT pictures of ATF files for graphics that don't take them packed.
class AtfToBitmapData {
public:
    /// Throws std::invalid_argument for all that isn't a whole ATF file with a DXT picture first.
    static engine::Picture decode(std::span<const std::byte> data);
    static Ref<NativeTextureWrapper> convertToBitmap(std::span<const std::byte> data);
};

}  // namespace game::display
