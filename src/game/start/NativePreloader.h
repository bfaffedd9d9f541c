#pragma once

#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"
#include "player/M3Repository.h"
#include "services/device/AndroidRotationLockUtil.h"

namespace game::app {

/// The game's own place in the engine. It begins with the game's scene, ends with it, and tells its subclass of what
/// happens to the machine meanwhile. It owns the application's context, and so whatever lives for the run.
class NativePreloader : public engine::Component {
public:
    explicit NativePreloader(int designWidth)
        : _repository(_context.add<player::M3Repository, shell::Repository>(designWidth).get()) {}

    /// Throws std::runtime_error if a resource needed to start is missing, or if there is no access to what the player
    /// has saved.
    void construct() override;
    void dispose() override;
    void update() override;
    void onQuit() override { onExit(); }

protected:
    /// Continues the start.
    virtual void initialize() = 0;
    /// Called when the screen's size, shape or safe area has changed, and before the first frame.
    virtual void resize() = 0;
    /// Whether key presses are handled yet.
    virtual bool keysEnabled() const = 0;
    virtual void onApplicationPause(bool paused) = 0;
    virtual void onExit() = 0;

    void resizeApp();

    context::AppContext _context;
    shell::Repository* const _repository;

private:
    struct Shape {
        int width = 0;
        int height = 0;
        engine::Insets covered;

        friend bool operator==(const Shape&, const Shape&) = default;
    };

    void followScreen();
    void dispatchKeys() const;
    void followPauses();
    /// Called at the start, and on each return from a pause.
    void onActivate();

    Hold _hearingErrors;
    services::AndroidRotationLockUtil _rotationLock;
    Shape _shape;
    bool _gamePaused = false;
    bool _isBehind = false;  // another window has the focus
};

}  // namespace game::app
