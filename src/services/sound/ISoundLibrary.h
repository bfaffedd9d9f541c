#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "services/sound/SoundExt.h"

namespace game::services {

/// Where the sound manager's sounds come from.
class ISoundLibrary {
public:
    virtual ~ISoundLibrary() = default;

    /// Said before each use: has the sound ready, as far as the archive that it is in is loaded.
    virtual void useSound(const std::string& id) = 0;
    /// Null where it isn't ready.
    virtual Ref<SoundExt> getSound(const std::string& id) = 0;

    /// The callback is told once, when loading has come to its end, also when there is no such music.
    virtual void loadMusic(const std::string& id, Delegate<void()> loaded) = 0;
    virtual void unloadMusic(const std::string& id) = 0;
};

}  // namespace game::services
