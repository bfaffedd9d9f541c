/*
 * Lays out the rows of buttons for rearranging the farm and ties each button to a delegate of its
 * row. A row's construct() calls build() first, because the button pointers bound in info() are
 * null until the template is there, and only then places and wires the buttons. Positions are
 * relative to the row's origin, which either the window's size or moveToScreenCoords() decides.
 */
#include "farm/field/tools/toolMenus.h"

#include "ui/elements/whenClicked.h"

namespace game::farm {

namespace {

constexpr float TOOL_BUTTON_SPACING = 108;

}  // namespace

void BaseToolUI::build(std::string templateName) {
    constexpr float SCALE = 0.7F;
    _scale = SCALE;
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates({.library = assets::CoreLoaderBase::UI, .socialLandscape = std::move(templateName)});
}

void BaseToolUI::onPostResize(int width, int height) {
    constexpr float MARGIN = 20;
    // A window of 1000 by 600 puts the origin at 500, 580.
    setX(static_cast<float>(width) / 2);
    setY(static_cast<float>(height) - MARGIN);
}

void BaseToolUI::moveToScreenCoords(Point point) {
    constexpr float GAP = 30;
    setX(point.x);
    setY(point.y + GAP);
}

void BaseToolUI::setUpButton(ui::UIButton& button, float x, const Delegate<void()>& callback) {
    button.setPosition(x, button.y());
    // The lambda holds a reference to the delegate, so the delegate has to live as long as the
    // button can be clicked. A member of the row does; a temporary would not.
    ui::whenClicked(this, &button, [&callback] { callback(); });
}

const ClassInfo& BuildToolUI::info() {
    static const ClassInfo info = ClassInfo::of<BuildToolUI, UIOrientation>("farm.BuildToolUI")
                                      .bind(&BuildToolUI::_okButton, "Tools.ButtonOk")
                                      .bind(&BuildToolUI::_rotateButton, "Tools.ButtonRotate")
                                      .bind(&BuildToolUI::_cancelButton, "Tools.ButtonCancel");
    return info;
}

void BuildToolUI::construct() {
    BaseToolUI::construct();
    build("BuildToolMenu");
    // Three buttons stand at -108, 0 and 108. For a road the outer two move in to -54 and 54,
    // which closes the gap of the hidden middle one.
    const float x = _isRoad ? TOOL_BUTTON_SPACING / 2 : TOOL_BUTTON_SPACING;
    setUpButton(*_okButton, -x, onOk);
    setUpButton(*_rotateButton, 0, onRotate);
    setUpButton(*_cancelButton, x, onCancel);
    _rotateButton->setVisible(!_isRoad);
}

const ClassInfo& SelectToolUI::info() {
    static const ClassInfo info = ClassInfo::of<SelectToolUI, UIOrientation>("farm.SelectToolUI")
                                      .bind(&SelectToolUI::_moveButton, "Tools.ButtonMove")
                                      .bind(&SelectToolUI::_destroyButton, "Tools.ButtonDestroy");
    return info;
}

void SelectToolUI::construct() {
    BaseToolUI::construct();
    build("SelectToolMenu");
    setUpButton(*_moveButton, -TOOL_BUTTON_SPACING / 2, onMove);
    setUpButton(*_destroyButton, TOOL_BUTTON_SPACING / 2, onDestroy);
}

}  // namespace game::farm
