#pragma once

#include <string>

#include "display/tree/Event.h"

namespace game::farm {

/// What scripted scenes need of a character's view.
class ICharacterView {
public:
    /// Dispatched on the view, and then on its character, when a scripted animation has ended.
    inline static const display::EventType SCEN_ANIM_FINISHED = "scenAnimFinished";

    /// The animation may belong to another armature. An `xflip` other than 0 is the clip's x scale.
    virtual void playScenarioAnimation(const std::string& armature, const std::string& animationName, float xflip) = 0;
    virtual bool isScenarioAnimation() const = 0;

protected:
    ~ICharacterView() = default;
};

}  // namespace game::farm
