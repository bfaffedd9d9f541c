#pragma once

#include "farm/field/tools/BaseTool.h"
#include "farm/field/tools/toolMenus.h"

namespace game::farm {

/// Lifts an object off the field and lets the player drag it to a free place. However the tool ends, the object is back
/// on the field: where it was, unless the player has confirmed the new place. The server isn't told.
class MoveTool : public BaseTool {
public:
    explicit MoveTool(Ref<BuilderObjectBase> object);

    void init(BuilderField& field) override;
    void destroy() override;

    bool canDrag() const override { return _canDrag; }
    void processTouchBegan(Point point) override;
    void processTouchMove(Point point) override;
    void processTouchEnded(Point /*point*/) override { _canDrag = true; }

private:
    void onOkClick();
    void onRotateClick();
    void onCancelClick();

    Ref<BuilderObjectBase> _object;
    Ref<MoveToolUI> _ui;
    Point _initalIso;
    bool _rotated;
    bool _isConfirmed = false;
    bool _canDrag = false;
};

}  // namespace game::farm
