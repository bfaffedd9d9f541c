#pragma once

#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Picture.h"

namespace game::display {

/// Decompresses the DXT pictures of ATF files, for GPUs that don't support DXT.
class AtfToBitmapData {
public:
    /// Throws std::invalid_argument for all that isn't a whole ATF file with a DXT picture first.
    static engine::Picture decode(std::span<const std::byte> data);
    static Ref<NativeTextureWrapper> convertToBitmap(std::span<const std::byte> data);
};

}  // namespace game::display
