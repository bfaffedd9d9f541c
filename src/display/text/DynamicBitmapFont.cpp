#include "display/text/DynamicBitmapFont.h"

#include "display/drawing/Color.h"
#include "display/drawing/MaterialManager.h"
#include "display/text/TextField.h"
#include "display/tree/Scenery.h"
#include "platform/base/Log.h"
#include "platform/engine/ShapedText.h"

namespace game::display {

namespace {

const std::string DEVICE_FONT = "Arial Bold";
constexpr float OUTLINE = 3;  // the outline's width, in the font's units
constexpr char32_t LAST_CHARACTER = 0xFFFF;

bool hasOutline(const TextField& field) {
    return field.style() && field.style()->type == TextStyle::STYLE_GLOW;
}

float outlineInTexture(const engine::Texture& texture) {
    return OUTLINE / static_cast<float>(texture.width());
}

/// The letter's corners in the texture, which the outline's shader reads from the vertex colour: the bottom left and
/// the top right one. In the reverse order the letter gets no outline.
engine::VertexColor corners(engine::Vec2 first, engine::Vec2 second) {
    return engine::VertexColor::fromFloats({first.x, first.y, second.x, second.y});
}

/// Enlarges the letter's quad by a margin into which the shader draws the outline.
void addOutline(TextLayout::Glyph& glyph, float margin) {
    if (glyph.box.isEmpty()) {
        return;
    }
    auto& [bottomLeft, bottomRight, topLeft, topRight] = glyph.uvs;
    glyph.color = corners(bottomLeft, topRight);
    glyph.box = glyph.box.inflated(OUTLINE, OUTLINE);
    bottomLeft = bottomLeft + engine::Vec2{-margin, -margin};
    bottomRight = bottomRight + engine::Vec2{margin, -margin};
    topLeft = topLeft + engine::Vec2{-margin, margin};
    topRight = topRight + engine::Vec2{margin, margin};
}

}  // namespace

DynamicBitmapFont::~DynamicBitmapFont() {
    DynamicBitmapFont::dispose();
}

void DynamicBitmapFont::dispose() {
    _managedFields.clear();
    if (_systemFont) {
        _systemFont->dispose();
        _systemFont = nullptr;
    }
}

const std::string& DynamicBitmapFont::name() const {
    return DEVICE_FONT;
}

void DynamicBitmapFont::openSystemFont() {
    _systemFont = engine::DynamicFont::create(DEVICE_FONT, SIZE);
    _systemFont->rebuilt = {this, &DynamicBitmapFont::onRebuild};
    _materialManager = make<MaterialManager>(Scenery::SHADER_FONT_DYNAMIC);
    _outlineMaterialManager = make<MaterialManager>(Scenery::SHADER_FONT_DYNAMIC_OUTLINE);
    for (const Ref<MaterialManager>& manager : {_materialManager, _outlineMaterialManager}) {
        manager->getSharedMaterial()->setMainTexture(_systemFont->texture());
    }
}

void DynamicBitmapFont::addManagedTextfield(TextField* field) {
    if (!_systemFont) {
        openSystemFont();
    }
    _managedFields.push_back(field);
}

void DynamicBitmapFont::removeManagedTextfield(TextField* field) {
    std::erase(_managedFields, field);
}

void DynamicBitmapFont::updateMaterialForTextfield(TextField& field) {
    MaterialManager& manager = hasOutline(field) ? *_outlineMaterialManager : *_materialManager;
    field.renderer().setMaterial(manager.getSharedMaterial(field.blendMode(), field.maskId()));
}

/// The font's texture was rebuilt, so all letters have moved in it.
void DynamicBitmapFont::onRebuild(engine::DynamicFont&) {
    for (TextField* field : _managedFields) {
        field->invalidate();
    }
}

/// The texture keeps only the letters of the last request, so each request contains those of all texts.
void DynamicBitmapFont::requestChars(std::u32string_view characters) {
    if (!addUniqueChars(characters) || _systemFont->request(_uniqueChars)) {
        return;
    }
    // The texture can't hold that many letters: keep only those of the texts that still exist.
    _uniqueChars.clear();
    for (const TextField* field : _managedFields) {
        addUniqueChars(engine::ShapedText::from(field->text()).characters);
    }
    _systemFont->request(_uniqueChars);
}

/// Returns whether any of the characters is new.
bool DynamicBitmapFont::addUniqueChars(std::u32string_view characters) {
    const size_t before = _uniqueChars.size();
    for (const char32_t character : characters) {
        const auto place = std::ranges::lower_bound(_uniqueChars, character);
        if (character <= LAST_CHARACTER && (place == _uniqueChars.end() || *place != character)) {
            _uniqueChars.insert(place, character);
        }
    }
    return _uniqueChars.size() > before;
}

float DynamicBitmapFont::fillTextField(TextField& field, const TextFormat& format) {
    const engine::ShapedText text = engine::ShapedText::from(field.text());
    requestChars(text.characters);
    readGlyphs(text);
    TextFormat ours = format;
    ours.leading = std::max(format.leading, 0.0F);
    _layout.arrange({SIZE, static_cast<float>(_systemFont->lineHeight())}, ours);
    const bool mayBeJoined = !text.levels.empty();
    if (mayBeJoined) {
        putInDisplayOrder(text);
    }
    if (hasOutline(field)) {
        addOutlines(mayBeJoined);
    }
    _layout.fillMesh(field.renderer().mesh(), format);
    return _layout.fontSize();
}

void DynamicBitmapFont::readGlyphs(const engine::ShapedText& text) {
    _layout.glyphs.clear();
    _glyphs.clear();
    for (size_t i = 0; i < text.characters.size(); ++i) {
        const char32_t character = text.characters[i];
        const bool isJoined = !text.levels.empty() && text.levels[i] % 2 != 0;
        const std::optional<engine::Glyph> found =
            character <= LAST_CHARACTER ? _systemFont->glyph(character) : std::nullopt;
        const engine::Glyph& glyph = _glyphs.emplace_back(found.value_or(engine::Glyph{}));
        const Rectangle box{static_cast<float>(glyph.minX), static_cast<float>(SIZE - glyph.maxY),
                            static_cast<float>(glyph.maxX - glyph.minX), static_cast<float>(glyph.maxY - glyph.minY)};
        _layout.glyphs.push_back({.kind = kindOf(character, found.has_value(), isJoined),
                                  .advance = static_cast<float>(glyph.advance),
                                  .box = box,
                                  .uvs = {glyph.uvBottomLeft, glyph.uvBottomRight, glyph.uvTopLeft, glyph.uvTopRight}});
    }
}

TextLayout::Kind DynamicBitmapFont::kindOf(char32_t character, bool isThere, bool isJoined) {
    const TextLayout::Kind kind = TextLayout::kindOf(character);
    if (kind == TextLayout::Kind::LineEnd) {
        return kind;
    }
    if (!isThere) {
        if (_missingChars.insert(character).second) {  // said once, since some texts change every second
            log::message("[Scenery] Missing character: {}", static_cast<uint32_t>(character));
        }
        return TextLayout::Kind::Missing;
    }
    return character >= CJK_START_CODE && !isJoined ? TextLayout::Kind::Ideograph : kind;
}

/// Lines are broken in reading order; only then are right-to-left parts turned round.
void DynamicBitmapFont::putInDisplayOrder(const engine::ShapedText& text) {
    std::vector<engine::Glyph> glyphs;
    std::vector<int8_t> levels;
    for (const TextLayout::Line& line : _layout.lines) {
        glyphs.clear();
        levels.clear();
        for (size_t i = line.begin; i < line.end; ++i) {
            const size_t glyph = _layout.placed[i].glyph;
            glyphs.push_back(_glyphs[glyph]);
            levels.push_back(text.levels[glyph]);
        }
        const std::vector<engine::Vec2> places = engine::placesInLine(glyphs, levels);
        for (size_t i = 0; i < places.size(); ++i) {
            _layout.placed[line.begin + i].pen = {places[i].x, -places[i].y};
        }
    }
}

/// The outline of a letter would cut into a neighbour that is joined to it. So joined letters are drawn a second time,
/// without outlines, over all outlines.
void DynamicBitmapFont::addOutlines(bool mayBeJoined) {
    const size_t letters = _layout.glyphs.size();
    if (mayBeJoined) {
        _layout.placeAgain();
    }
    const std::span glyphs(_layout.glyphs);
    for (TextLayout::Glyph& glyph : glyphs.first(letters)) {
        addOutline(glyph, outlineInTexture(*_systemFont->texture()));
    }
    for (TextLayout::Glyph& glyph : glyphs.subspan(letters)) {
        glyph.color = corners(glyph.uvs[3], glyph.uvs[0]);
    }
}

void DynamicBitmapFont::applyStyle(TextField& field) {
    engine::MaterialProperties properties;
    if (hasOutline(field)) {
        const float size = outlineInTexture(*_systemFont->texture());
        properties.set("_Outline", Color::toTarnColor(field.style()->color, 1));
        properties.set("_OutlineSize", engine::Vec4{size, size, 0, 0});
    }
    field.renderer().setProperties(std::move(properties));
}

}  // namespace game::display
