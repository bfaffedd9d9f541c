/*
 * Sorts texts in place by their lower-case forms, so case doesn't matter.
 */
#include "platform/util/ArrayUtils.h"

#include "platform/base/Utf8.h"
#include "platform/util/StringUtils.h"

namespace game {

void ArrayUtils::sortStringsArray(std::vector<std::string>& texts) {
    quickSort(texts, by(&utf8::lowerCase));
}

}  // namespace game
