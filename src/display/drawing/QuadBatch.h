#pragma once

#include "display/drawing/Image.h"

namespace game::display {

/// Draws copies of many quads or of many images of one texture page as one. The originals are only patterns: one may be
/// moved and added again and again.
class QuadBatch : public DrawnObject {
public:
    /// Each throws std::length_error when the batch is full, at MAX_QUADS. Quads are placed relative to the batch's
    /// current pivot.
    void addQuad(const Quad& quad);
    void addImage(const Image& image);
    void reset() { renderer().mesh().clear(); }

    size_t numQuads() const { return renderer().mesh().positions().size() / 4; }
    /// The texture page of the batch's images.
    const Ref<ConcreteTexture>& texture() const { return _texture; }

    bool ignoreColors = false;  ///< if set, quads added from here on are white

    Ref<engine::Material> getMaterial() const override;

protected:
    void UpdateColor() override { renderer().setTint({1, 1, 1, realAlpha()}); }

    void add(const QuadCorners& corners, const QuadCorners& uvs, engine::VertexColor color);
    void setTexture(const Ref<ConcreteTexture>& texture);

private:
    void addCopy(const Quad& quad, const QuadCorners& uvs);

    Ref<ConcreteTexture> _texture;
};

}  // namespace game::display
