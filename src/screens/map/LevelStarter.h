#pragma once

#include "match3/levels/LocationData.h"
#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/base/Object.h"
#include "platform/events/Event.h"
#include "platform/tween/Tween.h"

namespace game::player {
class LevelStartWindowParams;
class UserGameEvent;
}  // namespace game::player

namespace game::screens {

/// Opens the start dialog of a level: at a tap on its marker, or by itself when the map has been left alone for a
/// while.
class LevelStarter : public Object {
public:
    static constexpr const char* CHANNEL = "MapStateDialogsHelper";

    using Location = Ref<const match3::LocationData>;

    /// Throws std::runtime_error for a level that is missing or damaged.
    static Ref<player::LevelStartWindowParams> createLevelStartWindowParams(int level);

    /// Tells the player that this live event has ended, and that its levels went with it.
    static void tellEventIsOver(const player::UserGameEvent& event, Delegate<void()> onClose = {});

    /// Cancels a pending start. Opens nothing during a lesson. A player without lives gets the lives shop first.
    void openGameStartDialog(int level, Location location);

    /// Opens the start dialog after 3 seconds; in the next frame with `isAtOnce`, and for level 2. While other dialogs
    /// are open or queued it waits, and then counts anew.
    void addStartDialogDelay(int level, const Location& location, bool isAtOnce);
    /// Lets a pending start wait its 3 seconds anew.
    void restartStartDialogDelay();
    void removeStartDialogDelay();

private:
    void schedule(double seconds);
    void onDialogsClosed(events::Event& event);
    void onDelayEnd();

    tween::Tween _pendingStart;
    Hold _countingAnew;
    double _delay = 0;
    int _pendingLevel = 0;
    Location _pendingLocation;  // null while no start is pending
};

}  // namespace game::screens
