// The dialogs that the map opens by itself or from its menu, and that need few parameters or none.
#pragma once

#include "player/dialogs/rewardDialogs.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class ILevelState;
class UserGameEvent;

// Notices.

inline constexpr shell::DialogKey<> POLICY_CHANGE_DIALOG{"PolicyChangeDialog"};
inline constexpr shell::DialogKey<> ADMIN_REWARD_DIALOG{"AdminRewardDialog"};
inline constexpr shell::DialogKey<> UNLIMITED_LIFE_EXPIRED_DIALOG{"UnlimitedLifeExpiredDialog"};
inline constexpr shell::DialogKey<> INSTALL_MOB_DIALOG{"InstallMobDialog"};
inline constexpr shell::DialogKey<> GAME_RATE_DIALOG{"PopupGameRate"};
inline constexpr shell::DialogKey<> QUEST_DIALOG{"QuestTemplate"};
/// Tells that the map has no further location yet, or the farm no further day.
inline constexpr shell::DialogKey<> LAST_LOCATION_DIALOG{"LastLocationTemplate"};

// What lies in the chest of a bonus location, and in that of the thousandth level.

inline constexpr shell::DialogKey<> PRESENT_DIALOG{"PresentDialogTemplate"};
inline constexpr shell::DialogKey<> PRESENT_1000_DIALOG{"Present1000DialogTemplate"};

// The seasonal chest event: the invitation, and the taking of a reward.

inline constexpr shell::DialogKey<> EVENT_CALL_DIALOG{"EventCallTemplate"};
inline constexpr shell::DialogKey<EventWindowParams> GET_EVENT_DIALOG{"GetEventTemplate"};

// Live events.

inline constexpr shell::DialogKey<> EVENTS_MAIN_DIALOG{"EventsMain"};
inline constexpr shell::DialogKey<> PIGGY_BANK_BUY_DIALOG{"PiggyBankBuy"};
inline constexpr shell::DialogKey<> PIGGY_BANK_INFO_DIALOG{"PiggyBankInfo"};

class EventRewardDialogParams : public Object {
public:
    explicit EventRewardDialogParams(Ref<UserGameEvent> userEvent) : event(std::move(userEvent)) {}

    Ref<UserGameEvent> event;
    /// Only for the dialog of a lost level.
    Weak<ILevelState> state;
};
/// The reward of an event that has a location of its own, and of any other.
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENT_REWARD_DIALOG{"EventReward"};
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENT_SINGLE_DIALOG{"PopupEventSingle"};
/// Takes the start dialog's place in an event's location.
inline constexpr shell::DialogKey<EventRewardDialogParams> EVENT_LEVELS_DIALOG{"PopupEventLevels"};

}  // namespace game::player
