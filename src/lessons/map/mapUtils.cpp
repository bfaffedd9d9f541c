/*
 * Draws what a lesson shows over the map: messages, arrows, and holes in the blocker around
 * buttons and gates. Each action reads its settings from actionsData() or its constructor and
 * draws through view(). Those that need the map itself ask shownMap(), and do nothing when it
 * gives null. A message with a "closeDialog" button holds callback() back until the press; other
 * messages call it just before they are shown.
 */
#include "lessons/map/mapUtils.h"

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialActionStepsBase.h"
#include "lessons/lessonText.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/user/M3User.h"
#include "screens/map/MapState.h"
#include "screens/map/menu/MapMenu.h"
#include "services/sound/SoundManager.h"

namespace game::lessons {

using display::DisplayObject;

namespace {

/// The look of the button while it isn't pressed; the button itself if it has no such look.
Ref<DisplayObject> upState(const Ref<ui::UIButton>& button) {
    DisplayObject* const look = button->stateLook(ui::UIButton::State::Up);
    return look ? refTo(look) : button;
}

}  // namespace

screens::MapState* shownMap() {
    auto* const map = dynamic_cast<screens::MapState*>(flow::StateManager::getInstance().currentState());
    // A map that is the current state but not active counts as not shown, just like another
    // screen, for which the cast gives null.
    return map && map->active() ? map : nullptr;
}

flow::ShowArrowData arrowAt(const Ref<DisplayObject>& target, Point point, std::string_view side) {
    // The cast cuts the fraction off, so x = 10.9 becomes 10. Callers here measure the point with
    // getBounds(target.get()), so it is in the target's own coordinates.
    return {{std::string(side), static_cast<int>(point.x), static_cast<int>(point.y), /*scale=*/0.6F}, target};
}

void playRevealSound() {
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound("5_Magi_ball_appear");
    }
}

// The message.

void MapDialogUtil::execute() {
    const auto& data = actionsData().dialogData;
    // Without a message to show, callback() isn't called either.
    if (!data || !data->show) {
        return;
    }
    if (data->drawBlocker) {
        view().drawBlocker();
    }
    // Stays empty unless the message has a "closeDialog" button, and is passed to showDialog() in
    // both cases.
    Delegate<void()> onButtonClick;
    if (data->buttonCallback == "closeDialog") {
        onButtonClick = _subscriptions.callback([this] {
            callback();
            steps().analyticsSendDoneStep();
            steps().dialogClosed();
        });
    } else {
        callback();
    }
    view().showDialog(domainText(), *data, _target, onButtonClick);
}

std::string MapDialogUtil::domainText() const {
    const player::TutorialStepData& lesson = steps().stepData();
    // With the type "startBoosterBuy", the booster "bomb" and a replay of 3 the name becomes
    // "startBoosterBuy_bomb_replay3". An empty action or a replay of 0 leaves its part out,
    // together with the underscore.
    std::string name = lesson.tutorialType;
    if (const std::string action = getActionType(); !action.empty()) {
        name += "_" + action;
    }
    if (lesson.replay > 0) {
        name += "_replay" + std::to_string(lesson.replay);
    }
    return lessonText(steps().tutorialData().testAB, name);
}

// Holes.

void BonusLocationSelectUtill::execute() {
    screens::MapState* const map = shownMap();
    if (!map) {
        return;
    }
    std::vector<flow::CircleBlockerData> circles;
    std::vector<flow::ShowArrowData> arrows;
    // Collects the hole instead of drawing it, since the view gets all circles in one call. A
    // target 100 wide gets a radius of 45, so the circle stays a little inside its sides.
    const auto cutHoleAt = [&](const Ref<DisplayObject>& target) {
        const Rectangle bounds = target->getBounds(target.get());
        const float radius = 0.45F * bounds.width;
        circles.push_back({target, bounds.center(), radius, radius});
        return bounds;
    };
    // The button stands in the top right corner, where an arrow from above would be off the screen.
    const Ref<DisplayObject> button = refTo(map->menu().getBonusLockButton());
    const Rectangle buttonBounds = cutHoleAt(button);
    arrows.push_back(arrowAt(button, {buttonBounds.x, buttonBounds.center().y}, "LEFT"));
    _gate = refTo(map->getBonusStateView(player::M3User::instance().findLastOpenedLocation()));
    // Without a gate only the button gets a hole and an arrow. A gate that was found stays in
    // _gate, because resize() has to scroll to it again.
    if (_gate) {
        const Rectangle gateBounds = cutHoleAt(_gate);
        arrows.push_back(arrowAt(_gate, {gateBounds.center().x, gateBounds.y}, "TOP"));
        map->camera().scrollMapTo(*_gate);
    }
    view().drawMultiCircleBlocker(std::move(circles));
    view().showArrow(arrows);
    playRevealSound();
}

/// A map that is laid out again scrolls back to the player's level.
void BonusLocationSelectUtill::resize() {
    if (screens::MapState* const map = shownMap(); map && _gate) {
        map->camera().scrollMapTo(*_gate);
    }
}

void DrawBlockerCircleForMetaButtonUtill::execute() {
    constexpr float MARGIN = 10;
    const Ref<DisplayObject> look = upState(_target);
    const float radius = look->getBounds(look.get()).width / 2 + MARGIN;
    // The centre is counted from the look's origin and includes the margin. A look 80 wide gives a
    // radius of 50 and the centre (50, 50), which the shift of DrawBlockerCircleMainButtonUtill
    // moves to (30, 35).
    view().drawMultiCircleBlocker({{look, Point{radius, radius} + _shift, radius, radius, _animate}});
}

void DrawBlockerForButtonUtill::execute() {
    view().drawBlockerBounds(upState(_target));
}

// What every action has.

void SkipSettingsUtill::execute() {
    // An action without settings still sets the default ones, so those of an earlier action don't
    // stay.
    view().setSkipSettings(actionsData().skipSettings.value_or(player::SkipSettingsData()));
}

void MapAnalyticsSendStartStepUtil::execute() {
    if (const auto& key = actionsData().analyticsKey) {
        // This keeps a pointer and no copy, so the action's data must live as long as the lesson
        // uses it.
        steps().currentStartedData = &actionsData();
        player::CategoryTutorial::sendMapEvent(steps().stepData().tutorialType, actionsData().actionId, *key);
    }
}

}  // namespace game::lessons
