#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::services {

/// The translations of one language, as its file has them:
///
///     {"ver": "0.8", "id": "en", "translations": {"error_title": "Error"}}
class Language {
public:
    Language(std::string id, Value dict);

    /// Converts from and to the file's JSON text. Throws std::runtime_error for invalid JSON or another version.
    static Language encode(std::string_view data);
    static std::string decode(const Language& language);

    const std::string& id() const { return _id; }
    const Value& dict() const { return _dict; }

    /// A literal "\n" in the file is returned as a line break.
    std::optional<std::string> getTranslation(std::string_view id) const;

private:
    std::string _id;
    Value _dict;
};

}  // namespace game::services
