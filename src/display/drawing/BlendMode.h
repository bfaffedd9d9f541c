#pragma once

#include <string_view>

namespace game::display {

/// How a picture is mixed with what is behind it.
struct BlendMode {
    BlendMode() = delete;

    static constexpr std::string_view AUTO = "auto";
    static constexpr std::string_view NONE = "none";
    static constexpr std::string_view NORMAL = "normal";
    static constexpr std::string_view ADD = "add";
    static constexpr std::string_view MULTIPLY = "multiply";
    static constexpr std::string_view SCREEN = "screen";
    static constexpr std::string_view ERASE = "erase";
    static constexpr std::string_view MASK = "mask";
    static constexpr std::string_view BELOW = "below";

    /// The numbers that materials take as "SrcMode" and "DstMode".
    struct Factors {
        int source;
        int destination;
    };

    /// For colours premultiplied by their alpha. Throws std::invalid_argument for "auto" and for unknown names.
    static Factors getBlendFactors(std::string_view mode);

    /// The constant that equals this text, safe to store as a view. Throws as getBlendFactors() does.
    static std::string_view named(std::string_view mode);
};

}  // namespace game::display
