#pragma once

#include <pugixml.hpp>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace game::tools {

/// The words after each '#': the ids in href="#a" and url(#a), and colours, which are the id of nothing.
inline std::vector<std::string_view> referencesIn(std::string_view text) {
    std::vector<std::string_view> ids;
    for (size_t at = text.find('#'); at != std::string_view::npos; at = text.find('#')) {
        text.remove_prefix(at + 1);
        ids.push_back(text.substr(0, text.find_first_of(")'\" ;")));
    }
    return ids;
}

inline std::string textOf(const pugi::xml_document& document) {
    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return std::move(text).str();
}

}  // namespace game::tools
