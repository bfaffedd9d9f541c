#pragma once

#include <string>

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

protected:
    ~IPreloader() = default;
};

}  // namespace game::shell
