// The map: one location with its road of levels, from which every level is started and to which it returns.
//
//     MapState            loads and builds the screen, and keeps touches away until the entry sequence has ended
//     MapEntrySequence    shows what the last level has changed
//     StateDialogsHelper  then queues the dialogs that are due, and LevelStarter the start dialog of the next level
//     MapCamera, MapAvatars, processLocationClick    what is seen, who stands where, and what a tap does
#pragma once

#include <optional>
#include <vector>

#include "flow/GameState.h"
#include "flow/ISlidingMap.h"
#include "screens/map/MapCamera.h"
#include "shell/states/StateIds.h"
#include "ui/dialogs/BlockerManager.h"

namespace game::screens {

class MainCharacterLayer;
class MapAvatars;
class MapEntrySequence;
class MapMenu;
class RewardHighlighter;

/// Shows the location that its GameStateData names; the player's last one, if that doesn't exist.
class MapState : public flow::GameState, public flow::ISlidingMap {
public:
    static constexpr const char* CHANNEL = "MapState";

    std::string_view stateName() const override { return shell::StateIds::MAP; }

    void initilizeLoad() override;
    void createLoadTasks(flow::UltimateStateLoader& loader) override;
    bool needLoad() const override;
    Ref<assets::CoreResourceLoader> load() override;
    void lockStateAssets() override;
    void unlockStateAssets() override;

    void initialize() override;
    void show() override;
    void start() override;
    /// A map that becomes inactive ends its entry sequence, and opens no more dialogs by itself.
    void setActive(bool active) override;
    void resize() override;
    void stop() override;

    void showUI() override;
    void hideUI() override;
    void restartAfterSync() override;
    /// On a phone it leads to the main menu, unless a lesson runs or the map is locked.
    bool onEscapeButtonClicked() override;
    float getStateInactiveTimeout() const override { return 180; }
    bool inactiveStateHandler() override { return true; }

    const Ref<const match3::LocationData>& location() const { return _stateData.location; }
    /// Goes on from the dialog that celebrates the shown location: to the last location, once the dialogs behind it are
    /// closed, or, from that one, to the notice that more levels will come.
    void onLocationCompleteClosed();
    /// Points out the levels of a location that still have stars to win; for another location, on a new map.
    void showEarnStars(const Ref<const match3::LocationData>& earnLocation);

    // These require an initialized state.

    Location& locationView() const { return *_view; }
    MapCamera& camera() { return *_camera; }
    MapMenu& menu() const { return *_menu; }
    /// The gate that leads from this location to its bonus location; null where there is none.
    display::DisplayObject* getBonusStateView(int locationId) const;

    display::DisplayObjectContainer* container() const override;
    display::DisplayObjectContainer* uiContainer() const override { return ui(); }
    ui::StateUI* ui() const override;
    display::DisplayObjectContainer& locationContainer() const override { return *_locationsContainer; }
    Rectangle stateBounds() const override { return _locationsContainer->getLocationBounds(); }
    void deactivateScroll() override { _locationsContainer->scrollController().deactivate(); }

private:
    void takeLevelResult() const;
    void buildScene();
    void listenToApplication();
    void lockClicks();
    void unlockCliks();

    void showDialogs();
    bool showMailboxTutorial();
    void tutorialMailboxUdpateView();
    void onPreviousLocationCompleteClosed();
    void leaveFinishedLocation(float milliseconds);

    void onMouseClickScenery(display::TouchEvent& event);
    void onDialogEvent(events::Event& event);
    void onMapScrolled(display::Event& event);
    void onEventCompleted(events::Event& event);
    void onUpdateAvatarsAfterSync(events::Event& event);
    void showUnlimitedExpiredHandler(events::Event& event);
    void updateTime(float milliseconds);
    void leaveEndedEvent(float milliseconds);

    Hold _artLock;

    Ref<LocationContainer> _locationsContainer;
    Ref<Location> _view;
    Ref<MapMenu> _menu;
    bool _isGateSignCovered = false;
    Ref<RewardHighlighter> _rewardHighlighter;
    Ref<MainCharacterLayer> _mainCharacterLayer;
    std::optional<MapCamera> _camera;
    Ref<MapAvatars> _avatars;
    Ref<MapEntrySequence> _entrySequence;

    std::optional<ui::Blocker> _sceneryClickBlocker;
    Hold _waitScreen;
    Hold _watchingChestEvent;
    Hold _leaving;
    std::vector<Hold> _listening;
};

}  // namespace game::screens
