#pragma once

#include <string>

#include "display/tree/DisplayObject.h"
#include "platform/context/AppContext.h"

namespace game::shell {

/// What lower modules need of the preloader, which starts the game and owns it.
class IPreloader {
public:
    /// Null while no preloader exists.
    static IPreloader* getInstance() { return context::AppContext::find<IPreloader>(); }

    /// Whether the application object exists yet; before that there is nothing to restart.
    virtual bool hasApplication() const = 0;

    /// Covers the game with a text, for errors that no dialog can show. All that the player can do then is quit.
    virtual void showNativeError(const std::string& text) = 0;

    // For the code that loads the first screen.

    /// In percent.
    virtual void updateProgress(double percent) = 0;
    virtual double currentProgress() const = 0;
    /// Removes the loading screen once the first screen is ready.
    virtual void complete() = 0;
    /// Hands the loading screen's picture over to the screen that keeps showing it. Null if it was already removed.
    virtual Ref<display::DisplayObject> removeAndGetContainer() { return nullptr; }
    /// Tells the watchdog that loading has made progress.
    virtual void reserStateStackTimer() = 0;
    /// Stops the watchdog.
    virtual void cancelStateStackCheck() = 0;

protected:
    ~IPreloader() = default;
};

}  // namespace game::shell
