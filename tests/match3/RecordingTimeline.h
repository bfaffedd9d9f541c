#pragma once

#include <utility>
#include <vector>

#include "match3/timeline/GameTimeline.h"
#include "platform/context/Injector.h"

namespace game::match3 {

/// Keeps what is queued, and lets none of it happen.
///
///     TestBoard board(rows, RecordingTimeline::map);
///     EXPECT_EQ(recorded<ExplodeAction>(board.get<GameTimeline>()).size(), 1u);
class RecordingTimeline : public GameTimeline {
public:
    static void map(context::Injector& injector) { injector.map<GameTimeline>().toSingleton<RecordingTimeline>(); }

    void addAction(const Ref<BaseAction>& action, float offset) override { actions.emplace_back(action, offset); }
    bool cycleStarted() const override { return isInCycle; }
    void startCycle(CycleMode mode) override { modes.push_back(mode); }

    std::vector<std::pair<Ref<BaseAction>, float>> actions;
    std::vector<CycleMode> modes;
    bool isInCycle = false;
};

/// The queued actions of one class, with their times.
template <class Action>
std::vector<std::pair<Ref<Action>, float>> recorded(GameTimeline& timeline) {
    std::vector<std::pair<Ref<Action>, float>> found;
    for (const auto& [action, offset] : static_cast<RecordingTimeline&>(timeline).actions) {
        if (Ref<Action> wanted = std::dynamic_pointer_cast<Action>(action)) {
            found.emplace_back(std::move(wanted), offset);
        }
    }
    return found;
}

}  // namespace game::match3
