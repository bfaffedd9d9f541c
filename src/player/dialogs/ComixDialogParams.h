#pragma once

#include "match3/levels/ComixDialogData.h"
#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class ComixDialogParams : public Object {
public:
    ComixDialogParams(const match3::ComixDialogData& comic, Delegate<void()> afterwards)
        : data(comic), onComplete(std::move(afterwards)) {}

    match3::ComixDialogData data;
    /// Called once, after the dialog has gone, also when the comic couldn't be loaded.
    Delegate<void()> onComplete;
};

inline constexpr shell::DialogKey<ComixDialogParams> COMIX_DIALOG{"COMIX_DIALOG"};

}  // namespace game::player
