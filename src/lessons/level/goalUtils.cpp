/*
 * Points at a goal, a duel task or a boss's health bar on the HUD. The subclasses choose the
 * target and the size of the hole, and GoalUtil does the rest: it looks the target up once in
 * postConstruct(), then draws around it in execute() and resize(). All rectangles are in the
 * coordinates of that target.
 */
#include "lessons/level/goalUtils.h"

#include "lessons/level/commonUtils.h"
#include "platform/util/Cc.h"
#include "screens/level/hud/BossAIPanelScenery.h"
#include "screens/level/hud/BossProgressBar.h"
#include "screens/level/hud/GameFieldUI.h"
#include "screens/level/hud/HeroContainer.h"

namespace game::lessons {

using display::DisplayObject;

void GoalUtil::postConstruct() {
    // Found before the arrow and the message are made, because both are given the target. Without
    // one neither is added, and execute() skips the action.
    _view = refTo(findTarget());
    if (_view) {
        container()->addUtil(make<flow::ArrowUtil>(_view), true);
        container()->addUtil(make<DialogUtil>(_view), true);
    }
}

void GoalUtil::execute() {
    if (!_view) {
        Cc::warnch("Tutorial", "The level has no goal for " + actionsData().actionType);
        // Deferred, so that the lesson doesn't move on while this execute() is still on the stack.
        _subscriptions.after(0, [this] { lesson().next(); });
        return;
    }
    lesson().setAvailableMoveStones(false);
    view().drawBlockerRectangle(_view, getRectangle());
}

/// Does nothing once the message is closed: a new overlay would stop the fade that leads to the next action.
void GoalUtil::resize() {
    if (_view && view().message().showed()) {
        view().drawBlockerRectangle(_view, getRectangle(), {}, /*quick=*/true);
    }
}

DisplayObject* GoalUtil::goalIcon(int slot) const {
    // Slot 1 is index 0. Slots 0 and -1 give null before the cast, which would turn a negative
    // index into a huge one.
    const auto* const item =
        slot >= 1 ? ui().requirements().getRequirementItem(static_cast<size_t>(slot - 1)) : nullptr;
    return item ? &item->iconContainer() : nullptr;
}

Rectangle RequirementUtill::getRectangle() const {
    constexpr float ADD = 3;
    Rectangle hole = _view->getBounds(_view.get());
    // With slot -1 and three goals, _view is goal 1, the loop adds goals 2 and 3, and the null for
    // slot 4 ends it. With a named slot the loop never runs.
    for (int slot = 2; slotId() == -1 && goalIcon(slot); ++slot) {
        hole = hole.unionWith(goalIcon(slot)->getBounds(_view.get()));
    }
    return hole.inflated(ADD, ADD);
}

DisplayObject* BossRequirementUtill::findTarget() const {
    // In a duel, slots below 1 fall through to the boss bar's test.
    if (slotId() >= 1 && ui().duelPanel()) {
        return &(slotId() == 1 ? ui().duelPanel()->protagonist() : ui().duelPanel()->antagonist()).goalIcon();
    }
    return ui().bossProgressbar() ? goalIcon(slotId()) : nullptr;
}

Rectangle BossRequirementUtill::getRectangle() const {
    return _view->getBounds(_view.get());
}

DisplayObject* BossProgressUtill::findTarget() const {
    return ui().bossProgressbar();
}

Rectangle BossProgressUtill::getRectangle() const {
    return _view->getBounds(_view.get()).unionWith(ui().character()->getBounds(_view.get()));
}

}  // namespace game::lessons
