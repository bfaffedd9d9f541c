#pragma once

#include "display/drawing/Image.h"

namespace game::display {

/// An image to be copied into batches rather than shown. Its size is measured along its own sides, even when it is
/// rotated.
class QImage : public Image {
public:
    explicit QImage(Ref<SceneryTexture> texture) : Image(std::move(texture)) {}

    float width() override { return nativeWidth() * scaleX(); }
    void setWidth(float width) override { setScaleX(width / nativeWidth()); }
    float height() override { return nativeHeight() * scaleY(); }
    void setHeight(float height) override { setScaleY(height / nativeHeight()); }
};

}  // namespace game::display
