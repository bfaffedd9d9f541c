#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "services/sound/SoundExt.h"

namespace game::services {

/// Where the sound manager's sounds come from.
class ISoundLibrary {
public:
    virtual ~ISoundLibrary() = default;

    /// Called before each use: prepares the sound, provided that its archive is loaded.
    virtual void useSound(const std::string& id) = 0;
    /// Null if the sound isn't ready.
    virtual Ref<SoundExt> getSound(const std::string& id) = 0;

    /// The callback is called once when loading has finished, even if there is no such music.
    virtual void loadMusic(const std::string& id, Delegate<void()> loaded) = 0;
    virtual void unloadMusic(const std::string& id) = 0;
};

}  // namespace game::services
