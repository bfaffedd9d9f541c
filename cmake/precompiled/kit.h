// Precompiled for every module: the standard library and the kit.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <numbers>
#include <numeric>
#include <optional>
#include <random>
#include <ranges>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Value.h"
#include "platform/context/Injector.h"
#include "platform/events/EventDispatcher.h"
