#pragma once

#include <set>

#include "display/text/IBitmapFont.h"
#include "display/text/TextLayout.h"
#include "platform/engine/DynamicFont.h"

namespace game::engine {
struct ShapedText;
}

namespace game::display {

class MaterialManager;

/// The font of last resort: it draws any character that the machine's fonts have, also where text runs from right to
/// left. System fonts are loaded only when the first text needs them.
class DynamicBitmapFont : public IBitmapFont {
public:
    static constexpr int SIZE = 40;  ///< the size at which glyphs are rendered into the texture
    /// From this code point on, a long run without spaces wraps to the next line instead of shrinking.
    static constexpr char32_t CJK_START_CODE = 3000;

    ~DynamicBitmapFont() override;
    void dispose() override;

    const std::string& name() const override;
    bool hasChars(std::string_view) const override { return true; }

    void addManagedTextfield(TextField* field) override;
    void removeManagedTextfield(TextField* field) override;
    void updateMaterialForTextfield(TextField& field) override;
    float fillTextField(TextField& field, const TextFormat& format) override;
    void applyStyle(TextField& field) override;

    /// Forgets the letters of former texts. For when the language changes.
    void reset() { _uniqueChars.clear(); }

private:
    void openSystemFont();
    void onRebuild(engine::DynamicFont& font);
    void requestChars(std::u32string_view characters);
    bool addUniqueChars(std::u32string_view characters);
    void readGlyphs(const engine::ShapedText& text);
    TextLayout::Kind kindOf(char32_t character, bool isThere, bool isJoined);
    void putInDisplayOrder(const engine::ShapedText& text);
    void addOutlines(bool mayBeJoined);

    Ref<engine::DynamicFont> _systemFont;
    Ref<MaterialManager> _materialManager;
    Ref<MaterialManager> _outlineMaterialManager;
    std::vector<TextField*> _managedFields;
    std::u32string _uniqueChars;  // sorted
    std::set<char32_t> _missingChars;
    std::vector<engine::Glyph> _glyphs;  // the glyphs of the text being laid out
    TextLayout _layout;
};

}  // namespace game::display
