#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/context/AppContext.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/user/LevelResultDO.h"
#include "screens/map/LevelStarter.h"
#include "shell/dialogs/IDialogManager.h"
#include "shell/states/GameStateData.h"

namespace game::screens {

/// Decides which dialogs the map queues each time it is shown, and in which order. There are three sequences: for the
/// first visit of a run, for a return from a level, and for any other visit. Each ends by scheduling the start dialog
/// of the player's current level. Some steps are taken only while no earlier step has requested a dialog.
///
/// The conditions of the steps are public, because a level asks them to choose between the map and the farm.
class StateDialogsHelper : public Object {
public:
    using Location = Ref<const match3::LocationData>;

    /// The map that is being shown.
    struct Visit {
        Location location;
        bool fastOpenLevelStartDialog = false;
        /// Called when the dialog that celebrates this location closes, and when that of the location before it does.
        Delegate<void()> onLocationCompleteClosed = {};
        Delegate<void()> onPreviousLocationCompleteClosed = {};
    };

    static StateDialogsHelper& getInstance() { return context::AppContext::getOrAdd<StateDialogsHelper>(); }

    /// Queues the dialogs, and cleans the repository's level result unless a later visit still needs it.
    void showDialogs(Visit visit);

    /// Opens the reward dialog of a live event that is completed; of a tournament only online, because its server knows
    /// the prize. The farm calls this too.
    void showEventsRewardDialog();

    LevelStarter& levelStarter() const { return *_levelStarter; }
    /// Opens the dialog of the chest that has this name on the map.
    void openChestPresentDialog(std::string_view targetName);

    /// Whether the last showDialogs() has celebrated a location, after which the map is left.
    bool leaveMapState() const { return _leaveMapState; }
    /// Whether the sequence of the first visit is still to come.
    bool firstShow() const { return _firstShow; }

    // The mailbox's hint is given once in a run.
    void mailTutorShowed() { _noMailTutorInThisSession = true; }
    void mailTutorCancel() { _noMailTutorInThisSession = false; }

    // The conditions. Those that return a record give null or nothing when no dialog is due.

    static std::vector<Ref<player::WelcomeBackWindowParams>> welcomeBackParams();
    static bool adminRewards();
    static Ref<player::StorylineWindowParams> storyline(const Location& location);
    bool chestPresent(const match3::LocationData& location) const;
    static bool eventCall();
    static bool mailDialog();
    static std::vector<Ref<player::RewardEvent>> rewardFromEvent();
    /// Whether the result is the first win of this level, and hasn't been celebrated yet.
    static bool checkCompleteLocation(const player::LevelResultDO& levelResult, int levelEnd);
    static bool bonusLocationOpened(const player::LevelResultDO& levelResult);
    static bool completeQuest(const player::LevelResultDO& levelResult);
    static std::optional<std::string> openBooster(const player::LevelResultDO& levelResult);
    /// Whether the level's location has the game's first mailbox, and that can be opened now.
    bool tutorialMailbox(int level) const;
    /// The sale that is offered to a player who has lost while short of coins, or has just reached level 10.
    Ref<player::BillingAction> actionBillingItem() const;
    /// Whether an open task of the farm costs stars, and the player has them.
    static bool userHaveStarsForMeta();

private:
    template <class Params>
    void request(shell::DialogKey<Params> key, const Ref<typename shell::DialogKey<Params>::Parameters>& params = {},
                 shell::DialogRequestOptions options = {});
    bool isFirstDialog() const { return _windowCount == 0; }

    void showFirstVisitDialogs();
    void showAfterLevelDialogs();
    bool showNextEventLevel();
    void showStartDialog();

    void showActionDialog(bool onStart);
    void showScenarioDialog();
    void showGiftDialog();
    void showLocationCompleteDialog();
    void openLocationCompleteDialog(const Location& location, const Delegate<void()>& callback);
    void showRewardFromEvent();
    void showOpenBoosters();
    void showPendingRewards();
    void showUnlimitedExpired();
    void showRateDialog();
    void showInvitations();
    void showFriendsInvite();
    void showInstallMobDialog();

    const Ref<LevelStarter> _levelStarter = make<LevelStarter>();
    Visit _visit;
    int _lastLevel = 0;    // where the player stands; on a bonus location, within that
    int _windowCount = 0;  // dialogs requested by the current sequence, also unregistered ones
    bool _leaveMapState = false;
    bool _firstShow = true;
    bool _presentDialogShowed = false;
    bool _noMailTutorInThisSession = false;
};

}  // namespace game::screens
