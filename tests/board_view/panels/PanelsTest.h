/*
 * Gives the panel tests a level with its views attached to fake panels. Views ask the fakes for
 * target points and report to them; a test plays an action and then reads told or the flying
 * layer.
 */
#pragma once

#include "display/tree/BaseLayer.h"
#include "match3/goals/LevelRequirement.h"
#include "match3/timeline/BoardViews.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"

namespace game::board_view {

/// Panels with a place for every goal except those to hide. They note all calls.
struct FakePanels : IGameFieldUI, IRequirementsPanel, IMovesPanel {
    static constexpr Point GOAL{800, 100};
    static constexpr Point MOVES{800, 300};

    IRequirementsPanel& requirements() override { return *this; }
    IMovesPanel& movesPanel() override { return *this; }
    std::optional<Point> getTargetPointForPoster() override { return GOAL; }
    display::DisplayObjectContainer* accrualEffectsLayer() override { return layer.get(); }

    std::optional<Point> getPointForRequirement(const match3::LevelRequirement& goal) const override {
        // A goal without a point counts as not shown.
        return goal.getKey() == hidden ? std::nullopt : std::optional(GOAL);
    }
    // "one" marks a single piece that arrived, "all" in the next method a goal set to its full
    // count.
    void decreaseCounter(const match3::LevelRequirement& goal) override { told.push_back("one " + goal.getKey()); }
    void updateByRequirement(const match3::LevelRequirement& goal) override { told.push_back("all " + goal.getKey()); }
    std::optional<Point> getStarTargetPoint() const override { return MOVES; }

    // Valid only while a level is shown, as its views add this first child to the layer.
    display::DisplayObjectContainer& flying() const {
        return static_cast<display::DisplayObjectContainer&>(*layer->getChildAt(0));
    }

    Ref<display::BaseLayer> layer = make<display::BaseLayer>("flights");
    std::string hidden;
    std::vector<std::string> told;
};

/// The first level, which asks for red stones, with panels beside it.
class PanelsTest : public BoardViewTest {
protected:
    PanelsTest() {
        show(level->get<context::Injector>(), panels);
        scenery->root()->addChild(panels.layer);
    }

    template <class Shown>
    void play(const Shown& action) {
        level->get<match3::BoardViews>().show(action);
    }

    // Declared before level, so that it outlives the views that refer to it.
    FakePanels panels;
    // Kept so that tests can build further levels from the same data.
    match3::DataSources data = match3::readLevel(match3::sampleLevels().front());
    std::unique_ptr<match3::TestLevel> level = std::make_unique<match3::TestLevel>(data);
};

}  // namespace game::board_view
