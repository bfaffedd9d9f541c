#pragma once

#include <optional>
#include <string>
#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

class SingleTextTooltip;

struct InactiveHintParams {
    /// `fromPoint` is in the coordinates of the first, the other points in those of the second. Null means the stage.
    Ref<display::DisplayObject> dragFrom = nullptr;
    Ref<display::DisplayObject> dragTo = nullptr;
    Point fromPoint = {};
    Point toPoint = {};
    /// Without a text there is no bubble; without a position it stands where the drag ends.
    std::string hintText = {};
    std::optional<Point> hintPosition = {};
    /// They travel with the hand. The caller adds them to the hint's root container.
    std::vector<Ref<display::DisplayObject>> movedObjects = {};
};

/// The hint for an idle player: a hand that taps something, drags it to a target and fades, three times.
class DovizudivInactiveHint : public events::EventDispatcher {
public:
    /// The tap has played, and the drag begins; the hand has faded after a drag.
    static constexpr const char* TAP_COMPLETE = "tapComplete";
    static constexpr const char* MOVE_COMPLETE = "moveComplete";

    /// The hand and the bubble are added to the root container. A limit of 0 allows any number of shows.
    explicit DovizudivInactiveHint(display::DisplayObjectContainer& root, int showLimit = 0)
        : _rootDisplayObject(refTo(&root)), _showLimit(showLimit) {}
    /// Ends the show, and frees the hand and the bubble for good.
    void dispose() override;

    bool canShow() const { return !_isActive && !_isDestroyed && (_showLimit == 0 || _showedTimesCount < _showLimit); }
    /// Does nothing during a show.
    void showDragDrop(InactiveHintParams params);
    /// Shows only the bubble, at a point of the root container; with `up` below it.
    void showTextBubble(const std::string& hintText, Point targetPoint, bool up = false);
    void hide();
    /// Lets the running drag end first.
    void hideInNextCycle();
    /// Restarts a running show for a new layout, which counts against the limit.
    void resize();

private:
    void tapOnSource();
    void dragToTarget();
    void fade();
    void endCycle();
    void movedObjectsVisible(bool visible) const;

    Weak<display::DisplayObjectContainer> _rootDisplayObject;
    Ref<animation::SkeletalAnimationClip> _armatureObj;
    Ref<SingleTextTooltip> _messageTooltip;
    bool _tipPointsUp = false;
    InactiveHintParams _params;
    Point _rootPointFrom;
    Point _rootPointTo;
    int _showLimit;
    int _showedTimesCount = 0;
    int _repeatsRemain = 0;
    bool _isActive = false;
    bool _isDestroyed = false;
};

}  // namespace game::farm
