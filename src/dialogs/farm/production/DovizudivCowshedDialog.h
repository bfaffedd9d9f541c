#pragma once

#include <string>
#include <vector>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/UIButtonBuildingUpgrade.h"
#include "dialogs/farm/production/AnimalTile.h"
#include "farm/field/buildings/DiderCowshed.h"
#include "farm/field/overlays/DovizudivInactiveHint.h"
#include "farm/field/panels/MatagameInventoryPanel.h"

namespace game::player {
class TriggerEvent;
}

namespace game::dialogs {

/// The stalls of the animals that the player has, and of the next one for sale. The player feeds them by dragging the
/// feed across them, and collects their products with a tap.
///
/// Whatever feed is dragged, each animal eats its own. If the player has none of that, the drag passes over the animal.
/// It is offered for sale only if it is the dragged feed, or if the drag ends on the animal.
class DovizudivCowshedDialog : public DovizudivRequiredBaseDialog, public farm::IFlyTargetDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivCowshedDialog()
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupMetagameCowshed"), "cowshed_dialog",
                                      "CowshedDialog") {}

    void close() override;
    DisplayObject* getFlyTarget(const farm::FarmBuilding& animal) override;

private:
    void initialize() override;
    void completeTweenOpen() override;
    void onPostResize(int width, int height) override;
    void onDesrtoying() override { stop(); }
    void stop();
    Hold on(events::EventDispatcher& source, std::string_view type, std::function<void(events::Event&)> handler);

    void updateTiles();
    void addTile(const farm::BuildingDO& animal);
    void placeTiles(bool animate);
    void updateCounts();
    void chooseFeed();
    /// Null where no tile passes the test.
    AnimalTile* findTile(bool (AnimalTile::*test)() const) const;
    bool hasFirstAnimal() const { return !_tiles.empty() && _tiles.front()->haveFactory(); }
    void onEntitiesChanged();
    void openTasks();
    void onTrigger(player::TriggerEvent& event);
    void endTaskFlow();

    void touchHandler(display::TouchEvent& event);
    void feedClickHandler(Point stagePoint);
    void onTouchTile(const display::Touch* touch);
    void dragOver(AnimalTile& tile, const display::Touch& touch, bool isDropped);
    void stopFeed();
    void hideHints() const;
    void metagameStateInactiveHandler();

    // The arrow.
    bool needsArrow() const;
    AnimalTile* tileToPointAt() const;
    void highlightProduct();
    void arrowToAnimal(AnimalTile* tile);
    void arrowToFeed();
    void removeArrow();

    DisplayObjectContainer* _itemsContainer = nullptr;
    DisplayObject* _panelStars = nullptr;
    DisplayObject* _panelCoins = nullptr;
    ui::UIElement* _feedBlock = nullptr;
    widgets::MetagameIconConinater* _feedIcon = nullptr;
    UIButtonBuildingUpgrade* _buttonUpgrade = nullptr;

    Ref<farm::DiderCowshed> _cowshed;
    std::vector<const farm::BuildingDO*> _animalsFactoryDO;  // by name
    std::vector<Ref<AnimalTile>> _tiles;                     // of the first so many of them
    /// The animal whose feed the feed block shows, and the hand during a drag.
    AnimalTile* _feedTile = nullptr;
    bool _feeding = false;

    farm::BoostHintUIHelper _boostHintHelper{3};
    Ref<farm::DovizudivInactiveHint> _inactiveHint;
    Ref<DisplayObject> _armatureArrow;
    Hold _arrowShown;
    std::vector<Hold> _listening;
    /// What the dialog listens to while the main dialog shows the first animal's task.
    std::vector<Hold> _awaitingTask;
};

}  // namespace game::dialogs
