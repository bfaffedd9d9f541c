#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/context/AppContext.h"

namespace game::services {

/// Checks for free disk space, and calls a callback when the disk is full.
class FullDiskManager : public Object {
public:
    static constexpr int64_t MEGABYTE_TO_BYTE = 1 << 20;
    static constexpr int64_t MINIMUM_FREE_SPACE_BYTES_REQUIRED = 5 * MEGABYTE_TO_BYTE;
    static constexpr int64_t MINIMUM_FREE_SPACE_TO_BE_SURE_ITS_OK = 200 * MEGABYTE_TO_BYTE;

    /// Receives the reason. Only one callback is registered at a time.
    using Callback = Delegate<void(const std::string& description)>;
    static void registerFullDiskErrorCallback(Callback callback);

    /// Call before a large save. Once there was plenty of space, or it couldn't be determined, it returns true for the
    /// rest of the run.
    static bool checkFreeSpace(int64_t newDataForSavingSizeBytes);

    /// Call when a write failed: returns whether the cause was a full disk.
    static bool checkIsFullDiskException(const std::exception& error, std::string_view description);

private:
    static FullDiskManager& getInstance() { return context::AppContext::getOrAdd<FullDiskManager>(); }
    int64_t freeBytes();
    static void tell(const std::string& description);

    Callback _onFullDiskError;
    bool _isFirstCheck = true;
    bool _forceSuccessfulFreeSpaceCheck = false;
};

}  // namespace game::services
