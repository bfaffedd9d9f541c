// Lets a matcher take a Value to compare with, as in ElementsAre(1, "two").
#pragma once

#include <gmock/gmock.h>

#include "platform/base/Value.h"

/// As for any other type, but for the copy, which a const Value makes only when it is written out.
template <>
inline testing::Matcher<const game::Value&>::Matcher(const game::Value& value) {
    *this = internal::EqMatcher<game::Value>(value);
}
