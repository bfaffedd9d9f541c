/*
 * Checks on a fully built farm that a click near the visible top of a building hits it, and that a
 * click on a bed isn't taken by something that stands before it.
 */
#include <gtest/gtest.h>

#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

TEST(ClickZones, reachNearlyToTheTopOfWhatIsDrawnAndLeaveTheLandBehindFree) {
    constexpr float SHARE_BELOW_THE_TOP = 0.15F;
    FarmGame game(FarmGame::Outside);
    game.reachLevel(10);
    game.buildEverything();
    game.enter();
    const auto isBuilding = [](const farm::BuilderObjectBase& object) {
        return object.clickable && dynamic_cast<const farm::BuildingBase*>(&object);
    };
    for (const Ref<farm::BuilderObjectBase>& object : FarmGame::field().selectObjects(isBuilding)) {
        const Rectangle picture = object->bounds();
        const Point middle{object->isoX + object->isoWidth / 2, object->isoY + object->isoLength / 2};
        Point place{farm::IsoField::isoToLocal(middle).x, picture.y};
        // Walks down the middle of the picture, pixel by pixel, past the transparent part.
        while (place.y < picture.bottom() && !object->hitTest(object->parentToLocal(place), false)) {
            ++place.y;
        }
        // A picture 100 high is probed 15 below its first drawn pixel. Where that falls below the
        // picture, there is nothing to check.
        place.y += SHARE_BELOW_THE_TOP * picture.height;
        EXPECT_TRUE(place.y > picture.bottom() || object->clickHitTest(farm::IsoField::localToIso(place)))
            << object->info().tag << R"( needs a larger "h" than )" << object->isoHeight;
    }
    for (const char* const bed : {"crop1", "crop2", "crop3", "crop4", "crop5", "crop6", "crop7", "crop8"}) {
        // The click lands one unit inside the bed's corner.
        const Ref<farm::BuildingBase> object = game.object(bed);
        EXPECT_EQ(FarmGame::field().getObjectAtClick({object->isoX + 1, object->isoY + 1}), object) << bed;
    }
}

}  // namespace
}  // namespace game::test
