#pragma once

#include <string>

#include "farm/model/user/FarmBuilding.h"

namespace game::farm {

/// Decides when a running contract may show its speed-up hint, so that the hint comes seldom and at sensible moments:
/// for the building that was started last, at most once a minute, and never for a kind that the player has sped up.
class BoostHintUIHelper {
public:
    /// No hint comes within the first so many seconds.
    explicit BoostHintUIHelper(double firstDelay);

    void startedContract(const FarmBuildingID& buildingId);
    /// Holds for all helpers, until the game restarts.
    static void contractBoosted(const std::string& tag);

    /// Asked again and again while a contract runs; `timePassed` is how long it has run, `uiShowed` whether its hint is
    /// shown now.
    bool availableBoostShow(const std::string& tag, const FarmBuildingID& buildingId, float timePassed, bool uiShowed);

private:
    bool _showedInSession = false;
    const FarmBuildingID* _lastBuidingID = nullptr;  // only compared
    // Seconds on the device's clock.
    double _startedTime = 0;
    double _timeLastStart;
    double _timeNextStart;
};

}  // namespace game::farm
