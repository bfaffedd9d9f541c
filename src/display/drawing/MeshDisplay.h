#pragma once

#include "display/textures/SceneryTexture.h"
#include "platform/engine/Mesh.h"
#include "platform/geom/Matrix.h"

namespace game::display {

class MeshSprite;

/// One quad of a MeshSprite, such as a part of a body. Changes become visible after MeshSprite::updateMesh(). Before it
/// is added to a sprite, nothing can be set.
class MeshDisplay : public Object {
public:
    /// The pivot is the point of the texture around which SetMatrix() transforms, from its top-left corner.
    MeshDisplay(Ref<SceneryTexture> texture, float pivotX, float pivotY);

    const Ref<SceneryTexture>& texture() const { return _texture; }
    MeshSprite* parent() const { return _parent; }
    /// The corners around the pivot, y up.
    const QuadCorners& vertices() const { return _vertices; }

    /// The index of its first corner in the sprite's arrays.
    size_t offset() const { return _offset; }

    /// Whether it is drawn. At first it isn't.
    bool active() const { return _active; }
    void setActive(bool active);

    void SetMatrix(const Matrix& matrix);
    /// Multiplies the texture's colours; each from 0 to 1.
    void setColor(float r, float g, float b, float alpha);

private:
    friend class MeshSprite;

    void updateAlpha();

    Ref<SceneryTexture> _texture;
    QuadCorners _vertices;
    MeshSprite* _parent = nullptr;
    size_t _offset = 0;
    int _dIndex = -1;  // its index in the draw order
    float _alpha = 1;
    bool _active = false;
};

}  // namespace game::display
