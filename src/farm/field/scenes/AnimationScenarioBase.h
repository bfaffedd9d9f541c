#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "display/tree/EventDispatcher.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"
#include "platform/geom/Rectangle.h"
#include "platform/tween/Tween.h"

namespace game::farm {

class BuilderState;
class BuildingBase;

/// A scripted scene on the farm, which the AnimationScenarioManager plays once: queued, started, aborted. A scene ends
/// itself with abortAndDelete().
///
/// Whatever a scene takes through on(), after() and hold() is given back when it ends, however it ends.
class AnimationScenarioBase : public Object {
public:
    // Called by the manager. Overrides of start() and abort() call the base first.

    virtual void tryStart();
    virtual void start();
    virtual void abort();

    /// Ends a scene that has started.
    void abortAndDelete();
    /// Withdraws a scene that has not.
    void cancelStart();

    bool started() const { return _started; }
    bool aborted() const { return _aborted; }

protected:
    /// There from the moment at which the scene is added.
    BuilderState& state() const { return *_state; }
    /// The application's shared dispatcher.
    static events::EventDispatcher& ed();

    void hold(Hold held) { _holds.push_back(std::move(held)); }
    void on(events::EventDispatcher& dispatcher, std::string_view type, std::function<void(events::Event&)> handler);
    template <class Event>
    void on(events::EventDispatcher& dispatcher, events::EventOf<Event> type,
            std::function<void(std::type_identity_t<Event>&)> handler) {
        hold(dispatcher.listen(type, events::ListenerOf<Event>::closure(this, whileRunning(std::move(handler)))));
    }
    void on(display::EventDispatcher& dispatcher, display::EventType type,
            std::function<void(display::Event&)> handler);
    tween::Tween after(double seconds, std::function<void()> step);

    /// Moves the camera to the building, or to its group, and calls onScrollComplete() when it has arrived or the time
    /// is up.
    void scrollToBuildng(BuildingBase& building, float animateDuration = 0.8F, float timeout = 1);
    virtual void onScrollComplete(bool /*hasArrived*/) {}
    bool isWaitingForScroll() const { return static_cast<bool>(_hearingScroll); }
    /// The bounds of all beds for a bed, and of the orchard for a tree or its fountain; none for other buildings.
    virtual std::optional<Rectangle> getBuildingBoundsForScrollTo(BuildingBase& building) const;

    /// Seconds from becoming active to start(); with 0 there is no delay.
    double delayedStart = 0.01;

private:
    friend class AnimationScenarioManager;

    template <class Event>
    std::function<void(Event&)> whileRunning(std::function<void(Event&)> handler) {
        return [this, handler = std::move(handler)](Event& event) {
            if (!_aborted) {
                const Ref<Object> keptAlive = shared_from_this();
                handler(event);
            }
        };
    }
    void endScrollWait();

    BuilderState* _state = nullptr;
    std::vector<Hold> _holds;
    Hold _hearingScroll;
    tween::Tween _scrollTimeout;
    bool _started = false;
    bool _aborted = false;
};

}  // namespace game::farm
