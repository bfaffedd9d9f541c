#pragma once

#include <string>
#include <vector>

#include "ui/elements/UIElement.h"

namespace game::ui {

/// Shows a fraction by resizing one of its layers. It does nothing until setBarName() names that layer.
class UIProgressBar : public UIElement {
public:
    enum class Mode { LeftToRight, RightToLeft, TopToBottom, BottomToTop };

    void dispose() override;

    /// How long an animated change takes.
    void setSeconds(double seconds) { _seconds = seconds; }
    // Both are to be set before setBarName().
    void setMode(Mode mode) { _mode = mode; }
    /// With it on, an empty bar keeps the length of its rounded ends.
    void setAutoMinSize(bool isAutoMinSize) { _autoMinSize = isAutoMinSize; }

    /// Takes the layer at this path as the bar, and its present length as the full one. Call it once: after a rebuild
    /// the bar measures the layer itself.
    void setBarName(std::string_view barName);

    /// Values above 1 count as 1.
    virtual void setProgress(double progress, bool animate);

    double maxSize() const { return _maxSize; }
    double startPos() const { return _startPos; }

protected:
    /// A rebuild gives the bar the length that the new template has for it.
    void onTemplateChanged() override;

    Ref<DisplayObject> _bar;
    double _curProgress = 1;
    std::string _barName;

private:
    bool isVertical() const { return _mode == Mode::TopToBottom || _mode == Mode::BottomToTop; }
    void setProgressInternal(double progress, bool animate);

    bool _isBuilt = false;
    Mode _mode = Mode::LeftToRight;
    bool _autoMinSize = true;
    double _seconds = 0.8;
    double _maxSize = 0;
    double _minSize = 0;
    double _startPos = 0;
};

/// A bar that changes its colour as it fills: it has a layer for each colour, all of the same size.
class UIProgressBarMultiColor : public UIProgressBar {
public:
    /// The layer at this path is the bar from that progress on. Colours are added in rising order.
    void addColorBar(std::string barName, float valueFrom);
    void setProgress(double progress, bool animate) override;

protected:
    void onTemplateChanged() override;

private:
    struct ColorBar {
        std::string path;
        float valueFrom;
    };

    void toggleBarColorByValue(double value);

    std::vector<ColorBar> _colors;
};

}  // namespace game::ui
