#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// Turns a folder of drawings and .motion files into skeleton.amf3 and the pages of its atlas: texture.png with
/// texture.amf3, then texture2, texture3 and so on. All pictures of an armature are on one page. Backgrounds and the
/// pool's configuration lie outside of the library, and are added to `output`.
FileMap makeSkeleton(const std::filesystem::path& folder, Output& output);

}  // namespace game::tools
