// Values in AMF3, as the game's readers of skeletons and atlases take them.
#pragma once

#include "platform/base/Bytes.h"
#include "platform/base/Value.h"

namespace game::tools {

/// Strings that come again are references, lists and maps never are.
Bytes writeAmf(const Value& value);
/// The same, packed with zlib.
Bytes writePackedAmf(const Value& value);

}  // namespace game::tools
