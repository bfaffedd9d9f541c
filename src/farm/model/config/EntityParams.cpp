/*
 * Reads ids and names as strings, so that 12 and "12" in the configuration lead to the same name.
 */
#include "farm/model/config/EntityParams.h"

namespace game::farm {

std::string textOf(const Value& value) {
    return value.isNumber() ? value.toText() : value.asString();
}

std::vector<std::string> textsOf(const Value& list) {
    std::vector<std::string> texts;
    for (const Value& item : list.items()) {
        texts.push_back(textOf(item));
    }
    return texts;
}

}  // namespace game::farm
