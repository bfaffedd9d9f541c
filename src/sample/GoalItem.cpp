/*
 * Shows one goal as a picture with a number or a tick below it. The number starts at the goal's
 * full count, and after that setLeft brings in each change, swapping the number for the tick at 0.
 */
#include "sample/GoalItem.h"

#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/flyObjects.h"
#include "display/tree/tweenProperties.h"
#include "match3/goals/LevelRequirement.h"
#include "sample/panelParts.h"

namespace game::sample {

using board_view::AccrualsEffect;

namespace {

constexpr Point BELOW{0, 46};
constexpr int ENDLESS = 9999;

/// A picture drawn for the goal, or else what flies to it.
Ref<AccrualsEffect> createIcon(const match3::LevelRequirement& goal) {
    Ref<AccrualsEffect> icon = AccrualsEffect::getEffect("goal_" + goal.getKey());
    return icon ? icon : AccrualsEffect::getEffectOrStar(board_view::getFlyName(goal));
}

}  // namespace

void GoalItem::construct() {
    _left = _goal->getCount();
    _icon = addChild(createIcon(*_goal));
    _count = createText(textFor(_left), 26, BROWN, 80);
    setPlace(*addChild(_count), BELOW);
    _tick = addChild(board_view::StoneAssets::getInstance()->getImage("panel_tick"));
    setPlace(*_tick, BELOW);
    _tick->setVisible(false);
}

/// A boss's task that never ends shows what each piece does to him.
std::string GoalItem::textFor(int left) const {
    // A task with damage 5 and count 9999 reads "-5" whatever is left of it; an ordinary goal
    // reads its remaining count.
    return _goal->damage > 0 && _goal->count >= ENDLESS ? std::to_string(-_goal->damage) : std::to_string(left);
}

void GoalItem::setLeft(int left) {
    // Callers may repeat the same count freely: the picture pulses only on a change.
    if (left == _left) {
        return;
    }
    _left = left;
    _count->setText(textFor(left));
    _count->setVisible(left > 0);
    _tick->setVisible(left == 0);
    pulse(*_icon);
    if (left == 0) {
        // The tick springs up from a tenth of its size and settles at half.
        _tick->setScale(0.1F);
        tween::to(_tick, 0.35, {{display::SCALE, 0.5}}).ease(tween::Ease::BackOut);
    }
}

}  // namespace game::sample
