#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "platform/geom/Point.h"
#include "platform/geom/Rectangle.h"

namespace game::farm {

class IsoSprite;

/// Files the sprites of a layer under the grid cells that their screen bounds cover, so that sorting and hit tests only
/// look at near ones. A query's result is valid until the next query.
class RSPHash {
public:
    using Sprites = std::vector<IsoSprite*>;

    RSPHash(float cellWidth, float cellHeight) : _width(cellWidth), _height(cellHeight) {}

    /// Files the sprite by its present bounds, whether it was filed before or not.
    void moveIsoSprite(IsoSprite& sprite);
    void removeIsoSprite(IsoSprite& sprite);

    /// The sprites of the one cell that contains the point.
    const Sprites& getObjectsAt(Point point);
    /// The sprites of all the sprite's cells, with repeats and with the sprite itself.
    const Sprites& getObjectsIntercects(const IsoSprite& sprite);

private:
    /// Columns and rows; the ends are excluded.
    struct Cells {
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;

        friend bool operator==(const Cells&, const Cells&) = default;
    };

    static int64_t calcRectKey(int column, int row) { return row + int64_t{column} * 100'000; }
    Cells calcIndexes(const Rectangle& bounds) const;
    template <class Visit>
    void forEachCell(const Cells& cells, Visit visit);

    float _width;
    float _height;
    std::unordered_map<int64_t, Sprites> _hash;
    std::unordered_map<const IsoSprite*, Cells> _filed;
    Sprites _tempSelectList;
};

}  // namespace game::farm
