#pragma once

#include <cstddef>
#include <functional>

namespace game::tools {

/// Calls `work` for each index below `count`, on all cores. When all calls have ended, rethrows the exception of the
/// lowest index that threw one.
void parallelFor(size_t count, const std::function<void(size_t)>& work);

}  // namespace game::tools
