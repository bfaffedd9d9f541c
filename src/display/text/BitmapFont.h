#pragma once

#include <optional>
#include <unordered_map>

#include "display/text/BitmapChar.h"
#include "display/text/FontDescription.h"
#include "display/text/IBitmapFont.h"
#include "display/text/TextLayout.h"
#include "display/text/TextStyle.h"
#include "display/tree/Sprite.h"

namespace game::display {

class MaterialManager;

/// Letters from a picture, with an XML file that tells where each of them lies and how wide it is.
class BitmapFont : public IBitmapFont {
public:
    /// Throws std::invalid_argument when the description can't be used. The font disposes the texture.
    BitmapFont(Ref<SceneryTexture> texture, std::string_view fontXml);
    void construct() override;
    void dispose() override;

    const std::string& name() const override { return _description.face; }
    float size() const { return _description.size; }  ///< the font's native size
    const Ref<SceneryTexture>& texture() const { return _texture; }

    float lineHeight;
    float baseline;
    float offsetX = 0;  ///< offset applied to all letters
    float offsetY = 0;

    bool hasChars(std::string_view text) const override;
    const BitmapChar* getChar(int charID) const;  ///< null if the font lacks the character
    void addChar(int charID, BitmapChar bitmapChar) { _chars.insert_or_assign(charID, std::move(bitmapChar)); }
    std::vector<int> getCharIDs() const;

    void updateMaterialForTextfield(TextField& field) override;
    float fillTextField(TextField& field, const TextFormat& format) override;
    void applyStyle(TextField& field) override;

    /// The text as images, one for each letter.
    Ref<Sprite> createSprite(std::string_view text, const TextFormat& format);

protected:
    /// The extra letter spacing that a style needs, in pixels.
    virtual float getXAdvanceFromStyle(const std::optional<TextStyle>& /*style*/) const { return 0; }

    const FontDescription& description() const { return _description; }
    /// A copy of the texture's material, for letters.
    Ref<MaterialManager> createMaterials(std::string_view shader) const;

    Ref<MaterialManager> _materialManager;

private:
    void arrangeChars(std::string_view text, const TextFormat& format, float spacing);
    TextLayout::Glyph glyphOf(char32_t character) const;
    void readChars();

    Ref<SceneryTexture> _texture;
    FontDescription _description;
    std::unordered_map<int, BitmapChar> _chars;
    TextLayout _layout;
};

}  // namespace game::display
