// The farm as it is seen and touched. From the bottom: the ground, roads, buildings, the object that is being moved,
// debug drawings, fog, and the overlays of buildings. Touches go to the field's current tool.
#pragma once

#include <vector>

#include "farm/field/fog/FogLayer.h"
#include "farm/field/iso/RoadLayer.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/field/objects/selectors.h"
#include "farm/field/overlays/BoostHintUIHelper.h"
#include "farm/field/overlays/LockedToolTipHelper.h"
#include "farm/field/overlays/UILayer.h"
#include "farm/field/tools/BaseTool.h"
#include "platform/base/SharedHold.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

class BuilderState;
class IsoDebugLayer;
class MetaBackHD;
class MetaCharacter;

struct MoveCharacterOptions {
    bool immidiately = false;  ///< also during another walk
    bool isTeleport = false;
    bool checkRadius = false;  ///< only to a cell within the character's radius
};

class BuilderField : public display::Sprite, public tween::IAnimatable {
public:
    static constexpr float FIELD_WIDTH = 4096;
    static constexpr float FIELD_HEIGHT = 3072;
    /// Where the iso layers have their origin.
    static constexpr Point ISO_POSITION{2000, 340};
    static constexpr std::string_view DEFAULT_CHARACTER = "dider";

    /// Null unless the farm is the current state, and is built.
    static BuilderField* instance();

    explicit BuilderField(BuilderState& state) : _state(state) {}
    void construct() override;
    void dispose() override;

    BuilderState& state() const { return _state; }
    /// Dispatches the field's FarmGameEvents.
    events::EventDispatcher& events() const { return *_events; }
    /// Dispatches a FarmGameEvent there, with the object as its data.
    void announce(const char* type, BuilderObjectBase* object = nullptr) const;

    /// The state calls these two: when the field is in its camera, and when all objects stand.
    void setScroll(const Ref<ui::UIScrollController>& scroll);
    void initComplete();
    bool initialized() const { return _initialized; }

    IsoField& getBuildingLayer() const { return *_buildingLayer; }
    IsoField& getBuildLayer() const { return *_buildLayer; }
    RoadLayer& getRoadLayer() const { return *_roadsLayer; }
    IsoDebugLayer& debugLayer() const { return *_debugLayer; }
    FogLayer& fogLayer() const { return *_fog; }
    UILayer& uiLayer() const { return *_uiLayer; }
    BoostHintUIHelper& buildingUIHelper() { return _buildingUIHelper; }
    LockedToolTipHelper& lockedToolTip() const { return *_lockedToolTip; }
    void showUI();
    void hideUI();

    // Objects. "The first" is always the one that was added first; a lookup without a result gives null.

    /// Throws std::logic_error if an object with the same record is there.
    void addObject(const Ref<BuilderObjectBase>& object);
    /// Doesn't dispose it. Does nothing for an object that isn't there.
    void removeObject(BuilderObjectBase& object);
    /// Gives the field its default tool, and removes all objects.
    void clearField();
    const std::vector<Ref<BuilderObjectBase>>& allObjects() const { return _allObjects; }

    /// By the record to which the id belongs, since its text changes when the server confirms a new entity.
    Ref<BuilderObjectBase> getObjectById(const FarmBuildingID& id) const;
    Ref<BuilderObjectBase> getObject(const IFieldObjectSelector& selector) const;
    template <class T>
    Ref<T> getObjectAs(const IFieldObjectSelector& selector) const {
        return std::dynamic_pointer_cast<T>(getObject(selector));
    }
    std::vector<Ref<BuilderObjectBase>> selectObjects(const IFieldObjectSelector& selector) const;
    /// The topmost object whose footprint contains the iso point, and the topmost that a tap there selects.
    Ref<BuilderObjectBase> getObjectAt(Point iso) const;
    Ref<BuilderObjectBase> getObjectAtClick(Point iso) const;
    /// Whether the footprint of an object that isn't on the field is free.
    bool canPlaceObject(const BuilderObjectBase& object) const;

    /// Ticks all objects. This happens by itself twice a second, until stopTicking().
    void tick();
    void stopTicking() { leaveJuggler(); }
    void advanceTime(float time) override;

    // Places.

    /// Whether a point, in the building layer's coordinates or in tiles, is free of fog.
    static bool isRevealed(Point local);
    static bool isRevealedIso(Point iso) { return isRevealed(IsoField::isoToLocal(iso)); }
    Point getCenterIsoPoint() const;

    // Tools and the selection.

    void setTool(Ref<BaseTool> tool);
    void setDefaultTool();
    const Ref<BaseTool>& getCurrentTool() const { return _currentTool; }
    /// Whether the player drags a tool over the beds. A dialog, a speech or the style chooser would take it away.
    bool isToolInUse() const { return _currentTool && _currentTool->isGlobal(); }
    /// The field ignores touches until the Hold ends.
    Hold disableTouchField();
    /// Until the Hold ends, every tap on the field goes to this building, also where another one or its button lies.
    Hold giveTapsTo(const Ref<BuildingBase>& building);
    /// The object that a tap at the iso point selects now.
    Ref<BuilderObjectBase> getObjectForTap(Point iso) const;

    /// Closes the panels of the previous selection, and tells that onClickedOutside(). Null selects nothing.
    void setSelected(const Ref<BuilderObjectBase>& object);
    /// Null also when the object has left the field.
    Ref<BuilderObjectBase> lastSelectedObject() const { return ifOnField(_lastSelected); }
    void setLastSelectedObject(const Ref<BuilderObjectBase>& object);
    Ref<BuilderObjectBase> lastHighlightedObject() const { return ifOnField(_lastHighlighted); }
    /// Moves the arrow to this object: the previous one loses it.
    void setLastHighlightedObject(const Ref<BuilderObjectBase>& object);

    // Characters, by their names. One with the plain tag "character" stands in for any that is missing.

    Ref<MetaCharacter> getCharacter(std::string_view name) const;
    Ref<MetaCharacter> getOrCreateCharacter(std::string_view name);
    /// Sends a character, or with null the heroine, to the road cell that is nearest to the iso point. Returns the
    /// character, or null if that cell is under fog.
    Ref<MetaCharacter> moveCharacter(Ref<MetaCharacter> character, Point iso, MoveCharacterOptions options = {});

    /// For the developers' console: what all buildings draw over themselves.
    DebugOverlays debugOverlays() const { return _debugOverlays; }
    void setDebugOverlays(DebugOverlays overlays);

private:
    static Ref<BuilderObjectBase> ifOnField(const Weak<BuilderObjectBase>& object);
    IsoField& layerFor(const BuilderObjectBase& object) const;
    void onTouch(display::TouchEvent& event);
    void onTouchUI(display::TouchEvent& event);

    BuilderState& _state;
    const Ref<events::EventDispatcher> _events = make<events::EventDispatcher>();
    Ref<MetaBackHD> _back;
    Ref<RoadLayer> _roadsLayer;
    Ref<IsoField> _buildingLayer;
    Ref<IsoField> _buildLayer;
    Ref<IsoDebugLayer> _debugLayer;
    Ref<FogLayer> _fog;
    Ref<UILayer> _uiLayer;

    std::vector<Ref<BuilderObjectBase>> _allObjects;
    Weak<BuilderObjectBase> _lastSelected;
    Weak<BuilderObjectBase> _lastHighlighted;
    BoostHintUIHelper _buildingUIHelper{20};
    const Ref<LockedToolTipHelper> _lockedToolTip = make<LockedToolTipHelper>();
    DebugOverlays _debugOverlays;
    float _timer = 0;
    bool _initialized = false;

    Ref<BaseTool> _currentTool;
    Hold _hearingTouches;
    Point _startTouchPoint;
    SharedHold _touchLock;
    Weak<BuildingBase> _tapTaker;
};

}  // namespace game::farm
