// Pictures of single characters, from the fonts that the machine has.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace game::engine {

/// Pixels, y up from the baseline. The first row of the coverage is the top one.
struct GlyphPicture {
    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;
    int advance = 0;
    std::vector<uint8_t> coverage;
};

/// A font by name and style, such as "Arial Bold", or the nearest there is. Missing glyphs come from the machine's
/// other fonts. On a machine without any font there are no glyphs, which is logged once.
class GlyphSource {
public:
    GlyphSource(std::string_view name, int size);
    ~GlyphSource();

    int lineHeight() const;
    std::optional<GlyphPicture> draw(char32_t character);

private:
    struct Fonts;
    std::unique_ptr<Fonts> _fonts;
};

}  // namespace game::engine
