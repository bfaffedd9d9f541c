#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/tween/Tween.h"

namespace game::player {
struct PostingItem;
}

namespace game::widgets {

/// A wall post that the player waits for behind the wait screen. It is a member of the dialog that offers it.
class WallPost {
public:
    using Callback = Delegate<void(bool published)>;

    /// After so many seconds without an answer from the network, a post counts as not published.
    static constexpr double TIMEOUT = 60;

    /// Calls back once, with the wait screen gone. Does nothing while an earlier post runs.
    void post(const player::PostingItem& item, const std::string& postingRef, Callback done,
              const std::string& ownerId = {});
    bool isRunning() const { return _waiting && !_waiting->answered; }

private:
    struct Waiting : Object {
        void answer(bool published);

        Callback done;
        Hold waitScreen;
        tween::Tween timeout;
        bool answered = false;
    };

    Ref<Waiting> _waiting;
};

}  // namespace game::widgets
