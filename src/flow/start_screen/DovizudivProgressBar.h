#pragma once

#include "display/drawing/Scale9Image.h"
#include "display/text/TextField.h"
#include "display/tree/DisplayObjectContainer.h"
#include "platform/tween/IAnimatable.h"

namespace game::flow {

/// A bar with its percent above it. It moves to a new value within a few frames.
class DovizudivProgressBar : public display::DisplayObjectContainer, public tween::IAnimatable {
public:
    void construct() override;
    void dispose() override;

    /// The progress shown, from 0 to 1.
    double progress() const { return _progress; }
    /// A value below the one shown is ignored, unless it is 0.
    void setProgress(double value);

    void advanceTime(float time) override;

private:
    void updateProgress();

    Ref<display::Scale9Image> _bar;
    Ref<display::TextField> _label;
    double _progress = 0;
    double _newProgress = 0;
};

}  // namespace game::flow
