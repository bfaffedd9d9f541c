#include "services/storage/FullDiskManager.h"

#include <fmt/format.h>

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/util/Cc.h"

namespace game::services {

int64_t FullDiskManager::freeBytes() {
    const engine::Files& files = engine::Engine::current().files();
    const int available = files.freeMegabytes();
    if (std::exchange(_isFirstCheck, false)) {
        Cc::log(fmt::format("FullDiskManager :: free space (Mb) : {} of {}", available, files.totalMegabytes()));
    }
    return available * MEGABYTE_TO_BYTE;
}

void FullDiskManager::registerFullDiskErrorCallback(Callback callback) {
    getInstance()._onFullDiskError = std::move(callback);
}

void FullDiskManager::tell(const std::string& description) {
    if (const auto* const running = context::AppContext::find<FullDiskManager>()) {  // null once the game has ended
        running->_onFullDiskError(description);
    }
}

bool FullDiskManager::checkFreeSpace(int64_t newDataForSavingSizeBytes) {
    bool& isSurelyEnough = getInstance()._forceSuccessfulFreeSpaceCheck;
    if (isSurelyEnough) {
        return true;
    }
    int64_t free = 0;
    try {
        free = getInstance().freeBytes();
    } catch (const std::exception& error) {
        isSurelyEnough = true;
        Cc::warn(fmt::format("FullDiskManager :: check free space error: {}", error.what()));
        return true;
    }
    if (free - newDataForSavingSizeBytes < MINIMUM_FREE_SPACE_BYTES_REQUIRED) {
        tell(fmt::format("Only {} bytes of free space remaining...", free));
        return false;
    }
    isSurelyEnough = free >= MINIMUM_FREE_SPACE_TO_BE_SURE_ITS_OK;
    return true;
}

bool FullDiskManager::checkIsFullDiskException(const std::exception& error, std::string_view description) {
    if (!engine::Files::isDiskFull(error)) {
        return false;
    }
    tell(std::string(description));
    return true;
}

}  // namespace game::services
