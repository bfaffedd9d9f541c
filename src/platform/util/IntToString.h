#pragma once

#include <string>

namespace game {

struct IntToString {
    IntToString() = delete;

    /// With zeros in front up to this length; before the minus too: "0-5".
    static std::string intToString(int value, int length);
};

}  // namespace game
