#pragma once

#include <optional>

#include "display/drawing/DrawnObject.h"
#include "display/text/IBitmapFont.h"
#include "display/text/TextFieldAutoSize.h"
#include "display/text/TextStyle.h"

namespace game::display {

/// Shows a text in a box. It is laid out before the frame is drawn, once for all changes, or when its size is asked
/// for.
///
/// Fonts have names. A text with a character that its font lacks is drawn whole with the fallback font.
class TextField : public DrawnObject {
public:
    static constexpr std::string_view FALLBACK_FONT = "FallbackFont";  ///< always registered

    /// Throws std::invalid_argument as setFontName() does.
    TextField(float width, float height, std::string_view text, std::string_view fontName, float fontSize = 12,
              uint32_t color = 0);
    ~TextField() override;
    void construct() override;
    void dispose() override;

    const std::string& text() const { return _text; }
    void setText(std::string_view text);

    const std::string& fontName() const { return _fontName; }
    /// Throws std::invalid_argument when there is no such font. The field has the name all the same, and is drawn once
    /// the font is there. "mini" is always available.
    void setFontName(std::string_view name);
    /// In points. A negative value is a multiple of the font's native size.
    float fontSize() const { return _format.fontSize; }
    void setFontSize(float size);
    /// The font size that the last layout actually used.
    float realFontSize() const { return _realFontSize; }

    uint32_t color() const { return _color; }
    void setColor(uint32_t color);
    const std::optional<TextStyle>& style() const { return _style; }
    void setStyle(const std::optional<TextStyle>& style);

    /// The text's alignment in the box. Each setter throws std::invalid_argument for anything but its three values.
    const std::string& hAlign() const { return _format.hAlign; }
    void setHAlign(std::string_view align);
    const std::string& vAlign() const { return _format.vAlign; }
    void setVAlign(std::string_view align);

    /// Makes the letters smaller until the text fits.
    bool autoScale() const { return _format.autoScale; }
    void setAutoScale(bool scale);
    /// Gives the box the size of the text: one of TextFieldAutoSize.
    const std::string& autoSize() const { return _autoSize; }
    void setAutoSize(std::string_view directions);

    float leading() const { return _format.leading; }
    void setLeading(float leading);
    float lineHeight() const { return _format.lineHeight; }
    void setLineHeight(float height);
    /// Has no effect: no font applies kerning.
    bool kerning() const { return _kerning; }
    void setKerning(bool kerning) { _kerning = kerning; }

    /// Resizes the box without scaling the text.
    void setWidth(float width) override;
    void setHeight(float height) override;
    /// The bounds of the visible letters, in the field's own coordinates.
    Rectangle textBounds();

    /// Moves the box around the field's position, from the next layout on.
    void alignPivot(std::string_view hAlign = "center", std::string_view vAlign = "center") override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;

    /// Lays the text out now.
    void redraw() override;

    // The fonts

    /// An empty name means the font's own. Returns the name. Replaces any font of that name.
    static std::string registerBitmapFont(const Ref<IBitmapFont>& font, std::string_view name = {});
    static Ref<IBitmapFont> getBitmapFont(std::string_view name);  ///< null if there is no such font
    /// Fields that are drawn with it keep what they show.
    static void unregisterBitmapFont(std::string_view name, bool dispose = true);
    static void unregisterAllBitmapFonts(bool dispose = true);

protected:
    void UpdateColor() override;
    void UpdateDrawIndex() override;
    void updateDrawMode() override;

private:
    template <class T, class Value>
    void change(T& field, const Value& value);
    void setCurFont(const Ref<IBitmapFont>& font);
    void createComposedContents(const Ref<IBitmapFont>& bitmapFont);

    std::string _text;
    std::string _fontName;
    TextFormat _format;
    std::string _autoSize{TextFieldAutoSize::NONE};
    std::optional<TextStyle> _style;
    float _realFontSize;
    uint32_t _color;
    bool _kerning = true;
    Ref<IBitmapFont> _curFont;  // the font actually used for drawing
};

}  // namespace game::display
