/*
 * Breaks glyphs into lines within a box and writes them to a mesh as quads. The glyphs must be
 * there before arrange(), which tries font sizes; each try runs breakIntoLines(), which calls
 * fillLine() for line after line and then align(). fillMesh() comes last, with placeAgain() before
 * it if the text is wanted twice. A line is a range of places, and a place is a glyph's index and
 * pen position. Positions are in the font's units until fillMesh() multiplies them by _scale.
 */
#include "display/text/TextLayout.h"

#include <optional>

#include "display/drawing/quadIndices.h"
#include "platform/base/Numbers.h"

namespace game::display {

namespace {

constexpr float SMALLEST_SIZE = 3;     // letters don't get smaller for the box's sake
constexpr float LARGEST_SIZE = 10000;  // limited, because a text that must fit is tried in every size from its own down

/// How far a text is moved to be aligned in the room that is left. Whole units keep the letters sharp.
float moved(std::string_view word, std::string_view end, float room) {
    // With 20 units left, the end word moves the text by 20 and "center" by 10.
    if (word != end && word != "center") {
        return 0;
    }
    return static_cast<float>(toInt(word == end ? room : room * 0.5F));
}

}  // namespace

// Never returns Missing or Ideograph, so these kinds must be set by whoever fills the glyphs.
TextLayout::Kind TextLayout::kindOf(char32_t character) {
    switch (character) {
        case U'\n':
        case U'\r':
            return Kind::LineEnd;
        case U' ':
        case U'\t':
            return Kind::Space;
        case U'–':
        case U'—':
            return Kind::Dash;
        default:
            return Kind::Letter;
    }
}

void TextLayout::arrange(const Font& font, const TextFormat& format) {
    // A size of -2 with a font of size 16 gives 32.
    const float wanted = format.fontSize < 0 ? -format.fontSize * font.size : format.fontSize;
    _fontSize = std::min(wanted, LARGEST_SIZE);
    lines.clear();
    placed.clear();
    // A size of 0 or NaN leaves the layout empty; _scale is then not updated.
    if (!(_fontSize > 0)) {
        return;
    }
    // Each failed try lowers the size by 1. From 12.5 the last try is at 2.5, as 3.5 is still
    // above the smallest size. Its result is kept even if some text didn't fit.
    while (!breakIntoLines(font, format) && format.autoScale && _fontSize > SMALLEST_SIZE) {
        _fontSize -= 1;
    }
}

/// Breaks the text into lines at the current font size. False if some of it didn't fit.
bool TextLayout::breakIntoLines(const Font& font, const TextFormat& format) {
    lines.clear();
    placed.clear();
    _scale = _fontSize / font.size;
    // A line height in the format is in the box's units: 30 at a scale of 0.5 is 60 of the font's.
    const float lineHeight = format.lineHeight != 0 ? format.lineHeight / _scale : font.lineHeight;
    const float height = format.height / _scale;
    // False in the last try, when no smaller size will follow and a long word may therefore be
    // broken.
    const bool canShrink = format.autoScale && _fontSize > SMALLEST_SIZE;
    size_t next = 0;
    float y = 0;
    while (next < glyphs.size() && y + lineHeight <= height) {
        const size_t begin = placed.size();
        const size_t end = fillLine(next, format.width / _scale, font.spacing / _scale, canShrink);
        // No progress: the letters placed for the unfinished line are dropped, and the rest of the
        // text counts as not fitting.
        if (end == next) {
            placed.resize(begin);
            break;
        }
        lines.push_back({begin, placed.size(), {0, y}});
        next = end;
        y += lineHeight + format.leading;
    }
    align(lineHeight, format);
    return next == glyphs.size();
}

/// Returns the first character of the next line: the same one when not even that has room, or when smaller letters
/// would help.
size_t TextLayout::fillLine(size_t first, float width, float spacing, bool canShrink) {
    float pen = 0;
    std::optional<size_t> space;
    size_t placedToSpace = 0;
    for (size_t i = first; i < glyphs.size(); ++i) {
        const Glyph& glyph = glyphs[i];
        if (glyph.kind == Kind::LineEnd) {
            // The line end is used up without a place, so an empty line has begin equal to end.
            return i + 1;
        }
        if (glyph.kind == Kind::Missing) {
            continue;
        }
        // A space before a dash is no place to break, so that the dash doesn't begin the next
        // line.
        const bool isBeforeDash = i + 1 < glyphs.size() && glyphs[i + 1].kind == Kind::Dash;
        if (glyph.kind == Kind::Space && !isBeforeDash) {
            space = i;
            // Taken before the space itself is placed, so that a break removes the space along
            // with what follows it.
            placedToSpace = placed.size();
        }
        pen += spacing;
        // If every glyph is 10 wide and the width is 35, "ab cd" overflows at "c", which would end
        // at 40. The line goes back to "ab", and the next one starts at index 3, the "c".
        if (pen + glyph.box.right() > width) {
            if (space) {
                placed.resize(placedToSpace);
                return *space + 1;
            }
            const bool isFirst = pen == spacing;
            // Without a space to break at, returning first asks for smaller letters, or gives up
            // if not even one has room. Ideographs may be split anywhere, so they break here at
            // any size.
            return isFirst || (canShrink && glyph.kind != Kind::Ideograph) ? first : i;
        }
        placed.push_back({i, {pen, 0}});
        pen += glyph.advance;
    }
    return glyphs.size();
}

void TextLayout::align(float lineHeight, const TextFormat& format) {
    if (lines.empty()) {
        return;
    }
    // What is left below the last line: a height of 100 with that line at 30 and 30 high leaves
    // 40.
    const float down = moved(format.vAlign, VAlign::BOTTOM, format.height / _scale - lines.back().start.y - lineHeight);
    for (Line& line : lines) {
        line.start.y += down;
        // An empty line has no last letter to measure; in the first line, end - 1 would even wrap
        // around.
        if (line.begin < line.end) {
            const Placed& last = placed[line.end - 1];
            const float end = last.pen.x + glyphs[last.glyph].advance;
            line.start.x = moved(format.hAlign, HAlign::RIGHT, format.width / _scale - end);
        }
    }
}

// Appends a copy of all glyphs, places and lines, with the copy's indices moved on by the old
// counts: with 3 glyphs, a place for glyph 1 gets a copy for glyph 4. The copy's glyphs can then
// be changed without touching the first set.
void TextLayout::placeAgain() {
    const size_t letters = glyphs.size();
    const size_t places = placed.size();
    const size_t rows = lines.size();
    glyphs.resize(2 * letters);
    std::copy_n(glyphs.begin(), letters, glyphs.begin() + static_cast<ptrdiff_t>(letters));
    for (size_t i = 0; i < places; ++i) {
        placed.push_back({placed[i].glyph + letters, placed[i].pen});
    }
    for (size_t i = 0; i < rows; ++i) {
        lines.push_back({lines[i].begin + places, lines[i].end + places, lines[i].start});
    }
}

void TextLayout::fillMesh(engine::Mesh& mesh, const TextFormat& format) {
    _positions.clear();
    _uvs.clear();
    _colors.clear();
    for (const Line& line : lines) {
        for (size_t i = line.begin; i < line.end; ++i) {
            const Glyph& glyph = glyphs[placed[i].glyph];
            // Glyphs without a picture need no quad, and letters beyond MAX_QUADS are left out.
            if (glyph.box.isEmpty() || _uvs.size() == MAX_QUADS * 4) {
                continue;
            }
            const engine::Vec2 origin = line.start + placed[i].pen;
            const float left = (origin.x + glyph.box.left()) * _scale - format.align.x;
            const float right = (origin.x + glyph.box.right()) * _scale - format.align.x;
            // The layout counts y downwards and the mesh upwards, hence the subtraction: a top at
            // 12 with scale 0.5 and no pivot ends up at -6.
            const float top = format.align.y - (origin.y + glyph.box.top()) * _scale;
            const float bottom = format.align.y - (origin.y + glyph.box.bottom()) * _scale;
            // The glyph's uvs must list the corners in this same order. Each letter adds four
            // entries to all three lists, which keeps them in step.
            _positions.insert(_positions.end(), {{left, bottom}, {right, bottom}, {left, top}, {right, top}});
            _uvs.insert(_uvs.end(), glyph.uvs.begin(), glyph.uvs.end());
            _colors.insert(_colors.end(), 4, glyph.color);
        }
    }
    mesh.resize(_positions.size());
    mesh.setPositions(_positions);
    mesh.setUVs(_uvs);
    mesh.setColors(_colors);
    mesh.setIndices(quadIndices(_positions.size() / 4));
}

}  // namespace game::display
