#include "dialogs/farm/storage/StorageProgress.h"

#include <fmt/format.h>

#include "farm/model/user/FarmUser.h"

namespace game::dialogs {

std::string StorageProgress::countText() {
    const farm::FarmUser& user = farm::FarmUser::instance();
    return fmt::format("{} / {}", user.inventory().getTotalPlacesTaken(), user.inventorySize());
}

void StorageProgress::onUIInitialized() {
    addColorBar("ProgressBar.StorageProgressBarGreen", 0);
    addColorBar("ProgressBar.StorageProgressBarYellow", 0.31F);
    addColorBar("ProgressBar.StorageProgressBarOrange", 0.61F);
    addColorBar("ProgressBar.StorageProgressBarRed", 0.91F);
}

void StorageProgress::update(bool animated) {
    const farm::FarmUser& user = farm::FarmUser::instance();
    const double size = user.inventorySize();
    setProgress(size > 0 ? user.inventory().getTotalPlacesTaken() / size : 1, animated);
}

}  // namespace game::dialogs
