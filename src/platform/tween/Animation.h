// The common base of tweens, delayed calls and timelines: delays, repeats and callbacks.
#pragma once

#include <cstdint>
#include <list>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/tween/Ease.h"

namespace game::tween {

using Callback = Delegate<void()>;

enum class Events { Silent, Told };

/// Tolerance for rounding in summed frame times: a time this close counts as reached.
inline constexpr double ROUNDING = 1e-9;

/// The implementation behind a Tween handle. A Track advances it: the game's global one, or a timeline's.
class Animation : public std::enable_shared_from_this<Animation> {
public:
    enum class Phase { Waiting, Running, Ended, Killed };

    /// The animation can be looked up by its target, which may be null.
    Animation(Object* target, double duration, Ease ease);
    virtual ~Animation();
    Animation(const Animation&) = delete;
    Animation& operator=(const Animation&) = delete;

    /// The animations of one target that are on a track, in the order in which they were made.
    static std::vector<Ref<Animation>> of(const Object* target);

    double delay = 0;
    double duration;
    int repeats = 0;  ///< negative: forever
    bool yoyo = false;
    Ease ease;
    Callback onStart;
    Callback onUpdate;
    Callback onComplete;
    Ref<Object> kept;

    /// When it started to wait or run, in its track's time.
    double startedAt = 0;
    /// 0 while on no track. Each track it joins issues a new ticket, which invalidates its entry on the previous track.
    uint64_t ticket = 0;
    /// Whether it belongs to a timeline, which may run it again after it has ended.
    bool isPart = false;

    Ref<Object> target() const { return _target.lock(); }
    Phase phase() const { return _phase; }
    bool isAtWork() const { return _phase == Phase::Waiting || _phase == Phase::Running; }
    /// Whether it is running or will begin in the next update.
    bool isActive() const { return ticket != 0 && isAtWork() && (_phase == Phase::Running || (!isPart && delay <= 0)); }
    /// Seconds from its beginning to its end; a huge value if it repeats forever.
    double totalTime() const;
    double elapsed() const { return _elapsed; }

    double beginsAt() const { return startedAt + delay; }
    double endsAt() const { return beginsAt() + totalTime(); }

    /// An exception in these calls ends the animation and is not propagated. Times count from its beginning; a time
    /// past its end completes it.
    void begin(Events events);
    void moveTo(double time, Events events);

    /// Goes back to before the beginning and restores the values from then.
    void rewind();
    void kill();

    /// Whether running it can still have an effect.
    virtual bool isOfUse() const = 0;

protected:
    /// Reads the start values. Once only, so that every pass is the same.
    virtual void prepare() {}
    /// Progress runs from 0 to 1 and is eased.
    virtual void show(int pass, double progress, Events events) = 0;
    virtual void showStart() {}
    virtual void release();

private:
    void tell(const Callback& callback, Events events);
    void end(Events events);

    Weak<Object> _target;
    const Object* _listedAs;
    std::list<Animation*>::iterator _listed;
    double _elapsed = 0;
    Phase _phase = Phase::Waiting;
    bool _prepared = false;
};

}  // namespace game::tween
