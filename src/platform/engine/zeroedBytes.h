#pragma once

#include "platform/base/Bytes.h"

namespace game::engine {

/// Memory for large content, in huge pages where the system has them. Touching it for the first time, 4 KB after 4 KB,
/// takes longer than reading a file or decoding a picture.
Bytes zeroedBytes(size_t count);

}  // namespace game::engine
