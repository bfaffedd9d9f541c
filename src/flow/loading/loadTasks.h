// The tasks that a state can name in its createLoadTasks().
#pragma once

#include "flow/loading/AbstractLoadTask.h"

namespace game::flow {

/// The base of the tasks that wait for a resource loader.
class ResourceTask : public AbstractLoadTask {
protected:
    /// Starts the loader, and completes with it; at once if it is null or has finished.
    void waitFor(const Ref<assets::CoreResourceLoader>& loader, const char* analyticsEvent);
};

class LoadLanguage : public ResourceTask {
    double percents() const override { return 0.05; }
    bool needLoad() const override;
    void loadInternal() override;
};

/// Waits for a handshake that is under way, as after another login.
class LoadScenario : public AbstractLoadTask {
    bool needLoad() const override;
    void loadInternal() override;
};

/// Loads the libraries that all screens need.
class LoadAdditionalData : public ResourceTask {
    double percents() const override { return 0.3; }
    bool needLoad() const override;
    void loadInternal() override;
};

/// Runs GameState::loadServerData().
class LoadServerData : public AbstractLoadTask {
    bool needLoad() const override { return state().needLoadServerData(); }
    void loadInternal() override;
};

/// Runs GameState::lockStateAssets().
class LoadLockStateAssets : public AbstractLoadTask {
    void loadInternal() override;
};

/// Runs GameState::load().
class LoadStaticData : public ResourceTask {
    double percents() const override { return 0.3; }
    bool needLoad() const override { return state().needLoad(); }
    void loadInternal() override { waitFor(state().load(), "PreloaderTaskLoadStaticData"); }
};

// The board's graphics, which stay loaded from the first level on.

/// Loads the library "GFX".
class LoadEffectsAtlasCore : public ResourceTask {
    double percents() const override { return 0.3; }
    bool needLoad() const override;
    void loadInternal() override;
};

/// Adds the board's StoneAssets to the application's context. Damaged graphics are a fatal error.
class LoadStoneAssets : public AbstractLoadTask {
    double percents() const override { return 0.05; }
    bool needLoad() const override;
    void loadInternal() override;
};

/// Fills the pool of the stones' and the effects' armatures, a few in each frame.
class WarmUpArmaturePool : public AbstractLoadTask {
    double percents() const override { return 0.4; }
    bool needLoad() const override;
    void loadInternal() override;
    void warmUpNext();
};

/// Gives the friends' photos to the board.
class PrepareFriendStoneAssets : public AbstractLoadTask {
    void loadInternal() override;
};

// Comics.

/// The base of the tasks that show a comic over the load view.
class ComixTask : public AbstractLoadTask {
protected:
    void showComix(const match3::ComixDialogData& comic, const char* analyticsEvent);
};

/// Shows GameState::comixData(), once on each device.
class LoadShowComix : public ComixTask {
    void loadInternal() override;
};

/// Shows the comic that follows the level just won, once in each run.
class LevelEndShowComix : public ComixTask {
    bool needLoad() const override;
    void loadInternal() override;
};

}  // namespace game::flow
