#pragma once

#include "platform/base/Hold.h"
#include "ui/dialogs/BlockerManager.h"

namespace game::farm {

/// What a speech holds from its first scene to its last: the black bars, which take all touches, and the lock that
/// keeps other dialogs in their queue. The scene manager owns it, so that it also ends when the farm is left.
class SpeechLock {
public:
    void lock();
    /// Also closes the speech dialog, which nobody else would.
    void unlock();
    bool isLocked() const { return _isLocked; }

    /// Lets a dialog of the speech through the queue, without running the queue now.
    void liftDialogLock();
    /// Does nothing unless a speech is playing.
    void restoreDialogLock();

private:
    bool _isLocked = false;
    ui::Blocker _blocker;
    Hold _dialogLock;
};

}  // namespace game::farm
