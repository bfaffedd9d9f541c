/*
 * Checks that an action without a view is logged as an error the first time only, and not before
 * `setHasPicture()`; `takeErrors()` also empties the log, so later checks see new errors only.
 */
#include <gmock/gmock.h>

#include "match3/timeline/BoardViews.h"
#include "tests/support/LogLines.h"

namespace game::match3 {
namespace {

struct ForgottenViewAction {};

TEST(BoardViews, reportWhatNobodyShowsOnceAndOnlyOnABoardWithAPicture) {
    test::LogLines log;
    const auto views = make<BoardViews>();
    views->show(ForgottenViewAction{});
    EXPECT_EQ(log.takeErrors(), "");

    views->setHasPicture();
    views->show(ForgottenViewAction{});
    EXPECT_THAT(log.takeErrors(), testing::HasSubstr("ForgottenViewAction"));
    views->show(ForgottenViewAction{});
    EXPECT_EQ(log.takeErrors(), "");
}

}  // namespace
}  // namespace game::match3
