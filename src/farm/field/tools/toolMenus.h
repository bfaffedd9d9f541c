// The rows of round buttons that belong to the tools which rearrange the farm.
#pragma once

#include "farm/model/config/BuildingDO.h"
#include "ui/elements/UIButton.h"
#include "ui/templates/UIOrientation.h"

namespace game::farm {

/// A row of buttons at the foot of the screen.
class BaseToolUI : public ui::UIOrientation {
public:
    /// Moves the row just below a point of its parent, until the window changes.
    void moveToScreenCoords(Point point);

protected:
    void build(std::string templateName);
    void onPostResize(int width, int height) override;
    /// The callback is read at each click, so it may be set later.
    void setUpButton(ui::UIButton& button, float x, const Delegate<void()>& callback);
};

/// The buttons to confirm, rotate and cancel. A road has no button to rotate.
class BuildToolUI : public BaseToolUI {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit BuildToolUI(const BuildingDO& entity) : _isRoad(entity.type == EntityType::TYPE_ROAD) {}
    void construct() override;

    Delegate<void()> onOk;
    Delegate<void()> onRotate;
    Delegate<void()> onCancel;

private:
    bool _isRoad;
    ui::UIButton* _okButton = nullptr;
    ui::UIButton* _rotateButton = nullptr;
    ui::UIButton* _cancelButton = nullptr;
};

using MoveToolUI = BuildToolUI;

class SelectToolUI : public BaseToolUI {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

    Delegate<void()> onMove;
    Delegate<void()> onDestroy;

private:
    ui::UIButton* _moveButton = nullptr;
    ui::UIButton* _destroyButton = nullptr;
};

}  // namespace game::farm
