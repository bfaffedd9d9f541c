#include "sample/GoalItem.h"

#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/flyObjects.h"
#include "display/tree/TweenProperties.h"
#include "match3/goals/LevelRequirement.h"
#include "sample/panelParts.h"

namespace game::sample {

using board_view::AccrualsEffect;

namespace {

constexpr Point BELOW{0, 46};

/// A picture drawn for the goal, or else what flies to it.
Ref<AccrualsEffect> createIcon(const match3::LevelRequirement& goal) {
    Ref<AccrualsEffect> icon = AccrualsEffect::getEffect("goal_" + goal.getKey());
    return icon ? icon : AccrualsEffect::getEffectOrStar(board_view::getFlyName(goal));
}

}  // namespace

void GoalItem::construct() {
    _left = _goal->getCount();
    _icon = addChild(createIcon(*_goal));
    _count = createText(std::to_string(_left), 26, BROWN, 80);
    setPlace(*addChild(_count), BELOW);
    _tick = addChild(board_view::StoneAssets::getInstance()->getImage("panel_tick"));
    setPlace(*_tick, BELOW);
    _tick->setVisible(false);
}

void GoalItem::setLeft(int left) {
    if (left == _left) {
        return;
    }
    _left = left;
    _count->setText(std::to_string(left));
    _count->setVisible(left > 0);
    _tick->setVisible(left == 0);
    pulse(*_icon);
    if (left == 0) {
        _tick->setScale(0.1F);
        tween::to(_tick, 0.35, {{display::SCALE, 0.5}}).ease(tween::Ease::BackOut);
    }
}

}  // namespace game::sample
