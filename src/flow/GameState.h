#pragma once

#include <optional>
#include <vector>

#include "assets/CoreResourceLoader.h"
#include "display/tree/DisplayObjectContainer.h"
#include "match3/levels/ComixDialogData.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"
#include "services/sound/SoundManager.h"
#include "shell/states/GameStateData.h"
#include "shell/states/IGameState.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/templates/StateUI.h"

namespace game::flow {

class UltimateStateLoader;

/// The base of the main menu, the map, a level and the farm. The StateManager builds a new state for every switch, by
/// the application's injector, and drives it in this order:
///
///     setData, initilizeLoad, createLoadTasks
///     the tasks: loadServerData, lockStateAssets, load
///     the old state's hide, unlockStateAssets and stop; then initialize
///     when the load view has gone: show, start
///
/// A load can be abandoned at any point. Such a state is never initialized or stopped; it only gets unlockStateAssets()
/// and dispose(), which every state gets in the end. A state is freed a frame later, so it may ask for its successor
/// from any of its own handlers.
class GameState : public events::EventDispatcher, public shell::IGameState {
public:
    // What a state dispatches on itself for the load tasks.
    static constexpr const char* COMPLETE_LOAD_SERVER_DATA = "completeLoadServerData";
    static constexpr const char* SHOW_COMPLETE = "show_complete";
    static constexpr const char* HIDE_COMPLETE = "hide_complete";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Cancels the state's tweens and delayed calls, and releases its assets.
    void dispose() override;

    // Loading.

    virtual void setData(const shell::GameStateData& data) { _stateData = data; }
    virtual void initilizeLoad() {}
    /// Adds the tasks that all states have; see loading/loadTasks.h.
    virtual void createLoadTasks(UltimateStateLoader& loader);

    virtual bool needLoadServerData() const { return false; }
    /// Has to dispatch COMPLETE_LOAD_SERVER_DATA, or to request another state.
    virtual void loadServerData() {}
    /// Calls lockAsset() for each library that the state needs.
    virtual void lockStateAssets() {}
    /// Releases what lockAsset() has locked.
    virtual void unlockStateAssets() { _lockedAssets.clear(); }
    virtual bool needLoad() const { return false; }
    /// Queues the state's libraries, and returns the loader to wait for; null if there is nothing to wait for.
    virtual Ref<assets::CoreResourceLoader> load() { return nullptr; }
    /// The comic that LoadShowComix shows before the state.
    virtual const match3::ComixDialogData& comixData() const { return match3::ComixDialogData::NONE; }
    /// Where to go when the load is cancelled; without an answer, back to the previous state.
    virtual std::optional<shell::GameStateData> getCancelStateData() const { return {}; }

    // Running.

    /// Builds what is seen.
    virtual void initialize();
    /// After an initialize() that has thrown: the state is neither resized nor stopped, because parts of it are
    /// missing.
    void markUnbuilt() { _initialized = false; }
    virtual void show();
    virtual void start();
    /// Has to dispatch HIDE_COMPLETE, as this implementation does at once.
    virtual void hide();
    /// Removes what is seen. Cancels the state's tweens and delayed calls.
    virtual void stop();
    virtual void resize() {}
    virtual void showUI() {}
    virtual void hideUI() {}
    /// A synchronisation has changed the player's levels or locations.
    virtual void restartAfterSync() {}

    bool initialized() const override { return _initialized; }
    bool active() const override { return _active; }
    virtual void setActive(bool active) { _active = active; }
    bool onEscapeButtonClicked() override { return false; }

    const shell::GameStateData& data() const { return _stateData; }
    /// The layer of the state's world, the container of its panels, and these panels; null where it has none.
    virtual display::DisplayObjectContainer* container() const { return nullptr; }
    virtual display::DisplayObjectContainer* uiContainer() const { return nullptr; }
    virtual ui::StateUI* ui() const { return nullptr; }

    // Requests. Those of a state that has been replaced are ignored.

    void requestState(std::string_view stateId, const shell::GameStateData& data = {});
    /// Like requestState(), but this state stays active until the switch.
    void requestReloadState(std::string_view stateId, const shell::GameStateData& data = {});
    /// For a state that finds while it loads that it can't start.
    void cancelLoadState();

protected:
    /// Keeps the library or texture of this name loaded until unlockStateAssets().
    void lockAsset(const std::string& name);

    ui::DialogManager* _dialogManager = nullptr;
    services::SoundManager* _soundManager = nullptr;
    events::EventDispatcher* _ed = nullptr;  ///< the application's shared dispatcher
    shell::GameStateData _stateData;

private:
    std::vector<Hold> _lockedAssets;
    bool _initialized = false;
    bool _active = false;
};

}  // namespace game::flow
