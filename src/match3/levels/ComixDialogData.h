#pragma once

#include <string_view>

namespace game::match3 {

/// A story comic. A level names the one before it ("comix") and the one after it ("comixEnd") by their keys.
struct ComixDialogData {
    static const ComixDialogData NONE;

    /// NONE for an unknown key.
    static const ComixDialogData& findByKey(std::string_view key);

    std::string_view displayName;
    /// Also the name of its armature.
    std::string_view key;
    /// The path of its archive, where "{postfix}" stands for the device's variant.
    std::string_view libraryUrl = {};
    /// Empty for a comic without music of its own.
    std::string_view music = {};
};

}  // namespace game::match3
