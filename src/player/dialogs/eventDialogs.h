// The dialogs that live events add to the end of a level.
#pragma once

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

inline constexpr shell::DialogKey<shell::DialogWindowParams> PIGGY_BANK_PROGRESS_DIALOG{"PiggyBankProgress"};

}  // namespace game::player
