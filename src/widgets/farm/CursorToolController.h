#pragma once

#include <optional>
#include <string>

#include "animation/SkeletalAnimationClip.h"
#include "display/tree/Sprite.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"

namespace game::widgets {

/// The picture that follows the finger while a seed, a sickle, a recipe or feed is dragged on the farm. There is one at
/// a time, and whoever shows it hides it again. Positions are points of the stage.
class CursorToolController : public Object {
public:
    /// On a phone the picture is shifted by this in x and y, so that the finger doesn't cover it.
    static constexpr float MOBILE_MARGIN = -25;

    static CursorToolController& getInstance() { return context::AppContext::getOrAdd<CursorToolController>(); }
    /// The armature of this name in the library "metaCommon", playing; null where there is none.
    static Ref<animation::SkeletalAnimationClip> createArmature(std::string_view name);

    /// Shows the armature of createArmature(), or nothing. Without a position it is off the screen until the next move.
    void setCursor(std::string_view name, std::optional<Point> position);
    void setCursorByUrl(const std::string& url, Point position);
    void setCursorView(const Ref<display::DisplayObject>& view, std::optional<Point> position);
    /// Disposes the picture. With `remember`, showLastCursor() can bring an armature back.
    void hideCursor(bool remember = false);
    void showLastCursor() { setCursor(std::string(_cursorName), {}); }

    /// Empty unless an armature is shown or remembered.
    const std::string& cursorName() const { return _cursorName; }
    /// Null while nothing is shown.
    display::DisplayObject* cursor() const { return _cursorContainer ? _cursorContainer->getChildAt(0) : nullptr; }

private:
    void moveTo(Point stagePoint) const;
    void touchHandler(display::TouchEvent& event);

    Ref<display::Sprite> _cursorContainer;
    std::string _cursorName;
    Hold _following;
};

}  // namespace game::widgets
