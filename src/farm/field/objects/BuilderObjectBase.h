#pragma once

#include <optional>
#include <string>

#include "farm/field/iso/IsoSprite.h"
#include "farm/model/config/BuildingDO.h"
#include "farm/model/user/FarmBuilding.h"
#include "platform/base/Hold.h"

namespace game::farm {

/// Anything that stands on the farm, with its record. It counts a running construction down, and can show a glow and a
/// pointing arrow.
///
/// When an upgrade gives the record another configuration, the farm replaces the object by a new one. So whoever keeps
/// an object keeps a Ref, and asks disposed(): a disposed object can still be read, and does nothing.
class BuilderObjectBase : public IsoSprite {
public:
    explicit BuilderObjectBase(Ref<FarmBuilding> data);
    void dispose() override;

    /// Shared with the FarmUser, which updates it in place.
    FarmBuilding& data() const { return *_data; }
    const FarmBuildingID& id() const { return _data->id; }
    const BuildingDO& info() const { return *_data->info; }
    /// The configuration that the object was made for.
    const BuildingDO& infoView() const { return _infoView; }
    /// The type of the FarmGameEvent that made it; empty for an object that was there when the farm opened.
    std::string createdFromEvent;

    // Its state.

    /// A placeholder that the server doesn't know.
    virtual bool isFake() const { return _data->fake; }
    virtual bool isUpgrading() const { return _data->upgradeInfo != nullptr; }
    virtual bool isBusy() const { return _data->upgradeInfo != nullptr; }
    /// The construction's time is over, and it waits for the player.
    virtual bool isJobFinished() const { return isBusy() && _timeRemain == 0; }
    /// Seconds, as of the last tick.
    int timeRemain() const { return _timeRemain; }
    virtual bool isContract() const { return false; }
    virtual bool canUpgrade() const { return !isFake() && !isBusy() && info().upgradeDO && isUpgradeRequirementMet(); }
    virtual bool isUpgradeRequirementMet() const;
    virtual bool availableFarmLevel() const;
    virtual bool isCompletedBuilding() const { return !info().construct(); }
    /// Whether walkers stop before it.
    virtual bool isBlocker() const { return false; }
    virtual bool isDecor() const { return false; }
    virtual bool handCursor() const { return true; }

    /// Called twice a second. Dispatches EN_COMPLETED when a countdown reaches 0.
    virtual void tick();
    /// The record has changed.
    virtual void change() { tick(); }

    // Its place.

    bool rotated() const { return _rotated; }
    void setRotated(bool rotated);
    void rotate() { setRotated(!_rotated); }
    /// Where its overlays and its arrow are anchored.
    virtual Point uiIso() const;
    virtual Point arrowIso() const { return uiIso(); }
    /// What the camera centres on, in the layer's coordinates.
    virtual Rectangle getObjectBounds(bool /*isIncludeAllGroup*/) { return bounds(); }

    // Touches, which the field's tool passes on.

    virtual void onClicked() { checkRemoveHighlight(); }
    /// A tap on one of its overlays.
    virtual void onUIClicked();
    virtual void onClickedOutside() {}
    virtual void onBegan();
    virtual void onEnd() { _timeBeganMs = 0; }
    virtual void onLongClicked() {}
    virtual bool isHolding() const { return false; }

    // Drawing attention.

    virtual void glowShow();
    virtual void glowHide();
    /// Shows an arrow over it, unless there is one.
    virtual void highlight(std::string_view reason, std::optional<Point> deltaPosition = {});
    virtual void removeHighlight();
    /// Empty without an arrow.
    const std::string& arrowReason() const { return _arrowReason; }

protected:
    virtual void onUpgradeFinished() {}
    /// The footprint or the picture has changed.
    virtual void updateImage() {}
    void checkRemoveHighlight();
    void updateArrowPosition() const;

    /// Server time at which the current touch began; 0 without one.
    double _timeBeganMs = 0;

private:
    void initIsoParams();

    Ref<FarmBuilding> _data;
    const BuildingDO& _infoView;
    int _timeRemain = 0;
    bool _rotated = false;
    Ref<display::Sprite> _arrowContaiter;
    std::string _arrowReason;
    Hold _arrowShown;
};

}  // namespace game::farm
