#include "display/tree/RectangleUtil.h"

#include <algorithm>
#include <cmath>

namespace game::display {

std::optional<Rectangle> RectangleUtil::intersectNull(const Rectangle& a, const Rectangle& b) {
    const float left = std::max(a.x, b.x);
    const float right = std::min(a.right(), b.right());
    const float top = std::max(a.y, b.y);
    const float bottom = std::min(a.bottom(), b.bottom());
    if (left > right || top > bottom || double{right - left} * double{bottom - top} < 0.01) {
        return {};
    }
    return Rectangle{left, top, right - left, bottom - top};
}

Rectangle RectangleUtil::intersect(const Rectangle& a, const Rectangle& b) {
    return intersectNull(a, b).value_or(Rectangle{});
}

Rectangle RectangleUtil::normalize(const Rectangle& r) {
    return {std::min(r.x, r.right()), std::min(r.y, r.bottom()), std::abs(r.width), std::abs(r.height)};
}

float RectangleUtil::nextSuitableScaleFactor(float factor, bool up) {
    if (std::isnan(factor)) {
        return 1;
    }
    if (factor >= (up ? 0.5F : 1.0F)) {
        return up ? std::ceil(factor) : std::floor(factor);
    }
    if (factor <= 0) {
        return 0;
    }
    const double parts = std::ceil(1 / double{factor});
    return static_cast<float>(1 / (up ? parts - 1 : parts));
}

}  // namespace game::display
