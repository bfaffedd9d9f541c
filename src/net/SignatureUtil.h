#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::net {

struct SignatureUtil {
    SignatureUtil() = delete;

    /// MD5 of the values' texts in the given order, followed by the integrity salt. Signs requests and replies.
    static std::string make(const ValueList& values);

    /// The signature of all values of a map, in the alphabetical order of their keys.
    static std::string makeOfAll(const Value& vars);
};

}  // namespace game::net
