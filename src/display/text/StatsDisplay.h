#pragma once

#include <string>

#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "platform/tween/IAnimatable.h"

namespace game::display {

/// The frame rate and the memory in use, in a corner of the stage. Scenery shows it.
class StatsDisplay : public BaseLayer, public tween::IAnimatable {
public:
    static constexpr float UPDATE_INTERVAL = 0.5F;  ///< seconds
    static constexpr float W = 50;                  ///< its size, before any scaling
    static constexpr float H = 33;

    StatsDisplay() : BaseLayer("StatsDisplay") {}
    void construct() override;
    void dispose() override;

    /// Takes HAlign and VAlign values; applied in the next update.
    void alignPosition(std::string_view hAlign, std::string_view vAlign);

    void advanceTime(float time) override;

    float fps() const { return _fps; }
    float memory() const { return _totalMemory; }  ///< megabytes

private:
    void updatePosition();
    void updateText();

    Ref<TextField> _textField;
    std::string _hAlign{HAlign::LEFT};
    std::string _vAlign{VAlign::TOP};
    int _frameCount = 0;  // since the last update
    float _totalTime = 0;
    float _fps = 0;
    float _totalMemory = 0;
};

}  // namespace game::display
