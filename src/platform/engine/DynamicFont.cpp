/*
 * Keeps the requested characters of a font in one texture and replaces its atlas when they no
 * longer fit. A request first tries the present atlas, then a new one that holds only the
 * characters of that request. The atlas is the working copy: its pixels must be handed to the
 * texture after each change.
 */
#include "platform/engine/DynamicFont.h"

#include "platform/engine/GlyphAtlas.h"
#include "platform/engine/GlyphSource.h"

namespace game::engine {

namespace {

constexpr int FIRST_SIDE = 256;
constexpr int LARGEST_SIDE = 2048;

// Stops at the first character that doesn't fit, but those added before it stay in the atlas.
// Repeated characters are drawn once.
bool addTo(GlyphAtlas& atlas, GlyphSource& source, std::u32string_view characters) {
    for (const char32_t character : characters) {
        if (!atlas.knows(character) && !atlas.add(character, source.draw(character))) {
            return false;
        }
    }
    return true;
}

}  // namespace

struct DynamicFont::Parts {
    std::string name;
    GlyphSource source;
    GlyphAtlas atlas;
    Ref<Texture> texture;

    /// An atlas of its own for these characters, twice as large as the present one where that is allowed.
    std::optional<GlyphAtlas> largerAtlas(std::u32string_view characters) {
        // From 256 it tries 512, 1024 and 2048. At 2048 it tries that size once more, which can
        // still succeed because the earlier glyphs are left behind.
        int side = atlas.side();
        do {
            side = std::min(2 * side, LARGEST_SIDE);
            GlyphAtlas larger(side);
            if (addTo(larger, source, characters)) {
                return larger;
            }
        } while (side < LARGEST_SIDE);
        return std::nullopt;
    }
};

Ref<DynamicFont> DynamicFont::create(std::string_view name, int size) {
    return make<DynamicFont>(name, size);
}

DynamicFont::DynamicFont(std::string_view name, int size)
    : _parts(new Parts{std::string(name), GlyphSource(name, size), GlyphAtlas(FIRST_SIDE), nullptr}) {
    _parts->texture = Texture::create(FIRST_SIDE, FIRST_SIDE, TextureFormat::Rgba32, _parts->atlas.pixels());
}

DynamicFont::~DynamicFont() = default;

void DynamicFont::dispose() {
    _parts->texture->dispose();
}

const std::string& DynamicFont::name() const {
    return _parts->name;
}

int DynamicFont::lineHeight() const {
    return _parts->source.lineHeight();
}

const Ref<Texture>& DynamicFont::texture() const {
    return _parts->texture;
}

bool DynamicFont::request(std::u32string_view characters) {
    GlyphAtlas& atlas = _parts->atlas;
    if (std::ranges::all_of(characters, [&](char32_t character) { return atlas.knows(character); })) {
        return true;
    }
    if (addTo(atlas, _parts->source, characters)) {
        _parts->texture->setPixels(atlas.pixels());
        return true;
    }
    std::optional<GlyphAtlas> larger = _parts->largerAtlas(characters);
    if (!larger) {
        // Even a failed attempt may have added some glyphs, which glyph() now finds, so the
        // texture needs them too.
        _parts->texture->setPixels(atlas.pixels());
        return false;
    }
    atlas = std::move(*larger);
    _parts->texture->resize(atlas.side(), atlas.side(), atlas.pixels());
    // Comes last, so that listeners who ask for glyphs again get coordinates that match the
    // resized texture.
    rebuilt(*this);
    return true;
}

std::optional<Glyph> DynamicFont::glyph(char32_t character) const {
    return _parts->atlas.find(character);
}

}  // namespace game::engine
