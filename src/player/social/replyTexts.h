// Reads ids and names from the replies of networks and of the server, which write an id as a text or as a number.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// Empty for everything but a text or a number.
inline std::string scalarText(const Value& value) {
    return value.isString() || value.isNumber() ? value.toText() : "";
}

/// The items of a list that are texts or numbers.
inline std::vector<std::string> scalarTexts(const Value& list) {
    std::vector<std::string> texts;
    for (const Value& item : list.items()) {
        if (std::string text = scalarText(item); !text.empty()) {
            texts.push_back(std::move(text));
        }
    }
    return texts;
}

/// The pieces between any of the separators; empty pieces are left out.
inline std::vector<std::string> splitAt(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of(separators), text.size());
        if (end > 0) {
            pieces.emplace_back(text.substr(0, end));
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

inline std::string joinIds(const std::vector<std::string>& ids) {
    return fmt::to_string(fmt::join(ids, ","));
}

inline Value listOfTexts(const std::vector<std::string>& texts) {
    return Value::list(ValueList(texts.begin(), texts.end()));
}

}  // namespace game::player
