#pragma once

#include <vector>

#include "display/tree/DisplayObject.h"

namespace game::board_view {

/// A stone's view that fades from its current alpha to a target alpha.
struct AlphaWrapper {
    AlphaWrapper(Ref<display::DisplayObject> faded, float target)
        : wrapper(std::move(faded)), alphaFrom(wrapper->alpha()), alphaTo(target) {}

    float alphaDiff() const { return alphaTo - alphaFrom; }

    Ref<display::DisplayObject> wrapper;
    float alphaFrom;
    float alphaTo;
};

/// Fades many stones by one tween of its progress from 0 to 1.
class AlphaWrapperAnimator : public Object {
public:
    explicit AlphaWrapperAnimator(std::vector<AlphaWrapper> views) : _views(std::move(views)) {}

    float progress() const { return _progress; }
    void setProgress(float value) {
        _progress = value;
        for (const AlphaWrapper& view : _views) {
            view.wrapper->setAlpha(view.alphaFrom + view.alphaDiff() * value);
        }
    }

private:
    std::vector<AlphaWrapper> _views;
    float _progress = 0;
};

}  // namespace game::board_view
