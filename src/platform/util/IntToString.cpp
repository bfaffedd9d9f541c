/*
 * Prepends the missing zeros: 7 at length 3 becomes "007", 1234 stays whole.
 */
#include "platform/util/IntToString.h"

namespace game {

std::string IntToString::intToString(int value, int length) {
    std::string text = std::to_string(value);
    return text.insert(0, static_cast<size_t>(std::max(length - static_cast<int>(text.size()), 0)), '0');
}

}  // namespace game
