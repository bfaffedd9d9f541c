#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"

namespace game::services {

/// Whether there is room for what shall be saved; and who is told when there isn't.
class FullDiskManager {
public:
    FullDiskManager() = delete;

    static constexpr int64_t MEGABYTE_TO_BYTE = 1 << 20;
    static constexpr int64_t MINIMUM_FREE_SPACE_BYTES_REQUIRED = 5 * MEGABYTE_TO_BYTE;
    static constexpr int64_t MINIMUM_FREE_SPACE_TO_BE_SURE_ITS_OK = 200 * MEGABYTE_TO_BYTE;

    /// It hears why. There is one.
    using Callback = Delegate<void(const std::string& description)>;
    static void registerFullDiskErrorCallback(Callback callback);

    /// To be asked before a large save. Once there was plenty of room, or no telling, it says yes for the rest of the
    /// run.
    static bool checkFreeSpace(int64_t newDataForSavingSizeBytes);

    /// To be asked when a write failed: whether for want of room.
    static bool checkIsFullDiskException(const std::exception& error, std::string_view description);

    inline static bool forceSuccessfulFreeSpaceCheck = false;

private:
    static void tell(const std::string& description);
};

}  // namespace game::services
