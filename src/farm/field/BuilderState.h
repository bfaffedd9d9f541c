#pragma once

#include "farm/field/BuilderField.h"
#include "farm/field/objects/BuildingsFactory.h"
#include "farm/field/scenes/AnimationScenarioManager.h"
#include "farm/model/market/MarketManager.h"
#include "flow/GameState.h"
#include "ui/scroll/UIScrollZoomController.h"
#include "ui/templates/StateUI.h"

namespace game::farm {

class MetagameBuildStylesMenu;
class MetagameMenu;
class MetagameTopMenu;

/// What the farm's objects, scenes and dialogs see of the farm's state: the field, its camera, its scenes and its
/// menus. The subclass loads the farm and fills the field.
class BuilderState : public flow::GameState {
public:
    /// Dispatched on the shared dispatcher before each move of the camera by code.
    static constexpr const char* FIELD_BEFORE_SCROLL = "fieldBeforeScroll";
    /// Also on the shared dispatcher: the farm has started; the player has been idle for a while, and is back.
    static constexpr const char* METAGAME_STARTED = "metagameStarted";
    static constexpr const char* GAMESTATE_INACTIVE = "gamestateInactive";
    static constexpr const char* GAMESTATE_ACTIVE = "gamestateActive";
    static constexpr float SCROLL_SECONDS = 0.8F;

    /// Null unless the farm is the current state, and is built. So also null while the next state loads.
    static BuilderState* instance();

    void initialize() override;
    void resize() override;
    /// Ends the flights of rewards first.
    void hide() override;
    /// Calls leave() once another state is asked for, or this one ends.
    void setActive(bool active) override;
    /// Removes the menus and the field.
    void stop() override;
    bool onEscapeButtonClicked() override { return true; }
    display::DisplayObjectContainer* container() const override { return _container.get(); }
    display::DisplayObjectContainer* uiContainer() const override { return ui(); }
    ui::StateUI* ui() const override;
    /// The menu, and the overlays of the buildings.
    void showUI() override;
    void hideUI() override;

    /// Each is null unless the state is initialized.
    MetagameMenu* getMenu() const { return _menu.get(); }
    MetagameTopMenu* getMenuTop() const { return _menuTop.get(); }
    MetagameBuildStylesMenu* getMenuBuildStyles() const { return _menuBuildStyles.get(); }

    /// Null unless the state is initialized; the next three must only be called then.
    BuilderField* getField() const { return _isoFeild.get(); }
    ui::UIScrollZoomController& scroll() const { return *_scroll; }
    AnimationScenarioManager& animations() const { return *_animations; }
    BuildingsFactory& factory() { return _factory; }

    /// Opens the dialog about the first of the requirements that is not met. Returns whether there is one.
    virtual bool showLockDialog(const player::GlobalRequirements& /*requirements*/) { return false; }

    // The camera. An animated move ends with the scroll's Event::COMPLETE; at once, if the camera is not active.

    void scrollToBuildng(BuilderObjectBase& building, bool animate = false, float seconds = SCROLL_SECONDS);
    void scrollToIsoCoords(Point iso, bool animate = false, float seconds = SCROLL_SECONDS);
    /// The point is in the building layer's coordinates.
    void scrollToFieldCoords(Point point, bool animate = false, float seconds = SCROLL_SECONDS);
    /// The place is an object's tag, or an iso point as "X:Y". Nothing moves for a tag that no object has.
    void scrollToPlace(std::string_view place, bool animate, float seconds = SCROLL_SECONDS);
    /// Moves just far enough to bring the building out from under the panels.
    virtual void scrollBuildingOnBounds(BuilderObjectBase& /*building*/) {}
    void scrollZoom(float zoom, bool animate = false, float seconds = SCROLL_SECONDS);
    /// Converts a point of the building layer into the coordinates of the camera's content.
    static Point isoLayerToScroll(Point point) { return point + BuilderField::ISO_POSITION; }
    void activateScroll();
    void deactivateScroll(int reasonDebugCode);

protected:
    /// The farm stays visible while the next state loads, but from now on nothing begins there by itself: its scenes
    /// end, and its objects aren't ticked any more. May be called twice.
    virtual void leave();

private:
    void initUI();

    const Ref<display::Sprite> _container = make<display::Sprite>();
    Ref<AnimationScenarioManager> _animations;
    Ref<BuilderField> _isoFeild;
    Ref<MarketManager> _marketManager;
    Ref<ui::UIScrollZoomController> _scroll;
    BuildingsFactory _factory;
    Ref<MetagameMenu> _menu;
    Ref<MetagameTopMenu> _menuTop;
    Ref<MetagameBuildStylesMenu> _menuBuildStyles;
};

}  // namespace game::farm
