#pragma once

#include "player/dialogs/mapDialogs.h"
#include "ui/elements/UIElement.h"

namespace game::dialogs {

/// The stars that the player has against those that are needed, as a text and a bar.
class StarsBlock : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Shows the bar empty.
    void setStars(const player::NoStarsWindowParams& stars);
    /// Counts up to the player's stars.
    void animate();

    float starsProgress() const { return _starsProgress; }
    void setStarsProgress(float progress);

private:
    display::TextField* _tfStarsCount = nullptr;
    DisplayObject* _clapsProgressBar = nullptr;
    int _curStars = 0;
    int _needStars = 0;
    float _share = 0;
    float _barWidth = 0;
    float _starsProgress = 0;
};

}  // namespace game::dialogs
