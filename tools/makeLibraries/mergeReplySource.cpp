/*
 * Brings a source into the form of the reply before merging it. So a "NAME@json" part is already a
 * text when the maps meet, and a second file can't add to it: the key then counts as set twice.
 */
#include "tools/makeLibraries/mergeReplySource.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/base/Json.h"

namespace game::tools {

namespace {

constexpr std::string_view COMMENT_PREFIX = "//";
constexpr std::string_view AS_TEXT_SUFFIX = "@json";

/// The value as the server would send it: without comments, and with the marked parts as JSON texts.
Value toWireForm(const Value& source) {
    if (source.isList()) {
        Value list = Value::list();
        for (const Value& item : source.items()) {
            list.append(toWireForm(item));
        }
        return list;
    }
    if (!source.isMap()) {
        return Value(source);
    }
    Value map = Value::map();
    for (const auto& [key, value] : source.entries()) {
        if (key.starts_with(COMMENT_PREFIX)) {
            continue;
        }
        // The value is converted before it is written, so comments inside it are dropped and
        // marked parts within it become texts inside the text.
        if (key.ends_with(AS_TEXT_SUFFIX)) {
            map.set(key.substr(0, key.size() - AS_TEXT_SUFFIX.size()), writeJson(toWireForm(value)));
        } else {
            map.set(key, toWireForm(value));
        }
    }
    return map;
}

// Merges key by key and goes down where both sides have a map. Items of later lists follow those
// already there. When it throws, the keys handled before stay merged.
void mergeMaps(Value& target, const Value& addition) {
    for (const auto& [key, value] : addition.entries()) {
        Value existing = target.edit(key);
        if (!target.has(key)) {
            target.set(key, value);
        } else if (existing.isMap() && value.isMap()) {
            mergeMaps(existing, value);
        } else if (existing.isList() && value.isList()) {
            existing.editItems().insert(existing.editItems().end(), value.items().begin(), value.items().end());
        } else {
            throw std::runtime_error(fmt::format("\"{}\" is already set by another file", key));
        }
    }
}

}  // namespace

void mergeReplySource(Value& response, const Value& source) {
    if (!source.isMap()) {
        throw std::runtime_error("the file must hold a JSON object");
    }
    mergeMaps(response, toWireForm(source));
}

}  // namespace game::tools
