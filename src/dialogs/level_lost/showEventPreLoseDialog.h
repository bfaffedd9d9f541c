#pragma once

#include "match3/board/LevelCounter.h"
#include "platform/base/Delegate.h"

namespace game::dialogs {

/// Warns a player who is about to give a level up of what its `counter` would have brought to the live events.
/// `onConfirm` runs if the player gives up all the same, `onCancel` if not. Returns false, and calls nothing, when no
/// warning is due.
bool showEventPreLoseDialog(const Ref<match3::LevelCounter>& counter, Delegate<void()> onConfirm,
                            Delegate<void()> onCancel = {});

}  // namespace game::dialogs
