/*
 * Goes through all platforms and, for those that the trigger can move on, starts a glow and a
 * flash clip of their own. The flash runs from the stone to the nearest point around the
 * platform's cell, and what its tween returns sets when the glow stops.
 */
#include "board_view/mechanics/platforms/effectTrigerFlash.h"

#include <algorithm>

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "match3/board/GameField.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/mechanics/platforms/PlatformController.h"

namespace game::board_view {

namespace {

/// The one of eight points around the middle of a cell that is nearest to where the flash comes from.
Point getMinDistance(Point from, const match3::GameCell& cell) {
    // Despite the name, this yields a point. Distance is only the measure by which the directions
    // are compared; of equally near ones the first is taken.
    constexpr float DISTANCE = 22.4F;
    const auto pointAt = [&](const match3::Direction* side) {
        return CellsLayer::getPoint(cell.posX(), cell.posY()) +
               match3::Direction::approximatePoint({DISTANCE, DISTANCE}, side);
    };
    return pointAt(std::ranges::min(match3::Direction::directions(), {}, [&](const match3::Direction* side) {
        return Point::distance(from, pointAt(side));
    }));
}

}  // namespace

void effectTrigerFlash(EffectKit& kit, const match3::GameStone& stone) {
    const match3::PlatformTriggerData& trigger = *stone.platformTrigger;
    // A trigger without an active type counts as RANDOM. The clip has red to fall back on, while
    // the glow gets the type as it is.
    const match3::StoneType* const asked =
        trigger.activeType ? trigger.activeType->stoneType : match3::StoneType::RANDOM;
    const std::string clip = StoneAssets::color("stoneSuperFlash", colorOr(asked, match3::StoneType::RED));
    for (const match3::Platform* platform : kit.platformGlow->platformController().platforms()) {
        const match3::GameCell& cell = *platform->cell();
        // A platform at the last of its positions, or outside the active area, gets neither flash
        // nor glow.
        if (platform->id == trigger.id && kit.field->activeArea().contains(cell.posX(), cell.posY()) &&
            platform->getNextPosition(platform->currentIndex + 1)) {
            const Point from = pointOf(stone);
            kit.platformGlow->showGlow(*platform, asked);
            kit.platformGlow->stopAfter(tweenFlash(*kit.showExplosionClip(clip), from, getMinDistance(from, cell)));
        }
    }
}

}  // namespace game::board_view
