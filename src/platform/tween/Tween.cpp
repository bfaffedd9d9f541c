/*
 * Contains the property tween and the controls of the handle. startTween() registers a
 * PropertyTween at once; prepare() reads its start values and show() writes the values in between.
 * Both look the target up anew and kill the tween if it is gone. The handle's methods check for an
 * empty handle and the phase before they touch the animation.
 */
#include "platform/tween/Tween.h"

#include "platform/tween/Tweens.h"

namespace game::tween {

namespace {

class PropertyTween : public Animation {
public:
    PropertyTween(Object* target, double seconds, std::vector<PropertyChange> changes)
        : Animation(target, seconds, Ease::QuadOut), _changes(std::move(changes)) {}

    bool isOfUse() const override { return target() != nullptr; }

private:
    void prepare() override {
        // This reference keeps the target alive while its getters run.
        const Ref<Object> object = target();
        if (!object) {
            kill();
            return;
        }
        for (PropertyChange& change : _changes) {
            change.from = change.access.read(*object);
        }
    }

    // From 20 to 100, progress 0.25 writes 40; progress above 1 writes beyond the target value.
    void show(int, double progress, Events) override {
        const Ref<Object> object = target();
        if (!object) {
            kill();
            return;
        }
        for (const PropertyChange& change : _changes) {
            // At its end exactly what was asked for.
            const double value = progress == 1 ? change.to : change.from + (change.to - change.from) * progress;
            change.access.write(*object, value);
            // A setter may kill this very tween; the remaining properties then stay as they are.
            if (phase() == Phase::Killed) {
                return;
            }
        }
    }

    void showStart() override { show(0, 0, Events::Silent); }

    std::vector<PropertyChange> _changes;
};

}  // namespace

Tween startTween(Object* target, double seconds, std::vector<PropertyChange> changes) {
    if (!target) {
        return {};
    }
    const auto animation = std::make_shared<PropertyTween>(target, seconds, std::move(changes));
    Tweens::start(animation);
    return Tween(animation);
}

void Tween::play() {
    // A ticket is given on joining a track, so a second play(), or one on an inserted part, does
    // nothing.
    if (_animation && _animation->ticket == 0 && _animation->phase() == Animation::Phase::Waiting) {
        Tweens::start(_animation);
    }
}

void Tween::restart() {
    if (!_animation || _animation->phase() == Animation::Phase::Killed) {
        return;
    }
    // Setters called by the rewind may destroy this handle; the copy keeps the animation.
    const Ref<Animation> animation = _animation;
    animation->rewind();
    // It now runs by itself: start() gives it a new ticket, which invalidates its entry in a
    // timeline.
    animation->isPart = false;
    Tweens::start(animation);
    // Skips the delay: at time 10 with a delay of 2 it counts as started at 8 and begins at 10.
    animation->startedAt -= animation->delay;
}

void Tween::kill() {
    // It may hold the last reference to the object that this handle is part of.
    if (const Ref<Animation> animation = _animation) {
        animation->kill();
    }
}

void Tween::renderAt(double seconds, bool withEvents) {
    const Ref<Animation> animation = _animation;
    if (!animation || !animation->isAtWork()) {
        return;
    }
    const Events events = withEvents ? Events::Told : Events::Silent;
    if (animation->phase() == Animation::Phase::Waiting) {
        animation->begin(events);
    }
    // Beginning may already have killed it, for example because its target is gone.
    if (animation->phase() != Animation::Phase::Running) {
        return;
    }
    if (!animation->isPart) {
        // Lets later updates go on from here: at time 10 with a delay of 1, jumping to 0.5 sets
        // 8.5. Done before moveTo(), whose callbacks may restart the tween. A part keeps its place
        // in its timeline.
        animation->startedAt = Tweens::time() - animation->delay - seconds;
    }
    animation->moveTo(seconds, events);
}

void Tween::finish() {
    renderAt(totalTime(), true);
}

}  // namespace game::tween
