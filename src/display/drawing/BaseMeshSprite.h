#pragma once

#include "display/drawing/DrawnObject.h"
#include "display/textures/TextureAtlas.h"

namespace game::display {

/// Draws a mesh of many quads, all cut from one texture page.
class BaseMeshSprite : public DrawnObject {
public:
    void initTexture(const TextureAtlas& atlas) { setTexture(atlas.texture()); }

    engine::Mesh& getMesh() { return renderer().mesh(); }
    Ref<engine::Material> getMaterial() const override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;

protected:
    void UpdateColor() override;

    const Ref<SceneryTexture>& texture() const { return _texture; }
    void setTexture(const Ref<SceneryTexture>& texture);

private:
    Ref<SceneryTexture> _texture;
};

}  // namespace game::display
