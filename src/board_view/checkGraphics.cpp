/*
 * Lists the graphics that boards need and looks each one up in the pool. The names come from every
 * regular colour combined with the effects and the coloured clips, from the multilevel looks and
 * from the fixed list of clips.
 */
#include "board_view/checkGraphics.h"

#include "board_view/gfx/MultilevelLook.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/neededClips.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

void addStonesOf(const StoneType* color, std::vector<std::string>& ids) {
    using E = StoneEffect;
    for (const StoneEffect* const effect :
         {E::NONE, E::VERTICAL, E::HORIZONTAL, E::BOMB, E::SQUARE, E::DIAGONAL, E::KEY, E::ENERGY, E::CLIMB}) {
        const std::string id = StoneAssets::getName(color, effect, 1);
        // Each of these effects needs two pictures, the stone itself and its creation. BIG_BOMB is
        // added separately below because it is listed without a creation picture.
        ids.insert(ids.end(), {id, id + "_create"});
    }
    ids.push_back(StoneAssets::getName(color, E::BIG_BOMB, 1));
    const std::string climber = StoneAssets::getName(color, E::CLIMB, 1);
    ids.insert(ids.end(), {climber + "_fly", std::string(color->name) + "_color_flower"});
    const std::string square = StoneAssets::getName(color, E::SQUARE, 1);
    ids.insert(ids.end(), {square + "_active", square + "_container"});
}

}  // namespace

std::vector<std::string> neededGraphics() {
    // Nothing filters out repeated ids; a repeat only costs one more lookup.
    std::vector<std::string> ids;
    for (const StoneType* const color : StoneType::regularsTypes()) {
        addStonesOf(color, ids);
        for (const std::string_view id : NEEDED_COLORED_CLIPS) {
            ids.push_back(StoneAssets::color(id, color));
        }
    }
    for (const MultilevelLook& look : MultilevelLook::all()) {
        ids.emplace_back(look.figure);
    }
    ids.insert(ids.end(), std::begin(NEEDED_CLIPS), std::end(NEEDED_CLIPS));
    return ids;
}

void checkGraphics(const ArmaturePool& pool) {
    for (const std::string& id : neededGraphics()) {
        // The result is dropped, since the call is made for the exception it throws when the id is
        // missing. That ends the loop, so later ids go unchecked.
        pool.config(id);
    }
}

}  // namespace game::board_view
