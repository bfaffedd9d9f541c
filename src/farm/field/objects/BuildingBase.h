#pragma once

#include <functional>
#include <vector>

#include "farm/field/iso/IsoClickZone.h"
#include "farm/field/objects/BuilderObjectBase.h"
#include "farm/field/overlays/BaseObjectUI.h"
#include "farm/field/scaffolds/DiderScaffoldController.h"
#include "farm/field/views/BaseObjectView.h"
#include "net/Method.h"
#include "platform/events/Event.h"

namespace game::farm {

class BuilderState;

/// What is drawn over buildings to debug them.
struct DebugOverlays {
    bool bounds = false;
    bool cells = false;
    bool clickZone = false;
};

/// An object with a view, overlays and, while it is being built, a scaffold. Building it from a placeholder and
/// upgrading it are the same thing:
///
///     uiUpgradeClick -> a dialog -> startBuild -> the camera's scene -> a speech -> "build.start"
///     the countdown, or a boost -> uiUpgradeClick -> finishBuild -> the scaffold falls -> "build.finish"
///
/// From an action of the player to the answer of its command the building is locked, and ignores further actions.
class BuildingBase : public BuilderObjectBase {
public:
    explicit BuildingBase(Ref<FarmBuilding> record);
    void dispose() override;

    void added() override;
    void removed() override { destroyScaffold(); }
    void tick() override;
    void change() override;
    /// Does nothing on the timer of a construction.
    void onUIClicked() override;
    void recalculateIsoBounds() override;
    void toggleVisible(bool isInView) override;
    bool clickHitTest(Point iso) override { return clickable && _clickZone.check(iso); }

    // Its look.

    /// Each is null before the building is added, and the overlay also where it has none.
    BaseObjectView* view() const { return _view.get(); }
    BaseObjectUI* getUI() const { return _ui.get(); }
    /// The view calls this when its picture is there, or has another size.
    virtual void viewUpdated();
    void toggleUIVisible(bool visible) const;
    /// Where collected rewards fly from.
    display::DisplayObject& collectBoundsObject();
    /// Lets a building move the camera to itself in its own way, and return true.
    virtual bool scrollToBuilding() { return false; }
    void setDebugOverlays(DebugOverlays overlays);

    // Building and upgrading.

    /// Whether it waits for an answer, or is no longer on a farm.
    bool isLocked() const { return lockedClick || _apiLocked || disposed() || !builderField(); }
    /// Does what the upgrade button means now. Returns whether that is to offer the upgrade.
    virtual bool uiUpgradeClick();
    /// Tells the player which farm level opens the next level of the building.
    void showRequiredFarmLevel() const;
    virtual void startBuild();
    /// For UpgradeStartScanario: the camera has arrived.
    void upgradeStartScenarioComplete();
    /// Ends the wait for coins; in a tutorial for nothing. Returns false if it is over already or the coins are
    /// lacking.
    bool uiBoostBuild(bool tutorial = false);
    /// Shortens the wait with a booster from the inventory. Returns false while the building is locked, or while
    /// another one waits for its booster.
    bool useBoostBuild(const std::string& resourceName);
    virtual void finishBuild();

    /// The sides along which its scaffold stands, relative to the building, and further pieces.
    virtual std::vector<BorderPathItem> getUpgradeFencePath() const;
    virtual std::vector<ExtraItem> getUpgradeExtraItems() const;

protected:
    virtual Ref<BaseObjectView> createView();
    virtual Ref<BaseObjectUI> createUI() { return nullptr; }
    virtual void playBuildSound();
    virtual Ref<net::Method> createFinishCommand() const;
    virtual void finishBuildInternal();
    virtual void showFinishRewards();

    void onUpgradeFinished() override;
    void updateImage() override;
    void initUI();
    void disposeUI();
    void destroyScaffold();
    static void playSound(const std::string& id);

    /// Null once the farm is left.
    BuilderState* builderState() const;
    void lock() { lockedClick = _apiLocked = true; }
    void unlock() { lockedClick = _apiLocked = false; }
    /// Sends the command, and keeps the building locked until that is answered or refused. Then it ticks, and calls one
    /// of the two, also when the building has been replaced or the farm has been left meanwhile.
    void send(const Ref<net::Method>& command, std::function<void()> onSuccess = {},
              std::function<void()> onFailure = {});
    /// Whether such a command of any building waits to be answered. Until then the inventory has the booster still.
    static bool isBoosterInUse(const net::Method& command);

    IsoClickZone _clickZone{*this};

private:
    /// Makes the scaffold that the parameter "scaffold" names, unless the building has one already.
    void createScaffold(bool animate);
    void onScaffoldFallen();
    void speechCompleteHandler(events::Event& event);
    void sendBuldStart();
    void boostBuild(int multiplier, bool tutorial);
    void dispatchBoosted() const;
    void updateDebugOverlays();

    Ref<BaseObjectView> _view;
    Ref<BaseObjectUI> _ui;
    Ref<display::DisplayObject> _display;
    Rectangle _displayBounds{0, 0, 1, 1};
    std::vector<Hold> _awaitingSpeech;
    Ref<DiderScaffoldController> _scaffold;
    /// The player has finished the construction, and its command waits for the scaffold to fall.
    bool _isFinishPending = false;
    bool _apiLocked = false;
    DebugOverlays _debug;
    std::vector<Ref<display::DisplayObject>> _debugViews;
};

/// The data of FarmGameEvent::FIELD_RESOURCE_COLLECT.
struct ResourceCollectData : Object {
    ResourceCollectData(Ref<BuildingBase> building, std::vector<player::RewardData> gains)
        : entity(std::move(building)), rewards(std::move(gains)) {}

    Ref<BuildingBase> entity;
    std::vector<player::RewardData> rewards;
};

}  // namespace game::farm
