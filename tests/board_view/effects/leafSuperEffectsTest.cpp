/*
 * Runs effectSuper() for a pair and effectSuperChild() for two targets, of which one loses its
 * view before its leaf arrives.
 */
#include <gmock/gmock.h>

#include "board_view/effects/leafSuperEffects.h"
#include "board_view/stones/StoneLayer.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

using LeafSuperEffects = EffectsTest;

TEST_F(LeafSuperEffects, aLeafFliesToEachStoneThatIsStillSeen) {
    using testing::ElementsAre;
    begin();
    EffectKit& kit = board.get<EffectKit>();
    match3::Explosion& pair = explosionAt(0, 0, match3::ExplosionEffect::SUPER_BOMB);
    effectSuper(kit, pair);
    EXPECT_THAT(clips(), ElementsAre("superGemExplosion 32,32"));
    EXPECT_THAT(heard(), ElementsAre("bomb_gem"));

    for (const int y : {0, 1}) {
        match3::Explosion& child = explosionAt(3, y);
        child.parentExplosion = &pair;
        effectSuperChild(kit, child);
        // The lower stone is slightly farther from (0, 0), so its leaf takes longer.
        EXPECT_NEAR(getSuperChildDuration(child), y == 0 ? 2.326 : 2.357, 0.001);
    }
    board.get<StoneLayer>().removeWrapper(*board.stone(3, 1), true);
    // Only one leaf is left at 1.8 seconds. At 2.7 its 2.326 seconds are over, and the burst is at
    // 3 * 64 + 32 = 224.
    player.seconds(1.8);
    EXPECT_THAT(clips(), ElementsAre(testing::StartsWith("stoneSuperLeaf")));
    player.seconds(0.9);
    EXPECT_THAT(clips(), ElementsAre("superGemExplosion 224,32"));
}

}  // namespace game::board_view
