#pragma once

#include <string>

#include "display/tree/Sprite.h"

namespace game::board_view {

class EffectAnimation;

/// A conveyor's belt under one cell: one clip while it stands, another while it runs.
class ConveyorTile : public display::Sprite {
public:
    ConveyorTile(std::string idleEffect, std::string effectName)
        : _idleEffect(std::move(idleEffect)), _effectName(std::move(effectName)) {}
    void construct() override;
    void dispose() override;

    /// Runs until totalTime() from now. A belt that runs already goes on without a jump.
    void play();
    /// The duration of the running clip; 0 while the belt stands.
    float totalTime() const;
    void stop();

private:
    std::string _idleEffect;
    std::string _effectName;
    Ref<EffectAnimation> _item;
    Ref<EffectAnimation> _animate;
};

}  // namespace game::board_view
