#pragma once

#include <vector>

#include "display/tree/Touch.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"

namespace game::display {

class Stage;

/// Runs the display list's part of each frame. The steps are isolated: one that throws doesn't keep the others from
/// running, so touches stay alive whatever else has failed.
class EnterFrameHelper : public engine::Component {
public:
    /// The pressure that marks a pointer above the screen.
    static constexpr float HOVER_PRESURE = 55555;

    explicit EnterFrameHelper(Stage* stage) : _stage(stage) {}

    void update() override;
    void lateUpdate() override;

private:
    void dispatchWheel() const;
    void gatherTouches();
    void gatherMouse();
    void updateTouch(const engine::TouchRecord& record);
    Touch* findTouch(int id) const;

    Stage* _stage;
    std::vector<Ref<Touch>> _currentTouches;  // in the order in which they began
    bool _down = false;
    engine::Vec2 _lastMousePosition;
};

}  // namespace game::display
