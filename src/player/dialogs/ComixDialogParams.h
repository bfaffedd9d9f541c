#pragma once

#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

/// A story comic. Levels name the one before them ("comix") and the one after them ("comixEnd") by its key.
struct ComixDialogData {
    /// NONE for an unknown key.
    static const ComixDialogData& findByKey(std::string_view key);
    static const ComixDialogData NONE;

    /// The path of its archive for this device.
    std::string libraryUrl() const;

    std::string_view displayName;
    /// Also the name of its armature.
    std::string_view key;
    std::string_view libraryUrlTemplate = {};
    /// Empty for a comic without music of its own.
    std::string_view music = {};
};

class ComixDialogParams : public Object {
public:
    ComixDialogParams(const ComixDialogData& comic, Delegate<void()> afterwards)
        : data(comic), onComplete(std::move(afterwards)) {}

    ComixDialogData data;
    /// Called once, after the dialog has gone, also when the comic couldn't be loaded.
    Delegate<void()> onComplete;
};

inline constexpr shell::DialogKey<ComixDialogParams> COMIX_DIALOG{"COMIX_DIALOG"};

}  // namespace game::player
