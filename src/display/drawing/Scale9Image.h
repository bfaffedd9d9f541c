#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/textures/Scale9Textures.h"

namespace game::display {

/// A picture stretched to any size while its corners keep their size. Rebuilt at the end of a frame in which it
/// changed.
class Scale9Image : public QuadBatch {
public:
    /// The scale is that of the corners and edges. Throws std::invalid_argument without textures.
    explicit Scale9Image(Ref<Scale9Textures> textures, float textureScale = 1);
    void construct() override;

    const Ref<Scale9Textures>& textures() const { return _textures; }
    void setTextures(const Ref<Scale9Textures>& textures);
    /// Resets the size to the picture's.
    void readjustSize();

    float width() override { return _width; }
    void setWidth(float width) override { change(_width, width); }
    float height() override { return _height; }
    void setHeight(float height) override { change(_height, height); }
    float textureScale() const { return _textureScale; }
    void setTextureScale(float scale) { change(_textureScale, scale); }
    uint32_t color() const { return _color; }
    void setColor(uint32_t color) { change(_color, color); }

    /// The picture's own size.
    float frameWidth() const { return _textures->frame().width; }
    float frameHeight() const { return _textures->frame().height; }

    void alignPivot(std::string_view hAlign = "center", std::string_view vAlign = "center") override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;
    void redraw() override;

protected:
    void UpdatePivot() override { invalidate(); }

private:
    template <class T>
    void change(T& field, T value) {
        if (field != value) {
            field = value;
            invalidate();
        }
    }

    void addSlice(const Rectangle& place, const QuadCorners& uvs);

    Ref<Scale9Textures> _textures;
    float _width = 0;
    float _height = 0;
    float _textureScale;
    uint32_t _color = 0xFFFFFF;
};

}  // namespace game::display
