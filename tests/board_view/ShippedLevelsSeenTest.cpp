/*
 * Shows the first board of the shipped levels, one after the other, and demands that the
 * background file exists and that the log stays empty. Each level is read, fitted into a view of
 * 950 by 640, run for two frames and offered to picture().
 */
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::board_view {
namespace {

using ShippedLevelsSeen = BoardViewTest;

// With PICTURES set, this saves the first board of each level, or only of the one whose number LEVEL says.
TEST_F(ShippedLevelsSeen, haveABackgroundAndAreShownWithoutAWarning) {
    const std::filesystem::path backgrounds =
        match3::shippedContent().parent_path() / "libraries/misc/level_backgrounds";
    // Zero means all levels, and is also the value when LEVEL is not set.
    const unsigned only = test::numberFromEnvironment("LEVEL", 0);
    for (const std::filesystem::path& source : match3::shippedLevels()) {
        if (only != 0 && tools::levelNumber(source) != static_cast<int>(only)) {
            continue;
        }
        SCOPED_TRACE(source.filename());
        // Made anew for each level and before it is read, so that warnings from reading count as
        // well and are told under the right file name.
        const test::LogLines log;
        const match3::DataSources data = match3::readShippedLevel(source);
        EXPECT_TRUE(std::filesystem::exists(backgrounds / fmt::format("back_{}.jpg", data.backgroundId)));
        match3::TestLevel level(data);
        show(level).resize({155, 10, 640, 620}, {950, 640});
        player.frames(2);
        picture(source.stem().string());
        EXPECT_THAT(log.lines, testing::IsEmpty());
    }
}

}  // namespace
}  // namespace game::board_view
