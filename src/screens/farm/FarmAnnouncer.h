#pragma once

#include <vector>

#include "farm/field/scenes/AnimationScenarioManager.h"
#include "farm/model/config/FarmLevelDO.h"

namespace game::screens {

/// While the farm is shown, opens the dialogs and starts the scenes that tell the player of what has been achieved: a
/// farm level and its presents, found items, completed collections, tasks and live events.
class FarmAnnouncer : public Object {
public:
    explicit FarmAnnouncer(farm::AnimationScenarioManager& scenes) : _scenes(scenes) {}
    void construct() override;
    /// A level or a present that is still waiting for its dialog is not announced.
    void dispose() override;

private:
    void onTaskCompleted(events::Event& event);
    void onEventsCompleted(events::Event& event);
    void onLevelChanged(events::Event& event);
    void onLevelReward(events::Event& event);
    void showLevelDialogs(const Ref<farm::FarmLevelRewardData>& reward);
    void onItemsFound(events::Event& event);
    void onCollectionCompleted(events::Event& event);
    void onCollectionLootbox(events::Event& event);

    farm::AnimationScenarioManager& _scenes;
    std::vector<Hold> _listening;
    /// A new level waits a moment for its present, so that one dialog can show both.
    bool _isShowLevelUpDialog = false;
    bool _isRewardPending = false;
    tween::Tween _levelUpAlone;
};

}  // namespace game::screens
