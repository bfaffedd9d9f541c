#pragma once

#include <string>
#include <string_view>

namespace game::match3 {
class LevelRequirement;
}

namespace game::widgets {

/// Names the pictures of level goals and quests in the atlas "UI_ATLAS". Each fits into a square of ICON_SIZE units.
struct RequirementsIconsHelper {
    RequirementsIconsHelper() = delete;

    static constexpr float ICON_SIZE = 84;
    /// The star that stands for a goal without a picture of its own.
    static constexpr const char* DEFAULT_ICON = "StarProgressInner";

    static std::string getIcon(const match3::LevelRequirement& goal) {
        return getIconByName(getNameFromRequirement(goal));
    }
    /// Takes the key of a goal, or the name of a quest.
    static std::string getIconByName(std::string_view key);
    static std::string getIconForQuest(std::string_view questName) { return getIconByName(questName); }

    /// A goal's key: its type, "_", and its stone or else its subtype, if it has one.
    static std::string getNameFromRequirement(const match3::LevelRequirement& goal);
    static std::string getName(std::string_view type, std::string_view name);
};

}  // namespace game::widgets
