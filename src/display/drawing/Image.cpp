#include "display/drawing/Image.h"

#include <stdexcept>

namespace game::display {

Image::Image() : Image(nullptr) {}

Image::Image(Ref<SceneryTexture> texture) : Quad(0, 0), _texture(std::move(texture)) {}

void Image::construct() {
    Quad::construct();
    if (_texture) {
        initImage(_texture);
    }
}

void Image::setTexture(const Ref<SceneryTexture>& texture) {
    if (texture != _texture || !texture) {
        initImage(texture);
    }
}

void Image::initImage(const Ref<SceneryTexture>& texture) {
    if (!texture) {
        throw std::invalid_argument("Texture can't be null");
    }
    _texture = texture;
    _topLeft = {0, 0};
    _bottomRight = {1, 1};
    renderer().mesh().setUVs(texture->getUVs());
    updateDrawMode();
    readjustSize();
}

void Image::readjustSize() {
    if (_texture) {
        setSize(_texture->originVerticles());
    }
}

void Image::setTexCoordsTo(int vertex, float u, float v) {
    if (!_texture || (vertex != 0 && vertex != 3)) {
        return;
    }
    (vertex == 0 ? _topLeft : _bottomRight) = {u, v};

    const QuadCorners whole = _texture->getUVs();
    const engine::Vec2 across = whole[1] - whole[0];
    const engine::Vec2 up = whole[2] - whole[0];
    const auto uvAt = [&](float x, float y) { return whole[0] + across * x + up * (1 - y); };
    renderer().mesh().setUVs(QuadCorners{uvAt(_topLeft.x, _bottomRight.y), uvAt(_bottomRight.x, _bottomRight.y),
                                         uvAt(_topLeft.x, _topLeft.y), uvAt(_bottomRight.x, _topLeft.y)});
}

QuadCorners Image::uv() const {
    QuadCorners uvs{};
    std::ranges::copy(renderer().mesh().uvs(), uvs.begin());
    return uvs;
}

Ref<engine::Material> Image::getMaterial() const {
    return _texture ? _texture->getSharedMaterial(blendMode(), maskId(), shaderFilter()) : Quad::getMaterial();
}

}  // namespace game::display
