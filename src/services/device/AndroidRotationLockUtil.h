#pragma once

#include <optional>

#include "platform/engine/Device.h"

namespace game::services {

/// Keeps the screen from turning while the player has locked its rotation in the system's settings.
class AndroidRotationLockUtil {
public:
    /// To be called at the start and after each pause, since the setting may have changed meanwhile.
    void updateAndroidAutorotation(engine::Device& device) {
        if (!_configured) {
            _configured = device.allowedRotations;
        }
        device.allowedRotations = device.autoRotateSetting ? *_configured : engine::Rotations{};
    }

private:
    /// What the game allowed before the first call.
    std::optional<engine::Rotations> _configured;
};

}  // namespace game::services
