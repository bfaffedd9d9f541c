#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <vector>

#include "farm/field/scenes/AnimationScenarioManager.h"
#include "farm/model/config/FarmLevelDO.h"
#include "player/tasks/UserTask.h"

namespace game::shell {
class DialogEvent;
}

namespace game::screens {

/// While the farm is shown, opens the dialogs and starts the scenes that tell the player of what has been achieved: a
/// farm level and its presents, found items, completed collections, tasks and live events. Dialogs that come together,
/// as after a large reward, open one after another, each when the player has closed the one before.
class FarmAnnouncer : public Object {
public:
    explicit FarmAnnouncer(farm::AnimationScenarioManager& scenes) : _scenes(scenes) {}
    void construct() override;
    /// What is still waiting for its dialog is not announced.
    void dispose() override;

private:
    void whenHandIsFree(std::function<void()> act);
    void lookAtHand();

    void onTaskCompleted(events::Event& event);
    void announceTask(const Ref<player::UserTask>& task);
    void onEventsCompleted(events::Event& event);
    void beforeLevelChanged(events::Event& event);
    void onLevelReward(events::Event& event);
    void announceSoon();
    void announceNews();
    void announceLevels();
    void announceLevel(int level, const Ref<farm::FarmLevelRewardData>& present);
    void announcePresent(const Ref<farm::FarmLevelRewardData>& present);
    void onItemsFound(events::Event& event);
    void onCollectionCompleted(events::Event& event);
    void onCollectionLootbox(events::Event& event);

    void announce(std::function<void()> openDialog);
    void onDialogClosed(shell::DialogEvent& event);
    void openNext();

    farm::AnimationScenarioManager& _scenes;
    std::vector<Hold> _listening;
    std::vector<std::function<void()>> _waitingForHand;
    std::deque<std::function<void()>> _announcements;

    // A new level, its presents and what they contain are reported one by one, and wait a moment for each other.
    std::vector<Ref<farm::FarmLevelRewardData>> _presents;
    std::optional<int> _levelBefore;  // while the dialog about a new level is due
    std::vector<Value> _finds;
    bool _isAnnouncingSoon = false;
};

}  // namespace game::screens
