/*
 * Sends one wall post at a time and reports the result once, whichever comes first, the network's
 * answer or the timeout.
 */
#include "widgets/social/WallPost.h"

#include "platform/tween/Delayed.h"
#include "player/dialogs/openDialog.h"
#include "player/social/posts/Postings.h"

namespace game::widgets {

void WallPost::post(const player::PostingItem& item, const std::string& postingRef, Callback done,
                    const std::string& ownerId) {
    if (isRunning()) {
        return;
    }
    _waiting = make<Waiting>();
    _waiting->done = std::move(done);
    _waiting->waitScreen = player::holdWaitScreen();
    // The timer and the network share answer(); the timer passes false, so silence counts as not
    // published.
    _waiting->timeout = tween::Delayed::call(TIMEOUT, _waiting.get(), &Waiting::answer, false);
    player::Postings::getInstance().post(item, postingRef, ownerId, {_waiting.get(), &Waiting::answer});
}

void WallPost::Waiting::answer(bool published) {
    // The first answer sets the flag and passes; a later one finds it set and is dropped.
    if (!std::exchange(answered, true)) {
        timeout.kill();
        waitScreen.release();
        done(published);
    }
}

}  // namespace game::widgets
