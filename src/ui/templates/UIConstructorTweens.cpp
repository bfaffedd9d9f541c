// The animations of a UIConstructor: the keyframes in its layers' "tweenParams".
#include <algorithm>
#include <cmath>

#include "display/drawing/Scale9Image.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "ui/templates/UIConstructor.h"

namespace game::ui {

namespace {

/// A nine-slice image is scaled by its width and height, so that its corners keep their size.
tween::Changes<display::DisplayObject> changesOf(const Value& step, display::DisplayObject& target) {
    using namespace display;
    tween::Changes<DisplayObject> changes;
    const auto add = [&](const char* key, auto property, double factor = 1) {
        // A key that is missing or not a number adds no change, so the step leaves that property
        // as it is.
        if (step[key].isNumber()) {
            changes.add({property, step[key].asDouble() * factor});
        }
    };
    add("x", X);
    add("y", Y);
    add("rotation", ROTATION);
    add("alpha", ALPHA);
    if (const auto* sliced = dynamic_cast<Scale9Image*>(&target)) {
        // With a frame 100.6 wide, a scaleX of 1.5 becomes a width of 150, because the frame's
        // size is truncated first.
        add("scaleX", WIDTH, std::trunc(sliced->frameWidth()));
        add("scaleY", HEIGHT, std::trunc(sliced->frameHeight()));
    } else {
        add("scaleX", SCALE_X);
        add("scaleY", SCALE_Y);
    }
    return changes;
}

/// A dialog waits for its animations, so a damaged template must not make them endless.
double secondsOf(const Value& value) {
    constexpr double LONGEST = 600;
    return static_cast<float>(std::clamp(value.asDouble(), 0.0, LONGEST));
}

}  // namespace

double UIConstructor::tweenLayer(const TemplateLayer& layer, std::string_view animation, tween::Timeline& timeline,
                                 double addDelay) const {
    DisplayObject* const target = layer.path ? namedObject(*layer.path) : nullptr;
    if (!target || !layer.tweenParams.has(animation)) {
        return 0;
    }
    // Earlier tweens of the object would go on changing the same properties. This comes after the
    // check above, so a layer without this animation keeps its tweens.
    tween::Tweens::killTweensOf(target);
    double end = 0;
    for (const Value& step : layer.tweenParams[animation].items()) {
        const double delay = secondsOf(step["delay"]);
        const double duration = secondsOf(step["duration"]);
        tween::Changes<DisplayObject> changes = changesOf(step, *target);
        // A step that changes nothing is left out, and its duration doesn't lengthen the
        // animation.
        if (changes.list.empty()) {
            continue;
        }
        tween::Tween keyframe = tween::to(target, duration, std::move(changes));
        // Such a step is applied at once instead of joining the timeline. The pose therefore shows
        // even while addDelay is still running.
        if (delay == 0 && duration == 0) {
            keyframe.finish();  // the starting pose
        } else {
            timeline.insert(addDelay + delay, keyframe.ease(tween::Ease::Linear));
            // Steps may overlap, so the latest end counts: addDelay 0.5, delay 1 and duration 2
            // end at 3.5.
            end = std::max(end, addDelay + delay + duration);
        }
    }
    return end;
}

double UIConstructor::tweenLayers(Layers layers, std::string_view animation, tween::Timeline& timeline,
                                  double addDelay) {
    double end = 0;
    for (const TemplateLayer& layer : layers) {
        if (!layer.path || !_closedLayers.contains(*layer.path)) {
            end = std::max(end, tweenLayer(layer, animation, timeline, addDelay));
            // Children get the same addDelay as their parent, so both run side by side and the
            // result is the longest time, not a sum.
            end = std::max(end, tweenLayers(layer.layers, animation, timeline, addDelay));
        }
    }
    return end;
}

double UIConstructor::playTemplateTween(std::string_view animation) {
    killOldTimeline();
    _currentTimeLine = tween::Timeline::create();
    const double length = _currentTemplate ? tweenLayers(_currentTemplate->layers, animation, _currentTimeLine) : 0;
    // A length of 0 means that no step joined the timeline. Starting poses have been applied by
    // then, so there is nothing left to play.
    length == 0 ? killOldTimeline() : _currentTimeLine.play();
    return length;
}

double UIConstructor::playOpenTween() {
    return playTemplateTween("open");
}

double UIConstructor::playCloseTween() {
    // A pending repeat would otherwise call playTemplateTween() during the closing animation and
    // kill its timeline.
    tween::Delayed::killCallsTo(this, &UIConstructor::playIdleTweenAction);
    return playTemplateTween("close");
}

double UIConstructor::playIdleTween() {
    const double length = playTemplateTween("idle");
    // Without this check, a template that has no idle animation would keep calling itself with a
    // delay of 0.
    if (length != 0) {
        tween::Delayed::call(length, this, &UIConstructor::playIdleTweenAction);
    }
    return length;
}

void UIConstructor::killOldTimeline() {
    // The member is already empty when kill() runs.
    std::exchange(_currentTimeLine, {}).kill();
}

}  // namespace game::ui
