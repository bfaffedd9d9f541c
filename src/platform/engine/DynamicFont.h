// Glyphs of a system font, drawn into a texture as they are needed.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/engine/Texture.h"

namespace game::engine {

/// A glyph's position in the texture and its metrics on the line. Pixels, y up from the baseline.
struct Glyph {
    int minX = 0;
    int minY = 0;
    int maxX = 0;
    int maxY = 0;
    int advance = 0;
    Vec2 uvBottomLeft;
    Vec2 uvBottomRight;
    Vec2 uvTopLeft;
    Vec2 uvTopRight;
};

/// The texture is white with the glyphs in its alpha. When it is full it is rebuilt, larger or with only what was
/// requested last, and all coordinates change: then `rebuilt` is called, possibly from within request().
///
/// Arabic and other right-to-left text goes through ShapedText first.
class DynamicFont : public Object {
public:
    /// A system font by name and style, such as "Arial Bold", or a substitute.
    static Ref<DynamicFont> create(std::string_view name, int size);

    const std::string& name() const;
    int lineHeight() const;

    /// Makes sure that all these characters are in the texture together. Those that no font has are left out. False
    /// when they are too many for one texture; what was there before stays.
    bool request(std::u32string_view characters);
    std::optional<Glyph> glyph(char32_t character) const;

    /// The same object for the font's whole life.
    const Ref<Texture>& texture() const;

    Delegate<void(DynamicFont&)> rebuilt;

    DynamicFont(std::string_view name, int size);
    ~DynamicFont() override;
    void dispose() override;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace game::engine
