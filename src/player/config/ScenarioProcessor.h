#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/base/Object.h"
#include "platform/base/Value.h"
#include "player/config/StorylineItem.h"

namespace game::player {

/// The pages of the map's story: the list "storyTexts" of the game configuration. Of two pages with one level and
/// trigger, the later counts.
class ScenarioProcessor {
public:
    using Page = Ref<const StorylineItem>;

    explicit ScenarioProcessor(const Value& list = {});

    /// The page that is shown before the level, and after its first win; null where there is none.
    Page getLevelSelectScenario(int level) const { return find(StorylineItem::LEVEL_START, level); }
    Page getLevelCompleteScenario(int level) const { return find(StorylineItem::LEVEL_COMPLETE, level); }
    /// All pages of a location, by level; of one level, that of the win comes first. Empty where it has no story.
    std::vector<Page> getStoryLine(int location) const;

private:
    Page find(const std::string& trigger, int level) const;

    std::map<std::pair<std::string, int>, Page> _pages;
};

}  // namespace game::player
