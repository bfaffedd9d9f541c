#pragma once

#include <string>

#include "display/tree/Sprite.h"

namespace game::board_view {

class EffectAnimation;

/// The view of a cell itself: its colour and its mirror. Colour and mirror stand still until they are played.
class Cell : public display::Sprite {
public:
    Cell(int posX, int posY) : _posX(posX), _posY(posY) {}
    void dispose() override;

    int getPosX() const { return _posX; }
    int getPosY() const { return _posY; }
    void setPosX(int value) { _posX = value; }
    void setPosY(int value) { _posY = value; }

    /// The name of the colour; empty for none.
    const std::string& cellColor() const { return _cellColor; }
    void setCellColor(std::string_view cellColor);
    /// Plays the colour's animation. Returns its seconds; 0 without a colour.
    float playColor();

    EffectAnimation* getMirror() const { return _mirror.get(); }
    void setMirrorVisible(bool value);
    /// Plays the mirror's animation. Returns its seconds; 0 without a mirror.
    float playMirror();
    /// Shows a mirror whose glint is in step with another one, if there is one.
    void copyMirror(EffectAnimation* source);

    int borderType = 0;
    bool platform = false;

private:
    Ref<EffectAnimation> addStill(std::string_view id);

    int _posX;
    int _posY;
    std::string _cellColor;
    Ref<EffectAnimation> _color;
    Ref<EffectAnimation> _mirror;
};

}  // namespace game::board_view
