#pragma once

#include <functional>

#include "platform/base/Value.h"

namespace game::test {

/// Calls back once for each hostile value in each place of the tree, which holds that value during the call. Of a list
/// only the first item is spoiled.
void spoilEachPlace(Value tree, const std::function<void()>& use);

}  // namespace game::test
