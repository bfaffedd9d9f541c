/*
 * Renders the drawing once and pastes it, shifted left and up, into one new square after another,
 * column by column.
 */
#include "tools/makeLibraries/makeTiles.h"

#include <fmt/format.h>

#include "tools/makeLibraries/pictures/Drawing.h"

namespace game::tools {

std::map<std::string, Bytes> makeTiles(const std::filesystem::path& drawing) {
    constexpr int SIDE = 1024;
    const Bitmap whole = Drawing(drawing).render();
    std::map<std::string, Bytes> tiles;
    for (int column = 0; column * SIDE < whole.width; ++column) {
        for (int row = 0; row * SIDE < whole.height; ++row) {
            // Tiles at the edge keep the full side: a width of 2500 pixels gives columns 0 to 2.
            Bitmap tile(SIDE, SIDE);
            tile.paste(whole, -column * SIDE, -row * SIDE);
            tiles[fmt::format("{}_{}", column, row)] = tile.toJpeg();
        }
    }
    return tiles;
}

}  // namespace game::tools
