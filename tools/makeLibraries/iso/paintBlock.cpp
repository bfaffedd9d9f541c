/*
 * Paints a box-shaped solid from flat polygons, where later ones cover earlier ones, so the order
 * of the calls decides what stays visible. A Block reads the attributes once, then gives its
 * shadow to one painter and the rest to another. foot() and top() yield the corners that walls,
 * frame and lid share. With a rise, gableEdge() gives the outline of the gable, and frontVerge()
 * and backVerge() carry it past the walls to span the two slopes.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "tools/makeLibraries/iso/isoAttributes.h"
#include "tools/makeLibraries/iso/solids.h"

namespace game::tools {

namespace {

/// The gable's line from the eaves to the ridge, in shares of half the gable's width and of the roof's height.
const std::vector<Point>& roofProfile(std::string_view name) {
    // Each line has to start at 0,0 and end at 1,1: both halves of a gable use the same line, and
    // meet only if it reaches the ridge.
    static const std::map<std::string_view, std::vector<Point>> PROFILES = {
        {"straight", {{0, 0}, {1, 1}}},
        {"swept", {{0, 0}, {0.3F, 0.21F}, {0.65F, 0.55F}, {1, 1}}},
        {"gambrel", {{0, 0}, {0.36F, 0.68F}, {1, 1}}},
        {"round", {{0, 0}, {0.12F, 0.4F}, {0.36F, 0.74F}, {0.68F, 0.94F}, {1, 1}}},
    };
    const auto found = PROFILES.find(name);
    if (found == PROFILES.end()) {
        throw std::runtime_error(fmt::format("no roof has the shape \"{}\"", name));
    }
    return found->second;
}

std::vector<Spot> moved(std::vector<Spot> spots, Spot by) {
    for (Spot& spot : spots) {
        spot = spot + by;
    }
    return spots;
}

/// The polygon between two lines that run the same way.
Polygon between(std::vector<Spot> one, const std::vector<Spot>& other) {
    // Added backwards, so that the outline goes out along one line and returns along the other
    // without crossing itself.
    one.insert(one.end(), other.rbegin(), other.rend());
    return one;
}

class Block {
public:
    Block(pugi::xml_node shape, const IsoPainter& painter)
        : _shape(shape),
          _painter(painter),
          _corner(readSpot(wordOf(shape, "at"))),
          _size(readSpot(wordOf(shape, "size"))),
          _taper(readSpot(wordOf(shape, "taper"))),
          _sink(readSpot(wordOf(shape, "sink"))),
          _rise(shape.attribute("rise").as_float()),
          _eaves(shape.attribute("eaves").as_float(18)),
          _isGableLeft(wordOf(shape, "gable", "left") == "left") {}

    void paint() const {
        if (_rise > 0) {
            // Goes before the walls, which cover the part of it that lies behind them.
            paintFarSlope();
        }
        paintWall(true);
        paintWall(false);
        paintFrame();
        if (_rise > 0) {
            paintNearSlope();
        } else if (2 * _taper.left < _size.left && 2 * _taper.right < _size.right) {
            // A lid needs an area: a width of 100 with a taper of 50 at both ends closes
            // completely and gets none.
            const Polygon lid{top(1, 0), top(0, 0), top(0, 1), top(1, 1)};
            _painter.fill(lid, wordOf(_shape, "top"));
            _painter.cover(lid, wordOf(_shape, "cover"));
            _painter.decorate(lid, _shape.child("top"));
        }
    }

    void paintShadow(const IsoPainter& ground) const {
        if (_corner.up == 0) {
            // Half of the rise counts, up to 170 in all. A block 100 high with a rise of 40 gives
            // 120, and so a reach of -47.2 on the left axis and 12 on the right one.
            const float height = std::min(_size.up + _rise / 2, 170.0F);
            const Spot reach{-0.36F * height - 4, 0.1F * height, 0};
            const Spot rim{0, -7, 0};
            ground.fill({foot(1, 0) + rim, foot(0, 0) + rim, foot(0, 0) + reach, foot(0, 1) + reach, foot(0, 1)},
                        "cast");
        }
    }

private:
    /// The corners, with 0 for the near and 1 for the far end of each wall.
    Spot foot(float left, float right) const {
        // The sink lifts the far ends only: with a sink of 20 to the left, foot(1, 0) lies 20
        // above the corner.
        return _corner + Spot{left * _size.left, right * _size.right, left * _sink.left + right * _sink.right};
    }
    Spot top(float left, float right) const {
        return _corner + Spot{_taper.left + left * (_size.left - 2 * _taper.left),
                              _taper.right + right * (_size.right - 2 * _taper.right), _size.up};
    }

    /// The gable's edge from the near or the far wall up to the ridge.
    std::vector<Spot> gableEdge(bool isNear) const {
        const Spot across = _isGableLeft ? Spot{_size.left, 0, 0} : Spot{0, _size.right, 0};
        std::vector<Spot> edge;
        for (const Point share : roofProfile(wordOf(_shape, "shape", "swept"))) {
            // Shares refer to half the width, hence the halving: the near edge runs from 0 to 0.5
            // and the far one from 1 to 0.5, so both end in the same ridge point.
            edge.push_back(top(0, 0) + across * (isNear ? share.x / 2 : 1 - share.x / 2) + Spot{0, 0, _rise * share.y});
        }
        return edge;
    }

    Spot alongTheRidge() const { return _isGableLeft ? Spot{0, 1, 0} : Spot{1, 0, 0}; }

    std::vector<Spot> frontVerge(bool isNear) const {
        std::vector<Spot> edge = gableEdge(isNear);
        // Lengthens the lowest piece outwards by 18 at most, while the line below moves the whole
        // edge out in front of the gable by the full eaves.
        edge[0] = edge[0] + (edge[0] - edge[1]).normalized() * std::min(_eaves, 18.0F);
        return moved(edge, alongTheRidge() * -_eaves);
    }

    /// The roof of a block that is sunk into a slope, such as a dormer, runs on until it meets that slope.
    std::vector<Spot> backVerge(bool isNear) const {
        const float depth = _size.dot(alongTheRidge());
        const float sink = _sink.dot(alongTheRidge());
        std::vector<Spot> edge = frontVerge(isNear);
        for (Spot& spot : edge) {
            // The slope climbs by `sink` over `depth`. With a depth of 80 and a sink of 40, a
            // point 30 above the corner meets it after 30 * 80 / 40 = 60. The eaves added in the
            // next line make up for the forward shift in frontVerge().
            const float length = sink > 0 ? (spot.up - _corner.up) * depth / sink : depth + _eaves;
            spot = spot + alongTheRidge() * (length + _eaves);
        }
        return edge;
    }

    void paintFarSlope() const {
        const std::vector<Spot> front = frontVerge(false);
        const std::vector<Spot> back = backVerge(false);
        for (size_t i = 0; i + 1 < front.size(); ++i) {
            const Polygon strip{front[i], back[i], back[i + 1], front[i + 1]};
            _painter.fill(strip, wordOf(_shape, "roof"));
            _painter.fill(strip, "dim");
        }
    }

    void paintNearSlope() const {
        const std::string_view roof = wordOf(_shape, "roof");
        const std::vector<Spot> front = frontVerge(true);
        const std::vector<Spot> back = backVerge(true);
        const float width = 4 + _eaves / 2;
        _painter.fill(between(front, back), roof);
        // The length of slope already covered, passed on for each strip's texture: after strips of
        // 10 and 15, a third one gets 25.
        float offset = 0;
        for (size_t i = 0; i + 1 < front.size(); ++i) {
            _painter.cover({front[i], back[i], back[i + 1], front[i + 1]}, wordOf(_shape, "cover"), offset);
            offset += (front[i + 1] - front[i]).length();
        }
        _painter.beam({front[0], back[0]}, width * 0.6F, roof);
        _painter.beam({front.back(), back.back()}, width * 0.8F, roof);
        std::vector<Spot> farVerge = frontVerge(false);
        // The ridge point is already the last one in `front`, and must not come twice in the beam
        // over the gable.
        farVerge.pop_back();
        _painter.beam(between(front, farVerge), width, wordOf(_shape, "trim", "milk"));
    }

    void paintWall(bool isLeft) const {
        Polygon wall = isLeft ? Polygon{foot(1, 0), foot(0, 0), top(0, 0), top(1, 0)}
                              : Polygon{foot(0, 0), foot(0, 1), top(0, 1), top(0, 0)};
        // A wall's texture and details don't depend on a slope that it stands on.
        const Polygon upright{
            {wall[0].left, wall[0].right, _corner.up}, {wall[1].left, wall[1].right, _corner.up}, wall[2]};
        std::vector<Spot> upperEdge{wall[2], wall[3]};
        if (_rise > 0 && isLeft == _isGableLeft) {
            // Has to begin above wall[1] and end above wall[0], so the right wall takes its far
            // edge first. The other order would make the outline cross itself.
            upperEdge = between(gableEdge(isLeft), gableEdge(!isLeft));
            wall.resize(2);
            wall.insert(wall.end(), upperEdge.begin(), upperEdge.end());
        }
        _painter.fill(wall, "");
        _painter.cover(wall, wordOf(_shape, "wall"), upright);
        if (const float base = _shape.attribute("base").as_float(); base > 0) {
            const Polygon plinth = between({wall[0], wall[1]}, moved({wall[0], wall[1]}, {0, 0, base}));
            _painter.fill(plinth, "stone");
            _painter.cover(plinth, "stones");
        }
        _painter.decorate(upright, _shape.child(isLeft ? "left" : "right"));
        // The band under the roof is 25.2 deep for the default eaves of 18; a sunk block has none.
        if (_rise > 0 && _sink.length() == 0) {
            _painter.fill(between(upperEdge, moved(upperEdge, {0, 0, -1.4F * _eaves})), "dim");
        }
    }

    void paintFrame() const {
        if (const std::string_view paint = wordOf(_shape, "frame"); !paint.empty()) {
            const Spot base{0, 0, _shape.attribute("base").as_float()};
            // The near corner comes last, so that its post covers the others where they overlap.
            for (const Point corner : {Point{1, 0}, Point{0, 1}, Point{0, 0}}) {
                _painter.beam({foot(corner.x, corner.y) + base, top(corner.x, corner.y)}, 9, paint);
            }
        }
    }

    pugi::xml_node _shape;
    // Only borrowed, so a Block must not outlive its painter.
    const IsoPainter& _painter;
    Spot _corner;
    Spot _size;
    Spot _taper;
    Spot _sink;
    float _rise;
    float _eaves;
    bool _isGableLeft;
};

}  // namespace

void paintBlock(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter& ground) {
    const Block block(shape, painter);
    block.paintShadow(ground);
    block.paint();
}

}  // namespace game::tools
