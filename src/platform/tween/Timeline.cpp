/*
 * A timeline is an animation whose own progress moves a Track of inserted parts. show() first
 * completes the passes that were skipped, then takes the track forward or back to the matching
 * time. The handle's methods pass the work on to the animation that create() made.
 */
#include "platform/tween/Timeline.h"

#include "platform/tween/Track.h"

namespace game::tween {

namespace {

class TimelineAnimation : public Animation {
public:
    TimelineAnimation() : Animation(nullptr, 0, Ease::Linear) {}

    void insert(double seconds, const Ref<Animation>& part) {
        part->isPart = true;
        _track.add(part, seconds);
        // Must follow add(), which sets the start that the part's end counts from.
        duration = std::max(duration, part->endsAt());
    }

    bool isOfUse() const override { return _track.hasAnyOfUse(); }

private:
    void show(int pass, double progress, Events events) override {
        // An earlier pass can't be reached backwards, so the passes are replayed from the first.
        if (pass < _pass) {
            showStart();
        }
        // A callback may kill the timeline in the middle of this loop.
        while (_pass < pass && phase() == Phase::Running) {
            finishPass(events);
        }
        const double time = progress * duration;
        if (time >= _track.time()) {
            _track.forwardTo(time, events);
        } else {
            _track.backTo(time);
        }
    }

    void finishPass(Events events) {
        const bool wasWayBack = yoyo && _pass % 2 == 1;
        if (!wasWayBack) {
            _track.forwardTo(duration, events);
        }
        // After a yoyo's way out the track stays at its end, where the way back begins.
        if (wasWayBack || !yoyo) {
            _track.rewind();
        }
        ++_pass;
        if (!isOfUse()) {
            kill();
        }
    }

    void showStart() override {
        _track.rewind();
        _pass = 0;
    }

    void release() override {
        Animation::release();
        _track.killAll();
    }

    Track _track;
    int _pass = 0;
};

}  // namespace

Timeline Timeline::create() {
    Timeline timeline;
    timeline._animation = std::make_shared<TimelineAnimation>();
    return timeline;
}

Timeline& Timeline::insert(double seconds, const Tween& tween) {
    if (_animation && tween._animation) {
        static_cast<TimelineAnimation&>(*_animation).insert(seconds, tween._animation);
    }
    return *this;
}

Timeline& Timeline::append(const Tween& tween) {
    // Parts of 0.3 and 0.2 seconds are inserted at 0 and 0.3.
    return insert(_animation ? _animation->duration : 0, tween);
}

}  // namespace game::tween
