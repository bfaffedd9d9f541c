#pragma once

#include <string>

namespace game::player {

struct CategoryQuest {
    CategoryQuest() = delete;

    /// The name of the design event for the progress of one task.
    static std::string progress(int taskId) { return "Quest:Progress:" + std::to_string(taskId); }
};

}  // namespace game::player
