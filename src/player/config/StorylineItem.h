#pragma once

#include <string>

namespace game::player {

/// One page of a location's story.
struct StorylineItem {
    static constexpr const char* LEVEL_START = "level_start";
    static constexpr const char* LEVEL_COMPLETE = "level_complete";

    int level = 0;
    /// The id of its translation.
    std::string text;
    /// LEVEL_START or LEVEL_COMPLETE.
    std::string trigger;
    std::string taskId;
    std::string title;
    /// Who tells it; empty for the location's own picture.
    std::string personage;
};

}  // namespace game::player
