/*
 * Paints a solid of revolution as SVG paths, built from ellipses at different heights. Round
 * checks the attributes and computes a Ring for a given height; body() joins such rings into one
 * silhouette, and joints() draws texture lines between them. paintRound() then layers the shadow,
 * the outlined silhouette, the joints, the shading and the lid, in this order, so that each lies
 * on top of what came before.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "tools/makeLibraries/iso/isoAttributes.h"
#include "tools/makeLibraries/iso/solids.h"

namespace game::tools {

namespace {

/// A horizontal circle, which is a third as high as wide on the screen.
struct Ring {
    Point centre;
    float radius = 0;

    /// A point on the near half of the circle: 0 is its left end, 1 its right end.
    std::string at(float share) const {
        // The clamp lets joints() ask for shares beyond the ends. With radius 30 around 0,0, a
        // share of 0.5 gives 0,10, the nearest point.
        const float angle = std::numbers::pi_v<float> * std::clamp(share, 0.0F, 1.0F);
        return fmt::format("{:.1f} {:.1f}", centre.x - radius * std::cos(angle),
                           centre.y + radius / 3 * std::sin(angle));
    }
    // Sweep flag 0 takes the arc from the left end to the right one through the bottom, which is
    // the near side; whole() returns over the top.
    std::string nearHalf() const { return fmt::format("M{}A{:.1f} {:.1f} 0 0 0 {}", at(0), radius, radius / 3, at(1)); }
    std::string whole() const {
        return fmt::format("{}A{:.1f} {:.1f} 0 0 0 {}Z", nearHalf(), radius, radius / 3, at(0));
    }
};

class Round {
public:
    explicit Round(pugi::xml_node shape)
        : _foot(readSpot(wordOf(shape, "at"))),
          _height(shape.attribute("height").as_float()),
          _radii(readNumbers(wordOf(shape, "radii"))) {
        // ringAt() relies on this: it divides by the height, and the count of radii minus one
        // would wrap around for an empty list.
        if (_radii.empty() || _height <= 0) {
            throw std::runtime_error("a <round> needs radii and a height");
        }
    }

    bool standsOnTheGround() const { return _foot.up == 0; }
    float height() const { return _height; }

    /// The radii are evenly spaced from the bottom to the top, and joined by a Bezier curve.
    Ring ringAt(float up) const {
        std::vector<float> radii = _radii;
        // Each pass blends neighbours until one radius is left. Halfway up, 40, 60, 20 become 50,
        // 40 and then 45, so only the first and last radius are surely reached.
        for (size_t count = radii.size() - 1; count > 0; --count) {
            for (size_t i = 0; i < count; ++i) {
                radii[i] = std::lerp(radii[i], radii[i + 1], up / _height);
            }
        }
        // The minimum keeps the tip of a cone a real ellipse, since SVG draws an arc of radius 0
        // as a straight line.
        return {(_foot + Spot{0, 0, up}).onScreen(), std::max(radii[0], 0.1F)};
    }

    /// Overlapping rings and the bands between them, all wound the same way.
    std::string body() const {
        // One or two radii give straight sides, for which a single band is exact.
        const int bands = _radii.size() > 2 ? 24 : 1;
        std::string data = ringAt(0).whole();
        for (int i = 0; i < bands; ++i) {
            const Ring lower = ringAt(_height * static_cast<float>(i) / static_cast<float>(bands));
            const Ring upper = ringAt(_height * static_cast<float>(i + 1) / static_cast<float>(bands));
            data += fmt::format("M{}L{}L{}L{}Z{}", lower.at(0), lower.at(1), upper.at(1), upper.at(0), upper.whole());
        }
        return data;
    }

    /// Lines for "rings", "stones", "tiles" or "staves".
    std::string joints(std::string_view texture) const {
        constexpr float COURSE = 17;
        std::string data;
        // A remainder of 2 or less at the top gets no row of its own: a height of 60 has rows from
        // 0, 17, 34 and 51, and the last is cut off at 60.
        for (int row = 0; static_cast<float>(row) * COURSE < _height - 2; ++row) {
            const Ring lower = ringAt(static_cast<float>(row) * COURSE);
            const Ring upper = ringAt(std::min(static_cast<float>(row + 1) * COURSE, _height));
            const bool isStaves = texture == "staves";
            // A radius of 44 gives 4 stones or 5 tiles in a row.
            const int count =
                isStaves ? 9 : std::max(2, static_cast<int>(lower.radius / (texture == "tiles" ? 8 : 11)));
            const float step = 1 / static_cast<float>(count);
            data += texture == "rings" || texture == "stones" ? lower.nearHalf() : "";
            for (int i = 0; i <= count && texture != "rings"; ++i) {
                // Odd rows are shifted by half a step, so that joints don't line up from row to
                // row. Staves run straight through.
                const float share = (static_cast<float>(i) - (row % 2 == 1 && !isStaves ? 0.5F : 0)) * step;
                data += texture == "tiles" ? fmt::format("M{}C{} {} {}", upper.at(share), lower.at(share),
                                                         lower.at(share + step), upper.at(share + step))
                                           : fmt::format("M{}L{}", lower.at(share), upper.at(share));
            }
        }
        return data;
    }

private:
    Spot _foot;
    float _height;
    std::vector<float> _radii;
};

}  // namespace

void paintRound(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter& ground) {
    const Round round(shape);
    if (round.standsOnTheGround()) {
        const Ring foot = round.ringAt(0);
        // A height of 70 gives a reach of 10: the shadow moves 10 to the right and its radius
        // grows by 13.
        const float reach = std::min(round.height(), 150.0F) / 7;
        ground.path(Ring{foot.centre + Point{reach, 2}, foot.radius + reach + 3}.whole(), "cast");
    }
    // The fill hides the outlines of the pieces, except for the outer half of those at the rim.
    const std::string body = round.body();
    painter.path(body, "").append_attribute("stroke-width") = 4.4;
    painter.path(body, "flat");
    if (const std::string_view texture = wordOf(shape, "wall"); !texture.empty()) {
        painter.path(round.joints(texture), "groove");
    }
    painter.path(body, "rounded");
    // A top with a radius of 3 or less counts as a tip and stays without a lid.
    if (const Ring lid = round.ringAt(round.height()); lid.radius > 3) {
        painter.path(lid.whole(), "");
        if (const std::string_view inside = wordOf(shape, "top"); !inside.empty()) {
            painter.path(Ring{lid.centre, lid.radius * 0.92F - 4}.whole(), inside);
        }
    }
}

}  // namespace game::tools
