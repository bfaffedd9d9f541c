/*
 * Narrows the result of readJson to one expected kind, so that a failed parse and a wrong kind
 * both reach the caller as null.
 */
#include "platform/util/JsonExtension.h"

#include "platform/base/Json.h"

namespace game {

Value JsonExtension::jsonToDictionary(std::string_view json) {
    Value value = readJson(json).value_or(nullptr);
    return value.isMap() ? value : nullptr;
}

Value JsonExtension::jsonToArray(std::string_view json) {
    Value value = readJson(json).value_or(nullptr);
    return value.isList() ? value : nullptr;
}

bool JsonExtension::isValidJSON(std::string_view json) {
    // Compares just the two end letters: "{]" passes, a leading space fails.
    const auto isOneOf = [](char letter, std::string_view letters) { return letters.find(letter) != letters.npos; };
    return json.empty() || (isOneOf(json.front(), "{[") && isOneOf(json.back(), "}]"));
}

}  // namespace game
