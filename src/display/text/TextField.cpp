/*
 * Turns a text, its format and its style into a mesh, with a font found by name among those of the
 * current Scenery. Setters that affect the layout call invalidate(), and redraw() later does the
 * work in createComposedContents(): choose the font, fill the mesh, apply the style, and fit the
 * box to the text if asked. _fontName is the font that was wanted and _curFont the one in use. The
 * latter changes only through setCurFont(), which keeps the fonts' lists of fields right.
 */
#include "display/text/TextField.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>
#include <utility>

#include "display/drawing/Color.h"
#include "display/text/MiniBitmapFont.h"
#include "display/tree/RectangleUtil.h"
#include "display/tree/RenderSupport.h"
#include "display/tree/Scenery.h"

namespace game::display {

namespace {

// Stands in for the box's width or height in a direction where the box follows the text.
constexpr float NO_LIMIT = 2147483648.0F;

}  // namespace

TextField::TextField(float width, float height, std::string_view text, std::string_view fontName, float fontSize,
                     uint32_t color)
    : _text(text), _fontName(fontName), _realFontSize(fontSize), _color(color) {
    _format.width = width;
    _format.height = height;
    _format.fontSize = fontSize;
}

TextField::~TextField() {
    // Named with its class because a destructor doesn't reach overrides in subclasses. Running it
    // after an earlier dispose() finds _curFont already null.
    TextField::dispose();
}

void TextField::construct() {
    UpdateColor();
    // Empties _fontName first, because setFontName() returns early for the name that the field
    // already has and would then set no font.
    setFontName(std::exchange(_fontName, {}));
}

void TextField::dispose() {
    // Makes the font forget this field; its list would otherwise keep a pointer to a destroyed
    // object.
    setCurFont(nullptr);
    renderer().mesh().clear();
    DrawnObject::dispose();
}

template <class T, class Value>
void TextField::change(T& field, const Value& value) {
    // Setting the same value again costs no new layout.
    if (field != value) {
        field = value;
        invalidate();
    }
}

void TextField::setText(std::string_view text) {
    change(_text, text);
}

void TextField::setFontName(std::string_view name) {
    if (name == _fontName) {
        return;
    }
    if (name == MiniBitmapFont::NAME && !getBitmapFont(name)) {
        registerBitmapFont(MiniBitmapFont::create());
    }
    // Stored before the check, as redraw() looks the name up anew for each layout. If the lookup
    // fails, _curFont stays as it was.
    _fontName = name;
    const Ref<IBitmapFont> font = getBitmapFont(name);
    if (!font) {
        throw std::invalid_argument(fmt::format("Bitmap font not registered: {}", name));
    }
    setCurFont(font);
    invalidate();
}

// Hands the field over from one font to the other, then lets the new one choose the material. The
// early return keeps a font from listing the same field twice. Null only detaches.
void TextField::setCurFont(const Ref<IBitmapFont>& font) {
    if (font == _curFont) {
        return;
    }
    if (_curFont) {
        _curFont->removeManagedTextfield(this);
    }
    _curFont = font;
    if (_curFont) {
        _curFont->addManagedTextfield(this);
        updateDrawMode();
    }
}

void TextField::setFontSize(float size) {
    if (size != _format.fontSize) {
        // realFontSize() gives the wanted size until the next layout replaces it.
        _realFontSize = size;
        change(_format.fontSize, size);
    }
}

void TextField::setColor(uint32_t color) {
    if (color != _color) {
        _color = color;
        // The color is a tint on the renderer, so the mesh can stay and no layout is needed.
        UpdateColor();
    }
}

void TextField::setStyle(const std::optional<TextStyle>& style) {
    _style = style;
    if (_style) {
        // NaN and infinity become 0 here, so that they don't get into the font's calculations with
        // the style.
        for (float* const number : {&_style->x, &_style->y, &_style->strength, &_style->blur}) {
            *number = std::isfinite(*number) ? *number : 0;
        }
    }
    // The style can change both the material, as a shadow has its own, and the layout, as a glow
    // spreads the letters.
    updateDrawMode();
    invalidate();
}

void TextField::setHAlign(std::string_view align) {
    if (!HAlign::isValid(align)) {
        throw std::invalid_argument(fmt::format("Invalid horizontal align: {}", align));
    }
    change(_format.hAlign, align);
}

void TextField::setVAlign(std::string_view align) {
    if (!VAlign::isValid(align)) {
        throw std::invalid_argument(fmt::format("Invalid vertical align: {}", align));
    }
    change(_format.vAlign, align);
}

void TextField::setAutoScale(bool scale) {
    change(_format.autoScale, scale);
}

void TextField::setAutoSize(std::string_view directions) {
    change(_autoSize, directions);
}

void TextField::setLeading(float leading) {
    change(_format.leading, leading);
}

void TextField::setLineHeight(float height) {
    change(_format.lineHeight, height);
}

void TextField::setWidth(float width) {
    _format.width = width;
    invalidate();
}

void TextField::setHeight(float height) {
    _format.height = height;
    invalidate();
}

Rectangle TextField::textBounds() {
    forceRedraw();
    return meshBoundsToRectabgle(renderer().mesh());
}

void TextField::alignPivot(std::string_view hAlign, std::string_view vAlign) {
    // Each axis is taken over only if its word is valid; the other word doesn't matter for it.
    const Point place = alignedIn({_format.width, _format.height}, hAlign, vAlign);
    if (HAlign::isValid(hAlign)) {
        _format.align.x = place.x;
    }
    if (VAlign::isValid(vAlign)) {
        _format.align.y = place.y;
    }
}

Rectangle TextField::getBounds(const DisplayObject* targetSpace) {
    // Must come first, because a layout with automatic size changes the width and height used
    // below.
    forceRedraw();
    if (targetSpace == this) {
        return {0, 0, _format.width, _format.height};
    }
    const DisplayObject* const target = targetSpace ? targetSpace : this;
    // The box begins at minus align in the field's coordinates, since align is the point of the
    // box that lies at the field's position.
    const Point corner = target->globalToLocal(localToGlobal(Point{} - _format.align));
    // Converts a length by way of its global size: 100 at scale 2 measures 50 in a target of scale
    // 4. A target scale of 0 gives 0 instead of a division by it.
    const auto length = [](float own, float scale, float targetScale) {
        return targetScale == 0 ? 0 : own * scale / targetScale;
    };
    // Scales of opposite sign give negative lengths, hence normalize().
    return RectangleUtil::normalize({corner.x, corner.y, length(_format.width, globalScaleX(), target->globalScaleX()),
                                     length(_format.height, globalScaleY(), target->globalScaleY())});
}

void TextField::redraw() {
    DrawnObject::redraw();
    const Ref<IBitmapFont> font = getBitmapFont(_fontName);
    // Without a font the previous mesh stays. A disposed field must not be laid out, as that would
    // put it back on a font's list.
    if (font && !disposed()) {
        createComposedContents(font);
    }
}

void TextField::createComposedContents(const Ref<IBitmapFont>& bitmapFont) {
    const bool bothWays = _autoSize == TextFieldAutoSize::BOTH_DIRECTIONS;
    const bool fitsWidth = bothWays || _autoSize == TextFieldAutoSize::HORIZONTAL;
    const bool fitsHeight = bothWays || _autoSize == TextFieldAutoSize::VERTICAL;
    // A copy, so that the limits and alignments forced for this layout don't overwrite the field's
    // own settings.
    TextFormat format = _format;
    if (fitsWidth) {
        format.width = NO_LIMIT;
        // Centered or right-aligned in a nearly endless box, the text would land far away from the
        // field.
        format.hAlign = HAlign::LEFT;
    }
    if (fitsHeight) {
        format.height = NO_LIMIT;
        format.vAlign = VAlign::TOP;
    }
    // If no fallback is registered, the field's own font is used after all.
    const Ref<IBitmapFont> fallback = bitmapFont->hasChars(_text) ? nullptr : getBitmapFont(FALLBACK_FONT);
    setCurFont(fallback ? fallback : bitmapFont);
    _realFontSize = _curFont->fillTextField(*this, format);
    // Needs the _realFontSize just stored: the distance-field font derives its edge softness from
    // it.
    _curFont->applyStyle(*this);
    const Rectangle shown = meshBoundsToRectabgle(renderer().mesh());
    if (fitsWidth) {
        // The mesh is shifted by the pivot, which is added back here: a right edge at 70 with
        // align.x 10 makes the box 80 wide.
        _format.width = shown.right() + _format.align.x;
    }
    if (fitsHeight) {
        _format.height = shown.bottom() + _format.align.y;
    }
}

void TextField::UpdateColor() {
    if (!hideWhenClear()) {
        renderer().setTint(Color::toTarnColor(_color, realAlpha()));
    }
}

void TextField::UpdateDrawIndex() {
    RenderSupport& support = RenderSupport::instance();
    if (support.isTextBatch()) {
        support.batchTextBatch(this);
    } else {
        DrawnObject::UpdateDrawIndex();
    }
}

void TextField::updateDrawMode() {
    if (drawMode() == DRAW_MODE_STENCIL) {
        DrawnObject::updateDrawMode();
    } else if (_curFont) {
        _curFont->updateMaterialForTextfield(*this);
    }
}

std::string TextField::registerBitmapFont(const Ref<IBitmapFont>& font, std::string_view name) {
    const std::string key(name.empty() ? font->name() : name);
    // A font that is replaced is not disposed here, and fields using it still hold it in _curFont.
    Scenery::current->bitmapFonts.insert_or_assign(key, font);
    return key;
}

Ref<IBitmapFont> TextField::getBitmapFont(std::string_view name) {
    if (!Scenery::current) {
        return nullptr;
    }
    const auto found = Scenery::current->bitmapFonts.find(name);
    return found == Scenery::current->bitmapFonts.end() ? nullptr : found->second;
}

void TextField::unregisterBitmapFont(std::string_view name, bool dispose) {
    const Ref<IBitmapFont> font = getBitmapFont(name);
    if (!font) {
        return;
    }
    if (dispose) {
        font->dispose();
    }
    Scenery::current->bitmapFonts.erase(std::string(name));
}

void TextField::unregisterAllBitmapFonts(bool dispose) {
    // The map is emptied before the first dispose(), so a lookup made meanwhile finds no font, and
    // changes to the map can't disturb the loop.
    for (const auto& [name, font] : std::exchange(Scenery::current->bitmapFonts, {})) {
        if (dispose) {
            font->dispose();
        }
    }
}

}  // namespace game::display
