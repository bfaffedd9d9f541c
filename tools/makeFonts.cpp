// Makes the pictures of the game's own fonts, with their descriptions, from free fonts.
//
//     makeFonts CONTENT-FOLDER

#include <fmt/format.h>
#include <ft2build.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <stdexcept>
#include <vector>

#include "platform/engine/Picture.h"
#include FT_FREETYPE_H
#include FT_MODULE_H

namespace {

using game::engine::Picture;

// The values are indices into LOAD and RENDER in draw(), so a new kind needs an entry in both, at
// the same position.
enum class Kind {
    Pixels,     ///< no soft edges: for tiny letters
    Distances,  ///< how far each pixel is from the letter's edge: sharp in all sizes
};

// Both files that are made get their names from `path`, while `source` is looked for in two
// folders by makeFonts(). Sizes are in pixels.
struct Font {
    const char* path;  ///< in the content folder, without extension
    const char* face;
    const char* source;
    Kind kind;
    int size;
    int lineHeight;
    int pageWidth;
};

constexpr Font FONTS[] = {
    {"Embed/sceneryLibs/fonts/mini", "mini", "DejaVuSans.ttf", Kind::Pixels, 7, 8, 128},
    {"preloader/preloaderFont", "PreloaderFont", "Nunito-Black.ttf", Kind::Distances, 32, 38, 1024},
    {"fonts/VURodEdar-Azuv", "VURodEdar-Azuv", "Nunito-Black.ttf", Kind::Distances, 40, 47, 1024},
};

/// Where the free fonts are: in the content folder, and on this machine.
constexpr const char* OWN_SOURCES = "art/fonts";
constexpr const char* SOURCES = "/usr/share/fonts/truetype/dejavu";
// FreeType gets this by its address, as an int, and the description repeats it as "outline", so
// that whoever draws the letters knows how wide the soft zone is.
constexpr int SPREAD = 4;  ///< pixels around a letter's edge in which distances are told
constexpr int GAP = 1;     ///< between two letters, so that none is seen at the other's edge

// Both ends belong to the range: {0x401, 0x401} is one character.
struct Range {
    char32_t first;
    char32_t last;
};

/// Latin for western languages, Cyrillic, and what texts need between words.
constexpr Range CHARACTERS[] = {{0x20, 0x7E},     {0xA0, 0xFF},     {0x152, 0x153},   {0x401, 0x401},
                                {0x404, 0x404},   {0x406, 0x407},   {0x410, 0x44F},   {0x451, 0x451},
                                {0x454, 0x454},   {0x456, 0x457},   {0x490, 0x491},   {0x2013, 0x2014},
                                {0x2018, 0x201A}, {0x201C, 0x201E}, {0x2022, 0x2022}, {0x2026, 0x2026},
                                {0x20AC, 0x20AC}, {0x2116, 0x2116}, {0x2122, 0x2122}};

void check(FT_Error error, const char* what) {
    if (error != 0) {
        throw std::runtime_error(fmt::format("{} failed with FreeType's error {}", what, error));
    }
}

/// Letters side by side in rows, white with their shape in the alpha.
class Page {
public:
    // The width has to be at least that of the widest letter, since add() can begin a new row but
    // not widen the page.
    explicit Page(int width) : _width(width) {}

    struct Place {
        int x;
        int y;
    };

    // Copies a letter to the next free place and returns its top left corner. A letter may end
    // right at the page's edge: with a width of 128 and the next place at x 120, one of 8 pixels
    // still fits, and one of 9 begins a new row.
    Place add(const FT_Bitmap& bitmap) {
        const int width = static_cast<int>(bitmap.width);
        const int height = static_cast<int>(bitmap.rows);
        if (_next.x + width > _width) {
            // The new row starts below the tallest letter of the former one, whose height is known
            // by now because no more letters join it.
            _next = {0, _next.y + _rowHeight + GAP};
            _rowHeight = 0;
        }
        _rowHeight = std::max(_rowHeight, height);
        // The page grows downwards as letters need it. As its width is fixed, the pixels that are
        // there keep their indices, and the new ones are zero, which is transparent.
        _alpha.resize(static_cast<size_t>(_width) * (_next.y + _rowHeight));
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                _alpha[static_cast<size_t>(_width) * (_next.y + y) + _next.x + x] = pixelOf(bitmap, x, y);
            }
        }
        const Place place = _next;
        _next.x += width + GAP;
        return place;
    }

    // Rows are handed over from the bottom up, four bytes a pixel: three of white, then the alpha.
    // The division for the height is exact, because add() resizes to whole rows.
    Picture picture() const {
        const int height = static_cast<int>(_alpha.size()) / _width;
        Picture picture{_width, height, {}};
        for (int row = height - 1; row >= 0; --row) {
            for (int x = 0; x < _width; ++x) {
                picture.pixels.insert(picture.pixels.end(), 3, std::byte{0xFF});
                picture.pixels.push_back(_alpha[static_cast<size_t>(_width) * row + x]);
            }
        }
        return picture;
    }

private:
    static std::byte pixelOf(const FT_Bitmap& bitmap, int x, int y) {
        // Rows can be padded, so the step between them is the pitch and not the width. The signed
        // type keeps a negative pitch right.
        const uint8_t* row = bitmap.buffer + ptrdiff_t{y} * bitmap.pitch;
        if (bitmap.pixel_mode == FT_PIXEL_MODE_MONO) {
            // Eight pixels share a byte, the leftmost in its highest bit: x = 10 is in byte 1,
            // shifted right by 5.
            return (row[x / 8] >> (7 - x % 8) & 1) != 0 ? std::byte{0xFF} : std::byte{0};
        }
        return std::byte{row[x]};
    }

    int _width;
    Place _next{0, 0};
    int _rowHeight = 0;
    std::vector<std::byte> _alpha;
};

// Leaves the result in face->glyph, which the next call overwrites, so callers take what they need
// before they draw again. Hinting fits the tiny letters to whole pixels; the distances are made
// from the unchanged outline.
void draw(FT_Face face, char32_t character, Kind kind) {
    constexpr FT_Int32 LOAD[] = {FT_LOAD_TARGET_MONO, FT_LOAD_NO_HINTING};
    constexpr FT_Render_Mode RENDER[] = {FT_RENDER_MODE_MONO, FT_RENDER_MODE_SDF};
    check(FT_Load_Char(face, character, LOAD[static_cast<int>(kind)]), "loading a letter");
    // A space has no outline and so nothing to render, but its advance is loaded all the same.
    if (face->glyph->outline.n_points > 0) {
        check(FT_Render_Glyph(face->glyph, RENDER[static_cast<int>(kind)]), "drawing a letter");
    }
}

/// Capitals stand in the middle of a line.
int baselineOf(const Font& font, FT_Face face) {
    // Drawn as pixels for both kinds, because a picture of distances has a margin around the
    // letter that would count as height. With lines of 8 and an H of 5 the baseline is (8 + 5 + 1)
    // / 2 = 7: two rows are free above the H and one below.
    draw(face, U'H', Kind::Pixels);
    return (font.lineHeight + face->glyph->bitmap_top + 1) / 2;
}

// Fills the page while it writes the description, so the page is complete once this returns.
std::string describe(const Font& font, FT_Face face, Page& page) {
    const int baseline = baselineOf(font, face);
    std::string chars;
    int count = 0;
    for (const auto& [first, last] : CHARACTERS) {
        for (char32_t character = first; character <= last; ++character, ++count) {
            draw(face, character, font.kind);
            // This is the face's one slot for glyphs and not a copy; it holds this letter until
            // the next draw().
            const FT_GlyphSlotRec_& glyph = *face->glyph;
            const bool hasPicture = glyph.outline.n_points > 0;
            const Page::Place place = hasPicture ? page.add(glyph.bitmap) : Page::Place{0, 0};
            // The vertical offset leads from the top of the line to the top of the picture: with a
            // baseline of 7 and a letter that rises 5 above it, 2. It can be negative for
            // distances, whose margin may reach over the line. The advance is in 64ths of a pixel
            // and is rounded to the nearest: 300 becomes (300 + 32) >> 6 = 5.
            chars += fmt::format(
                "    <char id=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\" xoffset=\"{}\" yoffset=\"{}\" "
                "xadvance=\"{}\"/>\n",
                static_cast<uint32_t>(character), place.x, place.y, hasPicture ? glyph.bitmap.width : 0,
                hasPicture ? glyph.bitmap.rows : 0, hasPicture ? glyph.bitmap_left : 0,
                hasPicture ? baseline - glyph.bitmap_top : 0, (glyph.advance.x + 32) >> 6);
        }
    }
    const std::string distances =
        font.kind == Kind::Distances ? fmt::format(" outline=\"{}\" renderMode=\"sdf\"", SPREAD) : "";
    return fmt::format(
        "<?xml version=\"1.0\"?>\n"
        "<font>\n"
        "  <info face=\"{}\" size=\"{}\"{}/>\n"
        "  <common lineHeight=\"{}\" base=\"{}\"/>\n"
        "  <chars count=\"{}\">\n{}  </chars>\n"
        "</font>\n",
        font.face, font.size, distances, font.lineHeight, baseline, count, chars);
}

void write(const std::filesystem::path& path, const char* data, size_t size) {
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file.write(data, static_cast<std::streamsize>(size));
    // Flushing first brings out errors that would otherwise wait until the file is closed, when
    // nobody asks for them.
    if (!file.flush()) {
        throw std::runtime_error(fmt::format("{} can't be written", path.string()));
    }
}

void makeFonts(const std::filesystem::path& content) {
    FT_Library library = nullptr;
    check(FT_Init_FreeType(&library), "starting");
    // Set on the library's renderer before any letter is drawn, so it holds for all the fonts.
    check(FT_Property_Set(library, "sdf", "spread", &SPREAD), "setting the distance");
    for (const Font& font : FONTS) {
        FT_Face face = nullptr;
        const std::filesystem::path own = content / OWN_SOURCES / font.source;
        // A font in the content folder goes before one of the same name on the machine.
        const std::filesystem::path source =
            std::filesystem::exists(own) ? own : std::filesystem::path(SOURCES) / font.source;
        check(FT_New_Face(library, source.c_str(), 0, &face), font.source);
        check(FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(font.size)), "setting the size");
        Page page(font.pageWidth);
        // This has to come before page.picture(), as it is what puts the letters on the page.
        const std::string description = describe(font, face, page);
        const std::vector<std::byte> picture = page.picture().toPng();
        write(content / fmt::format("{}.xml", font.path), description.data(), description.size());
        write(content / fmt::format("{}.png", font.path), reinterpret_cast<const char*>(picture.data()),
              picture.size());
        FT_Done_Face(face);
    }
    FT_Done_FreeType(library);
}

}  // namespace

// Returns 2 for a wrong call and 1 when making the fonts failed.
int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "makeFonts CONTENT-FOLDER\n";
        return 2;
    }
    try {
        makeFonts(arguments[1]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
