#pragma once

#include <string>

#include "farm/model/config/BuildingDO.h"
#include "player/tasks/TaskData.h"

namespace game::dialogs {

/// The translated texts that describe a lock, a farm task and an upgrade, and the icon of a task.
class DovizudivUpgradeDescriptionHelper {
public:
    DovizudivUpgradeDescriptionHelper() = delete;

    /// The building that is required; null for a requirement of another type, or of an unknown building.
    static const farm::BuildingDO* getRequirementInfo(const player::GlobalRequirementItem& requirement);
    /// Whether the work for this level builds nothing: it clears a plot, or takes something off the road.
    static bool isClearing(const farm::BuildingDO& next);
    /// Why something is locked: the domain's text "locked", "locked_wlvl", "locked_clear" or "locked_quest".
    static std::string getLockDescription(const player::GlobalRequirementItem& requirement, std::string_view domain);
    /// What a building's level still waits for, the farm's level first; empty when nothing else than its price is
    /// missing.
    static std::string getUpgradeLockReason(const farm::BuildingDO& next);
    /// The task's title, with its goals put in.
    static std::string getTaskTile(const player::TaskData& task);
    /// What an IconConinater's updateByUrl() takes: the name of a reward's icon, or the path of a picture.
    static std::string getTaskIcon(const player::TaskData& task);
    /// What the level after `info` brings. With `allowInfoDescription`, that level's own description stands in for a
    /// missing "upTabDesc".
    static std::string getUpgradeDescription(const farm::BuildingDO& info, bool allowInfoDescription);
    /// A share as whole percents, rounded down; 0.29 gives 29 although a float holds a little less.
    static int percentOf(float share);
};

}  // namespace game::dialogs
