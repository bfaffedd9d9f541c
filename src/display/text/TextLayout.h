#pragma once

#include <vector>

#include "display/drawing/QuadCorners.h"
#include "display/text/TextFormat.h"
#include "platform/engine/Mesh.h"
#include "platform/geom/Rectangle.h"

namespace game::display {

/// Breaks a text into lines and makes it smaller until it fits its box, the same way for all kinds of fonts. A font
/// fills in `glyphs`, calls arrange() and then fillMesh(). Its memory is used again for the next text.
///
/// Lengths are in the font's own units, with y pointing down.
class TextLayout {
public:
    enum class Kind : uint8_t {
        Letter,
        Space,      ///< lines break here
        Dash,       ///< stays on the line of the word before it
        Ideograph,  ///< lines break before it rather than get smaller letters
        LineEnd,
        Missing,  ///< ignored by the layout
    };

    static Kind kindOf(char32_t character);

    struct Glyph {
        Kind kind = Kind::Letter;
        float advance = 0;
        Rectangle box = {};  ///< the glyph's picture, relative to the pen at the top of the line
        QuadCorners uvs{};
        engine::VertexColor color = {};
    };

    struct Font {
        float size;
        float lineHeight;
        float spacing = 0;  ///< pixels before each letter
    };

    struct Placed {
        size_t glyph;
        engine::Vec2 pen;  ///< relative to the start of the line
    };

    struct Line {
        size_t begin;  ///< index into `placed`
        size_t end;
        engine::Vec2 start;
    };

    std::vector<Glyph> glyphs;  ///< one for each character of the text
    std::vector<Placed> placed;
    std::vector<Line> lines;

    void arrange(const Font& font, const TextFormat& format);

    /// Duplicates every placed letter on top of itself. The duplicate's glyph is a copy in the second half of `glyphs`.
    void placeAgain();

    float fontSize() const { return _fontSize; }
    float scale() const { return _scale; }  ///< from the font's units to pixels

    /// One quad for each letter that can be seen. The mesh has its origin at the format's `align`, and y upwards.
    void fillMesh(engine::Mesh& mesh, const TextFormat& format);

private:
    bool breakIntoLines(const Font& font, const TextFormat& format);
    size_t fillLine(size_t first, float width, float spacing, bool canShrink);
    void align(float lineHeight, const TextFormat& format);

    float _fontSize = 0;
    float _scale = 0;
    std::vector<engine::Vec2> _positions;
    std::vector<engine::Vec2> _uvs;
    std::vector<engine::VertexColor> _colors;
};

}  // namespace game::display
