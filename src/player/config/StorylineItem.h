#pragma once

#include <string>

namespace game::player {

/// One page of a location's story.
struct StorylineItem {
    int level = 0;
    /// The id of its translation.
    std::string text;
    /// "level_start" or "level_complete".
    std::string trigger;
    std::string taskId;
    std::string title;
    /// Who tells it; empty for the location's own picture.
    std::string personage;
};

}  // namespace game::player
