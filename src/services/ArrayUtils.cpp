/*
 * Sorts texts in place by their lower-case form, so "apple" comes before "Banana".
 */
#include "services/ArrayUtils.h"

#include "services/StringUtils.h"

namespace game::services {

void ArrayUtils::sortStringsArray(std::vector<std::string>& texts) {
    quickSort(texts, by(&StringUtils::lowerCase));
}

}  // namespace game::services
