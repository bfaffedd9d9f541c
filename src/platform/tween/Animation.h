// What all that runs in time has in common: delays, passes and callbacks.
#pragma once

#include <cstdint>
#include <list>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/tween/Ease.h"

namespace game::tween {

using Callback = Delegate<void()>;

enum class Events { Silent, Told };

/// Frames only nearly add up to their sum: what is this close has been reached.
inline constexpr double ROUNDING = 1e-9;

/// The inside of a Tween. A track moves it: that of the running game, or that of a timeline.
class Animation : public std::enable_shared_from_this<Animation> {
public:
    enum class Phase { Waiting, Running, Ended, Killed };

    /// It is found among those of its target; null for none.
    Animation(Object* target, double duration, Ease ease);
    virtual ~Animation();
    Animation(const Animation&) = delete;
    Animation& operator=(const Animation&) = delete;

    /// Those of one target that are on a track, in the order in which they were made.
    static std::vector<Ref<Animation>> of(const Object* target);

    double delay = 0;
    double duration;
    int repeats = 0;  ///< negative: without end
    bool yoyo = false;
    Ease ease;
    Callback onStart;
    Callback onUpdate;
    Callback onComplete;
    Ref<Object> kept;

    /// Since when it waits or runs, in the time of its track.
    double startedAt = 0;
    /// 0 on no track. Each track it joins gives it a new one, which ends its place on the one before.
    uint64_t ticket = 0;
    /// In a timeline, which may come back to it once it has ended.
    bool isPart = false;

    Ref<Object> target() const { return _target.lock(); }
    Phase phase() const { return _phase; }
    bool isAtWork() const { return _phase == Phase::Waiting || _phase == Phase::Running; }
    /// Begun, or about to in the next update.
    bool isActive() const { return ticket != 0 && isAtWork() && (_phase == Phase::Running || (!isPart && delay <= 0)); }
    /// Seconds from its beginning to its end; without end, more than anyone plays.
    double totalTime() const;
    double elapsed() const { return _elapsed; }

    double beginsAt() const { return startedAt + delay; }
    double endsAt() const { return beginsAt() + totalTime(); }

    /// An exception from these ends it and goes no further. Times count from its beginning; past its end it ends.
    void begin(Events events);
    void moveTo(double time, Events events);

    /// Back to before its beginning, with everything as it was then.
    void rewind();
    void kill();

    /// Whether running it can still have an effect.
    virtual bool isOfUse() const = 0;

protected:
    /// Reads what it starts from. Once only, so that every pass is the same.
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
