#include "dialogs/map/earnStars.h"

#include <fmt/format.h>

#include "screens/map/MapState.h"
#include "shell/Repository.h"
#include "shell/states/StateIds.h"

namespace game::dialogs {

std::string levelRangeOf(const match3::LocationData& location) {
    return fmt::format("{}-{}", location.levelBegin(), location.levelEnd());
}

void goToEarnStars(const Ref<const match3::LocationData>& location) {
    shell::Repository& repository = *shell::Repository::getInstance();
    repository.dialogManager->closeAll();
    if (auto* const map = dynamic_cast<screens::MapState*>(repository.currentState())) {
        map->showEarnStars(location);
    } else if (repository.stateManager) {
        repository.stateManager->manualStateRequest(shell::StateIds::MAP,
                                                    {.stateName = shell::StateIds::MAP, .location = location});
    }
}

}  // namespace game::dialogs
