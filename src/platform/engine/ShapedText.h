// Text shaping: joins letters and puts each line into visual order.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/engine/Transform.h"

namespace game::engine {

struct Glyph;

/// A text stays in reading order until its lines are broken: what is read first must stand in the first line, also
/// where a line is seen from right to left. So a layout takes the characters one by one, breaks its lines, and then
/// asks placesInLine() where the glyphs of each line stand.
///
/// Texts without letters of a right-to-left script are left as they are and need no placesInLine().
struct ShapedText {
    /// In reading order. Letters that join are in the forms that they take next to each other; a pair that is written
    /// as one is one character.
    std::u32string characters;

    /// The bidirectional level of each character: odd for right to left. Empty if there is no right-to-left text.
    std::vector<int8_t> levels;

    static ShapedText from(std::string_view text);
};

/// Where the origin of each glyph stands, counted from the start of the line's baseline, y upwards. The glyphs of one
/// line are given in reading order, with the levels of their characters, and answered in the same order. Marks stand
/// over or under the letter that they follow.
std::vector<Vec2> placesInLine(std::span<const Glyph> glyphs, std::span<const int8_t> levels);

}  // namespace game::engine
