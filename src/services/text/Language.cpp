/*
 * Converts between a translation file's JSON and a Language, and looks up single texts. Despite
 * the names, encode() parses the file and decode() writes it.
 */
#include "services/text/Language.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/util/StringUtils.h"

namespace game::services {

namespace {

constexpr std::string_view VERSION = "0.8";

std::string withLineEnds(std::string text) {
    return StringUtils::replaceAll(std::move(text), "\\n", "\n");
}

}  // namespace

Language::Language(std::string id, Value dict)
    : _id(std::move(id)), _dict(dict.isMap() ? std::move(dict) : Value::map()) {}

Language Language::encode(std::string_view data) {
    std::string reason;
    const std::optional<Value> file = readJson(data, &reason);
    if (!file) {
        throw std::runtime_error("The translations can't be read: " + reason);
    }
    // Compared as exact text, so a newer version is refused just like an older one.
    if (const std::string version = (*file)["ver"].toText(); version != VERSION) {
        throw std::runtime_error(
            fmt::format("Language version is not supported! Current version {}, loaded version {}", VERSION, version));
    }
    return {(*file)["id"].toText(), Value((*file)["translations"])};
}

std::string Language::decode(const Language& language) {
    return writeJson(Value::map({{"ver", VERSION}, {"translations", language._dict}, {"id", language._id}}));
}

std::optional<std::string> Language::getTranslation(std::string_view id) const {
    const Value& text = _dict[id];
    // Line breaks are converted only here; _dict keeps the file's spelling, which decode() writes
    // back.
    return text.isNull() ? std::nullopt : std::optional(withLineEnds(text.toText()));
}

}  // namespace game::services
