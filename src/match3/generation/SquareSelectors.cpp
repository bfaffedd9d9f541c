/*
 * Puts together the list of selectors by which a square chooses its target, most urgent first.
 * getSelectors() serves a square in play and depends on its stone, colour and effect as well as on
 * the level's requirements, while getStartBoostersSelectors() builds a similar list without such
 * parameters. Both take shared runs of selectors from the helpers at the top, so a change of order
 * there affects both. Since position means priority, moving an entry changes what squares hit, and
 * the random draws must stay in place too.
 */
#include "match3/generation/SquareSelectors.h"

#include "match3/ai/BossAIController.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/targetSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

using namespace selectors;

namespace {

using Selectors = SquareSelectors::Selectors;

// Selectors that several lists have in common, in the same order.

Selectors collected() {
    return {ENERGY_STONES,   FISH, MARK, DESTRUCTABLE_PUDDLE_CELLS, GLASS, TRIPLE_ICE_CELLS, DOUBLE_ICE_CELLS,
            SINGLE_ICE_CELLS};
}

Selectors spreading() {
    return {SAND, DESTRUCTABLE_INK_CELLS, INK_ELEMENT_STONES, WATER, NET};
}

Selectors inLayers() {
    return {AMBER, DOUBLE_PLATE, PLATE, SWIRL_STONE, MILK_STONES};
}

void append(Selectors& list, const Selectors& more) {
    list.insert(list.end(), more.begin(), more.end());
}

}  // namespace

const ClassInfo& SquareSelectors::info() {
    static const ClassInfo info = ClassInfo::of<SquareSelectors, Object>("match3.generation.SquareSelectors")
                                      .inject(&SquareSelectors::_lCController)
                                      .inject(&SquareSelectors::_random)
                                      .inject(&SquareSelectors::_bossAIController)
                                      .inject(&SquareSelectors::_field)
                                      .inject(&SquareSelectors::_camera)
                                      .inject(&SquareSelectors::_fallController);
    return info;
}

Selectors SquareSelectors::getSelectors(const SelectorParams& params) {
    Selectors list = {WOLF_STONES};
    if (hr("stone", "motion")) {
        list.push_back(MOTION_BLOCKERS(*_field, params.stone));
    }
    if (params.isRocket) {
        // A rocket goes for flowers of any type, other squares just for those that match the
        // stones involved.
        list.push_back(FLOWER_STONES);
    } else {
        list.push_back(FLOWER_STONES_BY_TYPE(params.stone));
        if (params.otherStone) {
            list.push_back(FLOWER_STONES_BY_TYPE(params.otherStone));
        }
    }
    if (needKeyDestroy()) {
        list.push_back(KEY_STONES);
    }
    list.push_back(GNOME);
    if (hr("rune")) {
        // The numbers have no effect here, but all later random numbers depend on how many were drawn.
        _random->nextDouble();
        _random->nextDouble();
        append(list, {TARGET_UNDER_RUNE(*_field, *_fallController), TARGET_UNDER_RUNE_DIAGONAL(*_field)});
    }
    // The goals belong to whoever is moving: the level's own for the player, otherwise the boss's.
    const StoneCheckers& goals =
        _field->player ? _lCController->stoneCheckers() : _bossAIController->bossStoneCheckers();
    append(list, collected());
    list.push_back(GEM_COLLECT(*_lCController, goals));
    append(list, spreading());
    if (hr("column")) {
        // Levels that require columns get this target ahead of the layers. The later entry after
        // INKWELL covers the levels that don't.
        list.push_back(COLUMN_WORK_STONE());
    }
    append(list, inLayers());
    append(list, {INKWELL, COLUMN_WORK_STONE(), CHEST_STONE, CLIMB_STONE, GHOST_STONES(1)});
    if (hr("cell_color")) {
        addColors(params, list);
    }
    list.push_back(PLATFORM_TRIGGER_STONES);
    // While this flag is set the list ends here, so BONUS_NO_SWIPE and MOVABLE_NO_RUNES are left
    // out.
    if (_camera->cameraBeChenged) {
        list.push_back(MOVABLE_NO_RUNES_NO_BONUS);
        return list;
    }
    if (!hr("bonus_bonus")) {
        list.push_back(BONUS_NO_SWIPE(_field->player));
    }
    // The broadest choice comes last, so an ordinary stone is hit only when nothing above applies.
    list.push_back(MOVABLE_NO_RUNES);
    return list;
}

/// A square that spreads a colour looks for cells to paint before all other targets.
void SquareSelectors::addColors(const SelectorParams& params, Selectors& list) const {
    const bool player = _field->player;
    if (params.isRocket) {
        // Without a colour the selector goes to the end of the list so far, which is still ahead
        // of PLATFORM_TRIGGER_STONES and the general choices.
        list.insert(params.cellColor ? list.begin() : list.end(),
                    MOVABLE_NO_RUNES_NO_COLORS_OR_ENEMY(player, params.cellColor));
    } else if (params.cellColor) {
        // Both go in with one call to keep their order: NO_COLORS_FOR_SQUARE, then
        // COLORS_FOR_SQUARE, then WOLF_STONES and the rest. Two separate inserts at the front
        // would reverse them.
        list.insert(list.begin(), {NO_COLORS_FOR_SQUARE, COLORS_FOR_SQUARE(player, params.cellColor)});
    } else {
        list.push_back(BONUS_COLORS_FOR_SQUARE(player, params.otherStone));
        if (params.effect && params.effect != StoneEffect::NONE) {
            // `!player` turns the selector to the other side's view, and null means that no
            // particular colour is given.
            list.push_back(COLORS_FOR_SQUARE(!player, nullptr));
        }
    }
}

Selectors SquareSelectors::getStartBoostersSelectors() {
    Selectors list;
    if (hr("stone", "motion")) {
        // Start boosters have no stone of their own, hence null here and flowers of any type
        // below.
        list.push_back(MOTION_BLOCKERS(*_field, nullptr));
    }
    list.push_back(FLOWER_STONES);
    if (needKeyDestroy()) {
        list.push_back(KEY_STONES);
    }
    // Targets under runes don't count here, but their random numbers are drawn all the same, as above.
    _random->nextDouble();
    _random->nextDouble();
    list.push_back(GNOME);
    append(list, collected());
    // The goals are the level's own even if _field->player is false, unlike in getSelectors().
    list.push_back(GEM_COLLECT(*_lCController, _lCController->stoneCheckers()));
    append(list, spreading());
    append(list, inLayers());
    append(list, {INKWELL, CHEST_STONE, CLIMB_STONE, GHOST_STONES(1)});
    if (hr("cell_color")) {
        // The colour is fixed to LIGHT and ranks below the goals and layers, whereas a square with
        // a colour in getSelectors() puts painting first.
        list.push_back(COLORS_FOR_SQUARE(_field->player, CellColor::LIGHT));
    }
    if (!hr("bonus_bonus")) {
        list.push_back(BONUS_NO_SWIPE(_field->player));
    }
    list.push_back(MOVABLE_NO_RUNES);
    return list;
}

bool SquareSelectors::needKeyDestroy() const {
    StoneSelector first = NEED_KEY_DESTROY;
    // Only whether such a stone exists matters, so the search may stop at the first one. If the
    // active area has none, the requirement for keys decides.
    first.maximumCountToSelect = 1;
    return !_field->fieldTable()->selectStones(first, SelectType::ACTIVE_FIELD).empty() || hr("bonus", "key");
}

bool SquareSelectors::hr(std::string_view requirementType, std::string_view subType) const {
    return _lCController->hasRequirment(requirementType, subType);
}

}  // namespace game::match3
