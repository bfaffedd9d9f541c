/*
 * Lays out the goals of a level as rows of icons, and picks which boss picture a dialog shows.
 * Both row builders empty the container, add one item for each goal they accept, and centre the
 * row last, because the positions depend on the final number of children. Goals are told apart by
 * the strings of their types or ids.
 */
#include "dialogs/level/goalRows.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "widgets/rewards/ItemCount.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::dialogs {

using display::DisplayObjectContainer;

namespace {

class AnimatedRequirementCount : public widgets::RequirementCount {
public:
    void construct() override {
        RequirementCount::construct();
        pulse(0.1F);
    }

private:
    const char* getTemplateName() const override { return "TargetItem"; }

    // Each finished tween starts the next with the opposite sign, so the icon swings between
    // scales 1.1 and 0.9, taking 0.7 seconds each way.
    void pulse(float change) {
        tween::to(_iconContainer, 0.7, {{display::SCALE, 1 + change}}).onComplete(this, [this, change] {
            pulse(-change);
        });
    }
};

/// The children have their origins in their middles, and are all as wide as the first.
void centreInRow(DisplayObjectContainer& container, float gap) {
    // Spreads the children evenly around x = 0. With three children 100 wide and a gap of 10 the
    // step is 110 and they land at -110, 0 and 110; two land at -55 and 55. An empty container
    // must not be asked for its first child, hence the test of the count.
    const int count = container.numChildren();
    const float step = count > 0 ? container.getChildAt(0)->width() + gap : 0;
    for (int i = 0; i < count; ++i) {
        container.getChildAt(i)->setX(step * static_cast<float>(2 * i - count + 1) / 2);
    }
}

}  // namespace

void showGoals(DisplayObjectContainer& container, const match3::LevelRequirements& requirements, GoalRowLimits limits) {
    container.removeChildren(0, -1, true);
    for (const Ref<match3::LevelRequirement>& goal : requirements) {
        const std::string& type = goal->getType();
        // The children already added serve as the counter, so goals that are skipped by type use
        // up no room.
        if (type != "moves" && type != "boss_fight" && type != "boss_ai" && container.numChildren() < limits.goals) {
            const auto item = make<widgets::RequirementItemWithBack>();
            item->setContent(goal->getStartCount() <= limits.count ? goal->getStartCount() : 0,
                             widgets::RequirementsIconsHelper::getIcon(*goal), widgets::CountType::Default);
            container.addChild(item);
        }
    }
    centreInRow(container, 10);
}

void showMissedGoals(DisplayObjectContainer& container, const std::vector<match3::FuuuLeftData>& left) {
    container.removeChildren(0, -1, true);
    const auto add = [&](const match3::FuuuLeftData& goal, widgets::CountType type) {
        const auto item = make<AnimatedRequirementCount>();
        item->setContent(goal.count, goal.id, type);
        container.addChild(item);
    };
    // The id must match in full. Once a boss is found, the other entries are ignored.
    if (const auto boss = std::ranges::find(left, "boss_fight_", &match3::FuuuLeftData::id); boss != left.end()) {
        add(*boss, widgets::CountType::Percent);
    } else {
        for (const match3::FuuuLeftData& goal : left) {
            add(goal, widgets::CountType::Default);
        }
    }
    centreInRow(container, 20);
}

bool hasGoalOfType(const match3::LevelRequirements& requirements, std::string_view type) {
    return std::ranges::any_of(requirements, [&](const auto& goal) { return goal->getType() == type; });
}

void showBossOfLevel(const ui::UIElement& dialog, const match3::LevelRequirements& requirements) {
    // A level without a "boss_ai" goal counts as the other kind, even if it has no boss at all.
    const bool takesTurns = hasGoalOfType(requirements, "boss_ai");
    ui::UIElement::setVisibleIfPresent(dialog.getElement("PopupCanvas.BossFight"), !takesTurns);
    ui::UIElement::setVisibleIfPresent(dialog.getElement("PopupCanvas.BossAI"), takesTurns);
}

}  // namespace game::dialogs
