/*
 * Turns characters into coverage pictures with the machine's own fonts: fontconfig ranks them and
 * FreeType renders the glyphs. The constructor makes a list with one entry per ranked font, and
 * drawing walks it until a font both claims the character and renders it. Font files are opened on
 * first use, so fallbacks cost little until a character needs them.
 */
#include "platform/engine/GlyphSource.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <string>

#include "platform/base/Log.h"

namespace game::engine {

namespace {

template <auto destroy>
struct Destroyer {
    template <class T>
    void operator()(T* thing) const {
        destroy(thing);
    }
};

using Library = std::unique_ptr<FT_LibraryRec_, Destroyer<&FT_Done_FreeType>>;
using Face = std::unique_ptr<FT_FaceRec_, Destroyer<&FT_Done_Face>>;
using Config = std::unique_ptr<FcConfig, Destroyer<&FcConfigDestroy>>;
using Pattern = std::unique_ptr<FcPattern, Destroyer<&FcPatternDestroy>>;
using FontSet = std::unique_ptr<FcFontSet, Destroyer<&FcFontSetDestroy>>;

/// All installed fonts that add characters, the one that fits the name best first.
FontSet fontsFor(std::string_view name) {
    // The suffix picks the weight and is cut from the family: "Arial Bold" is searched as "Arial"
    // in bold, whereas "Arial Italic" stays whole as a family name.
    constexpr std::string_view BOLD = " Bold";
    const bool bold = name.ends_with(BOLD);
    const std::string family(name.substr(0, name.size() - (bold ? BOLD.size() : 0)));

    const Config config(FcInitLoadConfigAndFonts());
    const Pattern wanted(FcPatternCreate());
    FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    FcPatternAddInteger(wanted.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    // Both substitutions must come before sorting, as they fill in the aliases and defaults that
    // fontconfig matches against.
    FcConfigSubstitute(config.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result = FcResultMatch;
    // FcTrue drops fonts whose characters are all covered by earlier ones. The set holds
    // references to its patterns, so it outlives the configuration, which ends here.
    return FontSet(FcFontSort(config.get(), wanted.get(), FcTrue, nullptr, &result));
}

// Rounds FreeType's 26.6 fixed-point lengths, 64 units to a pixel, to the nearest pixel: 100 units
// become 132 >> 6 = 2.
int wholePixels(FT_Pos length) {
    return static_cast<int>((length + 32) >> 6);
}

/// One of the system's fonts, opened when a character is first taken from it.
class Font {
public:
    explicit Font(FcPattern* pattern) : _pattern(pattern) {}

    bool has(char32_t character) const {
        FcCharSet* characters = nullptr;
        return FcPatternGetCharSet(_pattern, FC_CHARSET, 0, &characters) == FcResultMatch &&
               FcCharSetHasChar(characters, character);
    }

    /// Null if the font's file can't be used.
    FT_Face face(FT_Library library, int size) {
        // The flag is set before opening, so an unusable file is tried once and then stays null.
        // The size of the first call sticks too.
        if (!_opened) {
            _opened = true;
            open(library, size);
        }
        return _face.get();
    }

private:
    void open(FT_Library library, int size) {
        FcChar8* path = nullptr;
        int index = 0;
        FcBool outline = FcFalse;
        FcPatternGetString(_pattern, FC_FILE, 0, &path);
        FcPatternGetInteger(_pattern, FC_INDEX, 0, &index);
        FcPatternGetBool(_pattern, FC_OUTLINE, 0, &outline);
        FT_Face face = nullptr;
        if (!path || !outline || FT_New_Face(library, reinterpret_cast<const char*>(path), index, &face) != 0) {
            return;
        }
        _face.reset(face);
        if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size)) != 0) {
            _face.reset();
        }
    }

    FcPattern* _pattern;  // belongs to the set
    Face _face;
    bool _opened = false;
};

// Copies the pixels out, because the face reuses its slot for the next character it loads.
GlyphPicture pictureOf(const FT_GlyphSlotRec_& slot) {
    const FT_Bitmap& bitmap = slot.bitmap;
    GlyphPicture picture{slot.bitmap_left,
                         slot.bitmap_top,
                         static_cast<int>(bitmap.width),
                         static_cast<int>(bitmap.rows),
                         wholePixels(slot.advance.x),
                         {}};
    picture.coverage.reserve(size_t{bitmap.width} * bitmap.rows);
    for (int row = 0; row < picture.height; ++row) {
        // Rows lie pitch bytes apart, which can exceed the width or be negative, hence the signed
        // offset. With width 5 and pitch 8, row 2 starts at byte 16 and gives 5 bytes.
        const uint8_t* pixels = bitmap.buffer + ptrdiff_t{row} * bitmap.pitch;
        picture.coverage.insert(picture.coverage.end(), pixels, pixels + bitmap.width);
    }
    return picture;
}

}  // namespace

// Members end in reverse order: the faces close before their library, and the set outlives the
// fonts, which borrow its patterns.
struct GlyphSource::Fonts {
    int size;
    FontSet set;
    Library library;
    std::vector<Font> fonts;  // ends before the library does
};

GlyphSource::GlyphSource(std::string_view name, int size) : _fonts(new Fonts{size, fontsFor(name), nullptr, {}}) {
    FT_Library library = nullptr;
    FT_Init_FreeType(&library);
    _fonts->library.reset(library);
    // Without a library or a set the list stays empty, and draw() then finds no picture for any
    // character.
    const int count = library && _fonts->set ? _fonts->set->nfont : 0;
    for (int i = 0; i < count; ++i) {
        _fonts->fonts.emplace_back(_fonts->set->fonts[i]);
    }
    if (_fonts->fonts.empty()) {
        log::error("This machine has no fonts: texts beyond the game's own letters stay empty");
    }
}

GlyphSource::~GlyphSource() = default;

// Takes the best-ranked font that opens, even if a character later comes from a fallback with
// other metrics. If none opens, the pixel size serves.
int GlyphSource::lineHeight() const {
    for (Font& font : _fonts->fonts) {
        if (const FT_Face face = font.face(_fonts->library.get(), _fonts->size)) {
            return wholePixels(face->size->metrics.height);
        }
    }
    return _fonts->size;
}

std::optional<GlyphPicture> GlyphSource::draw(char32_t character) {
    for (Font& font : _fonts->fonts) {
        if (!font.has(character)) {
            continue;
        }
        const FT_Face face = font.face(_fonts->library.get(), _fonts->size);
        // A font that lists the character but fails to open or render it is passed over for the
        // next one.
        if (face && FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) == 0) {
            return pictureOf(*face->glyph);
        }
    }
    return std::nullopt;
}

}  // namespace game::engine
