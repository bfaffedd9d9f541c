/*
 * Checks that a debug quad with a name replaces the former one of that name in its parent.
 */
#include <gtest/gtest.h>

#include "display/tree/Sprite.h"
#include "services/logs/DebugHelper.h"

namespace game::services {

TEST(DebugHelper, marksOnePlaceForEachName) {
    const Ref<display::Sprite> parent = make<display::Sprite>();
    DebugHelper::quad(*parent, {1, 2, 3, 4}, 0xFF0000, 0.5F, "hit");
    DebugHelper::quad(*parent, {1, 2, 3, 4}, 0xFF0000, 0.5F, "hit");
    EXPECT_EQ(parent->numChildren(), 1);
    // Without a name nothing is replaced, so the same rectangle becomes a second child.
    DebugHelper::quad(*parent, {1, 2, 3, 4}, 0xFF0000, 0.5F);
    EXPECT_EQ(parent->numChildren(), 2);
}

}  // namespace game::services
