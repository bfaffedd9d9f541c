/*
 * Makes what the open goals still need swell and shrink, on the board and in the panel. startTimer
 * checks the moves and the progress and books showRequirementHint, which goes through the
 * unfinished goals. Each goal is turned into views of ground, posters or stones, and
 * addHintDisplayObject starts their tweens and records them in _hintTweens. clear uses that list
 * to restore sizes, and startTimer calls it first, so a new turn starts without old pulses or a
 * pending call.
 */
#include "board_view/hints/GoalHints.h"

#include <algorithm>

#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/Poster.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::GameCell;
using match3::GameStone;
using match3::LevelRequirement;
using match3::StoneSelector;

namespace {

constexpr double GOAL_HINT_DELAY = 1;
constexpr int LAST_MOVES = 5;
constexpr int LAST_PIECES = 5;
constexpr double NEARLY_ALL = 0.9;

/// Selects the stones that the goal asks for; nothing if it isn't about stones.
std::optional<StoneSelector> stonesWantedBy(const LevelRequirement& goal) {
    namespace select = match3::selectors;
    const std::string& type = goal.getType();
    // This comes before the general stone case, which would otherwise take a "stone" goal with the
    // name of MOTION and compare names instead.
    if (type == "motion_stone" || (type == "stone" && goal.getStone() == match3::StoneType::MOTION->name)) {
        return select::ENERGY_STONES;
    }
    if (type == "stone" || type == "rune") {
        // The selector refers to the goal, so it must not outlive it. showGoal uses it up within
        // its own call.
        return [&goal](GameCell*, GameStone* stone) { return stone && stone->countsAs()->name == goal.getStone(); };
    }
    if (type == "bonus" && goal.effects) {
        return [&goal](GameCell*, GameStone* stone) {
            return stone && std::ranges::find(*goal.effects, stone->effect()) != goal.effects->end();
        };
    }
    const std::pair<std::string_view, bool (*)(GameCell*, GameStone*)> selections[] = {
        {"water", select::WATER},        {"key", select::KEY_STONES}, {"milk", select::MILK_STONES},
        {"fish", select::FISH},          {"mark", select::MARK},      {"flower_levels", select::FLOWER_STONES},
        {"destroyAmber", select::AMBER}, {"destroyNet", select::NET}, {"destroySand", select::SAND},
    };
    for (const auto& [key, selector] : selections) {
        // A "blocker" goal names its kind in the key, other goals in the type. So both a "blocker"
        // with the key "water" and a goal of type "water" select WATER.
        if (key == (type == "blocker" ? goal.getKey() : type)) {
            return selector;
        }
    }
    return std::nullopt;
}

}  // namespace

const ClassInfo& GoalHints::info() {
    static const ClassInfo info = ClassInfo::of<GoalHints, Object>("board_view.hints.GoalHints")
                                      .inject(&GoalHints::_field)
                                      .inject(&GoalHints::_postersController)
                                      .inject(&GoalHints::_stoneLayer)
                                      .inject(&GoalHints::_iceLayer)
                                      .inject(&GoalHints::_inkLayer)
                                      .inject(&GoalHints::_puddleLayer)
                                      .inject(&GoalHints::_postersLayer)
                                      .inject(&GoalHints::_gameFieldUI)
                                      .inject(&GoalHints::_counter)
                                      .inject(&GoalHints::_lCController);
    return info;
}

void GoalHints::startTimer() {
    clear();
    // With 20 for "has_moves" and 16 for "move_count", 4 moves are left and the goals are checked.
    if (_counter->getValue("has_moves") - _counter->getValue("move_count") <= LAST_MOVES && isLastRequirements()) {
        tween::Delayed::call(GOAL_HINT_DELAY, this, &GoalHints::showRequirementHint);
    }
}

void GoalHints::clear() {
    tween::Delayed::killCallsTo(this, &GoalHints::showRequirementHint);
    // The list is emptied before the loop. Only a pulse cut short needs its size back, and a view
    // that is gone is skipped.
    for (Pulse& pulse : std::exchange(_hintTweens, {})) {
        const Ref<display::DisplayObject> object = pulse.object.lock();
        if (object && pulse.tween.isActive()) {
            pulse.tween.kill();
            object->setScaleX(pulse.scale.x);
            object->setScaleY(pulse.scale.y);
        }
    }
}

bool GoalHints::isLastRequirements() const {
    int64_t target = 0;
    int64_t missed = 0;
    for (const Ref<LevelRequirement>& goal : _lCController->requirements()) {
        // A goal of type "moves" would distort the sum of things to collect.
        if (goal->getType() != "moves") {
            target += goal->getCount();
            missed += _lCController->getMissed(*goal);
        }
    }
    // With 100 wanted in total, the hint is due from 10 missing pieces down, as 90 / 100 reaches
    // NEARLY_ALL; with 11 it isn't. With 20 wanted, the limit of 5 pieces decides, though only 75
    // percent is done. Nothing missing means no hint.
    return missed != 0 &&
           (missed <= LAST_PIECES || static_cast<double>(target - missed) / static_cast<double>(target) >= NEARLY_ALL);
}

void GoalHints::showRequirementHint() {
    for (const Ref<LevelRequirement>& goal : _lCController->requirements()) {
        if (_lCController->getMissed(*goal) > 0) {
            showGoal(*goal);
            addHintDisplayObject(_gameFieldUI->requirements().getItem(*goal));
        }
    }
}

void GoalHints::showGoal(const LevelRequirement& goal) {
    const match3::FieldTable& table = *_field->fieldTable();
    const std::string& type = goal.getType();
    const BottomLayerBase* const ground = type == "ice"           ? static_cast<BottomLayerBase*>(_iceLayer)
                                          : type == "puddle"      ? static_cast<BottomLayerBase*>(_puddleLayer)
                                          : type == "ink_element" ? _inkLayer
                                                                  : nullptr;
    if (ground) {
        for (const GameCell* cell : table.selectCells(nullptr, match3::SelectType::ACTIVE_FIELD)) {
            // A cell for which the layer returns null is skipped by addHintDisplayObject.
            addHintDisplayObject(ground->getView(cell->posX(), cell->posY()));
        }
    } else if (type == "poster") {
        for (const match3::Poster* poster : _postersController->allPosters()) {
            if (poster->health() >= 1 && poster->hasOpenedCell()) {
                const GameCell& corner = *poster->cellTopLeft();
                // A poster's view is looked up by its top left cell. It grows by 7 percent instead
                // of the usual 20.
                addHintDisplayObject(_postersLayer->getView(corner.posX(), corner.posY()), 1.07F);
            }
        }
    } else if (const std::optional<StoneSelector> wanted = stonesWantedBy(goal)) {
        for (const GameStone* stone : table.selectStones(*wanted, match3::SelectType::ACTIVE_FIELD)) {
            addHintDisplayObject(_stoneLayer->getStoneWrapper(stone));
        }
    }
}

void GoalHints::addHintDisplayObject(display::DisplayObject* object, float factor) {
    const auto isSame = [object](const Pulse& pulse) { return pulse.object.lock().get() == object; };
    // Two goals can want the same object, and a second tween would compete for its scale. Entries
    // stay in the list after their tweens end, until clear.
    if (!object || std::ranges::any_of(_hintTweens, isSame)) {
        return;
    }
    // The axes are kept apart: scales of 0.5 and 0.8 with a factor of 1.07 grow to 0.535 and
    // 0.856.
    const Point scale{object->scaleX(), object->scaleY()};  // a poster is stretched
    const Point larger = scale * factor;
    _hintTweens.push_back(
        {refTo(object), scale,
         tween::to(object, 0.2, {{display::SCALE_X, larger.x}, {display::SCALE_Y, larger.y}}).repeat(3).yoyo()});
}

}  // namespace game::board_view
