/*
 * Signs values by hashing their joined texts and the salt, so both sides must agree on the order
 * of the values.
 */
#include "net/SignatureUtil.h"

#include <map>

#include "platform/base/Utf8.h"
#include "platform/util/Md5Extension.h"
#include "platform/util/StringUtils.h"

namespace game::net {

std::string SignatureUtil::make(const ValueList& values) {
    std::string text;
    for (const Value& value : values) {
        text += value.toText();
    }
    return Md5Extension::encode(text + Md5Extension::integritySalt);
}

std::string SignatureUtil::makeOfAll(const Value& vars) {
    // Keys that differ only in case become equal here; a multimap keeps the values of both. The
    // keys themselves are not signed.
    std::multimap<std::string, Value> sorted;
    for (const auto& [key, value] : vars.entries()) {
        sorted.emplace(utf8::lowerCase(key), value);
    }
    ValueList values;
    for (const auto& [key, value] : sorted) {
        values.push_back(value);
    }
    return make(values);
}

}  // namespace game::net
