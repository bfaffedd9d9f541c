/*
 * Loads a small translation table and checks that a compliment's text comes from it by key.
 */
#include "match3/board/ComplementData.h"

#include <gtest/gtest.h>

namespace game::match3 {

TEST(ComplementData, speaksThePlayersLanguage) {
    services::T::init(R"({"ver": "0.8", "id": "en", "translations": {"complements_7": "Well played!"}})", "en");
    EXPECT_EQ(ComplementData::WELL_PLAYED.text(), "Well played!");
}

}  // namespace game::match3
