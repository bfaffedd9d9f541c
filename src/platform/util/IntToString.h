#pragma once

#include <string>

namespace game {

struct IntToString {
    IntToString() = delete;

    /// Pads with leading zeros to this length, even before a minus sign: "0-5".
    static std::string intToString(int value, int length);
};

}  // namespace game
