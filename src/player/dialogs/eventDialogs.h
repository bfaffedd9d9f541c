// The dialogs of live events, besides those that the map opens (mapEntryDialogs.h).
#pragma once

#include "player/dialogs/mapEntryDialogs.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

class M3EventsGoalProgress;

/// What a level has brought, or would bring, to the goals of live events.
class EventGoalsDialogParams : public shell::DialogWindowParams {
public:
    explicit EventGoalsDialogParams(Ref<M3EventsGoalProgress> progress) : goalsProgress(std::move(progress)) {}

    Ref<M3EventsGoalProgress> goalsProgress;
    Delegate<void()> callbackCancel;
};
inline constexpr shell::DialogKey<EventGoalsDialogParams> LEVEL_REWARD_DIALOG{"PopupLevelReward"};
/// Warns that giving the level up loses that progress.
inline constexpr shell::DialogKey<EventGoalsDialogParams> EVENT_PRE_LOOSE_DIALOG{"PopupEventPreLoose"};

/// Takes the place of the notice of the lost life and of the retry dialog in an event's location.
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENT_LEVEL_LOOSE_DIALOG{"PopupEventLevelsLoose"};
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENT_LEVELS_INFO_DIALOG{"PopupEventLevelsInfo"};
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENTS_LEAGUE_DIALOG{"PopupEventsLeague"};
inline constexpr shell::DialogKey<> HINT_LEAGUE_DIALOG{"PopupHintLeague"};
inline constexpr shell::DialogKey<EventRewardDialogParams> CONTEST_INFO_DIALOG{"PopupContestInfo"};

inline constexpr shell::DialogKey<shell::DialogWindowParams> PIGGY_BANK_PROGRESS_DIALOG{"PiggyBankProgress"};

}  // namespace game::player
