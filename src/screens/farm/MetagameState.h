#pragma once

#include <vector>

#include "farm/field/BuilderState.h"
#include "screens/farm/FarmAnnouncer.h"
#include "screens/farm/FarmLoader.h"
#include "shell/states/StateIds.h"

namespace game::screens {

/// The farm's screen. It fills the field with the player's entities, the empty slots and the scenery, and keeps it in
/// step with the FarmUser. Its FarmLoader fetches the farm and settles conflicts with the server's; its FarmAnnouncer
/// opens the dialogs about new levels, finds and completed tasks.
class MetagameState : public farm::BuilderState {
public:
    /// Null unless the farm is the current state.
    static MetagameState* instance() { return dynamic_cast<MetagameState*>(BuilderState::instance()); }

    std::string_view stateName() const override { return shell::StateIds::FARM; }
    void dispose() override;

    void createLoadTasks(flow::UltimateStateLoader& loader) override;
    bool needLoadServerData() const override { return true; }
    void loadServerData() override;
    void lockStateAssets() override;
    bool needLoad() const override { return true; }
    Ref<assets::CoreResourceLoader> load() override;
    std::optional<shell::GameStateData> getCancelStateData() const override;

    void initialize() override;
    void start() override;
    void stop() override;

    float getStateInactiveTimeout() const override;
    bool inactiveStateHandler() override;
    void inactiveCancelStateHandler() override;

    bool showLockDialog(const player::GlobalRequirements& requirements) override;
    void scrollBuildingOnBounds(farm::BuilderObjectBase& building) override;

protected:
    void leave() override;

private:
    using FieldObject = Ref<farm::BuilderObjectBase>;

    void initCamera();
    void fillField();
    void focusOnImportantBuilding();

    void onCloseClick(events::Event& event);
    void onEntityCreated(events::Event& event);
    void onEntityUpdated(events::Event& event);
    void onEntityRemoved(events::Event& event);
    void replaceObjects(const std::vector<FieldObject>& old, const events::Event& event);
    void disposeEntities();
    void addGlowHandler(events::Event& event);
    void removeGlowHandler(events::Event& /*event*/) { glowHideBuilding(); }
    void glowHideBuilding();

    Ref<FarmLoader> _loader;
    Ref<FarmAnnouncer> _announcer;
    std::vector<Hold> _listening;
    FieldObject _glowed;
    /// Removed from the field; disposed together a moment later.
    std::vector<FieldObject> _entitiesToDispose;
};

}  // namespace game::screens
