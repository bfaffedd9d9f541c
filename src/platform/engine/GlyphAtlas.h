// Glyphs side by side in one square picture.
#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "platform/engine/DynamicFont.h"
#include "platform/engine/GlyphSource.h"

namespace game::engine {

/// White, with the glyphs in the alpha. Around each glyph it stays clear, wide enough for an outline.
class GlyphAtlas {
public:
    static constexpr int MARGIN = 4;

    explicit GlyphAtlas(int side);

    /// Adds a character with its picture, or without one if no font has it. Returns false if the atlas is full.
    bool add(char32_t character, const std::optional<GlyphPicture>& picture);

    bool knows(char32_t character) const { return _glyphs.contains(character); }
    std::optional<Glyph> find(char32_t character) const;

    int side() const { return _side; }
    /// The pixels, laid out for an Rgba32 texture.
    std::span<const std::byte> pixels() const { return _pixels; }

private:
    bool findRoom(int width, int height);
    void paint(const GlyphPicture& picture, int x, int y);
    Glyph glyphAt(const GlyphPicture& picture, int x, int y) const;

    int _side;
    std::vector<std::byte> _pixels;
    std::unordered_map<char32_t, std::optional<Glyph>> _glyphs;

    // Glyphs of one font are of much the same height, so they fill row after row.
    int _nextX = 0;
    int _rowY = 0;
    int _rowHeight = 0;
};

}  // namespace game::engine
