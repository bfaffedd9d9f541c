#pragma once

#include <map>
#include <string_view>

namespace game::services {

/// Texts for errors that can occur before any translations are loaded.
struct ErrorT {
    ErrorT() = delete;

    struct Texts {
        std::string_view title;
        std::string_view message;
        std::string_view button;
    };
    /// Texts by language code.
    using Table = std::map<std::string_view, Texts>;

    static const Table CONNECT;
    static const Table ERROR;
    /// For an installation that misses files, or has damaged ones. Every error about that contains DAMAGED_MARK.
    static const Table DAMAGED;
    static constexpr std::string_view DAMAGED_MARK = "Game resources are damaged or missing";
    /// For saved files that can't be read. The error is UNREADABLE_MARK and the name of their folder.
    static const Table UNREADABLE;
    static constexpr std::string_view UNREADABLE_MARK = "No access to the saved player in ";

    /// English for a language that the table lacks.
    static const Texts& in(std::string_view lang, const Table& table);
};

}  // namespace game::services
