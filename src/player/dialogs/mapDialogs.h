// The dialogs that the map opens: locations, mailboxes, the story and the menu.
#pragma once

#include <string>
#include <vector>

#include "match3/levels/LocationData.h"
#include "player/config/StorylineItem.h"
#include "player/locations/MailBoxInfo.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

class TaskData;

class LocationCompleteParams : public shell::DialogWindowParams {
public:
    explicit LocationCompleteParams(Ref<const match3::LocationData> completed, Delegate<void()> onClose = {})
        : DialogWindowParams(std::move(onClose)), location(std::move(completed)) {}

    Ref<const match3::LocationData> location;
};
inline constexpr shell::DialogKey<LocationCompleteParams> LOCATION_COMPLETE_DIALOG{"LocationCompleteTemplate"};

using BonusLocationCompleteParams = LocationCompleteParams;
inline constexpr shell::DialogKey<BonusLocationCompleteParams> BONUS_LOCATION_COMPLETE_DIALOG{
    "BonusLocCompleteTemplate"};

class BonusLocationOpenDialogParams : public Object {
public:
    explicit BonusLocationOpenDialogParams(Ref<const match3::LocationData> completed)
        : locationsData(std::move(completed)) {}

    /// The location whose stars have opened the bonus location; null where that was bought.
    Ref<const match3::LocationData> locationsData;
};
inline constexpr shell::DialogKey<BonusLocationOpenDialogParams> BONUS_LOCATION_OPEN_DIALOG{"PopupBonusLocOpen"};

/// The player lacks stars to open a location.
class NoStarsWindowParams : public Object {
public:
    /// The share of the needed stars that the player has. More stars than needed give more than 1.
    float sizeProgress() const { return needStars < 1 ? 1 : static_cast<float>(curStars) / needStars; }
    std::string starsProgress() const { return std::to_string(curStars) + "/" + std::to_string(needStars); }
    std::string starsProgressEmpty() const { return "0/" + std::to_string(needStars); }
    int starsRemain() const { return needStars - curStars; }

    int curStars = 0;
    int needStars = 0;
    int bonusLocation = 0;
    Delegate<void(int location)> onSuccessCallback;
};
inline constexpr shell::DialogKey<NoStarsWindowParams> NO_STARS_DIALOG{"NoStarsTemplate"};
inline constexpr shell::DialogKey<NoStarsWindowParams> MAILBOX_NO_STARS_DIALOG{"MailBoxNoStarsDialog"};

/// The letter in a location's mailbox.
class MailBoxDialogParams : public Object {
public:
    Ref<const MailBoxInfo> mailboxInfo;
    int location = 0;
    /// Whether the console has opened it, only to be looked at.
    bool testDialog = false;
};
inline constexpr shell::DialogKey<MailBoxDialogParams> MAILBOX_DIALOG{"MailBoxDialog"};

/// The same dialog, opened for a task.
class MailBoxDialogWithTaskParams : public Object {
public:
    explicit MailBoxDialogWithTaskParams(Ref<TaskData> task) : taskData(std::move(task)) {}

    Ref<TaskData> taskData;
};
inline constexpr shell::DialogKey<MailBoxDialogWithTaskParams> MAILBOX_TASK_DIALOG{MAILBOX_DIALOG.id};

/// The gifts and requests of friends, and the two tops. The game registers neither: it shows both in the map's menu.
inline constexpr shell::DialogKey<> MAIL_DIALOG{"MailTemplate"};
inline constexpr shell::DialogKey<> LEADERBOARD_DIALOG{"LEADERBOARD_DIALOG"};

class StorylineWindowParams : public shell::DialogWindowParams {
public:
    /// The story of the location.
    std::vector<Ref<const StorylineItem>> items;
    int level = 0;
    /// The page to show first; may be null.
    Ref<const StorylineItem> storylineItem;
};
inline constexpr shell::DialogKey<StorylineWindowParams> STORYLINE_DIALOG{"StorylineDialog"};

/// The base of what a tab of the map's menu can be opened with.
class MapMenuTabParams : public Object {};

class OverviewTabParams : public MapMenuTabParams {
public:
    explicit OverviewTabParams(bool showsBonusLocations) : openBonus(showsBonusLocations) {}

    bool openBonus;
};

class MapMenuDialogParams : public Object {
public:
    // The tabs.
    static constexpr const char* SETTINGS = "SETTINGS";
    static constexpr const char* MAIL = "MAIL";
    static constexpr const char* RATING = "RATING";
    static constexpr const char* MAP = "MAP";
    static constexpr const char* LANG = "LANG";
    static constexpr const char* QUESTS = "QUESTS";

    explicit MapMenuDialogParams(std::string tabToShow) : tab(std::move(tabToShow)) {}

    std::string tab;
    Ref<MapMenuTabParams> tabParams;
};
inline constexpr shell::DialogKey<MapMenuDialogParams> MAP_MENU_DIALOG{"MAP_MENU_DIALOG"};

/// The invitation to try another game of the studio.
class GameChangeWindowParams : public shell::DialogWindowParams {
public:
    explicit GameChangeWindowParams(std::string key, Delegate<void()> onClose = {})
        : DialogWindowParams(std::move(onClose)), game(std::move(key)) {}

    std::string game;
};
inline constexpr shell::DialogKey<GameChangeWindowParams> GAME_CHANGE_DIALOG{"GameChangeTemplate"};

using FriendsInviteWindowParams = shell::DialogWindowParams;
inline constexpr shell::DialogKey<FriendsInviteWindowParams> FRIENDS_INVITE_DIALOG{"FriendsInviteTemplate"};

}  // namespace game::player
